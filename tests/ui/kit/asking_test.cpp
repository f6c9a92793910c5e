#include "engine/notifications.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "protocol/arena.h"
#include "protocol/competition.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/account.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/competition.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "state/answers.h"
#include "state/open_requests.h"
#include "state/patience.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

using Request = Protocol::Packet_C2S_EnterAthletics;
constexpr u32 kYes = 9001, kNo = 9002;

void arrive(u32 id) {
  patience::heard();
  Answers::shared().raise(id);
}

struct Screen : Layer {
  void waitRes(float) { taken += take(this, {kYes}) != 0; }
  void waitEither(float) { which += take(this, {kYes, kNo}, {.any = true}); }
  void follow(float) { seen += take(this, {kYes}) != 0; }

  int taken = 0, seen = 0;
  u32 which = 0;
  bool busy = false;
};

struct Asking : testing::Test {
  Screen* screen() { return r.scene()->add(make<Screen>(), {}); }
  bool getsTheSecondAnswer(const Screen* s) {
    const auto takenAfterOneMore = [&] { return arrive(kYes), r.run(0.1), s->taken; };
    return takenAfterOneMore() == 0 && takenAfterOneMore() == 1;
  }
  Robot r{{.world = false}};
};

TEST_F(Asking, IgnoresAStaleAnswerOrdersOnceAndUnlocks) {
  Screen* s = screen();
  MenuItem* item = s->add(make<MenuItem>(), {});
  arrive(kYes);
  for (int tap = 0; tap < 2; ++tap) ask(s, Request(), {kYes}, &Screen::waitRes, {0, true, &s->busy, item});
  EXPECT_TRUE(r.run(1).waiting() && s->busy && !item->enabled());
  EXPECT_EQ(r.timesSent<Request>(), 1);

  arrive(kYes);
  EXPECT_TRUE(!r.frame().waiting() && !s->busy && item->enabled());
  arrive(kYes);  // it comes twice
  r.run(1);
  EXPECT_EQ(s->taken, 1);
}

TEST_F(Asking, EachAnswerEndsOneWaitAndAWatcherSeesAll) {
  Screen *a = screen(), *b = screen();
  watchAnswers(a, {kYes}, &Screen::follow);
  ask(a, Request(), {kYes}, &Screen::waitRes);
  ask(b, Request(), {kYes}, &Screen::waitRes);
  for (int arrivals : {1, 2}) {
    arrive(kYes);
    r.run(0.1);
    EXPECT_EQ(a->taken + b->taken, arrivals);
    EXPECT_EQ(a->seen, arrivals);
  }
  EXPECT_EQ(a->taken, 1);
}

TEST_F(Asking, NewsDrawNothingAnewUnderHisFinger) {
  Screen* s = screen();
  watchAnswers(s, {kYes}, &Screen::follow, 0.5f);
  r.press({400, 240}).answerLater(Protocol::Packet_S2C_KeepActive::kId, u32{80000}, u32{0});
  arrive(kYes);
  EXPECT_EQ((r.run(0.55), s->seen), 0);
  EXPECT_EQ(MyThread::s_readBuffBank.size(), 1u);
  EXPECT_EQ((r.lift().frame(), s->seen), 1) << "as soon as he lets go";
  EXPECT_EQ(MyThread::s_readBuffBank.size(), 0u);
  r.press({400, 240});
  arrive(kYes);
  EXPECT_EQ((r.run(1.1), s->seen), 2) << "he may hold something for as long as he likes";
}

TEST_F(Asking, ALateAnswerToAClosedScreenIsNotTheNextOnes) {
  Screen *closed = screen(), *s = screen();
  ask(closed, Request(), {kYes}, &Screen::waitRes);
  closed->removeFromParent();
  // Two rows tapped one after the other: only the second one's answer is shown.
  for (int tap = 0; tap < 2; ++tap) ask(s, Request(), {kYes}, &Screen::waitRes);
  for (int shown : {0, 0, 1}) {
    arrive(kYes);
    r.run(0.1);
    EXPECT_EQ(s->taken, shown);
  }
}

TEST_F(Asking, AnAnswerThatNeverComesHoldsTheNextQuestionsUpForAMoment) {
  Screen *closed = screen(), *s = screen();
  ask(closed, Request(), {kYes}, &Screen::waitRes);
  closed->removeFromParent();
  for (int question = 0; question < 4; ++question) {
    ask(s, Request(), {kYes}, &Screen::waitRes);
    arrive(kYes);
    r.run(4);
  }
  EXPECT_EQ(s->taken, 2);  // those after ten seconds
}

