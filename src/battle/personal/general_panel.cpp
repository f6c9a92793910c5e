// The panel that follows the finger while it rests on a general.

#include "battle/personal/battle_layer.h"
#include "battle/personal/buff_icon.h"
#include "state/general_data.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace battle {
namespace {

constexpr int kPanelZ = 10000;
constexpr int kIconsInARow = 5, kIconStep = 60;

TextNode* addFigures(Node* parent, std::string text, Vec at) {
  auto* figures = parent->add(make<BitmapLabel>(std::move(text), "fonts/arial16.fnt"), at, 1);
  figures->setScale(0.9f);
  return figures;
}

void addPortraitAndName(Node* panel, const GeneralInfo& general, XmlRecord record) {
  const XmlRecord look = general.skinId ? GeneralData::getGeneralSkinInfo(general.skinId) : XmlRecord();
  const std::string head = "Image/" + (look ? look : record).text("icon");
  panel->add(resources().spriteWithFile(head, "d756.png"), {45, panel->height() / 2})->setScale(0.7f);

  Label* name = label(panel, general.name.empty() ? record.text("name") : general.name, {80, 95}, 15,
                      qualityColour(record.integer("qualityType")), kLeft);
  TextNode* level = addFigures(panel, strf("LV%d", general.level), name->position() + Vec(name->width() + 10, 0));
  level->setAnchor(kLeft);
  level->setColour({222, 222, 33});
  if (const XmlRecord item = general.itemId > 0 ? CCDataTools::getItemInfo(general.itemId) : XmlRecord()) {
    panel->add(resources().spriteWithFile("Image/" + item.text("icon")), level->position() + Vec(75, 0))
        ->setScale(0.3f);
  }
}

void addSoldierKind(Node* panel, int soldierType) {
  const int kind = CCDataTools::getSoldierInfo(soldierType).integer("type");
  const int badge = kind <= 5 ? kind + 3 : kind == 6 ? 7 : kind == 7 ? 6 : 4;
  Sprite* back = picture(panel, strf("d30%d.png", badge), {280, 100});
  label(back, CCDataTools::getSoldierType(kind).text("shortName"), back->contentSize().centre(), 15, {233, 233, 44});
}

void addSkill(Node* panel, const GeneralInfo& general, XmlRecord record) {
  label(panel, "battle.label.skillname", {80, 66}, 15, kWhite, kLeft);
  const int used = general.reportedSkill();  // a look may bring one of its own
  if (const XmlRecord skill = CCDataTools::getSkillInfo(used ? used : record.integer("skillId"))) {
    label(panel, skill.text("name") + strf(" LV%d", general.skillLevel), {200, 66}, 18, {255, 255, 162});
  }
}

void fillBar(Sprite* bar, Rect full, i64 value, i64 most) {
  const double share = most > 0 ? std::clamp(double(value) / most, 0.0, 1.0) : value > 0;
  bar->showLeftPart({full.width * share, full.height});
}

// Three groups, each beginning a row of its own. Some kinds of buff only get in while there is room.
std::array<std::vector<const ActionBuffNew*>, 3> groupBuffs(const std::map<int, ActionBuffNew>& buffs) {
  constexpr size_t kAlways = ~size_t{0};
  constexpr struct {
    int group;
    size_t room;
  } kByKind[] = {{1, kAlways}, {0, 10}, {2, kAlways}, {1, 5}, {2, 5}};

  std::array<std::vector<const ActionBuffNew*>, 3> groups;
  for (const auto& [id, buff] : buffs) {
    const XmlRecord record = CCDataTools::getBuffInfoById(id);
    const size_t kind = record.integer("isBuff");
    if (record.text("buffIcon").empty() || kind >= std::size(kByKind)) continue;
    auto& group = groups[kByKind[kind].group];
    if (group.size() < kByKind[kind].room) group.push_back(&buff);
  }
  return groups;
}

int rowsFor(int icons) { return (icons + kIconsInARow - 1) / kIconsInARow; }

}  // namespace

void CCPersonerBattleLayer::onTouchesBegan(std::span<const Touch> touches) {
  if (infoPanel || touches.empty()) return;
  for (bool left : {true, false}) {
    for (int position = 1; position <= kPlacesOfASide; ++position) {
      const auto& area = place(left, position).touchRect;
      if (!area || !area->contains(touches.front().location)) continue;
      closeInfoPanel();
      infoPanel = getGeneralInfo(*generalAt(left, position), left);
      if (!infoPanel) return;
      infoPanel->setAnchor(left ? kBottomLeft : kBottomRight);
      add(infoPanel, inDesignPoints(touches.front().location), kPanelZ, kInfoPanelTag);
      return;
    }
  }
}

