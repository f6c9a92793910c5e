#include "host/window/sample_scene.h"

#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace {

constexpr int kPictureSide = 128;

// A square picture whose points `paint` gives, from -1 to 1 each way, as 0xRRGGBBAA.
Sprite* painted(const std::function<u32(float x, float y)>& paint) {
  Pixels pixels(kPictureSide, kPictureSide);
  for (int y = 0; y < kPictureSide; ++y) {
    for (int x = 0; x < kPictureSide; ++x) {
      const u32 rgba = paint(2.f * x / kPictureSide - 1, 2.f * y / kPictureSide - 1);
      for (int channel = 0; channel < 4; ++channel) pixels.at(x, y)[channel] = rgba >> (24 - 8 * channel);
    }
  }
  return Sprite::fromTexture(make<Texture>("painted", std::move(pixels)));
}

Sprite* chequers() {
  return painted([](float x, float y) { return int(x * 4 + 4) % 2 == int(y * 4 + 4) % 2 ? 0xC03020FF : 0xF0D080FF; });
}

void addButton(Layer* page) {
  Label* count = label(page, std::string("0"), {150, 200}, 32, kWhite);
  button(addMenuTo(page), {.looks = "c47", .text = std::string("击鼓"), .at = {150, 270}},
         {page, [count] { count->setText(std::to_string(std::stoi(count->text()) + 1)); }});
}

void addList(Layer* page) {
  static constexpr const char* kNames[] = {"刘备 Liu Bei", "关羽 Guan Yu",  "张飞 Zhang Fei",   "赵云 Zhao Yun",
                                           "曹操 Cao Cao", "孙权 Sun Quan", "周瑜 Zhou Yu",     "吕布 Lu Bu",
                                           "马超 Ma Chao", "陆逊 Lu Xun",   "黄忠 Huang Zhong", "典韦 Dian Wei"};
  page->add(make<ColourLayer>(kBlack, 90, Size{200, 250}), {260, 80});
  list(page, {.pos = {260, 80},
              .view = {200, 250},
              .grid = {.dy = 38, .x0 = 100, .y0 = 22},
              .count = std::size(kNames),
              .cell = [](int row) { return labelOf(std::string(kNames[row]), 20, kCream); }});
}

void addMask(Layer* page) {
  const Sprite* disc = painted([](float x, float y) { return x * x + y * y < 1 ? 0xFFFFFFFF : 0; });
  page->add(chequers()->maskedCopy(*disc), {560, 230});
}

void addAnimation(Layer* page) {
  Sprite* wheel = page->add(chequers(), {710, 230});
  wheel->setScale(0.6f);
  wheel->runAction(act::forever(act::rotateBy(6, 360)));
}

}  // namespace

Scene* makeSampleScene() {
  auto* scene = make<Scene>();
  scene->addChild(make<ColourLayer>(Colour::hex(0x283848), 255));
  Layer* page = scene->add(make<Layer>(), {});
  fitToScreen(page);
  label(page, std::string("三国 Three Kingdoms"), {400, 425}, 36, kPaleYellow);
  label(page, std::string("天下大势，分久必合 (100%)"), {400, 375}, 20, kWhite);
  for (auto add : {addButton, addList, addMask, addAnimation}) add(page);
  constexpr std::pair<const char*, float> kCaptions[] = {
      {"按钮 button", 150}, {"列表 list", 360}, {"遮罩 mask", 560}, {"动画 animation", 710}};
  for (const auto& [caption, x] : kCaptions) label(page, std::string(caption), {x, 50}, 18, kGreen);
  return scene;
}