TEST_F(Asking, ANewLinkOwesNothing) {
  Screen *closed = screen(), *s = screen();
  ask(closed, Request(), {kYes}, &Screen::waitRes);
  closed->removeFromParent();
  MyThread::prepareReceiving();
  ask(s, Request(), {kYes}, &Screen::waitRes);
  arrive(kYes);
  r.run(0.1);
  EXPECT_EQ(s->taken, 1);
}

TEST_F(Asking, ALookThatIsStillOutAnswersNoOrder) {
  Screen* s = screen();
  ask(s, Request(), {kYes}, &Screen::waitRes);  // for what the page shows
  ask(s, Request(), {kYes}, &Screen::waitRes, {.busy = &s->busy});
  for (bool busy : {true, false}) {
    arrive(kYes);
    r.run(0.1);
    EXPECT_EQ(s->busy, busy);
  }
}

TEST_F(Asking, OfAClosedScreensTwoOutcomesOnlyOneIsDue) {
  Screen *closed = screen(), *s = screen();
  ask(closed, Request(), {kYes, kNo}, &Screen::waitEither);
  closed->removeFromParent();
  r.run(0.1);
  arrive(kYes);
  ask(s, Request(), {kYes, kNo}, &Screen::waitEither);
  arrive(kNo);
  r.run(0.1);
  EXPECT_EQ(s->which, kNo);
}

TEST_F(Asking, OneOfTwoOutcomesIsEnough) {
  Screen* s = screen();
  arrive(kYes);
  ask(s, Request(), {kYes, kNo}, &Screen::waitEither);
  arrive(kNo);
  r.run(0.1);
  EXPECT_EQ(s->which, kNo);
  EXPECT_FALSE(s->isScheduled(&Screen::waitEither));
  // The other outcome is no longer due.
  ask(s, Request(), {kYes, kNo}, &Screen::waitEither);
  arrive(kYes);
  r.run(0.1);
  EXPECT_EQ(s->which, kNo + kYes);
}

TEST_F(Asking, APollWorksByHand) {
  Screen* s = screen();
  ArrivalFlags::s2c_msg[kYes] = true;
  EXPECT_EQ(take(s, {kYes, kNo}), 0u);
  EXPECT_EQ(take(s, {kYes}, {.keep = true}), kYes);
  s->waitRes(0), s->waitRes(0);
  EXPECT_EQ(s->taken, 1);
}

TEST_F(Asking, ALostAnswerUnlocksAndALateOneStillCounts) {
  Screen* s = screen();
  askThen(s, Request(), {kYes}, [s] { ++s->taken; }, {.layer = true, .busy = &s->busy, .giveUp = 3});
  EXPECT_TRUE(r.run(2.9).waiting());
  EXPECT_FALSE(r.run(0.2).waiting() || s->busy);
  arrive(kYes);
  r.run(0.1);
  EXPECT_EQ(s->taken, 1);
}

TEST_F(Asking, AfterALostAnswerTheNextOneServesTheNewRequest) {
  Screen* s = screen();
  for (int attempt : {1, 2}) askThen(s, Request(), {kYes}, [=] { s->taken += attempt; }, {.layer = true});
  arrive(kYes);
  EXPECT_FALSE(r.run(0.1).waiting());
  EXPECT_EQ(s->taken, 2);
}

TEST_F(Asking, AClosedScreenTakesItsWaitingLayerAlongButNotAnothers) {
  Screen *first = screen(), *second = screen();
  ask(first, Request(), {kYes}, &Screen::waitRes, {.layer = true, .busy = &first->busy});
  ask(second, Request(), {kYes}, &Screen::waitRes, {.layer = true});
  first->removeFromParent();
  EXPECT_TRUE(r.run(0.1).waiting());
  director().replaceScene(make<Scene>());
  r.run(0.1);
  EXPECT_FALSE(CCProgress::isOpen);
}

TEST_F(Asking, PollsUntilOnce) {
  Screen* s = screen();
  pollUntil(
      s, [s] { return s->busy; }, [s] { ++s->taken; });
  r.run(0.1);
  EXPECT_EQ(s->taken, 0);
  s->busy = true;
  r.run(0.1);
  EXPECT_EQ(s->taken, 1);
}

