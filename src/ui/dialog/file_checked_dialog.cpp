/*
 * Builds a dialog in steps: `addToScene` calls `addDownloadFiles`, which either runs `initUI`
 * directly or has the files checked and comes back through `resCheck`. In `initUI` the background
 * has to be added before the title, which is placed by its size.
 */
#include "ui/dialog/file_checked_dialog.h"

#include "engine/stand_ins.h"
#include "ui/kit/modal_layer.h"
#include "ui/widgets/builders.h"

namespace {

constexpr Vec kCloseInset{20, 20};
constexpr Colour kTitleColour{255, 255, 176};
constexpr float kTitleGap = 4;
constexpr u8 kBackdropOpacity = 120;

}  // namespace

PBDialogBase::PBDialogBase() {
  fitToScreen(this);
  setTouchEnabled(true);
}

// `m_bResOk` is set only on this path; the default `addDownloadFiles` skips it, so false doesn't
// mean that the dialog is unbuilt.
void PBDialogBase::resCheck(bool ok, int) {
  m_bResOk = ok;
  if (loaded(this, ok, Fail::Remove)) initUI();
}

GameMenu* PBDialogBase::addMenu(int kind) {
  GameMenu* menu = kind == kPassingMenu ? static_cast<GameMenu*>(make<MyMenu>()) : make<MyMenuNotPass>();
  menu->setAnchor(kBottomLeft);
  return menu;
}

SpriteItem* PBDialogBase::addMenuItem(std::string_view normal, std::string_view selected, TapCallback tap,
                                      const char* disabled) {
  return UiBuilders::createMenuItem(normal, selected, std::move(tap), disabled);
}

void PBDialogBase::addBackGround(std::string_view picture, bool withClose, bool withMenu) {
  standIns::expectWindow(picture);
  m_pBackground = Sprite::fromFile(picture);
  // Also without its picture the dialog takes the touches, so it needs its buttons.
  if (!m_pBackground) m_pBackground = spriteOf(picture);
  m_bgSize = add(m_pBackground, kScreenCentre)->contentSize();
  // The downcast holds because `addMenu` makes a `MyMenuNotPass` for `kKeepingMenu`.
  if (withMenu) m_pMenu = m_pBackground->add(static_cast<MyMenuNotPass*>(addMenu(kKeepingMenu)), {}, kZ);
  if (!withClose) return;
  m_pCloseItem = addMenuItem("c52_1.png", "c52_2.png", {this, &PBDialogBase::ItemCloseCallBack});
  if (m_pCloseItem && m_pMenu) m_pMenu->add(m_pCloseItem.get(), m_bgSize.corner() - kCloseInset, kZ);
}

Label* PBDialogBase::addTitle(const std::string& text, float fontSize) {
  if (!m_pBackground) return nullptr;
  auto* title = make<Label>(text, fontSize);
  title->setColour(kTitleColour);
  // A title 24 high on a background 400 high is put at y 400 - 12 - 4 = 384.
  return m_pBackground->add(title, {m_bgSize.width / 2, m_bgSize.height - title->height() / 2 - kTitleGap});
}

void PBDialogBase::addBlackBg() { addDim(this, kBackdropOpacity); }
