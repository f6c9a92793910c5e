#include "activity/draws/dial_parts.h"

#include "platform/log.h"
#include "state/globel_value.h"
#include "ui/items/label_line.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace activity {

namespace {

constexpr int kSectorDegrees = 360 / kDrawSlots;
constexpr int kChestGlowTag = 198875, kTrackLength = 420;
constexpr float kTalkWidth = 270, kTalkPitch = 25, kTalkSlide = 0.1f;

}  // namespace

DialPointer* DialPointer::addTo(Node* disc, const Look& look) {
  const Vec centre = disc->contentSize().centre();
  auto* pointer = disc->add(make<DialPointer>(), centre, look.z);
  pointer->look_ = look;
  picture(pointer, look.pointer, {});
  for (int slot = 0; slot < kDrawSlots; ++slot) {
    Sprite* light = disc->add(make<Sprite>(), look.lightsAt.value_or(centre), 3, slot);
    light->setScale(look.lightScale);
    pointer->lights_[slot] = light;
    pointer->showLight(slot, false);
  }
  return pointer;
}

void DialPointer::spinTo(int slot, Callback<> arrived) {
  const Action turns = act::sequence({act::rotateTo(1, 2160), act::rotateTo(5, 3960 + kSectorDegrees * slot)});
  schedule(&DialPointer::getLight);
  runAction(act::sequence({act::exponentialInOut(turns), act::call({this, [this, arrived] {
                                                                      unschedule(&DialPointer::getLight);
                                                                      getLight(0);
                                                                      arrived();
                                                                    }})}));
}

void DialPointer::getLight(float) {
  constexpr int kLead = 20;  // degrees before its middle at which a sector lights up
  logDebug("-------????? ------rot : %f", rotation());
  const int under = (int(rotation()) % 360 + 360 + kLead) / kSectorDegrees % kDrawSlots;
  showLight(under, true);
  showLight((under + kDrawSlots - 1) % kDrawSlots, false);
}

void DialPointer::showLight(int slot, bool lit) {
  lights_[slot]->setFrameNamed(strf(look_.light, look_.firstLight + slot, lit ? 2 : 1));
}

DialTreasureBox::DialTreasureBox() {
  setFrameNamed("QT080_1_0001.png");
  playBoxCommonAni();
}

void DialTreasureBox::playBoxCommonAni() { runAction(act::forever(Frames{"QT080_1_%04d.png", 12, 1}.action())); }

void DialTreasureBox::playBoxOpenAni(Callback<> opened) {
  stopAllActions();
  runAction(act::sequence({Frames{"QT080_2_%04d.png", 3, 0.5f}.action(), act::call({this, [opened] { opened(); }})}));
}

void DialTreasureBox::playBoxAfterOpenAni() {
  runAction(act::sequence(
      {Frames{"QT080_3_%04d.png", 12, 1}.action(), act::call({this, &DialTreasureBox::playBoxCommonAni})}));
}

DialChestTrack::DialChestTrack(const Look& look, Callback<int> open) : look_(look), open_(std::move(open)) {
  Sprite* frame = picture(this, "b27.png", look.frameAt);
  bar_ = look.barCorner ? picture(this, "b28.png", *look.barCorner, kBottomLeft)
                        : picture(frame, "b28.png", {look.barInset, frame->height() / 2}, kLeft);
  bar_->setScaleX(0);
  marks_ = add(make<Node>(), {}, 1);
  hint_ = add(make<Node>(), {}, 1);
  menu_ = addMenuTo(this, 2);
}

void DialChestTrack::show(const DrawContent& content, const DrawState& state) {
  const ChestProgress progress(content, state);
  const int shown = look_.alwaysFive ? kMostDrawChests : progress.count;
  for (Node* part : std::initializer_list<Node*>{marks_, hint_, menu_}) part->removeAllChildren();
  const int spacing = kTrackLength / std::max(shown - 1, 1);
  for (int chest = 0; chest < shown; ++chest)
    addChest(chest, {look_.firstChestX + chest * spacing, look_.frameAt.y}, progress);
  bar_->setScaleX(progress.walked / std::max(shown, 1));
  if (!progress.complete()) showHint(content.table == DrawContent::kRechargeTable, progress.missing);
}

