#include "engine/director.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace items {
namespace {

constexpr int kTabbedWindowTag = 12345, kListTag = 765;
constexpr int kAppointmentTab = 6;

// Tells where the materials of exclusive weapons come from, and leads there.
class CExWeaponAccessDlg : public ModalLayer {
 public:
  CExWeaponAccessDlg() { withFiles(this, {{"UI/a/a217.png"}}, &CExWeaponAccessDlg::waitRes); }

  void waitRes(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void closeCallback() { removeFromParent(); }

  void accessCallback() {
    if (Node* page = findNamed<Node>("CExWeaponDlg")) page->removeFromParent();
    if (Node* window = director().runningScene()->childByTag(kTabbedWindowTag)) window->removeFromParent();
    removeFromParent();
    openTab(kAppointmentTab);
  }

 private:
  void initUI() {
    addFrame({.back = "UI/a/a217.png", .at = {400, 218}, .dim = 150, .close = nullptr});
    const auto [width, height] = background->contentSize();
    label(background, "exWeapon.text3", {width / 2, height - 11}, 14, kPaleYellow);
    const Label* lead = label(background, "exWeapon.text5", {15, height - 40}, 14, {255, 102, 0}, kBottomLeft);
    label(background, "exWeapon.text6", {15 + lead->width(), height - 40}, 14, kWhite, kBottomLeft);
    button(addMenuTo(background, 1), {.looks = "c48", .text = "eq.text2", .at = {width / 2, 30}, .size = 14},
           {this, &CExWeaponAccessDlg::closeCallback});
    list(background, {.pos = {3, 60},
                      .view = {360, 320},
                      .grid = {.dy = 80, .x0 = 180, .y0 = 40},
                      .count = 1,
                      .cell = [this](int) { return appointmentRow(); }})
        ->setTag(kListTag);
  }

  Node* appointmentRow() {
    Sprite* row = spriteOf("UI/a/a718.png");
    label(row, "dialog.appoint.text17", {15, 40}, 18, {255, 255, 176}, kBottomLeft);
    button(listMenu(row),
           {.looks = "c48", .text = "dailyactive.text8", .at = {row->width() - 60, row->height() / 2}, .size = 14},
           {this, &CExWeaponAccessDlg::accessCallback})
        ->setScale(0.9f);
    return row;
  }
};

const Door kDoor = door<CExWeaponAccessDlg>("CExWeaponAccessDlg");

}  // namespace
}  // namespace items
