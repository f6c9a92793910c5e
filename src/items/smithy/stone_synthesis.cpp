#include "items/smithy/stone_synthesis.h"

#include "config/lookups/equipment_lookups.h"
#include "engine/notifications.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/player.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace items {
namespace {

constexpr int kFirstStones[] = {1, 8, 15};
constexpr int kMostChoices = 4, kHighGrade = 5, kHighGradeCityLevel = 230, kCountZ = 100;
constexpr Size kBoard{515, 298}, kChoices{167, 295}, kSelect{181, 45};
constexpr Colour kOrange{250, 157, 47}, kCaption{255, 255, 176};

// Gives a node that size, with the picture stretched over it.
template <class T>
T* plated(T* node, const char* file, Size size) {
  node->setAnchor(kCentre);
  node->setContentSize(size);
  picture(node, file, size.centre())->stretchTo(size);
  return node;
}

// Asks how many stones of the next grade are to be made.
class CCStoneSynthesis : public ModalLayer {
 public:
  CCStoneSynthesis(XmlRecord stone, Callback<> done)
      : ModalLayer({.back = "UI/a/a145.png",
                    .title = gameText("dialog.attStone.text4", stone.text("name")),
                    .titleSize = 18,
                    .closeInset = 10}),
        stone_(stone),
        result_(EquipmentLookups::getAttStoneInfoById(stone.ident() + 1)),
        done_(std::move(done)) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a318.png", {160, 277}, kLeft),
        button("c47", "seatrade.sure", {310, 150}, calls<&CCStoneSynthesis::makeSure>),
        button("c47", "seatrade.nosure", {490, 150}, calls<&CCStoneSynthesis::menuCloseCallback>),
    };
    addPieces(this, kLayout, {.menu = menu});
    const i64 each = stone.integer("compNum");
    const auto line = [this, each](i64 count) {
      return gameText("dialog.attStone.text5", count * each, stone_.text("name"), count, result_.text("name"));
    };
    count_ = countField(this, {.least = 0,
                               .most = [stone, each] { return each > 0 ? bench::stonesHeld(stone.ident()) / each : 0; },
                               .hold = true,
                               .digits = 12,
                               .line = line});
    count_->addInput({168, 277}, {160, 257, 250, 43}, 26)->field()->setColour({198, 195, 117});
    count_->addPlus(menu, {.looks = "c63", .text = "+", .at = {460, 277}, .size = 24}, nullptr);
    count_->addMinus(menu, {.looks = "c63", .text = "-", .at = {520, 277}, .size = 24}, nullptr);
    count_->addMost(menu, {"c62", "seatrade.max", {600, 277}});
    count_->showLineIn(label(this, {}, {190, 218}, 18, {0, 128, 0}, kLeft));
  }

  void makeSure() {
    if (result_.integer("level") >= kHighGrade && player::cityLevel() < kHighGradeCityLevel)
      return toast("dialog.intensify.text111", kToastGreen);
    asked_ = count_->value();
    if (asked_ == 0) return removeFromParent();
    ask(this, Protocol::Packet_C2S_AttStone::of(stone_.ident(), asked_), &CCStoneSynthesis::waitSynthesisMsg);
  }

  void waitSynthesisMsg(float) {
    if (!take<Protocol::Packet_S2C_BuyBussinessMan>(this)) return;
    done_();
    toast(result_.text("name") + "*" + std::to_string(asked_), kToastGreen);
    removeFromParent();
  }

 private:
  XmlRecord stone_, result_;
  Callback<> done_;
  CountField* count_;
  i64 asked_ = 0;
};

const Door kDoor = door<CCAttStoneSynthesisDialog>("CCAttStoneSynthesisDialog");

}  // namespace

CCAttStoneSynthesisDialog::CCAttStoneSynthesisDialog(Callback<> stonesChanged)
    : stonesChanged_(std::move(stonesChanged)) {
  Node* board = add(plated(make<Node>(), "UI/a/a681.png", kBoard), kScreenCentre);
  label(board, "dialog.attStone.text1", {kBoard.width / 2, 285}, 16, kCream);
  Menu* buttons = addMenuTo(board, 1);
  button(buttons, {.looks = "c272", .at = {kBoard.width - 10, kBoard.height - 20}},
         {this, &CCAttStoneSynthesisDialog::menuCloseCallback});
  for (int row = 0; row < bench::kAttributes; ++row) addRow(board, buttons, row);

  choices_ = board->add(plated(make<Node>(), "UI/a/a683.png", kChoices), {300, kBoard.height / 2}, kLabelZ + 1);
  choiceMenu_ = addMenuTo(choices_, 1);
  initShowInfo();
  // He need not wait for the stones that he has ordered.
  notifications::observe(std::to_string(Protocol::Packet_S2C_BuyBussinessMan::kId), {this, [this] {
                                                                                       showCounts();
                                                                                       stonesChanged_();
                                                                                     }});
}

void CCAttStoneSynthesisDialog::showCounts() {
  for (const Row& row : rows_)
    row.count->setText(gameText("dialog.attStone.text2") + std::to_string(bench::stonesHeld(row.stoneId)));
}

void CCAttStoneSynthesisDialog::addRow(Node* board, Menu* buttons, int row) {
  const float y = 228 - 87 * row;
  auto* select = make<MenuItem>(TapCallback(this, [this, row] { menuSelectCallback(row); }));
  buttons->add(plated(select, "UI/a/a682.png", kSelect), {120, y});
  picture(select, "d359.png", {kSelect.width - 30, kSelect.height / 2});
  rows_[row].name = label(select, {}, {25, kSelect.height / 2}, 18, kOrange, kLeft);
  rows_[row].count = label(board, {}, {220, y}, 18, kOrange, kLeft);
  button(buttons, {.looks = "c47", .text = "dialog.attStone.text3", .at = {415, y}, .colour = kCaption},
         {this, [this, row] { menuSynthesisCallback(row); }});
}

void CCAttStoneSynthesisDialog::initShowInfo() {
  for (int row = 0; row < bench::kAttributes; ++row) menuStoneTypeCallback(row, kFirstStones[row]);
}

void CCAttStoneSynthesisDialog::menuSelectCallback(int row) {
  const XmlRecords stones = EquipmentLookups::getAttStoneInfoByType(bench::kFirstAttributeCode + row);
  choiceMenu_->removeAllChildren();
  for (int i = 0; i < std::min(stones.count(), kMostChoices); ++i) {
    button(choiceMenu_, {.looks = "c203", .text = stones[i].text("name"), .at = {80, 270 - 40 * i}, .colour = kCaption},
           {this, [this, row, id = stones[i].ident()] { menuStoneTypeCallback(row, id); }});
  }
  choices_->setVisible(true);
}

void CCAttStoneSynthesisDialog::menuStoneTypeCallback(int row, int stoneId) {
  rows_[row].stoneId = stoneId;
  rows_[row].name->setText(EquipmentLookups::getAttStoneInfoById(stoneId).text("name"));
  showCounts();
  choices_->setVisible(false);
}

void CCAttStoneSynthesisDialog::menuSynthesisCallback(int row) {
  choices_->setVisible(false);
  const XmlRecord stone = EquipmentLookups::getAttStoneInfoById(rows_[row].stoneId);
  if (!stone) return;
  const int needed = stone.integer("compNum");
  if (bench::stonesHeld(stone.ident()) < needed) return toast(gameText("dialog.attStone.text9", needed));
  showOnScene(make<CCStoneSynthesis>(stone, Callback<>(this, &CCAttStoneSynthesisDialog::initShowInfo)), kCountZ);
}

}  // namespace items
