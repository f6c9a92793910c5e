#include "protocol/requests/arena.h"
#include "state/answers.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

using Request = Protocol::Packet_C2S_EnterAthletics;
constexpr u32 kYes = 9001, kNo = 9002;

void arrive(u32 id) { Answers::shared().raise(id); }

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
  Answers::shared().linkIsNew();
  ask(s, Request(), {kYes}, &Screen::waitRes);
  arrive(kYes);
  r.run(0.1);
  EXPECT_EQ(s->taken, 1);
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

}  // namespace
