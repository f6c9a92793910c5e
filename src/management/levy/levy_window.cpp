#include "management/background/chore_steps.h"
#include "management/levy/income.h"
#include "protocol/area.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/levy_choice.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/flows/clear_wait.h"
#include "ui/kit/animations.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/rules.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace management {
namespace {

constexpr u32 kLevyAnswer = Packet_S2C_Collection::kId, kForcedAnswer = Packet_S2C_ForceCollection::kId;
constexpr int kLevyWait = 1, kWaitQuestion = 1, kStorehouse = 1;
constexpr Vec kRefusalAt{400, 350};
constexpr Colour kTitle{255, 255, 99}, kCyan{102, 255, 255};

TextNode* figure(Node* parent, Vec at) { return figureLabel(parent, "", at, kLabelZ); }

Sprite* panel(Node* parent, const char* back, Vec at, const char* title, float titleShift = 0) {
  Sprite* made = picture(parent, back, at, {0, 0});
  label(made, title, {made->width() / 2 + titleShift, made->height() - 18}, 14, kTitle);
  return made;
}

// The tax office: the city's figures, the levy, and the events that levies bring.
class CCCollectionDialog : public CCDialogBase1 {
 public:
  CCCollectionDialog() {
    sheets_.load("Image/Anim/Collection.plist");
    coins_.preload();
    Sprite* left = panel(this, "UI/a/a189.png", {13, 10}, "zsxx", -42);
    for (int i = 0; i < std::ssize(figures_); ++i) {
      Sprite* row = picture(left, "UI/a/a188.png", {5, 340.f - 50 * i}, kLeft);
      label(row, gameText("zsxx" + std::to_string(i)), {33, row->height() / 2}, 17, {204, 255, 99});
      figures_[i] = figure(row, {row->width() / 2 + 33, row->height() / 2});
    }
    const float x = 26 + left->width();
    Sprite* middle = panel(this, "UI/a/a192.png", {x, 10}, "sj");
    addEvents(middle);
    addLevy(panel(this, "UI/a/a190.png", {x, 10 + middle->height()}, "zs"));
    askThen(this, Packet_C2S_LoadCollectionInfo(), [this] { showAll(); }, {.layer = true});
    // The prosperity of his own area raises the levy.
    askThen(this, Packet_C2S_WorldAreaInfo::of(player::ownArea()), [this] { updateRightInfo(); });
  }

 private:
  void addEvents(Node* on) {
    eventName_ = label(on, {}, {285, 200}, 18, kCyan);
    eventText_ = textBlock(on, {}, {240, 180}, 16, kWhite, {350, 0, Align::Left}, kTopLeft);
    Menu* choices = addMenuTo(on);
    for (int i : {0, 1}) {
      options_[i] = button(choices, {.looks = "c78", .at = {355, 85.f - 45 * i}, .tag = i + 1},
                           {this, [this, i] { eventCallback(i); }});
      label(options_[i], {}, {50, options_[i]->height() / 2}, 17, kWhite, kLeft);
      options_[i]->setVisible(false);
    }
    const auto cell = [this](int i) {
      return button(nullptr, {.looks = "c335", .text = nameOf(events_[i]), .size = 16, .colour = {53, 255, 255}}, {});
    };
    list_ = list(this,
                 {.pos = {210, 25},
                  .view = {170, 200},
                  .grid = {.dy = 55, .x0 = 80, .y0 = 28},
                  .mark = nullptr,
                  .id = [this](int i) { return events_[i].ident(); },
                  .cell = cell,
                  .picked = [this](int i) { updateEventInfo(events_[i]); },
                  .nonePicked = [this] { updateEventInfo({}); }},
                 1);
  }