void CCPersonerBattleLayer::onTouchesMoved(std::span<const Touch> touches) {
  if (infoPanel && !touches.empty()) infoPanel->setPosition(inDesignPoints(touches.front().location));
}

void CCPersonerBattleLayer::onTouchesEnded(std::span<const Touch>) { closeInfoPanel(); }

void CCPersonerBattleLayer::closeInfoPanel() {
  infoPanel = nullptr;
  removeChildByTag(kInfoPanelTag);
}

Node* CCPersonerBattleLayer::getGeneralInfo(const GeneralInfo& general, bool left) {
  const XmlRecord record = CCDataTools::getGeneralInfo(general.configId());
  if (!record || !isBattlePosition(general.position)) return nullptr;
  infoGeneral = general;
  infoIsLeft = left;
  Sprite* panel = spriteOf("UI/a/a772.png");
  addPortraitAndName(panel, general, record);
  addSoldierKind(panel, general.soldierType);
  addSkill(panel, general, record);
  addPanelBars(panel);
  addPanelBuffs(panel);
  return panel;
}

void CCPersonerBattleLayer::addPanelBars(Node* panel) {
  auto addBar = [&](const char* caption, float y, const char* fill, Weak<Sprite>& bar, Rect& full,
                    Weak<TextNode>& text) {
    const float captionWidth = label(panel, caption, {80, y}, 15, kWhite, kLeft)->width();
    Sprite* back = picture(panel, "b06.png", {80 + captionWidth, y}, kLeft);
    bar = picture(back, fill, {1.5, back->height() / 2}, kLeft);
    full = bar->textureRect();
    text = addFigures(back, "", back->contentSize().centre());
  };
  addBar("battle.label.bingli", 45, "b07.png", soldierBar, soldierBarRect, soldierLabel);
  addBar("battle.label.shiqi", 21, "b08.png", moraleBar, moraleBarRect, moraleLabel);
  updateInfoText();
}

void CCPersonerBattleLayer::updateInfoText() {
  if (!soldierBar) return;  // it goes with the panel
  const Troop shown = place(infoIsLeft, infoGeneral.position);
  const i64 soldiers = std::max<i64>(shown.soldiers, 0);  // the last blow may have been larger than needed
  fillBar(soldierBar, soldierBarRect, soldiers, infoGeneral.maxSoldiers);
  fillBar(moraleBar, moraleBarRect, shown.morale, kFullMorale);
  soldierLabel->setText(std::to_string(soldiers) + "/" + std::to_string(infoGeneral.maxSoldiers));
  moraleLabel->setText(std::to_string(shown.morale) + "/100");
}

void CCPersonerBattleLayer::addPanelBuffs(Node* panel) {
  const auto groups = groupBuffs((infoIsLeft ? leftBuffs : rightBuffs)[infoGeneral.position]);
  int rowsLeft = 0;
  for (const auto& group : groups) rowsLeft += rowsFor(group.size());
  if (rowsLeft == 0) return;

  Node* back = NineSlice::fromFile("UI/a/a1158.png", {20, 20, 260, 85});
  if (!back) back = make<Node>();
  back->setContentSize({300, kIconStep * rowsLeft + 10});
  back->setAnchor(kTop);
  panel->add(back, {panel->width() / 2, 0});
  for (const auto& group : groups) {
    for (int i = 0; i < std::ssize(group); ++i) {
      const int rowsBelow = rowsLeft - 1 - i / kIconsInARow;
      addIconToBg(back, group[i], {kIconStep * (i % kIconsInARow) + 30, kIconStep * rowsBelow + 32});
    }
    rowsLeft -= rowsFor(group.size());
  }
}

void CCPersonerBattleLayer::addIconToBg(Node* bg, const ActionBuffNew* buff, Vec at) {
  const XmlRecord record = CCDataTools::getBuffInfoById(buff->buffId);
  if (record.text("buffIcon").empty()) return;
  Node* icon = bg->add(NodeBuff::create("Image/BuffIcon/" + record.text("buffIcon"), record.integer("isBuff")), at, 1);
  auto write = [icon](std::string text, Vec place) { label(icon, std::move(text), place, 11, kYellow, kCentre, 2); };
  write(record.text("name"), {0, 25});
  write(std::to_string(buff->isAdd), {14, -12});
  if (buff->buffLevel) write(std::to_string(buff->buffLevel), {-14, -12});
}

}  // namespace battle