void DialChestTrack::addChest(int chest, Vec at, const ChestProgress& progress) {
  picture(marks_, strf("d63%d.png", 4 + chest), at)->setScale(look_.chestScale);
  const bool opens = chest < progress.reached || (chest == 0 && look_.firstOpensEarly && progress.count > 0);
  const bool isEmpty = chest < progress.reached && !progress.waits(chest);
  const Looks looks{"d632.png", "d632.png", isEmpty ? "d633.png" : "d632.png"};
  SpriteItem* item =
      button(menu_, {.looks = looks, .at = at, .tag = look_.firstTag + chest}, {this, [=, this] { open_(chest); }});
  item->setScale(look_.chestScale);
  item->setEnabled(opens && !isEmpty);
  if (progress.waits(chest))
    picture(item, "d385.png", item->contentSize().centre(), kCentre, 100)->setTag(kChestGlowTag);
}

void DialChestTrack::showHint(bool byRecharge, i64 missing) {
  constexpr Colour kStressed{255, 255, 0};
  addLabelLine(hint_,
               {{byRecharge ? "lucydial.next2" : "lucydial.next"},
                {std::to_string(missing), kStressed},
                {"gold", kStressed},
                {"lucydial.getnext"},
                {"lucydial.lucybox", kStressed}},
               look_.hintAt, look_.hintSize, 0, look_.hintAnchor);
}

TalkList::TalkList(Vec base, int visibleLines) : CCScrollViewFix({kTalkWidth, kTalkPitch * visibleLines + 10}) {
  setPosition(base);
  setDirection(kVertical);
  for (const auto& won : GlobelValue::spinRewardTextVector) {
    if (won.size() >= 2) addLine(gameText("lucydial.getreward"), won[0] + "*" + won[1]);
  }
  fitLines();
  for (int line = 0; line < std::ssize(lines_); ++line) lines_[line]->setPosition(placeOf(line));
}

void TalkList::addText(const std::string& caption, const std::string& text) {
  Node* newest = addLine(caption, text);
  newest->setPosition(placeOf(lines_.size()));
  fitLines();
  for (int line = 0; line < std::ssize(lines_); ++line) {
    lines_[line]->stopAllActions();
    lines_[line]->runAction(act::moveTo(kTalkSlide, placeOf(line)));
  }
}

Node* TalkList::addLine(const std::string& caption, const std::string& text) {
  Label* line = label(this, caption, {}, 16, kWhite, kLeft, 10);
  label(line, text, {120, 10}, 16, {255, 255, 0}, kLeft, 11);
  return lines_.emplace_back(line);
}

Vec TalkList::placeOf(int line) const { return {15, kTalkPitch * (std::ssize(lines_) - line) - 15}; }

void TalkList::fitLines() {
  setContentSize({kTalkWidth, kTalkPitch * lines_.size() + 15});
  setTouchEnabled(lines_.size() > 5);
  setContentOffset(maxContainerOffset());
}

DrawPageLog::DrawPageLog(Size size, std::vector<std::string>& stored, float gap)
    : PBScrollView(size), stored_(stored), gap_(gap) {
  setDirection(kVertical);
  addNode();
  for (const std::string& line : stored) show(line);
}

void DrawPageLog::addLine(const std::string& line) {
  stored_.push_back(line);
  show(line);
}

void DrawPageLog::show(const std::string& line) {
  Label* text = labelOf(line, 16, kWhite, {viewSize().width, 0, Align::Left});
  addBottomContent(text, text->height() + gap_);
  setContentOffset(maxContainerOffset());
}

}  // namespace activity
