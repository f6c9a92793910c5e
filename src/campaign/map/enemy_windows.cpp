#include "campaign/map/campaign_scene.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace campaign {
namespace {

constexpr char kRowPicture[] = "UI/a/a917.png";
constexpr Colour kNameGreen{81, 219, 123}, kTextBlue{51, 255, 255};

void addCaptions(Node* row, const char* upper, const char* lower, float x) {
  label(row, upper, {x, row->height() * 0.75f}, 16, kPaleYellow);
  label(row, lower, {x, row->height() / 2}, 16, kPaleYellow);
}

void addDescription(Node* row, const std::string& text, float x, float width) {
  textBlock(row, text, {x, row->height() / 2 + 10}, 16, kTextBlue, {width, 0, Align::Left}, kTopLeft);
}

Node* soldierRow(XmlRecord exhibit) {
  Sprite* row = spriteOf(kRowPicture);
  const XmlRecord soldier = StoreLookups::getSoldierInfo(exhibit.integer("valueId"));
  if (!soldier) return row;
  Sprite* card = picture(row, "c205_1.png", {50, row->height() / 2});
  card->setScale(0.9f);
  showSoldierOn(card, soldier);
  label(card, soldier.text("name"), {card->width() / 2, 26}, 16, kPaleYellow);
  addCaptions(row, "dialog.campass.text13", "dialog.campass.text14", 150);
  label(row, TypeLookups::getSoldierType(soldier.integer("type")).text("name"), {230, row->height() * 0.75f}, 16,
        kNameGreen);
  addDescription(row, exhibit.child("Content").content(), 210, 450);
  return row;
}

Node* skillRow(XmlRecord exhibit) {
  const XmlRecord skill = StoreLookups::getSkillInfo(exhibit.integer("valueId"));
  if (!skill) return nullptr;
  Sprite* row = spriteOf(kRowPicture);
  addCaptions(row, "dialog.campass.text15", "dialog.campass.text16", 50);
  textBlock(row, skill.text("name"), {110, row->height() * 0.75f + 10}, 16, kNameGreen, {100, 20, Align::Left},
            kTopLeft);
  addDescription(row, skill.text("tooltip"), 110, 600);
  return row;
}

// Lists what the enemies of the current campaign field: their kinds of soldier, or their skills.
template <bool Soldiers>
class EnemyWindow : public CCDialogBase1 {
 public:
  EnemyWindow() { withFiles(this, {{"UI/a/a916.png", kRowPicture}}, &EnemyWindow::resourceCheck); }

  void resourceCheck(bool ok, int) {
    if (ok) initInfoItem();
  }

  void initInfoItem() {
    const auto* map = dynamic_cast<CCGameCampainSence*>(runningScene());
    const XmlRecords exhibits =
        CampaignLookups::getCampinSoldierOrSkilInfo(map ? map->campaignId : player::lastStage(), Soldiers);
    list(this, {.pos = {30, 10},
                .view = {760, 430},
                .grid = {.dy = 121, .x0 = 370, .y0 = 66, .least = 430},
                .count = exhibits.count(),
                .cell = [exhibits](int i) { return Soldiers ? soldierRow(exhibits[i]) : skillRow(exhibits[i]); }});
  }
};

using CEnemySoilderInfoDialog = EnemyWindow<true>;
using CEnemySkillInfoDiglog = EnemyWindow<false>;

const Door kSoldiersDoor = door<CEnemySoilderInfoDialog>("CEnemySoilderInfoDialog");
const Door kSkillsDoor = door<CEnemySkillInfoDiglog>("CEnemySkillInfoDiglog");

}  // namespace
}  // namespace campaign
