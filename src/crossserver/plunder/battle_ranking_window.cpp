#include "crossserver/plunder/war.h"
#include "state/containers.h"
#include "ui/kit/rules.h"

namespace crossserver {
namespace {

using namespace plunder;
using namespace Protocol;

constexpr int kPerPage = 10;
constexpr float kTabPitch = 88;
enum Tag { kClose = 1, kFirstTab, kSecondTab, kPrevious, kNext };

// Some servers list a player by the low half of his id alone.
std::string rankedName(const PlunderWarBattleRankInfo& entry) {
  if (const PlunderWarPlayer* same = findPlayer(entry.playerId, entry.serverName)) return same->playerName;
  for (u64 id : {entry.playerId, u64(i32(entry.playerId))}) {
    const auto* player =
        findBy(GlobelValue::s_crossServerPlunderWarSendAllPlayer.entries, &PlunderWarPlayer::playerId, id);
    if (player) return player->playerName;
  }
  return "";
}

// The two rankings of the running battle.
class CCCrossPlunderRankDialog : public CCDialogUiExt<CCCrossPlunderRankDialog> {
 public:
  void OnInit() override {
    AddCmdIdObserver(Packet_S2C_CrossServerPlunderWarLoadBattleRank::kId);
    Menu* menu = addMenuTo(this, kMenuZ);
    addRows(picture(this, "UI/a/a712.png", kScreenCentre));
    button(menu, {.looks = "c52", .at = {620, 430}, .tag = kClose}, getHandler());
    tabs_ = {button(menu, {"c264", "crossplunder.battlerank1", {232, 418}, kFirstTab, 16}, getHandler()),
             button(menu, {"c264", "crossplunder.battlerank2", {320, 418}, kSecondTab, 16}, getHandler())};
    for (MenuItem* tab : tabs_) tab->setScale(std::min(1.f, kTabPitch / tab->width()));
    setTabBtnHighlighted(tabs_[type_ != 0]);
    addArrow(menu, "d724.png", 310, kPrevious);
    addArrow(menu, "d725.png", 490, kNext);
    picture(this, "d938.png", {400, 60});
    label(this, loaded_ ? pager_.text() : "0/0", {400, 60}, 16);
    if (!loaded_) load(0);
  }

  void OnClick(int tag) override {
    if (tag == kClose) return Close();
    if (tag == kPrevious || tag == kNext) {
      if (pager_.turn(tag == kNext ? 1 : -1)) Refresh();
      return;
    }
    const int type = tag - kFirstTab;
    setTabBtnHighlighted(tabs_[type]);
    if (loaded_) return load(type);
    type_ = type;
    Refresh();
  }

  // At once, so that no part of a long list is lost in the rebuild that the part before has caused.
  bool OnCmdIdObserverImmediately(int) override {
    const auto& told = GlobelValue::s_crossServerPlunderWarLoadBattleRank;
    loaded_ = true;
    type_ = told.rankingType;
    entries_ = told.entries;
    std::stable_sort(entries_.begin(), entries_.end(), [](const auto& a, const auto& b) {
      return a.score != b.score ? a.score > b.score : a.tieBreak < b.tieBreak;
    });
    pager_ = {.count = int(entries_.size()), .per = kPerPage};
    Refresh();
    return true;
  }

  void setTabBtnHighlighted(const MenuItem* chosen) {
    for (MenuItem* tab : tabs_) {
      tab == chosen ? tab->selected() : tab->unselected();
      if (Label* caption = captionOf(tab)) caption->setColour(tab == chosen ? kSand : kWhite);
    }
  }

 private:
  static void load(int type) {
    GlobelValue::s_crossServerPlunderWarLoadBattleRank.entries.clear();
    Packet_C2S_CrossServerPlunderWarLoadBattleRank::of(type).send();
  }

  void addArrow(Menu* menu, const char* arrow, float x, Tag tag) {
    MenuItem* item = button(menu, {.looks = "c209", .at = {x, 61}, .tag = tag}, getHandler());
    picture(item, arrow, {35, 35}, kCentre, 1);
    item->setScale(0.8f);
  }

  void addRows(Node* panel) {
    float y = panel->height() - 69;
    const auto addRow = [&](Colour colour, const std::array<Text, 4>& cells) {
      constexpr float kColumns[] = {65, 120, 245, 390};
      for (size_t i = 0; i < cells.size(); ++i) label(panel, cells[i], {kColumns[i], y}, 16, colour);
      y -= 28;
    };
    addRow(kWhite, {"crossplunder.battlerank3", type_ == 0 ? "crossplunder.battlerank4" : "crossplunder.battlerank7",
                    "crossplunder.battlerank5", "crossplunder.battlerank6"});
    for (int i = pager_.first(); i < pager_.end(); ++i) {
      const PlunderWarBattleRankInfo& entry = entries_[i];
      addRow(colourOfRank(i + 1), {to_str(i + 1), to_str(entry.score), rankedName(entry), entry.serverName});
    }
  }

  std::vector<PlunderWarBattleRankInfo> entries_;  // best first
  Pager pager_{.per = kPerPage};
  std::array<MenuItem*, 2> tabs_{};
  int type_ = 0;
  bool loaded_ = false;
};

const Door kDoor = door<CCCrossPlunderRankDialog>("CCCrossPlunderRankDialog");

}  // namespace
}  // namespace crossserver
