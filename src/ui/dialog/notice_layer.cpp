/*
 * Shows short messages that stack upwards and go away by themselves. Each is placed with `lineAt`
 * and then counted by `nextLine`, which also lifts the layer. Placing has to come first, since the
 * place depends on the count. Text lines pass through `addFading`, which gives each part its own
 * timer, while links go into `clickMenu` and get none. The fight power panel takes no line: a
 * schedule runs its number up or down and then lets the panel fade.
 */
#include "ui/dialog/notice_layer.h"

#include "config/texts.h"
#include "ui/dialog/scene_layer.h"

namespace {

constexpr float kLineHeight = 24, kFontSize = 20, kHoldSeconds = 3, kFadeSeconds = 1;
constexpr Colour kTaxGreen{102, 255, 0};

Label* partOf(const std::string& text, const std::string& colour, float size = kFontSize) {
  return labelOf(text, size, colourOf(colour));
}

}  // namespace

CCNoticeLayer* CCNoticeLayer::sharedNoticeLayer(int z, bool clickable) {
  // A z of 0 stands for none given, and the tag is used instead. The second shared layer differs
  // by its tag, so each has a line count of its own.
  return sceneLayer<CCNoticeLayer>("CCNoticeLayer", kSharedTag, z ? z : kSharedTag, clickable);
}

CCNoticeLayer* CCNoticeLayer::sharedNoticeLayer1(int z, bool clickable) {
  return sceneLayer<CCNoticeLayer>("CCNoticeLayer", kSecondSharedTag, z ? z : kSecondSharedTag, clickable);
}

CCNoticeLayer::CCNoticeLayer(bool clickable) {
  logDebug(clickable ? "isMyMenu=TRUE" : "isMyMenu=FALSE");
  clickMenu = clickable ? addMenuTo<MyMenuNotPass>(this) : addMenuTo<Menu>(this);
}

// The layer rises with every line, so each new one is put that much lower.
Vec CCNoticeLayer::lineAt(float x, float y) const { return {x, y - kLineHeight * lineCount}; }

void CCNoticeLayer::nextLine() {
  const bool isOnScene = dynamic_cast<Scene*>(parent());  // which scales nothing, unlike a window
  // At scale 1, a first line at y 240 rises to 264 with the layer; the next is put at 216 in the
  // layer and so appears at 240 again. The lift and the count have to change together, or later
  // lines miss their place.
  setY(position().y + kLineHeight * (isOnScene ? screenScale().y : 1));
  ++lineCount;
}

void CCNoticeLayer::addFading(Node* part) {
  addChild(part);
  // The part is gone after four seconds. Its line stays counted, so the lines around it don't
  // move.
  part->runAction(act::sequence(
      {act::delay(kHoldSeconds), act::fadeOut(kFadeSeconds), act::call({this, &CCNoticeLayer::callback_label})}));
}

// However many parts a line has, it is counted once.
void CCNoticeLayer::addLine(std::span<Node* const> parts) {
  for (Node* part : parts) addFading(part);
  nextLine();
}

void CCNoticeLayer::callback_label(Node* part) { removeChild(part); }

void CCNoticeLayer::showMsg(Str key, Str colour, float x, float y) { showMsgCont(gameText(key), colour, x, y); }
void CCNoticeLayer::showMsgCont(Str text, Str colour, float x, float y) { showMsgCont(partOf(text, colour), x, y); }

void CCNoticeLayer::showMsgSCont(Str text, Str colour, int fontSize, float x, float y) {
  showMsgCont(partOf(text, colour, fontSize), x, y);
}

void CCNoticeLayer::showMsgCont(Node* label, float x, float y) {
  // A null label is dropped before it is counted, so it leaves no gap.
  if (!label) return;
  label->setScale(1);
  label->setPosition(lineAt(x, y));
  addLine({&label, 1});
}

void CCNoticeLayer::showCostMsg(Str key, i64 amount, float x, float y) {
  showMsgCont(gameText(key) + std::to_string(amount) + gameText("sysset.notice.text11"), "0xf0f000", x, y);
}

