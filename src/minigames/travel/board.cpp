#include "minigames/travel/board.h"

#include "minigames/travel/casino.h"
#include "minigames/travel/cell_info.h"
#include "minigames/travel/controls.h"
#include "minigames/travel/hero.h"
#include "state/globel_value.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"

namespace minigames {

namespace {

constexpr Size kMapSize{2000, 1200}, kCellSize{67, 40};
constexpr int kBackgroundZ = 100, kCellsZ = 200, kHeroZ = 300, kFollowAction = 1;
constexpr const char* kSheets[] = {"richManItems", "travelHeroMove", "QT026027", "QT028029", "QT030-033",
                                   "QT034-037",    "QT038-041",      "sj123456", "sy123456"};

struct CellLook {
  std::string_view element;
  const char* attribute;  // which must have the value, if there is one
  int value;
  std::array<int, 3> bySize;  // the picture is 1020000 plus this; 0 for none
  bool sized = true;
  int unpressedSize = 0;  // which has no pressed picture
};

// clang-format off
constexpr CellLook kCellLooks[] = {
    {"Empty",     nullptr,    0,  {32}, false},
    {"Inn",       nullptr,    0,  {31, 31, 31}},
    {"BlackInn",  nullptr,    0,  {30, 0, 30}},
    {"Robber",    nullptr,    0,  {19}, false},
    {"Treasure",  "costType", 1,  {8, 7, 6}},
    {"Treasure",  "costType", 10, {11, 10, 9}},
    {"Treasure",  "costType", 12, {14, 13, 12}},
    {"Treasure",  "costType", 33, {17, 16, 15}},
    {"Adventure", nullptr,    0,  {18}, false},
    {"Animal",    nullptr,    0,  {20, 21, 22}},
    {"Casino",    nullptr,    0,  {23}, false},
    {"Relay",     nullptr,    0,  {25, 0, 24}, true, 3},
    {"Buff",      nullptr,    0,  {29}, false},
    {"KaoShang",  nullptr,    0,  {28, 27, 26}},
    {"Building",  "btype",    2,  {3, 2, 1}},
    {"Building",  "btype",    3,  {5, 4, 4}, true, 3},
};
// clang-format on

Node* cellPicture(int number, int state) {
  auto* holder = make<Sprite>();
  holder->setContentSize(kCellSize);
  picture(holder, strf("10200%02d_%d.png", number, state), kCellSize.centre());
  return holder;
}

SpriteItem* cellItem(XmlRecord record) {
  for (const CellLook& look : kCellLooks) {
    if (look.element != record.tag() || (look.attribute && record.integer(look.attribute) != look.value)) continue;
    const int size = look.sized ? record.integer("size") : 1;
    const int number = size >= 1 && size <= 3 ? look.bySize[size - 1] : 0;
    if (number)
      return make<SpriteItem>(cellPicture(number, 1), cellPicture(number, size == look.unpressedSize ? 1 : 2));
  }
  return nullptr;
}

// The dice board on which the lord travels for treasure, inns and adventures.
class CTravelScene : public Scene {
 public:
  CTravelScene() {
    auto* controls = make<CTravelButtonLayer>();
    controls->board = add(make<CTravelLayer>(controls), {});
    addChild(controls);
    addChild(make<CCSocketErrorLayer>());
  }
};

const Door kDoor = door<CTravelScene>("CTravelScene");

}  // namespace

CTravelLayer::CTravelLayer(CTravelButtonLayer* controls)
    : controls_(controls), path_(readPath()), position_(journey().position) {
  setAnchor(kBottomLeft);
  for (const char* sheet : kSheets) sheets_.load(strf("Image/RichMan/%s.plist", sheet));
  map_ = make<MapLayer>(MapSpec{.map = kMapSize, .start = MapSpec::Mean, .at = {-0.9f, -0.9f}});
  addChild(map_, 10);
  map_->addChild(make<MapBackground>(MapPicture{"Image/RichMan/travelNormalImg.plist",
                                                "Image/RichMan/travelSmallImg.plist", "YLCZ01.png", kMapSize}),
                 kBackgroundZ);
  cellMenu_ = addMenuTo<MyMenu>(map_, kCellsZ);
  for (XmlRecord record : boardTable().children()) createAndAppendNode(record);
  casino_ = add(make<TravelCasino>(controls), {});

  if (const TravelPathStep* step = currentStep()) {
    createHero();
    if (!journey().cellDecided && !isOwnInn(step->cellId)) addButton(step->cellId);
  }
  notifications::observe(std::to_string(Protocol::Packet_S2C_TravelChangeOwner::kId),
                         {this, &CTravelLayer::changeHotelOwner});
  watchAnswers<Protocol::Packet_S2C_TravelGetRobberResult>(this, &CTravelLayer::getRobberBattleReward);
}

void CTravelLayer::createAndAppendNode(XmlRecord record) {
  const std::optional<Vec> pixel = pixelOf(record);
  SpriteItem* item = pixel ? cellItem(record) : nullptr;
  if (!item) return;
  item->setCallback({this, [this, record] { sieveCallback(map_, record); }});
  const bool building = record.tag() == "Building";
  const Vec shift = building ? Vec{record.integer("ox"), record.integer("oy")} : Vec{};
  // Buildings reach over the cells beside them.
  cellMenu_->add(item, *pixel + kCellOffset + shift, building ? 2 : 1, record.integer("id"));
  if (building) createBuildFlag(item->tag());
}

void CTravelLayer::createHero() {
  const Vec here = currentStep()->pixel;
  hero_ = make<TravelHero>(position_ > 0 ? getDirectByPoint(path_[position_ - 1].pixel, here) : kUpRight, here);
  map_->addChild(hero_, kHeroZ);
}

const TravelPathStep* CTravelLayer::currentStep() const {
  return position_ < path_.size() ? &path_[position_] : nullptr;
}

void CTravelLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  if (std::exchange(entered_, true) || !currentStep()) return;
  controls_->lock();
  if (currentStep()->kind == kCasino && journey().gambleState == 1) {
    firstEnter_ = false;
    casino_->resumeGame();
  } else {
    sendGetRewardCmd();
  }
  if (journey().terminalPending) sendMoveOverCmd();
}

void CTravelLayer::ProcessReward(int steps) {
  firstEnter_ = false;
  if (!hero_) return sendGetRewardCmd();
  const bool walking = map_->hasAction(kFollowAction);
  stepsLeft_ += steps;
  if (walking) return;  // two throws meet when the answer to the first was given up and came after all
  map_->runAction(act::follow(hero_, {{}, kMapSize}), kFollowAction);
  checkNextStep();
}

void CTravelLayer::checkNextStep() {
  const Vec here = currentStep()->pixel;
  if (stepsLeft_ == 0) {
    map_->stopAction(kFollowAction);
    hero_->stand(here);
    return sendGetRewardCmd();
  }
  --stepsLeft_;
  position_ = (position_ + 1) % path_.size();
  hero_->animationRunOneStepNew(here, currentStep()->pixel, {this, &CTravelLayer::checkNextStep});
  if (position_ == 0) sendMoveOverCmd();
}

}  // namespace minigames
