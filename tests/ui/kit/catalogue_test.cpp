#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

struct Town : Scene {};
struct Field : Layer {};

const Door kTown = door<Town>("Town");
const Door kField = sceneDoor("Field", [](const Open&) -> Node* { return make<Field>(); });
const Door kLetter = door(
    "Letter", [](const Open& o) -> Node* { return labelOf(jsonText(o.p, "to", "nobody"), 20); }, R"({"to": "Li"})");

TEST(Catalogue, OpensByNameAndListsWhatIsMissing) {
  Robot r({.world = false});
  EXPECT_TRUE(r.open("Letter").sees("Li"));
  Node* letter = openWindow("Letter", {.z = 70, .tag = 3, .p = 5});
  EXPECT_TRUE(r.sees("nobody"));
  EXPECT_EQ(std::pair(letter->z(), letter->tag()), std::pair(70, 3));

  EXPECT_EQ(openWindow("Unbuilt"), nullptr);
  EXPECT_FALSE(go("UnbuiltScene", {.then = [] { ADD_FAILURE(); }}));
  EXPECT_EQ(catalogue::missing(), (std::set<std::string>{"Unbuilt", "UnbuiltScene"}));
}

TEST(Navigation, GoesOnceAndLeavesNoSceneBelow) {
  Robot r({.world = false});
  int requests = 0;
  for (int tap = 0; tap < 2; ++tap) go("Town", {.unlessThere = true, .then = [&] { ++requests; }});
  const Weak<Scene> town = r.settle().scene();
  EXPECT_EQ(requests, 1);

  push("Field");
  EXPECT_TRUE(r.settle().find<Field>() && runningSceneIs("Field"));
  goBack("Field");
  EXPECT_EQ(r.settle().scene(), town.get());
  goBack("Field");  // nothing lies below
  EXPECT_TRUE(r.settle().frame().find<Field>() && !town);

  push("Field");
  r.settle();
  go("Town");
  r.settle();
  EXPECT_EQ(director().sceneCount(), 1);
}

TEST(Names, ADyingObjectTakesTheEntryOfItsNameAlong) {
  auto& names = *CCObjectDictionary::getInstance();
  Object successor;
  {
    Object first;
    names.addObject("a", &first);
    names.addObject("b", &first);
    names.addObject("b", &successor);
    EXPECT_EQ(names.getObject("a"), &first);
  }
  EXPECT_EQ(names.getObject("a"), nullptr);
  EXPECT_EQ(names.getObject("b"), nullptr);
  {
    Object first;
    names.addObject("b", &first);
    names.reset();
    names.addObject("b", &successor);
  }
  EXPECT_EQ(names.getObject("b"), &successor);
}

TEST(Names, TheNewestLivingScreenHasTheName) {
  struct Named : Object, LiveInstance<Named> {
    ScreenName name{"window", this};
  };
  auto oldest = std::make_unique<Named>(), middle = std::make_unique<Named>(), newest = std::make_unique<Named>();
  auto holderIs = [](Named* expected) { return findNamed<Named>("window") == expected && Named::pThis == expected; };
  middle.reset();
  EXPECT_TRUE(holderIs(newest.get()));
  newest.reset();
  EXPECT_TRUE(holderIs(oldest.get()));
  oldest.reset();
  EXPECT_TRUE(holderIs(nullptr));
}

}  // namespace