// ---- Taps while an order is out

using Order = Protocol::Packet_C2S_ShopItemBuy;
using Bought = Protocol::Packet_S2C_ShopItemBuy;

struct Window : ModalLayer {
  explicit Window(std::function<void(Window*)> tap) : ModalLayer(Frame()) {
    ::button(menu, {.looks = "c48", .text = std::string("order"), .at = {200, 200}},
             {this, [this, tap] { ++taps, tap(this); }});
  }
  int taps = 0;
};

struct Taps : Asking {
  Window* open(std::function<void(Window*)> tap) {
    auto* window = make<Window>(tap);
    r.show(window);
    return window;
  }
  // It turns, and takes no touches.
  static bool wheelTurns() {
    const auto& all = runningScene()->children();
    return std::any_of(all.begin(), all.end(), [](Node* node) { return node->z() == CCProgress::kTag; });
  }
  static void buy(Window* window) { askThen(window, Order::of(7u), nullptr); }
};

TEST_F(Taps, WhileAnOrderIsOutOnlyWaysOutWork) {
  Window* below = open(buy);
  r.tap("order").tap("order");
  EXPECT_EQ(below->taps, 1);
  Window* above = open(buy);  // the game opens it
  r.tap("order").run(0.6);
  EXPECT_TRUE(above->taps == 0 && wheelTurns() && !r.waiting());
  bool left = false;
  button(addMenuTo(above), {.looks = "c48", .text = "battle.menuitem.back", .at = {500, 200}},
         {above, [&] { left = true; }});
  r.tap("battle.menuitem.back").tap("c52_1.png");
  EXPECT_TRUE(left);
  EXPECT_FALSE(r.all<Window>().size() == 2);
  r.answer(Bought()).run(0.1).tap("order");
  EXPECT_EQ(below->taps, 2);
  EXPECT_FALSE(wheelTurns());
}

TEST_F(Taps, TwoThumbsGiveOneOrder) {
  Window* window = open(buy);
  int others = 0;
  button(addMenuTo(window), {.looks = "c48", .at = {500, 200}}, {window, [&] { ++others, buy(window); }});
  r.run(1).press({200, 200}, 0).press({500, 200}, 1).lift(0).lift(1);
  EXPECT_EQ(window->taps + others, 1);
}

TEST_F(Taps, TheOrderOfAClosedWindowIsStillOut) {
  open(buy);
  r.tap("order").tap("c52_1.png").run(0.1);
  Window* anew = open(buy);
  r.tap("order");
  EXPECT_EQ(anew->taps, 0);
  r.answer(Bought()).run(0.1).tap("order");
  EXPECT_EQ(anew->taps, 1);
}

TEST_F(Taps, ATapAfterALostChoiceOrdersNothingForTheFormerOne) {
  constexpr Vec kOrder{200, 200}, kChoice{500, 200};
  Window* window = open(buy);
  int choices = 0;
  button(addMenuTo(window), {.looks = "c48", .at = kChoice}, {window, [&] { ++choices; }});
  int orders = 0;
  for (double delay : {0.0, 0.7}) {
    r.run(1).press(kOrder).lift().run(0.3).press(kChoice).lift().run(delay).answer(Bought()).run(0.2);
    r.press(kOrder).lift().run(0.3);
    EXPECT_EQ(window->taps, ++orders) << "what he has chosen was lost";
    r.press(kOrder).lift().answer(Bought());
    EXPECT_EQ(window->taps, ++orders) << "he has had half a second to see that";
  }
  r.run(1).press(kOrder).lift().run(0.3).press(kChoice).lift().answer(Bought()).run(0.2);
  r.press(kChoice).lift().run(0.2).press(kOrder).lift();
  EXPECT_EQ(choices, 1);
  EXPECT_EQ(window->taps, orders + 2);
}

