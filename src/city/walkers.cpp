// The people who walk up and down the city's map: merchants, the auction's herald and whom the patrols have met.

#include "city/city_map.h"
#include "protocol/activity_schedule.h"
#include "protocol/patrol.h"
#include "protocol/requests/shops.h"
#include "protocol/shop_auction.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/entries/place.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace city {
namespace {

using Map = CCGameMapBackLayer;

constexpr u32 kOwnBidsAnswer = Protocol::Packet_S2C_CrossServerShopAuctionSelfInfo::kId,
              kOtherBidsAnswer = Protocol::Packet_S2C_CrossServerShopAuctionOtherInfo::kId;
constexpr float kWalkingSpeed = 30;
constexpr int kMaterialStage = 18, kArenaMerchantLevel = 50, kFeatsExchangeLevel = 80;
constexpr int kBubbleTag = 525;
constexpr std::string_view kTalkingClass = "_smsr";

struct Route {
  const char* pictureClass;
  std::vector<Vec> path;
};
const std::map<int, Route> kRoutes = {
    {Map::kMaterialMerchant, {kTalkingClass.data(), {{1130, 700}, {1380, 900}}}},
    {Map::kAuctionHerald, {"_hd", {{508, 349}, {788, 209}, {888, 329}, {1188, 219}}}},
    {Map::kArenaMerchant, {"_nwg", {{670, 425}, {944, 612}}}},
};

void addFeatureWalker(Map& map, Map::WalkerTag tag) {
  const Route& route = kRoutes.at(tag);
  map.addNpcRun(route.pictureClass, route.path, kWalkingSpeed, tag);
}

bool auctionRuns() { return GlobelValue::s_activitycrossServerShopAuctionInfo.getLeftTime() > 0; }

XmlRecord patrolFigure(int index) {
  const auto& met = GlobelValue::patrolNpcInfos;
  return size_t(index) < met.size() ? CCDataTools::getMoveNpcInfo(met[index].npcId) : XmlRecord();
}

bool hasToldHisStory(int index) {
  const auto& met = GlobelValue::patrolNpcInfos;
  return size_t(index) < met.size() && met[index].chooseValue != 0;
}

// "x,y|x,y"
std::vector<Vec> parsePath(std::string_view text) {
  std::vector<Vec> path;
  for (const std::string& point : TextTools::mySplit(text, '|')) {
    const auto numbers = TextTools::mySplit(point, ',');
    if (numbers.size() >= 2) path.push_back({std::atof(numbers[0].c_str()), std::atof(numbers[1].c_str())});
  }
  return path;
}

// The map is seen at a slant, so "up" leads to the upper right.
Map::Direction directionOf(Vec leg) {
  if (leg.x > 0) return leg.y > 0 ? Map::kUp : Map::kRight;
  return leg.y > 0 ? Map::kLeft : Map::kDown;
}

void addSpeechBubble(Node& walker) {
  NineSlice* bubble = NineSlice::fromFile("UI/a/a23.png");
  if (!bubble) return;
  bubble->setMiddle({3, 3, bubble->width() - 10, bubble->height() - 10});
  Label* words = labelOf("maincity.dialog.text01", 16, {95, 255, 54}, {120});
  bubble->setContentSize({words->width() + 10, words->height() + 5});
  bubble->add(words, bubble->contentSize().centre() - Vec{0, 5}, 0, kBubbleTag);
  walker.add(bubble, {walker.width() / 2, walker.height() + 30}, 0, kBubbleTag);
}

void talkNowAndThen(Node& walker) {
  Node* bubble = walker.childByTag(kBubbleTag);
  if (!bubble) return addSpeechBubble(walker);
  const long drawn = lrand48() % 10000;
  logDebug("%ld", drawn);
  bubble->setVisible(drawn >= 6000);
}

}  // namespace

Map::~CCGameMapBackLayer() {
  for (const std::string& sheet : walkerSheets_) resources().removeSpriteFramesFromFile(sheet);
}

void Map::npcListener(float) {
  unschedule(&Map::npcListener);
  if (player::pass(kMaterialStage)) addFeatureWalker(*this, kMaterialMerchant);
  if (GlobelValue::pariteBusiness.endTime > now()) addFeatureWalker(*this, kAuctionHerald);
  if (auctionRuns()) addFeatureWalker(*this, kAuctionHerald);
  if (player::cityLevel() >= kArenaMerchantLevel) addFeatureWalker(*this, kArenaMerchant);
  addMovingNPCS();
}

void Map::followWalkerNews() {
  if (take<Protocol::Packet_S2C_PatrolNpcAdd>(this)) {
    const int all = int(GlobelValue::patrolNpcInfos.size());
    for (int index = std::min(std::exchange(patrolsMet_, all), all - 1); index < all; ++index) {
      const XmlRecord figure = patrolFigure(index);
      if (!figure) continue;
      if (!walker(index)) addMovingNPC(index);
      toast(gameText("dialog.patrol.text10") + figure.text("name"), "0x33cc00", {480, 380});
    }
  }
  const bool heraldWalks = walker(kAuctionHerald);
  if (auctionRuns() && !heraldWalks) addFeatureWalker(*this, kAuctionHerald);
  if (!auctionRuns() && heraldWalks) removeNpc(kAuctionHerald);
}