  void addLevy(Node* on) {
    for (int i = 0; i < std::ssize(terms_); ++i) {
      Sprite* row = picture(on, "UI/a/a202.png", {365, 100.f - 40 * i}, kLeft);
      label(row, gameText("zs" + std::to_string(i)), {38, row->height() / 2}, 17, {204, 255, 153});
      terms_[i] = figure(row, {130, row->height() / 2});
    }
    terms_[2]->setColour(kTitle);
    Menu* buttons = addMenuTo(on);
    MenuItem* collect = button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "zs", {200, 75}, 1, 17, kTitle},
                               {this, [this] { this->collect(); }});
    collect->setAnchor({0, 0});
    collect->enableWhile({this, [] { return steps::today(assistant::kLevy).left > 0; }});
    button(buttons, {"c48", "qz", {60, 75}, 2, 17, kTitle}, {this, [this] { force(); }})->setAnchor({0, 0});
    Label* caption = label(on, "zslq", {62, 35}, 18, kCream, kLeft);
    TextNode* wait = figure(on, {67 + caption->width(), 35});
    wait->setAnchor(kLeft);
    wait->setColour(kCyan);
    follow(wait, [] { return CCDataUitls::getTimeMiniteStr(player::left(Slot::Levy)); });
    for (Node* part : {static_cast<Node*>(caption), static_cast<Node*>(wait)})
      part->showWhile({this, [] { return player::left(Slot::Levy) > 0; }});
  }

  static std::string nameOf(XmlRecord event) { return "<" + event.text("name") + ">"; }

  void showAll() {
    refreshEvent();
    updateCollectionInfo();
    updateRightInfo();
  }

  void updateCollectionInfo() {
    const auto& levy = GlobelValue::collectionInfo;
    const i64 growth = std::abs(levy.growthValue) < 1e18 ? i64(levy.growthValue) : 0;
    const i64 values[] = {levy.percent, levy.baseValue,    growth,         levy.bonusA,
                          levy.bonusB,  levy.displayValue, levy.scaleValue};
    for (size_t i = 0; i < figures_.size(); ++i) figures_[i]->setText(std::to_string(values[i]));
  }

  void updateRightInfo() {
    income_ = expectedLevyIncome();
    terms_[0]->setText(std::to_string(i64(income_)));
    terms_[1]->setText(steps::today(assistant::kLevy).text);
    terms_[2]->setText(std::to_string(GlobelValue::collectionInfo.forceValue));
  }

  // ---- Levying.

  bool mayLevy() const {
    const bool fits = double(player::silver()) + income_ <= CCDataUitls::getMaxCoin(player::buildingLevel(kStorehouse));
    if (!fits) toast("dialog.collection.error1", kToastRed, kRefusalAt);
    return fits;
  }

  // Who is asked about the wait taps again afterwards; who has ticked the question away levies in the same go.
  void collect() {
    if (!mayLevy()) return;
    const auto levy = [this] { send(Packet_C2S_Collection(), kLevyAnswer); };
    ClearWait wait{.kind = kLevyWait,
                   .ask = {.kind = kWaitQuestion,
                           .lackText = "dialog.collection.error4",
                           .lackAt = kRefusalAt,
                           .spent = "sysset.notice.text12"}};
    if (dontAskAgain(kWaitQuestion)) wait.sent = levy;
    if (!offerToClear(this, wait)) levy();
  }

  void force() {
    if (!mayLevy()) return;
    if (player::gold() < GlobelValue::collectionInfo.forceValue) {
      return toast("dialog.collection.error2", kToastRed, kRefusalAt);
    }
    send(Packet_C2S_ForceCollection(), kForcedAnswer);
  }

  void send(const Packet& request, u32 answer) {
    askThen(this, request, {answer}, [this] { updateMsgInfo(); });
  }

  void updateMsgInfo() {
    using Toasts = CCNoticeLayer;
    static constexpr void (Toasts::*kResults[2][2])(i64) = {{&Toasts::showCollectionRes1, &Toasts::showCollectionRes2},
                                                            {&Toasts::showCollectionRes3, &Toasts::showCollectionRes4}};
    playOnce(this, {"QT_0115_%02d.png", 12, 1}, {400, 350}, 10);
    coins_.play();
    const auto result = kResults[GlobelValue::isHaveContribute != 0][GlobelValue::isHaveGoldenCoins != 0];
    (Toasts::sharedNoticeLayer()->*result)(i64(income_));
    showAll();
  }

  // ---- Events.

  void refreshEvent() {
    events_.clear();
    for (u32 ident : GlobelValue::collectionInfo.itemIds) {
      if (const XmlRecord event = CCDataTools::getCollectionEventInfo(ident)) events_.push_back(event);
    }
    list_->reload(events_.size());
  }

  void updateEventInfo(XmlRecord event) {
    shown_ = event;
    eventName_->setText(event ? nameOf(event) : "");
    eventText_->setText(event.child("Content").content());
    for (int i : {0, 1}) {
      const XmlRecord option = event.children("Option")[i];
      options_[i]->setVisible(bool(option));
      captionOf(options_[i])->setText((i == 0 ? "A:" : "B:") + option.text("label"));
    }
  }

  void eventCallback(int option) {
    const auto& pending = GlobelValue::collectionInfo.itemIds;
    const u32 ident = shown_.ident();
    const size_t position = std::find(pending.begin(), pending.end(), ident) - pending.begin();
    if (position == pending.size()) return;
    const XmlRecords gains = shown_.children("Option")[option].children("Reward");
    for (int i : {0, 1}) GlobelValue::collectionRewards[i] = {gains[i].integer("costType"), gains[i].integer("value")};
    askThen(this, Packet_C2S_EventSelect::of(option + 1, position), [this, ident] { chosen(ident); });
  }

  void chosen(u32 ident) {
    if (!levyChoiceTaken) return;
    auto& pending = GlobelValue::collectionInfo.itemIds;
    if (auto found = std::find(pending.begin(), pending.end(), ident); found != pending.end()) pending.erase(found);
    list_->pickNone();  // the next event's options would lie under his finger, and he hasn't read it
    showAll();
    for (const CollectionReward& gain : GlobelValue::collectionRewards) {
      const XmlRecord kind = CCDataTools::getRewardInfo(gain.kind);
      if (gain.kind == 0 || !kind) continue;
      const i64 amount = shownCount({.type = gain.kind, .count = gain.value}, Show::Levy, player::cityLevel());
      toast(gameText("dialog.collection.event.text1") + std::to_string(amount) + kind.text("name"), "0x33ff00",
            {400, 250});
    }
  }

  Sheets sheets_;
  ScreenSound coins_{"Sound/5-Collect.mp3"};
  std::array<TextNode*, 7> figures_;
  std::array<TextNode*, 3> terms_;
  std::array<MenuItem*, 2> options_;
  TextNode *eventName_, *eventText_;
  ListView* list_;
  std::vector<XmlRecord> events_;
  XmlRecord shown_;
  double income_ = 0;
};

const Door kDoor = door<CCCollectionDialog>("CCCollectionDialog");

}  // namespace
}  // namespace management