TEST_F(Taps, WhatHoldsButtonsAndForHowLong) {
  struct Case {
    const char* what;
    std::function<void(Window*)> tap;
    double seconds;  // until a second tap counts if no answer comes
  };
  const Case cases[] = {
      {"an order past ask", [](auto*) { Order::of(7u).send(); }, 30},
      {"an order in a silence", buy, 30},
      {"one that gives up earlier", [](Window* w) { askThen(w, Order::of(7u), nullptr, {.giveUp = 3}); }, 3},
      {"a look", [](Window* w) { askThen(w, Protocol::Packet_C2S_ShopItemInfo(), nullptr); }, 0},
      {"an order of the game's own", [](Window* w) { w->scheduleOnce("later", 0.1f, [w] { buy(w); }); }, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    Window* window = open(each.tap);
    r.tap("order").run(std::max(0.0, each.seconds - 0.5)).tap("order");
    EXPECT_EQ(window->taps, each.seconds > 0 ? 1 : 2);
    r.run(0.6).tap("order");
    EXPECT_EQ(window->taps, each.seconds > 0 ? 2 : 3);
    window->removeFromParent();
    r.answer(Bought()).answer(Bought()).run(6);
  }
}

TEST_F(Taps, AnAnswerThatRaisesNoFlagFreesTheButtonsToo) {
  Window* window = open([](auto*) { Protocol::Packet_C2S_CompetitionSave().send(); });
  r.tap("order").tap("order");
  EXPECT_EQ(window->taps, 1);
  r.answer(Protocol::Packet_S2C_CompetitionSaveRes()).run(0.1).tap("order");
  EXPECT_EQ(window->taps, 2);
}

TEST_F(Taps, EachAnswerEndsOneOrderAlsoWithoutAFlag) {
  const auto isOut = [] { return OpenRequests::shared().isOut({Protocol::Packet_S2C_CompetitionSaveRes::kId}); };
  for (int order : {1, 2}) Protocol::Packet_C2S_CompetitionSave().send(), r.run(0.1 * order);
  for (bool another : {true, false}) {
    r.answer(Protocol::Packet_S2C_CompetitionSaveRes()).run(0.1);
    EXPECT_EQ(isOut(), another);
  }
}

TEST_F(Taps, TheAnswerFreesTheButtonsAlsoWhereAnotherWindowAwaitsTheSame) {
  awaitAnswers<Bought>(screen(), &Screen::waitRes);  // of its own accord
  Window* window = open([](auto*) { Order::of(7u).send(); });
  r.run(1).tap("order").answer(Bought()).run(0.1).tap("order");
  EXPECT_EQ(window->taps, 2);
}

TEST_F(Taps, WhoLooksRarelyLooksAtOnceWhereButtonsWait) {
  int bought = 0;
  Window* window = open([&](Window* w) { askThen(w, Order::of(7u), [&] { ++bought; }, {.every = 2}); });
  r.tap("order").run(0.1).answer(Bought()).run(0.1).tap("order");
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(window->taps, 2);
}

TEST_F(Taps, ARefusalWithoutAWordFreesItsOwnButtonToo) {
  for (bool isSilent : {true, false}) {
    bool busy = false;
    int bought = 0;
    Window* window = open([&](Window* w) { askThen(w, Order::of(7u), [&] { ++bought; }, {.busy = &busy}); });
    r.forgetSent().tap("order");
    EXPECT_EQ(r.run(4.1).timesSent<Protocol::Packet_C2S_KeepActive>(), 1) << "is anybody there?";
    for (int second = 0; second < 3; ++second) {
      if (!isSilent) r.answer(Protocol::Packet_S2C_KeepActive());
      r.run(1);
    }
    EXPECT_EQ(busy, isSilent);
    r.tap("order");
    EXPECT_EQ(window->taps, isSilent ? 1 : 2);
    r.answer(Bought()).run(0.1);
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(busy);
    window->removeFromParent();
  }
}

TEST_F(Taps, WhatFollowsARefusalWithoutAWordIsPaidOnceAndAnswered) {
  struct Case {
    const char* how;  // he learns of it
    std::function<void(Window*)> learn;
  };
  const Case cases[] = {
      {"he is told in a box", [this](auto*) { notice(std::string("no")), r.run(1).tap("comfirm"); }},
      {"a later question is answered",
       [this](Window* w) {
         askThen(w, Protocol::Packet_C2S_ShopItemInfo(), nullptr);
         r.answer(Protocol::Packet_S2C_ShopItemInfo());
       }},
      {"the server speaks of other things",
       [this](auto*) {
         for (int second = 0; second < 7; ++second) r.answer(Protocol::Packet_S2C_KeepActive()).run(1);
       }},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.how);
    Window* refused = open(buy);
    r.tap("order").run(0.6);
    each.learn(refused);
    int bought = 0;
    Window* window = open([&](Window* w) { askThen(w, Order::of(7u), [&] { ++bought; }); });
    r.run(0.6).tap("order").run(0.6).tap("order");
    EXPECT_EQ(window->taps, 1);
    r.answer(Bought()).run(0.1);
    EXPECT_EQ(bought, 1);
    for (Window* open : {window, refused}) open->removeFromParent();
    r.run(0.1);
  }
}

