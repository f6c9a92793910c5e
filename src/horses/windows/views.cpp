#include "horses/windows/views.h"

#include "config/lookups/horse_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"

namespace horses {

InstructionView::InstructionView(Look look) : look_(look), text_(gameText("horse.info.text28")) {}

void InstructionView::OnInit(float& extent, bool&) {
  const Label* text = addMultiLineLabel(m_pContentNode, text_, look_.width, {look_.x, 10}, look_.colour, Align::Left,
                                        look_.size, kTopLeft);
  extent += std::trunc(text->height()) + 35;
}

void InstructionView::updateInfo(std::string text) {
  text_ = std::move(text);
  m_pContentNode->removeFromParent();
  InitUi();
}

void BloodLineView::OnInit(float& extent, bool&) {
  constexpr float kPitch = 50;
  m_lineMenu = addMenuTo<MyMenu>(m_pContentNode, 8);
  Vec at = firstAt_ + Vec{0, kPitch};
  for (XmlRecord line : StoreLookups::getHorseBloodCfg().children("Blood")) {
    at.y -= kPitch;
    if (line.integer("canShow") == 0) continue;
    const int stage = HorseLookups::getHorseIdentByBlood(line.ident());
    Button look = lookOf(line, stage);
    look.text = line.text("name");
    look.at = at;
    look.tag = kFirstLineTag + line.ident();
    MenuItem* item = button(m_lineMenu, look, getHandler());
    if (!StateLookups::isHaveHorse(stage)) addMark(item, "d998.png");
    finish(item, stage);
    extent = std::max(extent, firstAt_.y - at.y + kPitch);
  }
}

void BloodLineView::addMark(Node* item, const char* name) {
  picture(item, name, {item->width() - 20, item->height() / 2});
}

}  // namespace horses
