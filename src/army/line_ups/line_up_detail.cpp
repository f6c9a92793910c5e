#include "army/line_ups/line_up_detail.h"

#include "army/formation/formation_grid.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"

namespace army {
namespace {

constexpr Colour kLineInk{255, 246, 195};

constexpr Piece kSummary[] = {
    picture("UI/a/a210.png", {95, 28}),
    picture("UI/a/a210.png", {260, 28}),
    label("dialog.formation.formationarrangement.text1", {50, 28}, 16, kCream),
    label("dialog.formation.formationarrangement.text2", {220, 28}, 16, kCream),
};

Vec placeOf(int slot) { return {80 + 100 * (slot % 3), 325 - 110 * (slot / 3)}; }

void addGeneral(Node* back, FormationLayer::General entry) {
  const XmlRecord general = CCDataTools::getGeneralInfo(entry["generalId"]);
  if (!general || !isPosition(entry["pos"])) return;
  Node* head =
      back->add(generalHead(general, {.scale = 0.68f, .mark = 0, .name = false}), placeOf(entry["pos"] - 1), 1);
  FormationArrangement::addGeneralTag(head, general);
  const float x = head->width() / 2;
  label(head, gameText("report.neirong.skill") + CCDataTools::getSkillInfo(entry["skill"]).text("name"), {x, -25}, 20,
        kLineInk);
  label(head, gameText("report.neirong.soldierNum") + std::to_string(entry["maxSoldierNum"]), {x, -45}, 20, kLineInk);
}

}  // namespace

FormationLayer::FormationLayer(int formationId, const std::vector<General>& generals) {
  claimTouches(0, true);
  Sprite* back = picture(this, "UI/a/a208_1.png", kScreenCentre);
  button(addMenuTo(back, 50), {.looks = "c52", .at = back->contentSize().corner()},
         {this, &FormationLayer::menuCloseCallback});
  for (int slot = 0; slot < kSlots; ++slot) picture(back, "c202_1.png", placeOf(slot));
  for (const General& general : generals) addGeneral(back, general);

  addPieces(back, kSummary);
  label(back, technologyOf(formationId).text("name"), {120, 28}, 16);
  if (const auto* own = roster::findFormation(formationId))
    label(back, std::to_string(own->formationByte), {290, 28}, 16);
}

}  // namespace army