TEST_F(Taps, AMessageInTheFrameOfATapFreesNoButton) {
  Window* window = open([](auto*) { Order::of(7u).send(); });
  const auto orderMore = [](Object*) { Protocol::Packet_C2S_CompetitionSave().send(); };
  notifications::observe(std::to_string(Protocol::Packet_S2C_ShopItemInfo::kId), {window, orderMore});
  r.run(1).answerLater(Protocol::Packet_S2C_ShopItemInfo::kId, Protocol::Packet_S2C_ShopItemInfo());
  r.tap("order").run(0.6).tap("order");
  EXPECT_EQ(window->taps, 1);
}

TEST_F(Taps, AStalledServerIsPaidOnce) {
  int bought = 0;
  auto buyAndCount = [&](Window* window) { askThen(window, Order::of(7u), [&] { ++bought; }); };
  open(buyAndCount);
  r.tap("order").tap("c52_1.png").run(31);
  Answers::shared().raise(kYes);  // as screens do by themselves: the server has said nothing
  open(buyAndCount);
  r.tap("order");
  EXPECT_EQ(r.timesSent<Order>(), 1);
  r.answer(Bought()).run(0.1);
  EXPECT_EQ(bought, 1) << "the answer serves the second question";
  r.tap("order");
  EXPECT_EQ(r.timesSent<Order>(), 2);
}

TEST_F(Taps, WhatIsAnsweredUnderItsQuestionIsPaidOnce) {
  Window* window = open([](Window* w) { question(w, {.text = "order", .yes = [w](bool) { buy(w); }}); });
  for (int asked = 1; asked <= 2; ++asked) {
    r.tap("order").run(0.6).tap("comfirm").run(31, 0.5).tap("order").run(0.6);
    r.answer(Bought()).run(0.6).tap("comfirm");
    EXPECT_EQ(r.timesSent<Order>(), asked);
  }
  EXPECT_EQ(window->taps, 4);
}

TEST_F(Taps, TheAnswerToALookMeetsNoOrderThatWasRefused) {
  Window* window = open([](Window* w) { question(w, {.text = "order", .yes = [w](bool) { buy(w); }}); });
  r.tap("order").run(0.6).tap("comfirm");
  for (int second = 0; second < 7; ++second) r.answer(Protocol::Packet_S2C_KeepActive()).run(1);
  r.tap("order").run(0.6);
  askThen(window, Protocol::Packet_C2S_ShopItemInfo(), {Bought::kId}, nullptr);
  r.answer(Bought()).run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Order>(), 2);
}

TEST_F(Taps, AnOrderThatNobodyAwaitsTakesNoAnswerFromTheNextAfterASilence) {
  open([](auto*) { Order::of(7u).send(); });
  r.tap("order").run(31, 0.5).answer(Protocol::Packet_S2C_KeepActive()).run(0.1);
  int bought = 0;
  open([&](Window* w) { askThen(w, Order::of(8u), [&] { ++bought; }); });
  r.tap("order").run(0.1).answer(Bought()).run(0.1);
  EXPECT_EQ(bought, 1);
}

TEST_F(Asking, AfterATunnelNobodyGetsTheAnswerToAnEarlierQuestion) {
  Screen *closed[] = {screen(), screen()}, *s = screen();
  for (Screen* each : closed) ask(each, Request(), {kYes}, &Screen::waitRes), each->removeFromParent();
  r.run(0.1);
  arrive(kYes);
  r.run(12);
  ask(s, Request(), {kYes}, &Screen::waitRes);
  EXPECT_TRUE(getsTheSecondAnswer(s));
}

TEST_F(Asking, InATunnelNoQuestionIsLost) {
  Screen *closed = screen(), *s = screen();
  ask(closed, Request(), {kYes}, &Screen::waitRes);
  closed->removeFromParent();
  r.run(12);
  ask(s, Request(), {kYes}, &Screen::waitRes);
  EXPECT_TRUE(getsTheSecondAnswer(s));
}

}  // namespace
