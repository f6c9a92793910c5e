#pragma once

#include "ui/dialog/confirm_box.h"
#include "ui/dialog/message_box.h"
#include "ui/dialog/notice_layer.h"
#include "ui/kit/pieces.h"

// Say something, ask something, or ask once and then pay. Boxes go on the running scene.

inline constexpr const char *kToastRed = "0xff0000", *kToastGreen = "0x00ff00", *kToastYellow = "0xffff00";

// On the scene's shared layer, unless `on` names another.
void toast(const Text& text, std::string_view colour = kToastRed, Vec at = kScreenCentre, CCNoticeLayer* on = nullptr);

// A box with one button. Long texts wrap.
CCComfirmDialog* notice(const Text& text, int z = 60, OnComfirm* receiver = nullptr);
CCComfirmDialog* noticeThen(const Text& text, Callback<> then, int z = 60);

// What a box says. Give a function where it names a price or a thing that may change while the box is open: it is asked
// again on OK, and if it then says something else, the box shows that and waits for another OK.
class Saying {
 public:
  Saying() = default;
  template <std::convertible_to<Text> T>
  Saying(T&& text) : write_([text = Text(std::forward<T>(text))] { return text; }) {}
  template <class F>
  requires std::is_invocable_r_v<Text, F> Saying(F write) : write_(std::move(write)) {}

  bool empty() const { return !write_ || write_().empty(); }
  std::string str() const { return write_ ? write_().str() : ""; }

 private:
  std::function<Text()> write_;
};

struct Question {
  enum Form { Line, LeftBlock, CentredBlock };  // setStr, setStr1, setStr2

  Saying text{};  // may stay empty where `fill` or the returned box's setters write it
  Form form = LeftBlock;
  int z = 100;
  int tag = Node::kNoTag;
  bool tick = false;
  const char* caption = "";  // key of the text beside the tick; by default "gold.cost.text1"
  Text ok{}, cancel{};
  std::function<void(bool ticked)> yes{};
  std::function<void()> no{};
  std::function<void(CCOKDialog&)> fill{};  // writes what `text` can't say, and is asked again on OK like it
};

// A box with OK and cancel. It closes when `owner` dies, so the closures may use the owner freely.
CCOKDialog* question(Object* owner, Question question);

// The player's "do not ask again" ticks, by the number of the question.
bool dontAskAgain(int kind);
void setDontAskAgain(int kind, bool ticked = true);

// `dontAskAgain` for who pays now: the price that he isn't asked about is told in a toast, after the text of `key` or a
// minus. Nothing is told of what is free, or dearer than his gold. `spend` does this by itself.
bool tellUnasked(int kind, i64 price, const char* key = nullptr, Vec at = kScreenCentre);

struct Spend {
  enum Lack { Red, Box, Silent };  // how a short purse is told
  static constexpr int kOwnTest = -1, kGoldPurse = 2;

  int kind = -1;  // the number of the "do not ask again" tick, offered unless it is free; -1: the box has none
  std::function<i64()> price{};             // asked again on OK
  std::function<i64()> tested{};            // what the purse must hold, only where that is not the price
  int purse = kGoldPurse;                   // a cost type; kOwnTest leaves the test to `pay`
  std::function<void()> pay{};              // sends the request
  Question box{};                           // without a text it shows costNotice(price); its `yes` is not used
  std::function<void(CCOKDialog&)> fill{};  // writes the box's text instead; asked again on OK, too
  Lack lack = Red;
  Text lackText{};              // by default "goldNotEnough"
  Vec lackAt = kScreenCentre;   // where a red one shows
  const char* spent = nullptr;  // key of the text that names the price when there is no box
  Vec spentAt = kScreenCentre;  // where that shows
  bool assignsTick = false;     // OK without the tick also clears a stored one
  bool tickLast = false;        // the tick is stored only if the purse suffices
};

// Pays at once if the player has ticked this question away, and returns null; else asks first and returns the box.
CCOKDialog* spend(Object* owner, Spend spend);