void Map::addMovingNPCS() {
  for (int index = 0; index < int(GlobelValue::patrolNpcInfos.size()); ++index) addMovingNPC(index);
}

void Map::addMovingNPC(int index) {
  if (XmlRecord figure = patrolFigure(index)) {
    addNpcRun(figure.text("iconClass"), parsePath(figure.chars("path")), kWalkingSpeed, index);
  }
}

// Where the streets are full, whoever has told his story leaves them to the next.
void Map::makeRoom() {
  int done = kNoTag;
  for (const Weak<MenuItem>& walker : walkers_) {
    if (!walker) return;
    if (hasToldHisStory(walker->tag())) done = walker->tag();
  }
  if (done != kNoTag) removeNpc(done);
}

void Map::addNpcRun(const std::string& pictureClass, const std::vector<Vec>& path, float speed, int tag) {
  const std::string sheet = "Image/Anim/npc_anim/npc" + pictureClass + ".plist";
  if (walkerSheets_.insert(sheet).second) resources().addSpriteFramesWithFile(sheet);
  if (path.empty()) return;
  if (!hasToldHisStory(tag)) makeRoom();
  const auto slot = std::find_if(walkers_.begin(), walkers_.end(), [](const auto& taken) { return !taken; });
  if (slot == walkers_.end()) return;
  MenuItem* figure = SpriteItem::create(resources().spriteWithSpriteFrameName("npc" + pictureClass + "_up_0001.png"),
                                        nullptr, nullptr, {this, &Map::npcCallBack});
  if (!figure) return;
  *slot = walkerMenu_->add(figure, path.front(), int(slot - walkers_.begin()), tag);

  std::vector<Vec> stops = path;
  stops.insert(stops.end(), path.rbegin() + 1, path.rend());
  std::vector<Action> steps{act::call({this, [this, start = stops[0]](Node* n) { npc_begin_callBack(n, start); }})};
  for (size_t next = 1; next < stops.size(); ++next) {
    const Vec leg = stops[next] - stops[next - 1];
    const Turn turn{pictureClass, directionOf(leg)};
    steps.push_back(act::call({this, [this, turn](Node* n) { npc_direction_callBack(n, turn); }}));
    steps.push_back(act::moveTo(leg.length() / speed, stops[next]));
  }
  const Action thereAndBack = act::sequence(std::move(steps));
  if (thereAndBack.duration > 0) figure->runAction(act::forever(thereAndBack));
}

Action Map::getNpcDirectionAnimate(const std::string& pictureClass, int direction) {
  constexpr const char* kNames[] = {"up", "down", "left", "right"};
  auto* animation = make<Animation>();
  for (int step = 1; step <= 4; ++step) {
    const std::string name = strf("npc%s_%s_%04d.png", pictureClass.c_str(), kNames[direction], step);
    if (SpriteFrame* frame = resources().spriteFrameByName(name)) animation->frames.emplace_back(frame);
  }
  return act::animateOver(1, animation);
}

void Map::npc_direction_callBack(Node* walker, const Turn& turn) {
  Node* body = static_cast<SpriteItem*>(walker)->normalImage();
  body->stopAllActions();
  body->runAction(act::forever(getNpcDirectionAnimate(turn.pictureClass, turn.direction)));
  if (turn.pictureClass == kTalkingClass) talkNowAndThen(*walker);
}

void Map::removeNpc(int tag) {
  for (Weak<MenuItem>& slot : walkers_) {
    if (!slot || slot->tag() != tag) continue;
    slot->setVisible(false);
    slot->removeFromParent();
    slot = nullptr;
    return;
  }
}

void Map::npcCallBack(Object* sender) {
  constexpr int kFeatsExchangeTab = 72, kArenaExchangeTab = 73;
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kAuctionHerald) {
    logDebug("enter CPariteBusinessDialogNew");
    if (!auctionRuns()) return;
    ask(this, Protocol::Packet_C2S_CrossServerShopAuctionInfo(), {kOwnBidsAnswer, kOtherBidsAnswer},
        &Map::waitShopAuctionMsg, {.layer = true});
  } else if (tag == kArenaMerchant) {
    logInfo("Exchange businessmen");
    std::vector<int> row{kArenaExchangeTab};
    if (player::cityLevel() >= kFeatsExchangeLevel) row.insert(row.begin(), kFeatsExchangeTab);
    openTab(kArenaExchangeTab, {.row = row});
  } else if (tag == kMaterialMerchant) {
    logInfo("SUPER BUSINESS");
    openWindow("CCMaterialExchangeDialog"_door);
  } else if (patrolFigure(tag)) {
    openWindow("CCMoveNpcDialog"_door, {.p = jsonOf({{"index", tag}}), .opener = this});
  }
}

void Map::waitShopAuctionMsg(float) {
  if (take(this, {kOwnBidsAnswer, kOtherBidsAnswer}, {.any = true})) openWindow("CPariteBusinessDialogNew"_door);
}

}  // namespace city
