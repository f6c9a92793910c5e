/*
 * Lets a player pick one of three countries or leave the pick to the server, then sends his city
 * out to the map. The tapped row of kChoices is kept as a number in choice_, and that number goes
 * out in the request. From there control runs through a chain of answers: menuOkCallBack asks for
 * the country, waitRes reads the result from GlobelValue and asks for the move, and waitMoveInRes
 * opens the area map.
 */
#include "protocol/area.h"
#include "protocol/character.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/button_factories.h"

namespace country {
namespace {

using namespace Protocol;

constexpr int kRandom = 0, kRandomRewardType = 2, kRandomReward = 280;
constexpr Vec kToastAt{400, 320};
constexpr Colour kHintColour{255, 168, 89}, kNoteColour{202, 195, 169};

// By the number that the server knows the choice by.
constexpr struct {
  const char *normal, *chosen;
  Vec at;
  // welcome is null for row 0, which stands for no country of its own; waitRes tests for that
  // before it shows a greeting.
  const char *name, *welcome;
} kChoices[] = {
    {"c38_1.png", "c38_2.png", {548, 265}, "world.selectCountry.x", nullptr},
    {"c35_1.png", "c35_2.png", {405, 340}, "world.selectCountry.su", "world.selectCountry.notice3"},
    {"c37_1.png", "c37_2.png", {685, 340}, "world.selectCountry.wu", "world.selectCountry.notice4"},
    {"c36_1.png", "c36_2.png", {548, 405}, "world.selectCountry.wei", "world.selectCountry.notice5"},
};

constexpr Piece kLayout[] = {
    picture("d346.png", {325, 280}, kTopLeft, 2),
    picture("d347.png", {468, 350}, kTopLeft, 3),
    picture("d348.png", {605, 280}, kTopLeft, 4),
    picture("d349.png", {468, 220}, kTopLeft, 5),
    label("world.selectCountry.msg1", {548, 120}, 16, kHintColour),
    label("world.selectCountry.msg2", {550, 100}, 16, kHintColour),
    label("world.selectCountry.choose", {190, 290}, 20, {254, 255, 0}),
    label("world.selectCountry.notice1", {190, 203}, 16, kNoteColour),
    label("world.selectCountry.notice2", {190, 183}, 16, kNoteColour),
};

// Where a player without a country joins one, before his city moves into the world.
class CSelectCountryDialog : public ModalLayer {
  using Self = CSelectCountryDialog;

 public:
  CSelectCountryDialog() : ModalLayer({.back = "UI/a/a94.png", .closeInset = 15, .menuZ = 30}) {
    addPieces(this, kLayout);
    for (const auto& choice : kChoices) {
      MenuItem* item = CDialogButtonWidget::getButtonItem(choice.normal, choice.chosen, choice.chosen, "", 0, 0, 22);
      item->setCallback({this, &Self::menuItemCallBack});
      // The tag is the size of the vector before the push, so the buttons get 0, 1, 2, 3 and each
      // tag is also the button's row in kChoices.
      buttons_.push_back(menu->add(item, choice.at, 0, buttons_.size()));
    }
    button(menu, {{"c72_1.png", "c72_2.png", "c72_3.png"}, "comfirm", {120, 160}, kNoTag, 22},
           {this, &Self::menuOkCallBack})
        ->setAnchor(kTopLeft);
    choiceLabel_ = label(this, "", {185, 245}, 35, {70, 199, 72});
    // Comes last because the handler needs the filled buttons_ and choiceLabel_. Confirming
    // without a tap therefore sends 0.
    menuItemCallBack(buttons_[kRandom]);
  }

  void menuItemCallBack(Object* sender) {
    choice_ = chooseOne(buttons_, choice_, static_cast<Node*>(sender)->tag());
    choiceLabel_->setText(gameText(kChoices[choice_].name));
  }

  void menuOkCallBack() { ask(this, Packet_C2S_SelectCountry::of(choice_), &Self::waitRes, {.layer = true}); }

  void waitRes(float) {
    if (!take<Packet_S2C_SelectCountryRes>(this) || GlobelValue::selectCountryRes.result != 0) return;
    const u8 given = GlobelValue::selectCountryRes.country;
    // The greeting follows the country the server gave, the reward what the player asked for.
    // Picking 0 and being given 2 shows notice4 and the reward of 280; picking 2 shows notice4
    // alone. The size check keeps a number above 3 from reading past the table.
    if (given < std::size(kChoices) && kChoices[given].welcome) toast(kChoices[given].welcome, "0x33cc00", kToastAt);
    if (choice_ == kRandom)
      CCNoticeLayer::sharedNoticeLayer()->showReward(kRandomRewardType, kRandomReward, kToastAt.x, kToastAt.y, false,
                                                     0);
    ask(this, Packet_C2S_AreaMoveCity::of(player::ownArea(), GlobelValue::worldIndex), &Self::waitMoveInRes,
        {.every = 1, .layer = true});
  }

  void waitMoveInRes(float) {
    if (!take<Packet_S2C_MoveinRes>(this)) return;
    openAreaMap(player::ownArea(), player::areaPage());
  }

 private:
  std::vector<MenuItem*> buttons_;
  Label* choiceLabel_;
  int choice_ = kRandom;
};

const Door kDoor = door<CSelectCountryDialog>("CSelectCountryDialog");

}  // namespace
}  // namespace country
