#include "generals/soul/soul_sub_dialog.h"
#include "protocol/requests/generals.h"
#include "state/player.h"

namespace generals {
namespace {

using Page = CCNewGeneralSoulDialog;

enum { kResetTag = 1, kCloseTag, kFirstChoiceTag };
constexpr int kOutcomeBox = 2;
constexpr i64 kCoinFactor = 10, kGoldPerLevel = 10;

// All beasts, then each by its tag.
constexpr struct {
  const char* caption;
  Vec at;
} kChoices[] = {
    {"generalsoul.reset2", {230, 305}}, {"generalsoul.reset3", {230, 260}}, {"generalsoul.reset4", {440, 260}},
    {"generalsoul.reset5", {230, 215}}, {"generalsoul.reset6", {440, 215}}, {"generalsoul.reset13", {440, 305}},
};
constexpr int kChoiceCount = std::size(kChoices);

int levelOf(const Beast& beast) { return Page::pThis ? Page::pThis->levelOf(beast) : 0; }

// Resets one soul beast or all five, for coin and gold.
class CCNewGeneralSoulResetDialog : public SoulSubDialog<CCNewGeneralSoulResetDialog> {
 public:
  void OnInit() override {
    static constexpr Piece kButtons[] = {
        button("c47", "generalsoul.reset8", {300, 130}).font(16, kWhite).tagged(kResetTag),
        button("c47", "generalsoul.reset9", {500, 130}).font(16, kWhite).tagged(kCloseTag),
    };
    Menu* menu = beginBuild();
    AddCmdIdObserver(kOutcomeAnswer);
    if (!m_json.isMember("selected") && Page::pThis) m_json["selected"] = jsonInt(Page::pThis->m_json, "selected");

    Sprite* panel = picture(this, "xwh009.png", kScreenCentre);
    textBlock(panel, "generalsoul.reset1", {40, 310}, 16, kWhite, {410, 0, Align::Left}, kTopLeft);
    addChoices(menu);
    addCost(panel);
    addPieces(this, kButtons, {.menu = menu, .byTag = getHandler()});
  }

  void OnClick(int tag) override {
    if (tag == kResetTag) return reset();
    if (tag == kCloseTag) return Close();
    if (tag < kFirstChoiceTag || tag >= kFirstChoiceTag + kChoiceCount) return;
    for (MenuItem* item : m_choiceItems) item->unselected();
    m_json["selected"] = tag - kFirstChoiceTag;
    Refresh();
  }

  bool OnCmdIdObserver(int cmdId) override {
    if (cmdId != kOutcomeAnswer) return true;
    i64 total = 0;
    for (const Beast& beast : kBeasts) total += beast.inSums ? gainOf(beast) : 0;
    closeWithOutcome(kOutcomeBox, "generalsoul.text16_1", total);
    return true;
  }

 private:
  int selected() const { return jsonInt(m_json, "selected"); }

  void addChoices(Menu* menu) {
    m_choiceItems.clear();
    for (int row = 0; row < kChoiceCount; ++row) {
      const auto& [caption, at] = kChoices[row];
      const Beast* beast = beastOf(row);
      const int tag = kFirstChoiceTag + row;
      m_choiceItems.push_back(button(menu, {.looks = "d658", .at = at, .tag = tag}, getHandler()));
      addLabelBtn(menu, game_str(caption) + (beast ? " LV" + to_str(levelOf(*beast)) : ""),
                  at + Vec{beast ? 85 : 60, 0}, kWhite, tag, 16);
      if (row == selected()) m_choiceItems.back()->selected();
    }
  }

  void addCost(Node* panel) {
    i64 levels = 1;
    for (const Beast& beast : kBeasts) levels += levelOf(beast);
    const Beast* chosen = beastOf(selected());
    const i64 coin = kCoinFactor * player::cityLevel() * levels * levels;
    const i64 gold = chosen ? kGoldPerLevel * levelOf(*chosen) : 0;
    m_json["cost_coin"] = Json::Int64(coin);
    m_json["cost_gold"] = Json::Int64(gold);
    label(panel, gold != 0 ? game_str("generalsoul.reset7", coin, gold) : game_str("generalsoul.reset10", coin),
          {40, 110}, 18, kWhite, kLeft);
  }

  void reset() {
    if (player::silver() < jsonInt64(m_json, "cost_coin")) return toast("generalsoul.reset11");
    if (player::gold() < jsonInt64(m_json, "cost_gold")) return toast("generalsoul.reset12");
    const Beast* chosen = beastOf(selected());
    const int resetCode = chosen ? chosen->resetCode : kResetAll;
    if (Page* page = Page::pThis) {
      page->m_json["selected"] = selected();
      page->expectReset(resetCode);
    }
    Protocol::Packet_C2S_GeneralSoulReset::of(u32(resetCode)).send();
  }

  std::vector<MenuItem*> m_choiceItems;
};

const Door kDoor = door<CCNewGeneralSoulResetDialog>("CCNewGeneralSoulResetDialog");

}  // namespace
}  // namespace generals
