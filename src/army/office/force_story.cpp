/*
 * Shows the description of one elite force in a dialog, opened through the door with the force id
 * in its JSON. The constructor only stores the id and asks for the background picture; initUI
 * builds the content.
 */
#include "army/office/force_card.h"
#include "ui/data_tools.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"

namespace army {
namespace {

// The story of an elite force.
class CMilitarySoldierBackgroundLayer : public PBDialogBase {
 public:
  explicit CMilitarySoldierBackgroundLayer(int id) : id_(id) {
    withFiles(this, {{"UI/a/a1324.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBlackBg();
    // The background comes before the title and the text, because both are placed by its size.
    addBackGround("UI/a/a1324.png", true, true);
    addTitle(gameText("MilitarySoldier.background"), 16)->setY(m_bgSize.height - 12);
    textBlock(m_pBackground, "    " + soldierDescription(CCDataTools::getEliteforceInfo(id_)), m_bgSize.centre(), 18,
              kParchment, {m_bgSize.width - 30, 0, Align::Left});
  }

 private:
  int id_;
};

const Door kDoor = door(
    "CMilitarySoldierBackgroundLayer",
    [](const Open& o) -> Node* { return make<CMilitarySoldierBackgroundLayer>(jsonInt(o.p, "soldierId")); },
    R"({"soldierId": 1})");

}  // namespace
}  // namespace army
