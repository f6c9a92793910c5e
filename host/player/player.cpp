#include "host/player/player.h"

#include "battle/personal/battle_scene.h"
#include "host/player/sight.h"
#include "ui/dialog/box.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace {

constexpr u64 kFramesAfterATap = 6;
constexpr char kCloseNotice[] = "newlogin.login.close", kRoleCard[] = "c54_1.png", kCreate[] = "g6_4_1.png";

// The buttons that lead to the city; of those in sight the first is the one to tap.
constexpr const char* kWayIn[] = {
    "pretext.updategame.skip",
    "battle.menuitem.exit",
    kCloseNotice,
    kRoleCard,
    "c454_1.png",  // start, on the login scene
    kCreate,
    "g6_6_1.png",  // a country
};

template <class T>
T* topmost() {
  const std::vector<Node*> all = sight::everyNode();
  const auto found = std::find_if(all.rbegin(), all.rend(), [](Node* node) { return dynamic_cast<T*>(node); });
  return found == all.rend() ? nullptr : static_cast<T*>(*found);
}

std::string wordsOn(const Node* box) {
  std::string words;
  for (const Node* child : box->children()) {
    if (auto* label = dynamic_cast<const TextNode*>(child); label && label->visible()) words += label->text();
  }
  return words;
}

MenuItem* yesOf(const FramedBox* box) {
  for (MenuItem* item : sight::buttons()) {
    if (item->tag() == FramedBox::kOkTag && item->ancestor<FramedBox>() == box) return item;
  }
  return nullptr;
}

MenuItem* guideSkipButton() {
  return runningScene() && runningScene()->childByTag(GuideWaitingForLoad::kGuideTag) ? sight::button("c212_1.png")
                                                                                      : nullptr;
}

bool nameIsFilledIn() {
  const auto* field = topmost<TextField>();
  return field && !field->text().empty();
}

void tap(Vec at) {
  for (auto phase : {TouchDispatcher::Phase::Began, TouchDispatcher::Phase::Ended}) {
    director().postTouches(phase, {{0, at}});
  }
}

}  // namespace

std::optional<Stage> stageNamed(std::string_view name) {
  constexpr std::string_view kNames[] = {"logo", "login", "city", "battle"};
  const auto found = std::find(std::begin(kNames), std::end(kNames), name);
  return found == std::end(kNames) ? std::nullopt : std::optional(Stage(found - kNames));
}

bool Player::isAt(Stage stage) {
  if (director().switching() || CCProgress::getProgress() || topmost<FramedBox>()) return false;
  switch (stage) {
    case Stage::Logo: return runningSceneIs("StartLogo") && sight::find("1.jpg");
    case Stage::Login: return sight::button(kRoleCard) && !sight::button(kCloseNotice);
    case Stage::City: return runningSceneIs(kCityScene);
    case Stage::Battle: {
      const auto* battle = dynamic_cast<battle::CCPersonerBattleScene*>(runningScene());
      return battle && battle->battleLayer;
    }
  }
}

bool Player::advance(Stage goal) {
  if (isAt(goal)) return true;
  if (director().switching() || director().frameCount() < restUntilFrame_) return false;
  if (const Node* next = nextToTap(goal)) {
    const Vec middle = sight::shownPart(next).centre();
    tapped.emplace_back(middle.x, winSize().height - middle.y);
    tap(tapped.back());
    restUntilFrame_ = director().frameCount() + kFramesAfterATap;
  }
  return false;
}

Node* Player::nextToTap(Stage goal) {
  if (const auto* box = topmost<FramedBox>()) {
    if (answered_.get() != box) told.push_back(wordsOn(box));
    answered_ = box;
    return yesOf(box);
  }
  if (CCProgress::getProgress()) return nullptr;
  if (MenuItem* skip = guideSkipButton()) return skip;
  if (runningSceneIs(kCityScene)) return goal == Stage::Battle ? sight::find("点此观战") : nullptr;
  for (const char* word : kWayIn) {
    MenuItem* item = sight::button(word);
    if (item) return word == kCreate && !nameIsFilledIn() ? nullptr : item;
  }
  return nullptr;
}
