/*
 * Builds a box that asks, and carries the tap on it to the caller. Each constructor ties its
 * buttons to one of two handlers, and both end in `answer`. The setters add text at fixed heights,
 * so two that use the same height overlap. With `say` the text comes from a stored function, which
 * `answer` runs again at OK to see whether the box still says the same. An OK that stands goes
 * through `OpenRequests`, together with the value taken from there when the box was made.
 */
#include "ui/dialog/message_box.h"

#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "engine/quick_taps.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr int kTouchPriority = -130;
constexpr float kMiddle = 400, kBlockWidth = 420;
constexpr float kButtonsY = 155, kMessageY = 270, kWarningY = 210;
constexpr float kLineY[] = {320, 290, 260, 230};  // of the messages of up to four lines
constexpr const char* kGoOnKey = "notice.delcdtime2";

std::string priceText(i64 amount, const std::string& unitKey = "") {
  return std::to_string(amount) + gameText(unitKey.empty() ? "gold" : unitKey);
}

// In no order, since the caller may have added lines of his own to the message.
using Texts = std::multiset<std::string>;

// Gathers the texts of the whole tree below the node. Only wording and number count: a changed
// colour or position goes unnoticed, but a text that was there twice and is now there once makes a
// difference.
void collectTexts(const Node& node, Texts& all) {
  if (auto* label = dynamic_cast<const TextNode*>(&node)) all.insert(label->text());
  for (const Node* child : node.children()) collectTexts(*child, all);
}

Texts textsOn(const Node& box) {
  Texts all;
  collectTexts(box, all);
  return all;
}

}  // namespace

CCOKDialog::CCOKDialog(OnOk* receiver, bool withTick, const std::string& tickCaptionKey)
    : FramedBox(kTouchPriority), checkShown(withTick), onOkReceiver(receiver) {
  titleLabel = addTitle("notice");
  // The tick is built even without `withTick`, only hidden and unset, so OK then reports false.
  addTick(addButtons("comfirm", "cancel", kButtonsY, &CCOKDialog::menuOkCallBack), tickCaptionKey);
}

CCOKDialog::CCOKDialog(OnOk* receiver, const std::string& title, const std::string& okText,
                       const std::string& cancelText)
    : FramedBox(kTouchPriority), onOkReceiver(receiver) {
  titleLabel = addTitle(title);
  addButtons(okText, cancelText, 170, &CCOKDialog::menuOkCallBack1);
}

CCOKDialog::CCOKDialog(OnOk* receiver, const std::string& line1, const std::string& line2)
    : FramedBox(kTouchPriority), onOkReceiver(receiver) {
  addButtons("comfirm", "cancel", kButtonsY, &CCOKDialog::menuOkCallBack1);
  addBlock(line1, 285, kCream, {kBlockWidth, 23});
  addBlock(line2, 255, kRed, {kBlockWidth, 23});
}

// Without this one, a literal would be taken for the flag of the first form.
CCOKDialog::CCOKDialog(OnOk* receiver, const char* line1, const char* line2)
    : CCOKDialog(receiver, std::string(line1), std::string(line2)) {}

CCOKDialog::CCOKDialog(OnOk* receiver, int) : CCOKDialog(receiver, false) {
  addLine("이벤트에 당첨되셨습니다!", 300, kCream);
  addLine("경품 수령 정보를 입력하시겠습니까?", 275, kCream);
  addLine("(창 닫기 진행 시 당첨이 취소됩니다.)", 250, kCream);
}

Menu* CCOKDialog::addButtons(const Text& ok, const Text& cancel, float y, void (CCOKDialog::*handler)(Object*)) {
  Menu* menu = addMenuTo<MyMenuHighProperty>(this, 1);
  // Both buttons share one handler, which tells them apart by tag. They stand 100 to either side
  // of `kMiddle`.
  cancelLabel = addButton(menu, cancel, {500, y}, kCancelTag, {this, handler});
  okLabel = addButton(menu, ok, {300, y}, kOkTag, {this, handler});
  return menu;
}

void CCOKDialog::addTick(Menu* menu, const std::string& captionKey) {
  MenuItem* item = button(menu, {.looks = "c206", .z = 3}, {this, &CCOKDialog::menuSelectCallback});
  checkMark = picture(item, "d603.png", item->contentSize().centre(), kCentre, 1);
  checkMark->setVisible(false);
  Label* caption = label(this, gameText(captionKey.empty() ? "gold.cost.text1" : captionKey), {}, 18, kYellow);
  // The red notices of the `OkNoticeExt` setters use the same height, so a box that shows its tick
  // has no room for them.
  layOutRow(std::array<Node*, 2>{item, caption}, {kMiddle, kWarningY});
  item->setVisible(checkShown);
  caption->setVisible(checkShown);
}