void CCNoticeLayer::showExchangeOrangeMsg(Str text1, Str text2, Str colour1, Str colour2, float x, float y) {
  Node* const parts[] = {partOf(text1, colour1), partOf(text2, colour2)};
  layOutRow(parts, lineAt(x, y), Round::Sum);
  addLine(parts);
}

void CCNoticeLayer::showRoundMsg2(Str text1, Str text2, Str text3, Str colour1, Str colour2, float x, float y,
                                  Str extra) {
  // The third text goes in the middle, in the second colour, and `extra` follows the second text:
  // "You got ", "iron", " x" and "5" read "You got iron x5".
  Node* const parts[] = {partOf(text1, colour1), partOf(text3, colour2), partOf(text2 + extra, colour1)};
  layOutRow(parts, lineAt(x, y), Round::Sum);
  addLine(parts);
}

void CCNoticeLayer::showRoundMsg(Str key1, Str key2, Str text3, Str colour1, Str colour2, float x, float y, Str extra) {
  showRoundMsg2(gameText(key1), gameText(key2), text3, colour1, colour2, x, y, extra);
}

void CCNoticeLayer::Intensify(Str key1, Str key2, Str text3, Str colour1, Str colour2, Str extra) {
  showRoundMsg(key1, key2, text3, colour1, colour2, kScreenCentre.x, kScreenCentre.y, extra);
}

void CCNoticeLayer::showBattleReward(Str text1, Str text2, Str text3, Str colour1, Str colour2, float x, float y) {
  constexpr int kMargin = 5;
  Sprite* strip = spriteOf("f68.png");
  float end = kMargin;
  for (Label* part : {partOf(text1, colour1), partOf(text3, colour2), partOf(text2, colour1)}) {
    part->setAnchor(kLeft);
    strip->add(part, {end, strip->height() / 2});
    end += part->width();
  }
  // `end` already holds the left margin. Parts of 60, 40 and 50 bring it to 155, so the strip is
  // cut to 160 and starts 80 left of `x`.
  const int width = int(end) + kMargin;
  strip->showLeftPart({width, strip->height()});
  strip->setAnchor(kBottomLeft);
  add(strip, lineAt(x - width / 2, y));
  // The texts are children of the strip and go with it, after three seconds and without a fade.
  strip->runAction(act::sequence({act::delay(kHoldSeconds), act::call({this, &CCNoticeLayer::callback_label})}));
  nextLine();
}

// ---- Tax collection.

struct CCNoticeLayer::TaxPart {
  const char* key = nullptr;  // after "dialog.collection."; null for the amount
  Colour colour = kTaxGreen;
};

void CCNoticeLayer::addTaxLine(std::initializer_list<TaxPart> parts, i64 amount) {
  std::vector<Node*> nodes;
  // An empty entry `{}` has no key and so stands for the amount: {"levymoney1"}, {},
  // {"levymoney2"} puts it between two texts. It may occur more than once in a line.
  for (const TaxPart& part : parts) {
    Node* node = part.key ? static_cast<Node*>(labelOf(gameText(std::string("dialog.collection.") + part.key), 16))
                          : make<BitmapLabel>(std::to_string(amount), "fonts/arial16.fnt");
    node->setColour(part.colour);
    addFading(node);
    nodes.push_back(node);
  }
  // Laid out only after the loop, since the places depend on the widths of all the parts.
  layOutRow(nodes, lineAt(550, 380), Round::Sum);
  nextLine();
}

void CCNoticeLayer::showCollectionRes1(i64 amount) { addTaxLine({{"levymoney1"}, {}, {"levymoney2"}}, amount); }

void CCNoticeLayer::showCollectionRes2(i64 amount) {
  addTaxLine({{"levygoldmoney1"}, {}, {"levygoldmoney2"}, {"levygoldmoney3", kYellow}}, amount);
}

void CCNoticeLayer::showCollectionRes3(i64 amount) {
  addTaxLine({{"levydevotemoney1"}, {}, {"levydevotemoney2"}, {}, {"levydevotemoney3"}}, amount);
}

