#include "army/formation/field_side.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace army {
namespace {

constexpr Colour kTextInk{243, 243, 218};
constexpr Vec kCardAt{70, 320};

// A general's skill and soldiers, before a battle. The player's own may change to their other kind of soldiers here.
class ChangeFormationGeneralInfo : public ModalLayer {
 public:
  explicit ChangeFormationGeneralInfo(const Protocol::SGeneralInfo& own)
      : generalId_(own.generalId),
        skillId_(own.skillId != 0 ? own.skillId : skillOf(generalId_)),
        skillLevel_(own.skillLevel),
        openedWith_(soldierLedBy(own.generalId)),
        isOwn_(true) {
    if (own.eliteForceId == 0) choices_.emplace(own.soldierId1, own.soldierId2);
    checkFiles();
  }

  ChangeFormationGeneralInfo(int generalId, int skillLevel, int soldierId)
      : generalId_(generalId), skillId_(skillOf(generalId)), skillLevel_(skillLevel), openedWith_(soldierId) {
    checkFiles();
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    static constexpr Piece kLayout[] = {
        picture("UI/a/a113.png", kCardAt),
        label("changeformation.general.skill", {190, 355}, 18, kPaleYellow),
        label("changeformation.general.soldier", {190, 230}, 18, kPaleYellow),
    };
    addFrame({.back = "UI/a/a1093.png", .closeInset = 10});
    addPieces(background, kLayout);
    background->add(generalHead(generalId_, {.mark = 5, .nameSize = 18, .asOwned = isOwn_}), kCardAt);
    if (const XmlRecord skill = CCDataTools::getSkillInfo(skillId_)) {
      const std::string effect = CCDataTools::getSkillTotalDesByIdAndLvl(skillId_, skillLevel_, skill.text("tooltip"));
      textBlock(background, skill.text("name") + ": " + effect, {410, 305}, 16, kTextInk, {550, 0, Align::Left});
    }
    if (choices_) {
      MenuItem* change = button(addMenuTo(background), {.looks = "c438", .at = {650, 70}, .tag = 1},
                                {this, &ChangeFormationGeneralInfo::switchSoldier});
      picture(change, "d1224.png", change->contentSize().centre(), kCentre, 1);
    }
    soldierSection_ = background->add(make<Node>(), {});
    SetSoldier(openedWith_);
  }

  void SetSoldier(int soldierId) {
    soldierId_ = soldierId;
    soldierSection_->removeAllChildren();
    const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierId);
    if (!soldier) return;
    soldierSection_->add(soldierHead(soldierId, {.name = false}), {170, 170});
    const std::string story = soldierDescription(soldier) + soldier.child("Content").text("SkinDesc");
    textBlock(soldierSection_, soldier.text("name") + ": " + story, {455, 170}, 16, kTextInk, {460, 0, Align::Left});
    const SoldierRates rates = ratesOf(soldier);
    for (int i = 0; i < kSoldierRates; ++i) {
      Sprite* row = picture(soldierSection_, "UI/a/a1087.png", {150 + 180 * (i / 2), 90 - 40 * (i % 2)});
      const float y = row->height() / 2;
      label(row, rateName(i), {6, y}, 16, kCream, kLeft);
      showGrade(label(row, {}, {95, y}, 16), i, rates[i]);
      label(row, strf("%.2f", rates[i]), {row->width() - 6, y}, 16, kWhite, kRight);
    }
  }

  void menuCloseCallback(Object*) override {
    if (soldierId_ != openedWith_) {
      Protocol::Packet_C2S_SetGenaralBattleSoldier::of(generalId_, soldierId_).send();
      if (auto* side = findNamed<FormationPanel>(kOwnSideName)) side->updateSoldier(generalId_, soldierId_);
    }
    removeFromParent();
  }

 private:
  static int skillOf(int generalId) { return CCDataTools::getGeneralInfo(generalId).integer("skillId"); }

  void checkFiles() {
    withFiles(this, {{"UI/a/a113.png", "UI/a/a1087.png", "UI/a/a1093.png"}}, &ChangeFormationGeneralInfo::resCheck);
  }

  void switchSoldier() {
    const int other = soldierId_ == choices_->first ? choices_->second : choices_->first;
    if (CCDataTools::getSoldierInfo(other)) SetSoldier(other);
  }

  const int generalId_, skillId_, skillLevel_, openedWith_;
  const bool isOwn_ = false;
  std::optional<std::pair<int, int>> choices_;  // of the player's own general, unless he commands a force
  int soldierId_ = 0;
  Node* soldierSection_ = nullptr;
};

// With "soldierId" and "skillLevel" it shows somebody else's general.
const Door kDoor = door(
    "ChangeFormationGeneralInfo",
    [](const Open& open) -> Node* {
      const int id = jsonInt(open.p, "generalId");
      const bool described = open.p.isObject() && open.p.isMember("soldierId");
      if (const auto* own = described ? nullptr : roster::findGeneral(id))
        return make<ChangeFormationGeneralInfo>(*own);
      return make<ChangeFormationGeneralInfo>(id, jsonInt(open.p, "skillLevel"), jsonInt(open.p, "soldierId"));
    },
    R"({"generalId": 2})");

}  // namespace
}  // namespace army