void CCOKDialog::closeWith(Object* owner) {
  // Runs at every frame until the weak reference is null. A null owner counts as dead, so the box
  // then goes at the first check.
  schedule("owner", 0, [this, owner = Weak(owner)](float) {
    if (!owner) removeFromParent();
  });
}

void CCOKDialog::menuOkCallBack(Object* sender) { answer(tagOf(sender), checkMark && checkMark->visible()); }
void CCOKDialog::menuOkCallBack1(Object* sender) { answer(tagOf(sender), true); }

void CCOKDialog::menuSelectCallback(Object*) {
  if (checkMark) checkMark->setVisible(!checkMark->visible());
}

void CCOKDialog::say(std::function<void(CCOKDialog&)> message) {
  message_ = std::move(message);
  write();
}

void CCOKDialog::write() {
  // Weak, because a written node may have been removed since by someone else.
  for (const Weak<Node>& node : std::exchange(written_, {})) {
    if (node) node->removeFromParent();
  }
  // Whatever is a child after the call but wasn't before was written by the message, and goes at
  // the next rewrite. Buttons, title and lines added outside `say` are in this set and stay. A
  // text that the message changes on an existing label isn't undone.
  const std::set<Node*> others(children().begin(), children().end());
  message_(*this);
  for (Node* node : children()) {
    if (!others.contains(node)) written_.emplace_back(node);
  }
}

// Rewrites the message even if nothing has changed, so pointers to its nodes don't outlast a tap
// on OK. If a price went from 50 to 60 while the box stood open, the two sets differ, the tap is
// refused and the box now shows 60. Button and title texts are in both sets and don't disturb the
// comparison.
bool CCOKDialog::stillSays() {
  if (!message_) return true;
  const Texts told = textsOn(*this);
  write();
  if (textsOn(*this) == told) return true;
  quickTaps::cameUp();
  return false;
}

double CCOKDialog::now() { return OpenRequests::shared().askedAt(); }

void CCOKDialog::answer(int tag, bool ticked) {
  // Returns before the removal below, so the box stays open. Cancel needs no such check, as it
  // agrees to nothing.
  if (tag == kOkTag && !stillSays()) return;
  if (tag == kOkTag) {
    OpenRequests::shared().confirmed(askedAt_, [=, this] {
      // The receiver is held weakly: if it has died it is passed over, and `whenOk` is still
      // called.
      if (onOkReceiver) onOkReceiver->onOk(ticked);
      whenOk(ticked);
    });
  } else if (tag == kCancelTag) {
    if (onCancelReceiver) onCancelReceiver->onCancel();
    whenCancelled();
  }
  // Comes last, since the steps above still use the box's members. A tag that is neither OK nor
  // cancel gets here without anybody being told.
  removeFromParent();
}

void CCOKDialog::addLine(const Text& text, float y, Colour colour, float size) {
  label(this, text, {kMiddle, y}, size, colour);
}

void CCOKDialog::addBlock(const std::string& text, float y, Colour colour, TextBox box, float size) {
  textBlock(this, text, {kMiddle, y}, size, colour, box);
}

void CCOKDialog::setTitle(const Text& title) {
  // The form with two message lines starts without a title and gets one at first use.
  if (!titleLabel) titleLabel = addTitle({});
  titleLabel->setText(title.str());
}

void CCOKDialog::setStr(const std::string& text) { addLine(text, kMessageY, kCream); }
void CCOKDialog::setStr1(const std::string& text) {
  addBlock(text, kMessageY, kCream, {kBlockWidth, 150, Align::Left});
}
void CCOKDialog::setStr2(const std::string& text) { addBlock(text, kMessageY, kCream, {kBlockWidth}); }

void CCOKDialog::setStrs(const std::vector<std::string>& lines, const std::vector<Colour>& colours, int fontSize) {
  float y = 310;
  for (size_t i = 0; i < lines.size(); ++i) {
    // An empty line takes no height but keeps its place in `colours`: of "a", "", "b" the last
    // stands at 275, directly below 310, in `colours[2]`. Lines beyond the colours are cream.
    if (lines[i].empty()) continue;
    addBlock(lines[i], y, i < colours.size() ? colours[i] : kCream, {kBlockWidth, 150}, fontSize);
    y -= 35;
  }
}

void CCOKDialog::setLabels(const std::vector<Node*>& nodes) {
  for (Node* node : nodes) addChild(node);
}

void CCOKDialog::OkNoticeExt(const std::string& text) { addLine(text, kWarningY, kRed); }
void CCOKDialog::OkNoticeExt1(const std::string& key) { OkNoticeExt(gameText(key)); }
void CCOKDialog::OkNoticeExt2(const std::string& text) { addBlock(text, kWarningY, kRed, {kBlockWidth, 100}); }

