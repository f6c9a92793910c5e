// Objects, the tree, scenes, timers and actions.
#include "engine/label.h"
#include "engine/menu.h"
#include "engine/notifications.h"
#include "engine/painter.h"
#include "engine/sprite.h"
#include "support/robot.h"

namespace {

using Diary = std::vector<std::string>;

struct DiaryScene : Scene {
  DiaryScene(std::string name, Diary& diary) : name(std::move(name)), diary(diary) {}
  ~DiaryScene() override { diary.push_back(name + " dies"); }
  void onEnter() override { diary.push_back(name + " enters"), Scene::onEnter(); }
  void onEntranceFinished() override { diary.push_back(name + " stands"), Scene::onEntranceFinished(); }
  void onLeave() override { diary.push_back(name + " leaves"), successor = runningScene(), Scene::onLeave(); }

  std::string name;
  Diary& diary;
  static inline Scene* successor;
};

struct Ticker : Node {
  void tick(float) { ++ticks; }
  void restart(float) { ++ticks, unschedule(&Ticker::restart), schedule(&Ticker::restart, 0.5f); }
  int ticks = 0;
};

std::vector<u8> drawnReds() {
  std::vector<u8> reds;
  painter().onBatch = [&](Texture*, std::span<const Painter::Vertex> corners) {
    for (size_t i = 0; i < corners.size(); i += 4) reds.push_back(corners[i].r);
  };
  director().draw();
  painter().onBatch = nullptr;
  return reds;
}

ColourLayer* patch(int red) { return make<ColourLayer>(Colour(red, 0, 0), 255, Size(10, 10)); }

}  // namespace

TEST(Objects, AWindowThatClosesItselfStaysUsableToTheEndOfTheFrame) {
  struct Window : Layer {
    Window() {
      add(make<Menu>(), {})
          ->add(SpriteItem::create(Sprite::fromFrame("x.png"), nullptr, nullptr, {this, &Window::close}), {99, 99});
    }
    void close() { removeFromParent(), *title = std::string(40, 'x'); }
    std::unique_ptr<std::string> title = std::make_unique<std::string>();
  };
  Robot r;
  Weak<Window> window = make<Window>();
  r.show(window).tap("x.png");
  EXPECT_FALSE(window);
}

TEST(Objects, OneThatIsDestroyedOutrightInsideItsUpdateIsNeitherDeletedNorCalledAgain) {
  Robot r;
  std::optional<Object> byValue(std::in_place);
  int calls = 0;
  scheduler().scheduleUpdate(&*byValue, 0, [&](float) { ++calls, byValue.reset(); });
  r.run(0.1);
  EXPECT_EQ(calls, 1);
}

TEST(Tree, DrawsByZThenByOrderOfAdding) {
  Robot r;
  Node* parent = r.scene()->add(patch(9), {});
  parent->addChild(patch(1), 0), parent->addChild(patch(2), 0), parent->addChild(patch(3), -1);
  EXPECT_EQ(drawnReds(), (std::vector<u8>{3, 9, 1, 2}));
  parent->children()[1]->setZ(0);
  EXPECT_EQ(drawnReds(), (std::vector<u8>{3, 9, 2, 1}));
}

TEST(Tree, FindsTheFirstChildOfATagAndNoUntaggedOne) {
  Robot r;
  Node* scene = r.scene();
  scene->add(make<Node>(), {});
  scene->add(make<Node>(), {}, 0, 5);
  Node* second = scene->add(make<Node>(), {}, 0, 5);
  EXPECT_EQ(scene->childByTag(0), nullptr);
  scene->removeChildByTag(5);
  EXPECT_EQ(scene->childByTag(5), second);
}

TEST(Tree, ALayerIsPlacedByItsCornerAndScaledAboutItsAnchor) {
  Robot r;
  auto* layer = make<Layer>();
  EXPECT_EQ(layer->toWorld({400, 240}), Vec(400, 240));
  layer->setScale(3);
  EXPECT_EQ(layer->toWorld({640, 360}), Vec(640, 360));
  layer->setAnchor(kBottomLeft), layer->setScaleXY(1.6f, 1.5f);
  EXPECT_EQ(layer->toWorld({400, 240}), Vec(640, 360));
}

