#include "management/assistant/option_chooser.h"

#include "engine/director.h"

namespace management {

constexpr int kChoicesPerRow = 4;

std::string numberedText(const char* stem, i64 number) { return gameText(stem + std::to_string(number)); }

ChooseItemLayer::ChooseItemLayer(const Choices& choices, Chosen chosen, int selected, float fontSize)
    : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), chosen_(std::move(chosen)), key_(selected) {
  static constexpr Piece kCommands[] = {
      button("c47", "seatrade.sure", {150, 40}, calls<&ChooseItemLayer::MakeSure>),
      button("c47", "seatrade.nosure", {380, 40}, calls<&ChooseItemLayer::Cancle>),
  };
  choiceMenu = addPieces(background, kCommands, {.owner = this});
  for (const auto& [key, text] : choices) {
    const int column = buttons.size() % kChoicesPerRow, row = buttons.size() / kChoicesPerRow;
    auto* item = button(choiceMenu, {{"c53_1.png", "c53_2.png", "c53_2.png"}, text, {}, key, fontSize, kWhite, 100},
                        {this, [this, key = key] { menuCallbackClickOnGoods(key); }});
    item->setPosition({100 + (item->width() + 10) * column, 212 - (item->height() + 5) * row});
    item->enableWhile({this, [this, key = key] { return key != key_; }});
    buttons[key] = item;
  }
}

ChooseItemLayer::Choices ChooseItemLayer::numbered(const char* stem, int first, int last, int shift) {
  Choices choices;
  for (int key = first; key <= last; ++key) choices[key] = numberedText(stem, key + shift);
  return choices;
}

void ChooseItemLayer::show(int z) { director().runningScene()->addChild(this, z); }

void ChooseItemLayer::menuCallbackClickOnGoods(int key) { key_ = key; }

}  // namespace management
