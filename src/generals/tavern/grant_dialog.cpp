#include "generals/tavern/general_table.h"
#include "protocol/general.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

constexpr int kQuestionZ = 2048;

// Asks which general is to get the points that a visitor has granted.
class TavernAddAttr : public ModalLayer {
 public:
  TavernAddAttr(int effectType, int effectValue, CCTarvernDialog* owner)
      : ModalLayer(GeneralTable::frame()), grant_{effectType, effectValue}, owner_(owner) {
    CCTavernGeneralList::kTable.addHeadings(this);
    picture(this, "c298_1.png", {393, 405});
    label(this, gameText("dialog.tavern.addAtt", grant_.name(), grant_.value), {393, 405}, 14, {102, 255, 0});
    ok_ = button(menu, {.looks = "c48", .text = "dialog.tavern.ok", .at = {400, 50}, .colour = kTavernCaption},
                 {this, &TavernAddAttr::menuCallback});
    generals_ = add(make<CCTavernGeneralList>(effectType), {}, 2);
  }

  void menuCallback() {
    const Protocol::SGeneralInfo* general = generals_->selected();
    if (!general || grant_.name().empty()) return;
    const int id = general->generalId;
    question(this, {.text = gameText("dialog.tavern.addAttr", GeneralTools::getGeneralName(id), grant_.name()),
                    .z = kQuestionZ,
                    .yes = [this, id](bool) { give(id); }});
  }

  void animalEnd() { removeFromParent(); }

 private:
  void give(int generalId) {
    ok_->setEnabled(false);
    if (owner_) owner_->sendAddAttrMsg(generalId);
    flash_.runOnceAnimation(this, {this, &TavernAddAttr::animalEnd});
  }

  Grant grant_;
  Weak<CCTarvernDialog> owner_;
  CCTavernGeneralList* generals_;
  MenuItem* ok_;
  GrantFlash flash_;
};

const Door kDoor = door(
    "TavernAddAttr",
    [](const Open& o) -> Node* {
      return make<TavernAddAttr>(jsonInt(o.p, "effectType"), jsonInt(o.p, "effectValue"), tavernOf(o));
    },
    R"({"effectType": 28, "effectValue": 1})");

}  // namespace
}  // namespace generals