void CCOKDialog::addNamed(const std::string& key1, const std::string& name, int quality, const std::string& key2,
                          float x) {
  labelRow(this, {{gameText(key1)}, {"[" + name + "]", qualityColour(quality)}, {gameText(key2)}}, {x, kMessageY}, 20,
           Round::Each);
}

void CCOKDialog::setItemOp(const std::string& key1, int itemId, const std::string& key2) {
  const XmlRecord item = StoreLookups::getItemInfo(itemId);
  addNamed(key1, item.text("name"), item.integer("qualityType"), key2, kMiddle);
}

void CCOKDialog::setGeneralOp(const std::string& key1, int generalId, const std::string& key2) {
  const int quality = StoreLookups::getGeneralInfo(generalId).integer("qualityType");
  addNamed(key1, GeneralTools::getGeneralName(generalId), quality, key2, kMiddle - 20);
}

// Fills the rows at 290 and 260 and leaves 320 to the `firstKey` line of the `Ext` forms. A box
// has room for one price, since each price setter writes to these same rows.
void CCOKDialog::addPrice(const std::string& key, const std::string& price, Round round, const std::string& lastKey) {
  labelRow(this, {{gameText(key), kPaleYellow}, {price, kGold}}, {kMiddle, kLineY[1]}, 20, round);
  addLine(gameText(lastKey.empty() ? kGoOnKey : lastKey), kLineY[2], kPaleYellow);
}

void CCOKDialog::costNotice(i64 amount) { addPrice("notice.delcdtime1", priceText(amount), Round::Exact); }

void CCOKDialog::costNoticeExt(const std::string& firstKey, i64 amount) {
  if (!firstKey.empty()) addLine(gameText(firstKey), kLineY[0], kPaleYellow);
  costNotice(amount);
}

void CCOKDialog::costNotice1(const std::string& key, i64 amount, int unitType) {
  constexpr const char* kUnitKeys[] = {"gold", "dialog.challenge.text30", "dialog.shop.integral"};
  // Unit types count from 1: type 2 takes `kUnitKeys[1]`. Types such as 0 or 4 show the bare
  // number.
  const bool hasUnit = unitType >= 1 && unitType <= int(std::size(kUnitKeys));
  addPrice(key, hasUnit ? priceText(amount, kUnitKeys[unitType - 1]) : std::to_string(amount), Round::Exact);
}

void CCOKDialog::buyNotice(const std::string& key, i64 price1, const std::string& unit1, const std::string& lastKey,
                           i64 price2, const std::string& unit2) {
  // The second price is joined on only if it is above 0: 50 and 20 give two amounts with a comma
  // between, 50 and 0 just the first.
  addPrice(key, priceText(price1, unit1) + (price2 > 0 ? "," + priceText(price2, unit2) : ""), Round::Sum, lastKey);
}

void CCOKDialog::buyNoticeExt(const std::string& firstKey, const std::string& key, i64 price) {
  if (!firstKey.empty()) addLine(gameText(firstKey), kLineY[0], kPaleYellow);
  buyNotice(key, price);
}

void CCOKDialog::deletRoleNotice() {
  addBlock(
      "회원탈퇴시 결제정보를 포함한 게임내 모든 정보가 즉시 삭제되며 복구가 불가능합니다. 정말로 탈퇴하시겠습니까?",
      kMessageY, kCream, {kBlockWidth, 100, Align::Left});
}

// The title and the four lines have consecutive keys.
void CCOKDialog::addTransfer(int titleNumber) {
  // The counter moves with each text, so the title has to be fetched before the lines: 8 gives
  // text8 as title and text9 to text12 as lines.
  int number = titleNumber;
  auto nextText = [&] { return gameText("dialog.general.text" + std::to_string(number++)); };
  setTitle(nextText());
  for (float y : kLineY) addLine(nextText(), y, kPaleYellow, 18);
}

void CCOKDialog::transferSoldier() { addTransfer(1); }
void CCOKDialog::transferSoldier5() { addTransfer(8); }

void CCOKDialog::prePayNotice() {
  setTitle("pay.text28");
  // The key is looked up here because, with the name joined on, the whole would no longer be a
  // key.
  addLine(gameText("pay.text25") + player::name(), kLineY[0], kPaleYellow, 18);
  addLine("pay.text29", kLineY[2], kPaleYellow, 18);
  addLine("pay.text27", kLineY[3], kPaleYellow, 18);
}

void CCOKDialog::towerFailed() {
  addLine("탑훈련 3번 실패했습니다.", kLineY[0], kPaleYellow);
  addLine("계속 훈련 시 20금화가 필요합니다.", kLineY[1], kGold);
  addLine(kGoOnKey, kLineY[2], kPaleYellow);
}
