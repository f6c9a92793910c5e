#include "items/smithy/bench.h"
#include "protocol/bag.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/player.h"
#include "ui/items/item_popup.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/text_input.h"

namespace items {
namespace {

using bench::kAttributes;
using bench::kHighestValue;
using Values = std::array<int, kAttributes>;

constexpr int kSilverOfAUnit = 10'000, kRebuildTag = 1;
constexpr Colour kRise{0, 220, 0}, kFall{220, 0, 0};
constexpr const char* kNames[] = {"horse.attribute1.text01", "horse.attribute1.text02", "horse.attribute1.text03"};

// Shows the three values that the piece will have, before the silver is spent.
class CCRebuildEqNormalConfirmDlg : public ModalLayer {
 public:
  CCRebuildEqNormalConfirmDlg(Values values, Callback<> done)
      : ModalLayer({.back = "UI/a/a204.png", .close = nullptr}), done_(std::move(done)) {
    setScale(1);  // its parent is scaled already
    const auto [width, height] = background->contentSize();
    label(background, "dialog.intensify.normal.text2", {width / 2, height - 30}, 16, kPaleYellow);
    for (int i = 0; i < kAttributes; ++i) {
      const std::vector<Run> line{{gameText(kNames[i]) + ": ", {220, 220, 220}}, {std::to_string(values[i]), kRise}};
      background->add(make<MultiColourLabel>(line, 16), {width / 2, height - 70 - 28 * i});
    }
    Menu* buttons = addMenuTo(background, 1);
    button(buttons, {.looks = "c47", .text = "dialog.appoint.autosell.text2", .at = {width / 2 - 70, 35}, .size = 14},
           {this, &CCRebuildEqNormalConfirmDlg::confirmCallback});
    button(buttons, {.looks = "c47", .text = "dialog.appoint.autosell.text10", .at = {width / 2 + 70, 35}, .size = 14},
           {this, &CCRebuildEqNormalConfirmDlg::menuCloseCallback});
  }

  void setValueAndType(int points, int typeCode) {
    request_ = Protocol::Packet_C2S_NormalRebuildEq_Req::of(bench::pieceIn(bench::kMain), typeCode, points);
  }

  void confirmCallback() { ask(this, request_, &CCRebuildEqNormalConfirmDlg::waitCZ, {.layer = true}); }

  void waitCZ(float) {
    if (!take<Protocol::Packet_S2C_NormalRebuildEq_Ack>(this)) return;
    done_();
    removeFromParent();
  }

 private:
  Protocol::Packet_C2S_NormalRebuildEq_Req request_;
  Callback<> done_;
};

// Sells points of one attribute for silver. The other two move to four fifths of it.
class CCRebuildEqNormal : public ModalLayer {
 public:
  explicit CCRebuildEqNormal(ItemInfoPanel* popup) : popup_(popup) {
    withFiles(this, {{"UI/a/a654.png", "UI/a/a169.png", "UI/a/a318.png", "UI/a/a204.png"}},
              &CCRebuildEqNormal::waitRes);
  }

  void waitRes(bool ok, int) {
    if (!loaded(this, ok)) return;
    initUI();
    refresh();
  }

  void refresh() {
    amount_ = 0;
    if (const bag::Detail* piece = bag::findDetail(bench::pieceIn(bench::kMain))) values_ = bench::attributesOf(*piece);
    for (int i = 0; i < kAttributes; ++i) rows_[i].value->setText(std::to_string(values_[i]));
    showChanges();
  }

  void adjustBy(int row, int step) { calLimitAdjustBy(row, std::max((row == selected_ ? amount_ : 0) + step, 1)); }

  void rebuidCallback() {
    if (player::silver() / kSilverOfAUnit < price()) return toast("gamesimple.run.silverlack");
    Values after = values_;
    for (int i = 0; i < kAttributes; ++i) after[i] += calAfterAdjust(i);
    add(make<CCRebuildEqNormalConfirmDlg>(after, Callback<>(this, &CCRebuildEqNormal::refresh)), {}, menu->z() + 1)
        ->setValueAndType(amount_, bench::kFirstAttributeCode + selected_);
  }