TEST(Tree, OpacityDoesNotPassToChildren) {
  Robot r;
  r.scene()->add(make<ColourLayer>(kBlack, 0), {})->addChild(patch(7));
  EXPECT_EQ(drawnReds(), std::vector<u8>{7});
}

TEST(Scenes, ARequestTakesEffectAtTheEndOfTheFrame) {
  Robot r;
  Scene *old = r.scene(), *next = make<Scene>();
  director().replaceScene(next);
  EXPECT_EQ(runningScene(), old);
  EXPECT_EQ(r.frame().scene(), next);
}

TEST(Scenes, APoppedSceneDiesBeforeTheOneBelowEntersAgain) {
  Diary diary;
  Robot r;
  auto* city = make<DiaryScene>("city", diary);
  director().replaceScene(city), r.frame();
  director().pushScene(make<DiaryScene>("battle", diary)), r.frame();
  director().popScene(), r.frame();
  EXPECT_EQ(diary, (Diary{"city enters", "city stands", "city leaves", "battle enters", "battle stands",
                          "battle leaves", "battle dies", "city enters", "city stands"}));
  EXPECT_EQ(DiaryScene::successor, city);
}

TEST(Scenes, AFadeFreezesTheOldSceneAndSwapsAtBlack) {
  Diary diary;
  Robot r;
  Weak<Ticker> ticker = r.scene()->add(make<Ticker>(), {});
  auto* next = make<DiaryScene>("next", diary);
  director().replaceScene(next, 1.2f), r.frame();
  ticker->schedule(&Ticker::tick);
  EXPECT_EQ(r.run(0.55).scene(), next);
  EXPECT_EQ(ticker->ticks, 0);
  r.run(0.1);
  EXPECT_FALSE(ticker);
  EXPECT_EQ(diary, Diary{"next enters"});
  r.run(0.6);
  EXPECT_EQ(diary.back(), "next stands");
}

TEST(Scenes, ReplacingAllLeavesNothingBelowAndTheLastCannotBePopped) {
  Robot r;
  Weak<Scene> city = r.scene();
  director().pushScene(make<Scene>()), r.frame();
  director().replaceAllScenes(make<Scene>()), r.frame();
  EXPECT_FALSE(city);
  r.expectError("last scene");
  director().popScene();
  EXPECT_TRUE(r.frame().scene());
}

TEST(Timers, KeepTheirRemainingTimeUnderAPushedScene) {
  Robot r;
  auto* ticker = r.scene()->add(make<Ticker>(), {});
  ticker->schedule(&Ticker::tick, 1);
  r.run(0.7 - 1.0 / 60);
  director().pushScene(make<Scene>()), r.run(5);
  director().popScene(), r.frame().run(0.28);
  EXPECT_EQ(ticker->ticks, 0);
  r.frame();
  EXPECT_EQ(ticker->ticks, 1);
}

TEST(Timers, CountFromTheEntryAndAreNotDelayedByBeingScheduledAgain) {
  Robot r;
  Ref<Ticker> ticker = make<Ticker>();
  ticker->schedule(&Ticker::tick, 3);
  r.run(2).scene()->addChild(ticker);
  r.run(2);
  EXPECT_EQ(ticker->ticks, 0);
  ticker->schedule(&Ticker::tick, 3);
  r.run(1);
  EXPECT_EQ(ticker->ticks, 1);
}

TEST(Timers, FireAtMostOnceAFrameAndMayRestartThemselves) {
  Robot r;
  auto *fast = r.scene()->add(make<Ticker>(), {}), *restarting = r.scene()->add(make<Ticker>(), {});
  fast->schedule(&Ticker::tick, 0.01f);
  restarting->schedule(&Ticker::restart, 0.5f);
  r.run(2);
  EXPECT_EQ(fast->ticks, 120);
  EXPECT_EQ(restarting->ticks, 4);
}

