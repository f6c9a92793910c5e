#include "ui/generals/navy_card.h"

#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "state/generals.h"
#include "ui/generals/general_card.h"
#include "ui/generals/navy_breakthrough.h"
#include "ui/generals/show_area.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr const char* kBar = "UI/a/a334.png";
constexpr Vec kHeadAt{120, 62};

float navyBonus(u32 level) { return level <= 100 ? level : 100 + (level - 100) * 0.2; }

}  // namespace

CSeaGenInfoPanel::CSeaGenInfoPanel() {
  Sprite* back = add(resources().spriteWithFile("UI/a/a445.png"), {});
  back->setAnchor(kBottomLeft);
  label(this, "general.info", {back->width() / 2, back->height() - 10}, 14, kPaleYellow);
  addRows();
  bonusLabel = label(this, "general.info.label50", {410, 77}, 18, {255, 51, 51}, kTopLeft, 11);

  Sprite* frame = picture(this, "UI/a/a113.png", kHeadAt, kCentre, 30);
  frame->setScale(1.1f);
  headPicture = picture(frame, CCReourceManager::kStandByPicture, frame->contentSize().centre());
  headPicture->setScale(0.9f);
  headPicture->setVisible(false);
  button(addMenuTo(this, 31), {"c223", "eq9", kHeadAt - Vec{0, 47}, kNoTag, 16, {255, 255, 0}, 2},
         {this, &CSeaGenInfoPanel::showCallback})
      ->showWhile({this, [this] { return roster::findListed(generalId) != nullptr; }});
  showArea = add(make<CCGeneralShowArea>(), {55, -225}, 30);
}

void CSeaGenInfoPanel::addRows() {
  constexpr const char* kNames[] = {"general.info.label1", "general.info.label10", "dialog.hunting.text11"};
  for (int row = kName; row <= kExperience; ++row) {
    rows[row].setSprite(kBar, 18, 140, 50);
    rows[row].setPropertyName(gameText(kNames[row]));
    rows[row].getPropertyName()->setColour(kCream);
    add(rows[row].getSprite(), {200, 107 - 32 * row}, 10 + row);
  }
  // The level's bar is cut short, to leave room for the bonus.
  rows[kLevel].getSprite()->setTextureRect({{0, 0}, {150, 26}});
  rows[kLevel].getPropertyValue()->setX(150);
  picture(this, kBar, {350, 75}, kTopLeft, 10)->setTextureRect({{357, 0}, {40, 26}});
}

void CSeaGenInfoPanel::updateGeneralInfo(unsigned id, CCGeneralsPanel*) {
  if (std::exchange(generalId, id) != id) showArea->setVisible(false);
  const XmlRecord general = StoreLookups::getGeneralInfo(id);
  if (!general) return;
  resources().spriteChangeFile(headPicture, GeneralTools::getGeneralHeadIconPath(id),
                               CCReourceManager::kStandByPicture);
  headPicture->setVisible(true);

  const auto* own = roster::findGeneral(id);
  rows[kName].setPropertyValue(own ? nameWithLevel(general.text("name"), own->level) : "");
  rows[kName].getPropertyValue()->setColour(qualityColour(general.integer("qualityType")));
  updateExp(id);
}

void CSeaGenInfoPanel::updateExp(int id) {
  const auto* own = roster::findGeneral(id);
  rows[kLevel].setPropertyValue(own ? std::to_string(own->navyLevel) + gameText("eq.lvl") : "");
  rows[kExperience].setPropertyValue(
      own ? std::to_string(own->navyExp) + "/" + std::to_string(navyExperienceOf(own->navyLevel)) : "");
  bonusLabel->setText(gameText("general.info.label50") + (own ? strf("%.1f%%", navyBonus(own->navyLevel)) : ""));
  if (own && suddenFightPanel) suddenFightPanel->updateInfo(id);  // its price falls as he learns
}

void CSeaGenInfoPanel::showCallback(Object*) { showArea->toggle(generalId); }
