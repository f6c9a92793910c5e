/*
 * Shows a pop-up with one row for each configured buff that has both an icon and a tip. The
 * constructor only asks for the pictures, and resultRes builds the content once they are there, so
 * closeMenu stays null until then. The rows come from the inner list's OnInit.
 */
#include "battle/controls/buff_list.h"

#include "config/lookups/type_lookups.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

namespace battle {

static const Door kDoor = door<CGameBufferShowLayer>("CGameBufferShowLayer");

CGameBufferShowLayer::CGameBufferShowLayer() {
  withFiles(this, {{"UI/a/a754_1.png", "UI/a/a634.png", "UI/a/a847.png"}}, &CGameBufferShowLayer::resultRes);
}

void CGameBufferShowLayer::resultRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  fitToScreen(this);
  Sprite* background = picture(this, "UI/a/a754_1.png", kScreenCentre);
  Sprite* plate = picture(background, "UI/a/a847.png", {251, 300});
  label(plate, "battle.menuitem.bufferMsgTitle", plate->contentSize().centre(), 18, {254, 251, 164});
  picture(background, "d1006.png", {251, 10});
  closeMenu = addMenuTo<MyMenu>(background);
  button(closeMenu, {.looks = {"c272_1.png", "c272_2.png", "c272_2.png"}, .at = {500, 300}, .z = 5},
         {this, &CGameBufferShowLayer::menuCallBack});
  addChild(CGameBufferShow::create());
}

CGameBufferShow* CGameBufferShow::create() {
  auto* view = make<CGameBufferShow>();
  view->setInitInfo(false, {}, {155, 100}, {480, 260}, kVertical);
  view->InitUi();
  return view;
}

// extent is both the offset of the next row and the running total. Rows go downwards at minus
// extent, and a step of 62 leaves a gap of 2 below a row of 60.
void CGameBufferShow::OnInit(float& extent, bool&) {
  constexpr float kRowStep = 62;
  for (XmlRecord buff : TypeLookups::getCallBuffInfo()) {
    const std::string icon = buff.text("buffIcon"), tip = buff.text("mobiletip");
    // Skipping comes before extent grows, so an incomplete record leaves no hole in the list.
    if (icon.empty() || tip.empty()) continue;

    auto* row = m_pContentNode->add(make<ColourLayer>(Colour{8, 30, 25}, 255, Size{475, 60}), {140, -extent});
    Sprite* frame = picture(row, "UI/a/a634.png", {40, row->height() / 2});
    frame->setScale(0.7f);
    // Scales multiply from parent to child, so the icon appears at 0.7 * 0.5 = 0.35 of its size.
    frame->add(resources().spriteWithFile("Image/BuffIcon/" + icon), frame->contentSize().centre())->setScale(0.5f);
    addLabel(row, buff.text("name"), {430, 45}, {0, 245, 0}, Align::Left, 15);
    addMultiLineLabel(m_pContentNode, tip, 390, {215, 30 - extent}, {242, 240, 200}, Align::Left, 15, kTopLeft);
    extent += kRowStep;
  }
}

}  // namespace battle
