#include "platform/utf8.h"
#include "protocol/area.h"
#include "protocol/requests/city.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/text_input.h"
#include "world/dialogs/dialog_parts.h"

namespace world {
namespace {

using namespace Protocol;

constexpr int kInputTag = 10;

AreaInfo_S2C* ownCityOn(Packet_S2C_AreaPartInfo& page) {
  return findBy(page.cities, &AreaInfo_S2C::name, player::name());
}

// The player writes the one character on his city's flag.
class CAreaFlagInputDialog : public CCDialogBase2 {
 public:
  explicit CAreaFlagInputDialog(Node* cityDialog);

  void menuOkCallBack();
  void menuCancelCallBack() { removeFromParent(); }

 private:
  Weak<Node> cityDialog_;
  TextFieldTTFDefaultTest* input_;
};

const Door kDoor = door("CAreaFlagInputDialog", [](const Open& open) -> Node* {
  return make<CAreaFlagInputDialog>(dynamic_cast<Node*>(open.opener));
});

CAreaFlagInputDialog::CAreaFlagInputDialog(Node* cityDialog) : cityDialog_(cityDialog) {
  setTitle(gameText("area.detailInfo"));
  label(this, "area.flag.prompt", {85, 407}, 22, {240, 240, 153}, kTopLeft, 1);
  picture(this, "UI/a/a166.png", {82, 380}, kTopLeft, 2);
  auto* buttons = addMenuTo(this, 3);
  cornerButton(buttons, kMainButton, "comfirm", {200, 120}, {this, &CAreaFlagInputDialog::menuOkCallBack});
  cornerButton(buttons, kMainButton, "cancel", {450, 120}, {this, &CAreaFlagInputDialog::menuCancelCallBack});

  input_ = add(make<TextFieldTTFDefaultTest>(Size{24, 24}, Align::Left, 24.f), {}, 4, kInputTag);
  input_->place({90, 370}, kTopLeft, {90, 160, 630, 217});
  input_->setTextCount(1);
  if (const AreaInfo_S2C* city = ownCityOn(GlobelValue::areaPartInfo)) input_->setText(city->flag);
}

void CAreaFlagInputDialog::menuOkCallBack() {
  const std::string flag(utf8::cutToBytes(input_->text(), decltype(AreaInfo_S2C::flag)::kRoom));
  Packet_C2S_ChangePlayerFlag::of(flag).send();
  // No answer comes, so the shown page and its cached copy are changed here.
  auto& shown = GlobelValue::areaPartInfo;
  for (auto* page : {&shown, &GlobelValue::areaPartInfos[shown.worldId][shown.page]}) {
    if (AreaInfo_S2C* city = ownCityOn(*page)) city->flag = flag;
  }
  Answers::shared().raise(Packet_S2C_AreaPartInfo::kId);
  if (cityDialog_) cityDialog_->removeFromParent();
  removeFromParent();
}

}  // namespace
}  // namespace world
