#include "guild/team_battles/sign_up.h"

#include "config/lookups/world_lookups.h"
#include "guild/standing.h"
#include "protocol/requests/guild.h"
#include "ui/kit/kit.h"

namespace guild {

namespace {

constexpr int kMostAreas = 6, kColumns = 3;
constexpr Colour kDateGreen{0, 204, 51};

const Door kDoor = door<CropWarApplyDialog>("CropWarApplyDialog");

}  // namespace

// The kind and the date of an area's battles, and a button that steps through their start times.
class CropWarInfo : public Layer {
 public:
  explicit CropWarInfo(CropWarApplyList* applicants) : applicants_(applicants) {
    Sprite* dateStrip = picture(this, "UI/a/a169.png", {225, 60});
    kind_ = label(dateStrip, {}, {54, 20}, 18, kCream);
    label(dateStrip, "dialog.crop.apply.text1", {190, 20}, 18, kCream);
    date_ = label(dateStrip, {}, {240, 20}, 18, kDateGreen, kLeft);

    Sprite* timeStrip = picture(this, "UI/a/a169.png", {225, 15});
    label(timeStrip, "dialog.crop.apply.text2", {54, 20}, 18, kCream);
    MenuItem* step = button(addMenuTo(timeStrip, 1), {"c203", {}, {236, 19}}, {this, &CropWarInfo::menuCallback});
    start_ = label(step, {}, step->contentSize().centre(), 18, kDateGreen);
  }

  void updateWarInfo(int areaIndex) {
    const Packet_S2C_MutiBattleMsg& area = GuildStore::mutiBattleMsgs.at(areaIndex);
    CropWarApplyDialog::ms_world_area_id = area.groupId;
    CropWarApplyDialog::ms_crop_name = WorldLookups::getWorldName(area.groupId);
    const std::string kind = WorldLookups::getCropType(area.groupId);
    if (kind == "1" || kind == "2")
      kind_->setText(gameText(kind == "1" ? "dialog.crop.apply.text3" : "dialog.crop.apply.text4"));
    battles_ = area.battles;
    if (battles_.empty()) return showNoStart();
    date_->setText(std::to_string(battles_.back().year) +
                   gameText(strf("playerinfo.year.season%d", battles_.back().season)));
    showStart(0);
  }

  void menuCallback(Object*) {
    if (battles_.size() > 1) showStart((shown_ + 1) % battles_.size());
  }

 private:
  void showNoStart() {
    for (Label* line : {date_, start_}) line->setText({});
    applicants_->updateWarApplyList();
  }

  void showStart(size_t index) {
    shown_ = index;
    const CropsBattle& battle = battles_[index];
    CropWarApplyDialog::ms_hour = battle.hour;
    CropWarApplyDialog::ms_minute = battle.minute;
    start_->setText(strf("%02d:%02d", battle.hour, battle.minute));
    applicants_->updateWarApplyList();
  }

  CropWarApplyList* applicants_;
  std::vector<CropsBattle> battles_;
  size_t shown_ = 0;
  Label *kind_, *date_, *start_;
};

// The areas that have a team battle.
class CropWarList : public Layer {
 public:
  explicit CropWarList(CropWarInfo* times) : times_(times), menu_(addMenuTo(this)) {
    showAreas();
    menuCallback(menu_->childByTag(0));
    watchAnswers<Packet_S2C_MutiBattleMsg>(this, &CropWarList::myListener, 0.1f);
  }

  void menuCallback(Object* sender) {
    const int index = tagOf(sender);
    if (index < 0 || index >= std::ssize(GuildStore::mutiBattleMsgs) || isChosen(index)) return;
    times_->updateWarInfo(index);
    showAreas();
  }

  void myListener(float) {
    if (take<Packet_S2C_MutiBattleMsg>(this)) showAreas();
  }

 private:
  static bool isChosen(int index) {
    return int(GuildStore::mutiBattleMsgs[index].groupId) == CropWarApplyDialog::ms_world_area_id;
  }

  void showAreas() {
    menu_->removeAllChildren();
    for (int i = 0; i < std::min<int>(GuildStore::mutiBattleMsgs.size(), kMostAreas); ++i) {
      const Vec at{i % kColumns * 110 + 58, 70 - i / kColumns * 45};
      MenuItem* item =
          button(menu_, {"c47", WorldLookups::getWorldName(GuildStore::mutiBattleMsgs[i].groupId), at, i, 20},
                 {this, &CropWarList::menuCallback});
      if (isChosen(i)) picture(item, "c48_1.png", item->contentSize().centre());
    }
  }

  CropWarInfo* times_;
  Menu* menu_;
};

CropWarApplyDialog::CropWarApplyDialog() {
  ms_world_area_id = kNoArea;
  Packet_C2S_GetCropsName().send();
  picture(this, "UI/a/a143_2.png", {13, 330}, kBottomLeft);
  auto* applicants = add(make<CropWarApplyList>(add(make<CropInfoPanel>(), {559, 70})), {13, 70});
  add(make<CropWarList>(add(make<CropWarInfo>(applicants), {13, 350})), {444, 340}, 10);
}

}  // namespace guild
