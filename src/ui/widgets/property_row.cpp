#include "ui/widgets/property_row.h"

#include "ui/resources/resource_manager.h"
#include "ui/widgets/builders.h"

namespace {

constexpr int kWideFontSize = 20;
constexpr float kWideNameOffset = 145, kWideValueOffset = 45;
constexpr Colour kPaleGreen{204, 255, 153};

}  // namespace

void CDialogProPertyWidget::setSprite(const std::string& file) {
  Sprite* background = Sprite::fromFile(file);
  if (!background) background = resources().spriteWithFile(file);
  build(background, kWideFontSize, kWideNameOffset, kWideValueOffset, kWhite);
}

void CDialogProPertyWidget::setSpriteFrame(std::string_view frame) {
  build(frameOrEmpty(frame), kWideFontSize, kWideNameOffset, kWideValueOffset, kWhite);
}

void CDialogProPertyWidget::setSprite(const std::string& file, int fontSize, float nameOffset, float valueOffset) {
  build(fileOrEmpty(file), fontSize, nameOffset, valueOffset, kPaleGreen);
}

void CDialogProPertyWidget::build(Sprite* background, int fontSize, float nameOffset, float valueOffset,
                                  Colour nameColour) {
  background_ = background;
  background->setAnchor(kTopLeft);
  Vec centre = background->contentSize().centre();
  name_ = UiBuilders::addLabel(background, "", centre - Vec{nameOffset, 0}, fontSize, nameColour);
  value_ = background->add(make<Label>("", fontSize), centre + Vec{valueOffset, 0}, 1);
}

void CDialogProPertyWidget::setPropertyName(std::string text) {
  if (name_) name_->setText(std::move(text));
}

void CDialogProPertyWidget::setPropertyValue(std::string text) {
  if (value_) value_->setText(std::move(text));
}