TEST(Timers, RunInTheOrderInWhichNodesGotTheirFirst) {
  Robot r;
  std::string order;
  Node *old = r.scene()->add(make<Node>(), {}), *young = r.scene()->add(make<Node>(), {});
  old->scheduleOnce("early", 0, [] {});
  r.frame();
  young->scheduleOnce("poll", 0, [&] { order += "young"; });
  old->scheduleOnce("poll", 0, [&] { order += "old "; });
  r.frame();
  EXPECT_EQ(order, "old young");
}

TEST(Actions, AnAnimationTakesTheTimeItIsGivenAndShowsOverAnEndlessOne) {
  Robot r;
  auto *strike = make<Animation>(), *idle = make<Animation>(std::vector<Ref<SpriteFrame>>{frames::find("idle")}, 0.1f);
  strike->delay = 0.2f;
  for (int i = 1; i <= 12; ++i) strike->frames.push_back(frames::find(strf("f%d", i)));
  auto* sprite = r.scene()->add(make<Sprite>(), {});
  sprite->runAction(act::animateOver(0.9f, strike));
  sprite->runAction(act::forever(act::animate(idle)));
  r.run(0.8, 0.025);
  EXPECT_EQ(sprite->pictureName(), "f11");
  r.run(0.025, 0.025);
  EXPECT_EQ(sprite->pictureName(), "f12");
  r.run(0.2);
  EXPECT_EQ(sprite->pictureName(), "idle");
}

TEST(Actions, ADialTurnsItsFullTurnsEveryTime) {
  Robot r;
  Node* dial = r.scene()->add(make<Node>(), {});
  dial->setRotation(3960 + 72);
  dial->runAction(act::rotateTo(1, 2160));
  r.run(0.5);
  EXPECT_NEAR(dial->rotation(), 72 + 2.9 * 360, 0.1);
}

TEST(Actions, RemovalWithCleanUpDropsTheEndCallAndWithoutItOnlyPauses) {
  Robot r;
  for (bool cleanup : {true, false}) {
    int calls = 0;
    Ref<Node> node = r.scene()->add(make<Node>(), {});
    node->runAction(act::sequence({act::moveTo(1, {60, 0}), act::call({r.scene(), [&] { ++calls; }})}));
    r.run(0.5);
    node->removeFromParent(cleanup);
    r.run(2).show(node).run(0.5);
    EXPECT_EQ(calls, cleanup ? 0 : 1);
  }
}

TEST(Actions, NestedStepsEndExactlyAndCallOnceEvenInLongFrames) {
  Robot r;
  int calls = 0;
  Action count = act::call({r.scene(), [&] { ++calls; }});
  Node* node = r.scene()->add(make<Node>(), {});
  node->runAction(act::repeat(act::sequence({count, act::together({act::elasticOut(act::moveBy(0.1f, {10, 0})),
                                                                   act::fadeTo(0.05f, 9), count})}),
                              7));
  r.run(1, 0.25);
  EXPECT_EQ(calls, 14);
  EXPECT_EQ(node->position(), Vec(70, 0));
  EXPECT_EQ(node->runningActions(), 0);
}

TEST(Actions, FollowingCentresOnAZoomedMapWithinItsBounds) {
  Robot r;
  Node* map = r.scene()->add(make<Node>(), {});
  map->setScale(2);
  Node* army = map->add(make<Node>(), {1000, 10});
  map->runAction(act::follow(army, {0, 0, 2000, 1200}));
  r.frame();
  EXPECT_EQ(army->toWorld({}), Vec(640, 20));
}

TEST(Notifications, AnObserverRemovedDuringAPostIsNotCalledAndOneAddedWaits) {
  Object first, second, late;
  std::string heard;
  notifications::observe("news", {&first, [&] {
                                    notifications::stopObserving("news", &second);
                                    notifications::observe("news", {&late, [&] { heard += "late"; }});
                                  }});
  notifications::observe("news", {&second, [&] { heard += "second"; }});
  notifications::post("news");
  EXPECT_EQ(heard, "");
  notifications::post("news");
  EXPECT_EQ(heard, "late");
}