void CCNoticeLayer::showCollectionRes4(i64 amount) {
  addTaxLine({{"levyall1"}, {}, {"levyall2"}, {"levyall3", kYellow}, {"levyall4"}, {}, {"levyall5"}}, amount);
}

// ---- Links.

MenuItem* CCNoticeLayer::addLink(Label* label, float x, float y, TapCallback callback, int tag) {
  // The link is a child of the menu, not of the layer, and has no timer, so `callback_label`
  // doesn't remove it. It still takes a line like a message.
  MenuItem* link = clickMenu->add(make<LabelItem>(label, std::move(callback)), lineAt(x, y), lineCount, tag);
  nextLine();
  return link;
}

void CCNoticeLayer::showMsgContByClick(Str text, Str colour, float x, float y, TapCallback callback, int tag) {
  addLink(partOf(text, colour), x, y, std::move(callback), tag);
}

void CCNoticeLayer::showMsgByClick(Str key, Str colour, float x, float y, TapCallback callback, int tag) {
  showMsgContByClick(gameText(key), colour, x, y, std::move(callback), tag);
}

void CCNoticeLayer::showMsgContByClickLeftAlignment(Str text, Str colour, float x, float y, TapCallback callback,
                                                    int tag) {
  // With the left anchor `x` is where the text begins, so links of different lengths line up.
  addLink(partOf(text, colour, 15), x, y, std::move(callback), tag)->setAnchor(kLeft);
}

// ---- Fight power.

void CCNoticeLayer::showFightForceIncrease(int kind, int startValue, int change) {
  constexpr int kSteps = 8;
  // Clears a panel that is still counting or fading, so that there is one at a time and its
  // pointers belong to the new one.
  if (powerPanel) actionEnd(powerPanel);
  powerShown = startValue;
  powerLeft = change;
  // Whole-number division: a change of 100 gives steps of 12, one below 8 gives 0.
  // `updateFightForce` deals with both.
  powerStep = change / kSteps;
  powerKind = kind;

  powerPanel = picture(this, "UI/a/a636.png", lineAt(kScreenCentre.x, kScreenCentre.y), kCentre, 1);
  const float y = powerPanel->height() / 2 - 10;
  // Another kind gets no arrow, and its number stays at `startValue` until the panel fades.
  if (kind == kPowerRises || kind == kPowerFalls) {
    picture(powerPanel, kind == kPowerRises ? "d922_1.png" : "d922_2.png", {245, y}, kCentre, 1);
  }
  const TextBox box{200, 26, Align::Left};
  textBlock(powerPanel, "dialog.general.fightForce", {165, y}, 25, kYellow, box, kCentre, 3);
  powerLabel = textBlock(powerPanel, std::to_string(powerShown), {255, y}, 25, kYellow, box, kCentre, 3);
  schedule(&CCNoticeLayer::updateFightForce, 0.1f);
}

void CCNoticeLayer::updateFightForce(float) {
  // `change` is an amount without direction, also for a fall; with 0 or less the panel starts to
  // fade at the first tick.
  if (powerLeft <= 0) {
    unschedule(&CCNoticeLayer::updateFightForce);
    if (!powerPanel) return;
    powerPanel->runAction(act::sequence({act::fadeOut(kFadeSeconds), act::call({this, &CCNoticeLayer::actionEnd})}));
    return;
  }
  // The last step takes whatever is left, so the number ends exactly on the target: 100 goes in
  // eight steps of 12 and one of 4. A step of 0 takes it all at once.
  const int step = powerStep > 0 && powerStep < powerLeft ? powerStep : powerLeft;
  powerLeft -= step;
  if (powerKind == kPowerRises) powerShown += step;
  if (powerKind == kPowerFalls) powerShown -= step;
  if (powerLabel) powerLabel->setText(std::to_string(powerShown));
}

void CCNoticeLayer::actionEnd(Node* panel) {
  // The label is a child of the panel and goes with it, so both pointers have to be cleared.
  removeChild(panel);
  powerPanel = nullptr;
  powerLabel = nullptr;
}
