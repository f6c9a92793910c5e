#include "campaign/attack/army_sheet.h"

#include "campaign/attack/army.h"
#include "state/containers.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"

namespace campaign {
namespace {

constexpr Colour kSoulCaption{204, 255, 153}, kSoulValue{53, 255, 196}, kTraitName{255, 250, 190};
constexpr float kColumnX[] = {213, 433}, kColumnWidth = 214, kRowHeight = 32;

struct Drop {
  Run name;
  std::string chance;
};

Drop dropOf(XmlRecord army, int battleKind) {
  if (const XmlRecord drop = army.child("DropItem")) {
    const XmlRecord item = CCDataTools::getItemInfo(drop.integer("itemId"));
    return {{item.text("name"), qualityColour(item.integer("qualityType"))}, chanceOf(drop)};
  }
  const XmlRecord reward = army.child("Reward");
  if (!reward) return {};
  const int type = reward.integer("costType"), id = reward.integer("value");
  const XmlRecord thing = among(type, {24, 34, 42}) ? CCDataTools::getMaterialInfo(id)
                          : type == 53              ? CCDataTools::getSkillCardInfoById(id)
                                                    : XmlRecord();
  return {{thing.text("name"), type == 42 ? kGold : kWhite},
          battleKind == kHardBattle ? reward.text("num") : chanceOf(reward)};
}

std::string percent(int tenThousandths) { return CCDataTools::anyToString(tenThousandths / 100.0) + "%"; }

}  // namespace

i64 meritOf(XmlRecord army, int cityLevel) {
  if (isGroupArmy(army)) return army.integer("baseMerit");  // the same for every member of a team
  const float level = army.real("lv"), own = cityLevel;
  const float factor = level - own > 10 ? 1.5f : std::max(own > 0 ? level / own : 0, 0.75f);
  return i64(army.real("baseMerit") * factor);
}

std::string chanceOf(XmlRecord drop) {
  if (!drop) return {};
  return CCDataTools::getDropRates()
      .findIf([&](XmlRecord r) { return r.real("max") >= drop.real("rate"); })
      .text("name");
}

ArmySheet::ArmySheet(XmlRecord army, XmlRecord troop, int battleKind) : army_(army) {
  addPortrait(battleKind);
  if (!isGroupArmy(army)) {
    if (troop.integer("fastAttack") > 0) addTrait("lk.armydialog.fj", "lk.armydialog.fjtip", 14);
    if (const int id = troop.integer("masterSkill"); id > 0) {
      const XmlRecord skill = CCDataTools::getSkillInfo(id);
      addTrait("lk.armydialog.zgj", skill.text("name") + ":" + skill.text("tooltip"), 12);
    }
  }
  addFacts(battleKind, addSouls(troop));
}

void ArmySheet::addPortrait(int battleKind) {
  Sprite* frame = picture(this, "UI/a/a168.png", {160, 355});
  const std::string file = "Image/" + army_.text(battleKind == kEliteBattle ? "GeneralIcon" : "headIcon");
  Sprite* face = resources().spriteWithFile(file, CCReourceManager::kStandByPicture);
  frame->add(face, frame->contentSize().centre())->setScale(0.8f);
  textBlock(this, army_.child("Talk").content(), {225, 400}, 16, kCream, {300, 0, Align::Left}, kTopLeft);
}

void ArmySheet::addTrait(const char* name, const Text& tip, float tipSize) {
  const Vec at{262 + 80.f * traits_.size(), 315};
  Sprite* mark = picture(this, "d1100.png", at);
  label(mark, name, mark->contentSize().centre(), 16, kTraitName);

  Node* bubble = add(make<Node>(), at + Vec{0, 22}, 20);
  const Label* text = textBlock(bubble, tip, {0, 8}, tipSize, kWhite, {220, 0, Align::Left}, {0.5f, 0});
  picture(bubble, "UI/a/a906.png", {}, {0.5f, 0})->stretchTo({text->width() + 16, text->height() + 16});
  bubble->setVisible(false);
  traits_.push_back({mark, bubble});
}

bool ArmySheet::addSouls(XmlRecord troop) {
  const int dragon = int(troop.number("dragonSoul") * 10000), basalt = int(troop.number("basaltSoul") * 10000);
  const int rosefinch = troop.integer("rosefinchSoul"), tiger = troop.integer("tigerSoul"),
            roc = troop.integer("rocSoul");
  if (dragon <= 0 || basalt <= 0 || rosefinch <= 0 || (tiger <= 0 && roc <= 0)) return false;
  const std::pair<const char*, std::string> souls[] = {
      {"lk.army5", "+" + percent(dragon)},
      {"lk.army6", "+" + std::to_string(rosefinch)},
      {tiger > 0 ? "lk.army7" : "lk.army9", "+" + std::to_string(tiger > 0 ? tiger : roc)},
      {"lk.army8", "-" + percent(basalt)},
  };
  for (int i = 0; i < 4; ++i) {
    addRow("UI/a/a759.png", {kColumnX[i % 2], 260 - i / 2 * 38}, kColumnWidth, {souls[i].first, kSoulCaption},
           {souls[i].second, kSoulValue});
  }
  return true;
}

void ArmySheet::addFacts(int battleKind, bool twoColumns) {
  const Drop drop = dropOf(army_, battleKind);
  const std::pair<const char*, Run> facts[] = {
      {"lk.army0", {std::to_string(meritOf(army_, player::cityLevel()))}},
      {"lk.army1", {}},
      {"lk.army2", drop.name},
      {battleKind == kHardBattle ? "lk.army4" : "lk.army3", {drop.chance}},
  };
  for (int i = 0; i < 4; ++i) {
    const Run caption{facts[i].first, kPaleYellow};
    Label* value = twoColumns ? addRow("UI/a/a129.png", {kColumnX[i % 2], 170 - i / 2 * 38}, kColumnWidth, caption,
                                       facts[i].second)
                              : addRow("UI/a/a169.png", {323, 255 - i * 42}, 434, caption, facts[i].second);
    if (i == 1) attacksLeft_ = value;
  }
}

Label* ArmySheet::addRow(const char* plate, Vec at, float width, const Run& caption, const Run& value) {
  picture(this, plate, at)->stretchTo({width, kRowHeight});
  const Vec left = at - Vec{width / 2, 0};
  label(this, caption.text, left + Vec{12, 0}, 16, caption.colour, kLeft);
  return label(this, value.text, left + Vec{100, 0}, 16, value.colour, kLeft);
}

void ArmySheet::showAttacksLeft(int left) {
  attacksLeft_->setText(std::to_string(left) + "/" + std::to_string(army_.integer("qtyLimit")));
}

void ArmySheet::showTipsAt(Vec screenPoint) {
  for (const Trait& trait : traits_) trait.bubble->setVisible(trait.mark->containsWorldPoint(screenPoint));
}

void ArmySheet::hideTips() {
  for (const Trait& trait : traits_) trait.bubble->setVisible(false);
}

}  // namespace campaign