  void onLeave() override {
    const u32 uid = bench::pieceIn(bench::kMain);
    if (popup_ && bag::findDetail(uid)) popup_->updateInfos(uid, true, true);
    ModalLayer::onLeave();
  }

 private:
  struct Row {
    Label *value, *sign;
    CountField* points;
    TextFieldTTFDefaultTest* input;
  };

  void initUI() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a169.png", {400, 160}),
        label("train.moneycost", {395, 160}, 18, kCream, kRight),
        button({"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.intensify.text12", {400, 108},
               calls<&CCRebuildEqNormal::rebuidCallback>)
            .font(16)
            .tagged(kRebuildTag),
    };
    addFrame({.back = "UI/a/a654.png",
              .title = "dialog.intensify.normal.text1",
              .titleSize = 18,
              .close = "c272",
              .closeInset = 20});
    addPieces(this, kLayout, {.menu = menu});
    costLabel_ = label(this, {}, {405, 160}, 18, kGold, kLeft);
    for (int i = 0; i < kAttributes; ++i) addRow(i, 332 - 56 * i);
  }

  void addRow(int row, float y) {
    const auto addStep = [&](Looks looks, const Text& caption, float x, int step) {
      return button(menu, {.looks = looks, .text = caption, .at = {x, y}, .tag = row, .size = 16},
                    {this, [this, row, step] { adjustBy(row, step); }});
    };
    const auto addSign = [](Node* to, const char* name) { picture(to, name, to->contentSize().centre(), kCentre, 1); };
    addStep("c62", "market.min", 308, -kHighestValue);
    addSign(addStep("c63", {}, 374, -1), "d386.png");
    addSign(addStep("c63", {}, 518, 1), "d388.png");
    addStep("c62", "market.max", 584, kHighestValue);

    const Rect box{402, y - 20, 88, 40};
    picture(this, "UI/a/a318.png", box.centre())->stretchTo(box.size());
    label(this, kNames[row], {196, y}, 16, kCream);
    auto* points = countField(this, {.start = 0, .least = 0, .digits = 3});
    // What he types are points to buy, whatever the row has shown before.
    points->whenTyped = [this, row](i64 typed) { return calLimitAdjustBy(row, int(typed)); };
    rows_[row] = {label(this, {}, {244, y}, 16, kGold), label(this, {}, {428, y}, 16), points,
                  points->addInput({438, y}, box, 16)};
  }

  int calLimitAdjustBy(int row, int amount) {
    const int reachable = bench::reachableValue(player::buildingLevel(player::kSmithy));
    selected_ = row;
    amount_ = reachable > 0 ? std::clamp(amount, 0, std::max(reachable - values_[row], 0)) : 0;
    showChanges();
    return amount_;
  }

  int calAfterAdjust(int row) const {
    if (row == selected_ || amount_ < 1) return amount_;
    return int(std::floor(float(values_[selected_] + amount_) * 0.8f - float(values_[row])));
  }

  int price() const { return bench::silverOf(values_[selected_] + amount_) - bench::silverOf(values_[selected_]); }

  void showChanges() {
    for (int i = 0; i < kAttributes; ++i) adjustSingleTo(i, calAfterAdjust(i));
    costLabel_->setText(std::to_string(price()) + "W");
    menu->child<MenuItem>(kRebuildTag)->setEnabled(amount_ >= 1 && bench::pieceIn(bench::kMain) != 0);
  }

  void adjustSingleTo(int row, int change) {
    const auto& [value, sign, points, input] = rows_[row];
    sign->setText(change < 0 ? "-" : "+");
    sign->setColour(change < 0 ? kFall : kRise);
    input->field()->setColour(sign->colour());
    // An emptied field waits for the next digit.
    if (input->number() != std::abs(change)) points->set(std::abs(change));
  }

  Weak<ItemInfoPanel> popup_;
  std::array<Row, kAttributes> rows_{};
  Label* costLabel_ = nullptr;
  Values values_{};
  int selected_ = 0, amount_ = 0;
};

const Door kDoor = door("CCRebuildEqNormal", [](const Open& open) -> Node* {
  return make<CCRebuildEqNormal>(dynamic_cast<ItemInfoPanel*>(open.opener));
});

}  // namespace
}  // namespace items
