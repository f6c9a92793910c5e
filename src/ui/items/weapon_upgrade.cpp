// Activating, quenching and breaking through in the weapon panel.

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/numbers.h"
#include "engine/director.h"
#include "protocol/requests/equipment.h"
#include "state/open_requests.h"
#include "ui/items/item_cells.h"
#include "ui/items/label_line.h"
#include "ui/items/weapon_panel.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace {

constexpr int kSkillTipZ = 10000;

// Celebrates a skill that the weapon has just unlocked. After three seconds a touch closes it.
class SkillTipLayer : public ModalLayer {
 public:
  SkillTipLayer() : ModalLayer({.back = "UI/a/a956.png", .dim = 150, .close = nullptr}) {
    frame_ = picture(this, "UI/a/a634.png", kScreenCentre);
    picture(this, "d1232.png", {400, 350});
    picture(this, "d1105.png", {400, 100});
    scheduleOnce("seen", 3, [this] { seen_ = true; });
  }

  void refresh(int general, int rank) {
    const Vec middle = frame_->contentSize().centre();
    for (const WeaponSkill& skill : weapon::skillsOf(EquipmentLookups::getExclusiveWeaponByGeneral(general))) {
      if (skill.unlock.rank != rank) continue;
      frame_->add(iconOf(skill.icon), middle);
      label(frame_, StoreLookups::getSkillInfo(skill.skillId).text("name"), middle - Vec{0, 50}, 16);
    }
  }

  bool onTouchBegan(const Touch&) override {
    if (seen_) removeFromParent();
    return true;
  }

 private:
  Sprite* frame_;
  bool seen_ = false;
};

// The request names the step that the weapon leaves.
void sendUpgrade(int general, WeaponStep from) {
  Packet_C2S_WeaponUpgrade::of(general, u16(from.rank), u16(from.stage)).send();
}

// The weapon's own drawings go first.
std::string usedDrawings(i64 owned, i64 needed) {
  const i64 own = std::min(owned, needed);
  return gameText("exWeapon.text44") + "*" + std::to_string(own) + gameText("exWeapon.text45") + "*" +
         std::to_string(needed - own) + gameText("exWeapon.text47");
}

}  // namespace

CExWeaponDetail::Cost CExWeaponDetail::nextCost() const {
  const std::optional<WeaponStep> step = reached();
  if (step && !step->needsBreak()) {
    const int stones = EquipmentLookups::getExclusiveWeaponUpgradeStone(step->rank, step->stage + 1);
    return stones < 0 ? Cost{} : Cost{true, stones, weapon::stonesOwned()};
  }
  const int drawings = EquipmentLookups::getExclusiveWeaponUnlockCost(step ? step->rank + 1 : 1);
  if (drawings < 0) return {};
  return {true, drawings, weapon::drawingsOwned(record().integer("drawingId")),
          weapon::drawingsOwned(weapon::kUniversalDrawing)};
}

void CExWeaponDetail::quenchCallback() {
  // Until he knows what is left, he can't know what the next step costs him.
  if (OpenRequests::shared().isOut({Packet_S2C_ExclusvieWeaponResourseNew::kId})) return;
  if (!record() || !EquipmentLookups::getExclusiveWeaponInfo(record().integer("drawingId"))) return;
  const Cost cost = nextCost();
  if (cost.own + cost.universal < cost.needed) {
    toast("etched.zhuzao.text11");
    return materialCallback();
  }
  const std::optional<WeaponStep> step = reached();
  if (!step) return confirmActivation(cost);
  step->needsBreak() ? confirmBreak(*step, cost) : sendUpgrade(general_, *step);
}

void CExWeaponDetail::confirmActivation(const Cost& cost) {
  question(this, {.yes =
                      [general = general_](bool) {
                        sendUpgrade(general, {0, 0});
                      }})
      ->setLabels(labelLine({{"exWeapon.text41"},
                             {weapon::drawingName(record().integer("drawingId")), kDrawingGold},
                             {cost.known ? usedDrawings(cost.own, cost.needed) : ""},
                             {"exWeapon.text42"},
                             {record().text("name"), kWeaponPurple}},
                            {200, 275}));
}

void CExWeaponDetail::confirmBreak(WeaponStep step, const Cost& cost) {
  const std::string goal = gameText("exWeapon.text46") + std::to_string(step.rank + 1) +
                           gameText("horse.zhuanji.text10") + "0" + gameText("horse.zhuanji.text14") + "?";
  std::vector<Node*> labels = labelLine({{"exWeapon.text43"},
                                         {weapon::drawingName(record().integer("drawingId")), kDrawingGold},
                                         {usedDrawings(cost.own, cost.needed)}},
                                        {220, 275});
  labels.push_back(centredLabel(goal, {400, 255}));
  question(this, {.yes = [general = general_, step](bool) { sendUpgrade(general, step); }})->setLabels(labels);
}

void CExWeaponDetail::weaponUpgrade(const Packet_S2C_ExclusvieWeaponUpgrade& answer) {
  if (answer.result == 0) return;
  ask(this, Packet_C2S_ExWeaponMeterial(), &CExWeaponDetail::loadMaterial);
  if (int(answer.generalId) != general_ || !record()) return;  // he has turned to another one

  const WeaponStep step{answer.rank, answer.stage};
  announceGains(step);
  const std::vector<WeaponSkill> slots = weapon::slotsAt(record(), step);
  if (std::none_of(slots.begin(), slots.end(), [&](const WeaponSkill& skill) { return skill.unlock == step; })) return;
  director().runningScene()->add(make<SkillTipLayer>(), {}, kSkillTipZ)->refresh(general_, step.rank);
}

void CExWeaponDetail::loadMaterial(float) {
  if (take<Packet_S2C_ExclusvieWeaponResourseNew>(this)) refresh(general_);
}

void CExWeaponDetail::announceGains(WeaponStep step) const {
  auto effectsAt = [this](WeaponStep at) {
    return EquipmentLookups::getExclusiveWeaponEffects(record().ident(), at.rank, at.stage);
  };
  std::map<int, float> before = effectsAt(step.previous());
  for (const auto& [type, value] : effectsAt(step)) {
    const int gain = config::wholePart(float(config::wholePart(value)) - before[type]);
    if (gain < 1) continue;
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg2(TypeLookups::getEffectType(type).text("name"), "",
                                                      "+" + std::to_string(gain), "0xffff99", "0x48ff00", 400, 240);
  }
}
