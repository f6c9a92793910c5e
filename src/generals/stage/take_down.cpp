#include "generals/stage/take_down.h"

#include "state/globel_value.h"
#include "ui/items/label_line.h"
#include "ui/kit/kit.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

enum ButtonTag { kOk, kCancel };
constexpr float kHeadsY = 200;
constexpr Colour kTip{255, 255, 176};

const Door kDoor = door(
    "GeneralAppointStageDownDialog",
    [](const Open& o) -> Node* {
      const auto* cell = o.carried<Protocol::InheritGeneralCell>();
      return cell ? GeneralAppointStageDownDialog::create(*cell) : nullptr;
    },
    [](Open& o) {
      o.with = make<Boxed<Protocol::InheritGeneralCell>>(Protocol::InheritGeneralCell{1, 0, 6, 0, 6, 40});
    });

}  // namespace

GeneralAppointStageDownDialog* GeneralAppointStageDownDialog::create(Protocol::InheritGeneralCell cell) {
  auto* dialog = make<GeneralAppointStageDownDialog>(cell);
  dialog->addDownloadfiles();
  return dialog;
}

void GeneralAppointStageDownDialog::addDownloadfiles() {
  withFiles(this, {{"UI/a/a1262.png", "UI/a/a1263.png"}}, &GeneralAppointStageDownDialog::resCheck);
}

void GeneralAppointStageDownDialog::initUI() {
  addBackGround("UI/a/a1263.png", false, true);
  const float middle = m_bgSize.width / 2;
  label(m_pBackground, "generalAppoint.downGeneral", {middle, m_bgSize.height - 18}, 18, kPaleYellow);
  addGeneral(cell_.generalId, GlobelValue::s_generalAppointmentStage.inheritLevel, middle - 120, {6, 255, 106});
  addGeneral(cell_.originGeneralId, cell_.originLevel, middle + 120, kWhite);
  picture(m_pBackground, "d1318.png", {middle, kHeadsY});
  label(m_pBackground, "generalAppoint.downGeneral.downto", {middle, kHeadsY - 35}, 18);
  addLabelLine(m_pBackground,
               {{"generalAppoint.downGeneral.tip1", kTip},
                {"generalAppoint.downGeneral.tip2", {255, 51, 51}},
                {"generalAppoint.downGeneral.tip3", kTip}},
               {70, 100}, 16);

  const TapCallback tap{this, &GeneralAppointStageDownDialog::ItemMenuCallback};
  button(m_pMenu, {"c47", "button.sure", {middle - 100, 50}, kOk, 16}, tap);
  button(m_pMenu, {"c47", "button.cancel", {middle + 100, 50}, kCancel, 16}, tap);
}

void GeneralAppointStageDownDialog::addGeneral(u32 generalId, u32 level, float x, Colour colour) {
  picture(m_pBackground, "UI/a/a1262.png", {x, kHeadsY});
  Sprite* head = GeneralTools::createGeneralHeadpg(int(generalId), true);
  if (!head) return;
  m_pBackground->add(head, {x, kHeadsY});
  label(m_pBackground, strf("Lv%d", int(level)), {x, kHeadsY - head->height() / 2 - 10}, 16, colour);
}

void GeneralAppointStageDownDialog::ItemMenuCallback(Object* sender) {
  if (static_cast<Node*>(sender)->tag() == kOk) confirmed_();
  removeFromParent();
}

}  // namespace generals
