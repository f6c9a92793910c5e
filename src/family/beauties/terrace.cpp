#include "family/beauties/terrace.h"

#include "family/beauties/beauty_tab.h"
#include "ui/kit/kit.h"

namespace family {

namespace {
constexpr int kFamousBeauties = 6;
}

BronzeSparrowTeracceLayer::BronzeSparrowTeracceLayer() {
  claimTouches(0, true);
  withFiles(this, {{"UI/a/a475.png", "UI/a/a1234_{1..6}.png"}}, &BronzeSparrowTeracceLayer::resCheck);
}

void BronzeSparrowTeracceLayer::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  Sprite* back = picture(this, "UI/a/a475.png", {520, 285});
  back->setTextureRect({back->textureRect().origin(), {back->width(), std::max(back->height() - 70, 0.f)}});
  back_ = back;
  label(back, "wifeandson.bronzeSparrowTerrace", {back->width() / 2, back->height() - 10}, 14);
  Menu* menu = addMenuTo(back, 1);
  for (int i = 0; i < kFamousBeauties; ++i) menu->add(createBeautyItem(i), {47 + 86 * i, 130}, 1);
}

MenuItem* BronzeSparrowTeracceLayer::createBeautyItem(int index) {
  const Beauty beauty(kFirstFamousBeauty + index);
  const auto visit = [this, beauty] {
    if (auto* tab = ancestor<BeautyTab>(); tab && beauty) tab->chooseWoman(beauty.id);
  };
  const std::string look = strf("UI/a/a1234_%d.png", index + 1);
  MenuItem* item = button(nullptr, {.looks = look, .tag = beauty.id}, {this, visit});
  if (beauty.isWife() || beauty.isIntimate()) {
    picture(item, beauty.isWife() ? "d1294_1.png" : "d1294_2.png", item->contentSize().corner(), kTopRight, 1);
  }
  picture(item, strf("d1293_%d.png", index + 1), {0, 70}, kLeft, 1);
  if (beauty) picture(item, "d1302_" + beauty.record.text("attrType") + ".png", {5, 20}, kLeft, 1);
  label(item, strf("Lv%d", beauty.intimacy().level), {item->width() / 2 + 5, 20}, 16, {247, 203, 112});
  return item;
}

}  // namespace family
