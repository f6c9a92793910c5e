#include "army/rebuild/soldier_pair.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace army {
namespace {

constexpr u32 kRolledAnswer = Packet_S2C_RebuildSoldierIds::kId, kReplacedAnswer = Packet_S2C_RebuildRes::kId;
constexpr int kRollQuestion = 12, kNewSkinQuestion = 106, kRollDiscount = 12;
constexpr int kGeneralsTab = 13, kGeneralsTag = 6, kRevealZ = 1000;
constexpr int kRollStep = 5, kDearestRoll = 20, kLockSurcharge = 80;
enum RebuildButton { kReplace = 1, kRoll, kExit };

bool isSkin(u32 soldierId) { return CCDataTools::getSoldierInfo(soldierId).integer("isSkin") == 1; }

bool isNewSkin(u32 soldierId) {
  const auto& owned = GlobelValue::s_generalExtraSoldierAllSkins.soldierSkinIds;
  return isSkin(soldierId) && std::find(owned.begin(), owned.end(), soldierId) == owned.end();
}

bool hasFreeRoll() { return GlobelValue::allGeneralInfo.freeRebuilds > 0; }

int paidRollCost() {
  const int next = std::min<u32>(GlobelValue::allGeneralInfo.paidRebuilds, INT16_MAX) + 1;
  return std::min(GlobelValue::s_getDiscountedValue(kRollDiscount, kRollStep * next),
                  GlobelValue::s_getDiscountedValue(kRollDiscount, kDearestRoll));
}

// Rolls two new kinds of soldier for a general, who may take them in place of his own.
class CCRebuildDialog : public CCDialogBase1, public OnOk {
 public:
  CCRebuildDialog() { withFiles(this, {{"UI/a/a{1251..1254}.png"}}, &CCRebuildDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    ask<Packet_S2C_GeneralExtraSoldierSkinsInfo>(this, Packet_C2S_GeneralExtraSoldierSkinsInfo::of(generalId_),
                                                 &CCRebuildDialog::waitExtraSoldierSkinsInfo);
  }

  void waitExtraSoldierSkinsInfo(float) {
    if (take<Packet_S2C_GeneralExtraSoldierSkinsInfo>(this, {.keep = true})) initUI();
  }

  void menuCallBack(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (tag == kExit) {
      openTab(kGeneralsTab, {.tag = kGeneralsTag});
      removeFromParent();
    } else if (general()) {
      tag == kRoll ? offerRoll() : replace();
    }
  }

  void onOk(bool ticked) override {
    if (ticked) setDontAskAgain(step_ == Step::Price ? kRollQuestion : kNewSkinQuestion);
    if (step_ == Step::SkinWarning) return roll();
    if (player::gold() < cost_) {
      notice("dialog.rebuild.error1", 150);
    } else if (!isThereSkin()) {
      roll();
    } else {
      step_ = Step::SkinWarning;
      if (dontAskAgain(kNewSkinQuestion) || !isTherenNewSkin()) return roll();
      question(this, {.text = "skin.text3", .tick = true, .yes = [this](bool ticked) { onOk(ticked); }});
    }
  }

  void waitRes(float) {
    const u32 answer = take(this, {kRolledAnswer, kReplacedAnswer}, {.any = true});
    if (answer == 0) return;
    offered_->updateGeneralSoldiers(false);
    if (answer == kRolledAnswer) {
      sound_.play();
      return checkPlayAnimal();
    }
    current_->updateGeneralSoldiers(true);
    Answers::clear(Packet_S2C_GeneralExtraSoldierSkinsInfo::kId);
    Packet_C2S_GeneralExtraSoldierSkinsInfo::of(generalId_).send();
  }

  bool isConflict() const {
    const u32 locked = general() ? general()->soldierLock : 0;
    return locked != 0 && !isLocked(*general(), candidates()[0]) && !isLocked(*general(), candidates()[1]);
  }
  bool hasResult() const { return candidates()[0] != 0; }
  bool isThereSkin() const { return isSkin(candidates()[0]) || isSkin(candidates()[1]); }
  bool isTherenNewSkin() const { return isNewSkin(candidates()[0]) || isNewSkin(candidates()[1]); }

 private:
  enum class Step { Price, SkinWarning };

  SGeneralInfo* general() const { return roster::findGeneral(generalId_); }
  std::array<u32, 2> candidates() const {
    return general() ? std::array{general()->rebuildSoldierId1, general()->rebuildSoldierId2} : std::array<u32, 2>{};
  }

  void initUI() {
    static constexpr Looks kUsual{"c47_1.png", "c47_2.png", "c47_3.png"};
    static constexpr Piece kButtons[] = {
        button({"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.rebuild.replace", {165, 35})
            .tagged(kReplace)
            .enabledWhile(asks<&CCRebuildDialog::hasResult>),
        button(kUsual, "dialog.rebuild.rebuild", {400, 35}).tagged(kRoll),
        button(kUsual, "dialog.rebuild.exit", {620, 35}).tagged(kExit),
    };
    current_ = add(make<RebuildSoilderInfoPanel>("dialog.rebuild.title1", true), {11, 60});
    offered_ = add(make<RebuildSoilderInfoPanel>("dialog.rebuild.title2", false), {401, 60});
    addPieces(this, kButtons, {.byTag = {this, &CCRebuildDialog::menuCallBack}});
    // Watched, as what he has ordered may come after he has closed the window and opened it again.
    watchAnswers(this, {kRolledAnswer, kReplacedAnswer}, &CCRebuildDialog::waitRes);
    scheduleOnce("preLoadVoice", 0.05f, [this] { sound_.preload(); });
  }

  int rollCost() const {
    const bool locked = general() && general()->soldierLock != 0;
    return (hasFreeRoll() ? 0 : paidRollCost()) + (locked ? kLockSurcharge : 0);
  }

  void offerRoll() {
    step_ = Step::Price;
    cost_ = rollCost();
    if (cost_ != 0 && dontAskAgain(kRollQuestion)) return onOk(true);
    // A lock that he has just set may reach the server while the box is open.
    const auto tellCost = [this](CCOKDialog& box) {
      cost_ = rollCost();
      cost_ == 0 ? box.setStr1(gameText("dialog.rebuild.text1")) : box.costNotice1("dialog.rebuild.text2", cost_, 1);
    };
    question(this, {.tick = cost_ != 0, .yes = [this](bool ticked) { onOk(ticked); }, .fill = tellCost});
  }

  void roll() {
    if (cost_ != 0) CCNoticeLayer::sharedNoticeLayer()->showCostMsg("sysset.notice.text26", cost_);
    Packet_C2S_RebuildSoldier::of(generalId_).send();
  }

  void replace() {
    if (isConflict()) return toast("dialog.rebuild.text6");
    Packet_C2S_RebuildSoldier_Res::of(generalId_, 0).send();
  }

  void checkPlayAnimal() {
    for (u32 id : candidates()) {
      if (!isNewSkin(id)) continue;
      openWindow("SkinsAnimalLayer", {.z = kRevealZ, .p = jsonOf({{"soldierId", id}})});
      return;
    }
  }

  const u32 generalId_ = GlobelValue::rebuildGeneralId;
  Step step_ = Step::Price;
  int cost_ = 0;

  RebuildSoilderInfoPanel *current_ = nullptr, *offered_ = nullptr;
  ScreenSound sound_{"Sound/18-Rebuild.mp3"};
};

// Its opener names the general in GlobelValue::rebuildGeneralId, or as a parameter.
const Door kDoor = door(
    "CCRebuildDialog",
    [](const Open& o) -> Node* {
      if (const int id = jsonInt(o.p, "generalId")) GlobelValue::rebuildGeneralId = id;
      return make<CCRebuildDialog>();
    },
    R"({"generalId": 1})");

}  // namespace
}  // namespace army
