#include "pvp/competition/screens.h"
#include "state/globel_value.h"

namespace pvp {
namespace {

constexpr int kFormationTab = 15, kStrategyTab = 71, kIntegralTab = 79, kPointTab = 80, kEquipmentTab = 82;
constexpr int kFormationTag = 6, kExchangeTag = 73;
constexpr int kBareGeneralsQuestion = 67;

void modifyFormation() { openTab(kEquipmentTab); }

// Shortcuts for getting ready, over the competition or its heroes.
class CCompetitionToolLayer : public ModalLayer {
 public:
  explicit CCompetitionToolLayer(Node* toolButton)
      : ModalLayer({.dim = kDim, .close = "f49", .closeAt = {800, 0}}), toolButton_(toolButton) {
    using Self = CCompetitionToolLayer;
    static constexpr struct {
      float x;
      const char *looks, *caption;
      void (Self::*tap)();
    } kTools[] = {{210, "c286", "crossBattle.text29", &Self::generalCallback},
                  {340, "c380", "crossBattle.text32", &Self::masterStrategyCallback},
                  {460, "c290", "dialog.competition.text109", &Self::saveCallback},
                  {590, "c315", "superbusiness.exchange", &Self::exchangeCallback}};
    for (const auto& tool : kTools) {
      MenuItem* item = button(menu, {.looks = tool.looks, .at = {tool.x, 50}}, {this, tool.tap});
      label(item, tool.caption, {item->width() / 2, 20}, 20, kPaleYellow);
    }
    closeButton->setAnchor(kBottomRight);
    picture(closeButton, "f72.png", middleOf(closeButton), kCentre, 1);
  }

  void generalCallback() { openTab(kFormationTab, {.tag = kFormationTag}); }
  void masterStrategyCallback() { openTab(kStrategyTab); }

  void exchangeCallback() {
    if (CompetitionGoods::pointGoods.empty() && CompetitionGoods::integralGoods.empty()) return;
    std::vector<int> tabs{kPointTab};
    if (!CompetitionGoods::integralGoods.empty()) tabs.push_back(kIntegralTab);
    openTab(kPointTab, {.tag = kExchangeTag, .row = tabs});
  }

  void saveCallback() {
    const CompetitionMgr& state = competition();
    if (!state.hasStatus) return toast(competitionText(69));
    if (!state.signedUp) return toast("dailyMission.info4");
    if (state.stage == kOver) return toast(competitionText(119));
    if (state.phase == kFighting) return say(competitionText(171));
    const auto save = [](bool ticked) {
      if (ticked) setDontAskAgain(kBareGeneralsQuestion);
      hub().sendMsg_1221();
    };
    if (GlobelValue::isFormationHaveItem(true)) {
      question(this, {.text = competitionText(68), .yes = [save](bool) { save(false); }});
    } else if (dontAskAgain(kBareGeneralsQuestion)) {
      save(false);
    } else {
      question(this, {.text = "dialog.af.error9",
                      .tick = true,
                      .ok = "dialog.general.soldierLock4",
                      .cancel = "dialog.af.text12",
                      .yes = save,
                      .no = modifyFormation});
    }
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (toolButton_) toolButton_->setVisible(true);
    removeFromParent();
  }

 private:
  Weak<Node> toolButton_;
};

const Door kDoor = door("CCompetitionToolLayer", [](const Open& open) -> Node* {
  return make<CCompetitionToolLayer>(dynamic_cast<MenuItem*>(open.opener));
});

}  // namespace
}  // namespace pvp
