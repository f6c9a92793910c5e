#include "chat/horse_card.h"

#include "config/horse_stars.h"
#include "config/lookups/horse_lookups.h"

namespace chat {
namespace {

constexpr Colour kCaptionColour{244, 229, 169}, kValueColour{255, 235, 61};
constexpr int kFirstAttributeText = 19;

// Gives the row's height.
float addRow(Node* rows, float y, const Text& caption, const std::string& value) {
  Sprite* row = picture(rows, "UI/a/a111.png", {0, y});
  const auto [width, height] = row->contentSize();
  label(row, caption, {value.empty() ? width / 2 : width / 4, height / 2}, 14, kCaptionColour);
  if (!value.empty()) label(row, value, {width * 3 / 4, height / 2}, 16, kValueColour);
  return height;
}

}  // namespace

CCShowHorseLayer::CCShowHorseLayer() {
  picture(this, "UI/a/a862_2.png", {});
  middle_ = picture(this, "UI/a/a862_4.png", {0, -74.5});
  bottom_ = picture(this, "UI/a/a862_3.png", {0, -149});
  title_ = picture(this, "UI/a/a862_1.png", {0, -10});
  name_ = label(title_, {}, title_->contentSize().centre(), 18, kValueColour);
  rows_ = add(make<Node>(), {}, 1);
}

bool CCShowHorseLayer::ShowHorse(int horseId, int starExp) {
  const XmlRecord horse = HorseLookups::getHorseCfgByIdent(horseId);
  if (!horse.child("Attrs")) return false;
  const int stars = StarProgress(horse, starExp).lit;
  setVisible(true);
  name_->setText(horse.text("name"));
  rows_->removeAllChildren();

  float y = -10 - (title_->height() - 2);
  const float pitch =
      addRow(rows_, y, "horse.zhuanji.text15", horse.text("level") + gameText("horse.zhuanji.text10")) + 2;
  addRow(rows_, y -= pitch, "horse.zhuanji.text16", std::to_string(stars) + gameText("horse.zhuanji.text09"));
  label(rows_, "horse.zhuanji.text17", {0, y -= pitch + 3}, 14);
  int text = kFirstAttributeText;
  for (i64 value : horseAttributes(horse, stars))
    addRow(rows_, y -= pitch, gameText(strf("horse.zhuanji.text%d", text++)), "+" + std::to_string(value));
  label(rows_, "horse.zhuanji.text18", {0, y -= pitch}, 14);
  showExtensions(horse.section("ExtendAttr", "Effect"), y);
  return true;
}

void CCShowHorseLayer::showExtensions(XmlRecords effects, float top) {
  if (effects.empty()) addRow(rows_, top - 22, "horse.zhuanji.text25", "");
  const float pitch = spriteOf("UI/a/a111.png")->height() + 2;
  for (XmlRecord effect : effects) {
    const int type = effect.integer("effectType");
    const float value = effect.real("value");
    addRow(rows_, top -= pitch, gameText(strf("horse.showattribute1.text%02d", type)),
           isHorseRate(type) ? strf("+%d%%", int(value * 100)) : strf("+%d", int(value)));
  }
  SetLength(233 + 25 * std::max(effects.count(), 1));
}

void CCShowHorseLayer::SetLength(float length) {
  middle_->setScaleY(length / 125);
  middle_->setY(-12 - length / 2);
  bottom_->setY(-24 - length);
}

}  // namespace chat
