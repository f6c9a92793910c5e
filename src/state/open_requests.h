#pragma once

#include "engine/object.h"
#include "platform/types.h"

namespace Protocol {
struct Packet;
}

// What is on its way: every order, and every question whose answer a screen awaits, in the order in which they went
// out. Whose is this answer? May he tap? Would this order go out twice? All of that is asked here. Main thread only.
//
// - The server answers in the order in which it is asked; only a real server can confirm that. So an answer belongs to
//   the first request that names it, even if its screen has closed, and whoever takes his own knows that all orders
//   before it have been dealt with.
// - While an order that a tap has given is out, buttons are dead.
// - If the server speaks of other things for six seconds, it has refused the request without a word. A silence may be a
//   tunnel, so there it is given up after thirty. Then buttons work again, whoever has locked something lets go, and
//   the next request of its kind gets the answers.
// - After five seconds of silence the same order doesn't go out again: it takes the place of the first one.
// - If he is asked about an order, and the same one, which he had given up, is answered under that question, then his
//   OK has been met: the order doesn't go out again.
// - If requests of one kind have been out for ten seconds without a break, or he has logged in anew, one is lost. The
//   next one gets the answers, and whoever still waits makes do with one that he has missed.
struct OpenRequest {
  static constexpr float kLongestSilence = 30;  // seconds

  bool isAwaited() const;  // by somebody who is still there
  bool isAwaitedBy(const Object* waiter, u32 answer = 0) const;
  double age() const;      // in seconds
  bool isRefused() const;  // without a word
  bool isGivenUp() const;
  bool isLost() const;
  bool makesDo() const;
  bool holdsButtons() const { return holds && !isGivenUp(); }

  std::vector<u32> due, come;  // its answers
  std::vector<Weak<const Object>> waiters;
  std::string order;  // what went out
  std::string bytes;  // the same, until the server speaks again
  bool isSent = false;
  bool isAnswered = false;  // also by a message that raises no flag, as many refusals do
  bool byTap = false;       // an order
  bool holds = false;       // the same, and nothing has freed the buttons since
  bool bringsOffer = false;
  double sentAt;    // by clocks::steady
  double askedAt;   // by patience.h
  double outSince;  // the same; that of the one before it if it has followed without a break
};

class OpenRequests {
 public:
  static OpenRequests& shared();

  // `waiter` awaits the answers to what it sends in this frame.
  void expect(const Object* waiter, std::span<const u32> answers);
  OpenRequest* find(const Object* waiter, u32 answer = 0);
  void take(const Object* waiter, u32 answer);
  void giveUp(const Object* waiter);
  // Whether something is out that one of `answers` would end.
  bool isOut(std::initializer_list<u32> answers) const;

  // Whether buttons are dead, and have been for so many seconds.
  bool holdButtons(double seconds = 0) const;
  void freeButtons();

  // A box that opens now asks since then, by clocks::steady: a second one goes on with the first one's question.
  double askedAt() const;
  // Runs what he has said OK to.
  void confirmed(double askedAt, const std::function<void()>& then);
  bool isMet(const Protocol::Packet& order) const;

  // Told by the link.
  bool standsStalled(const Protocol::Packet& order) const;
  void sent(const Protocol::Packet& packet);
  void heard(u32 id);     // a message, before its handler
  void answered(u32 id);  // its flag is raised
  void linkIsNew();

 private:
  OpenRequest& add(std::span<const u32> answers);
  template <class Test>
  OpenRequest* findIf(Test test);
  OpenRequest* firstFor(u32 answer);
  bool lacksHalf() const;

  struct Met {
    std::string order;
    double at;
  };

  std::list<OpenRequest> all_;
  std::vector<Met> met_;  // orders that were answered after they had been given up
  std::optional<double> askedAt_;
  // What a screen awaits and what it sends in one frame belong together, whichever comes first. In this frame the
  // latest request has only one of the two.
  std::optional<u64> halfIn_;
};
