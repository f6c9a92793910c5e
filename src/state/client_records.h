#pragma once

// Records of the store that no message carries: the client builds them itself.

#include <json/forwards.h>

#include "state/store/event.h"
#include "state/store/shop.h"

// What the update service says about the newest package.
struct UpdateInfo {
  std::string platform;
  bool is_force{};  // may not be skipped
  std::string file_path;
  std::string file_md5;
  std::vector<std::string> update_c;   // what is new, line by line
  std::vector<std::string> correct_c;  // what was mended
  long addtime{};
  std::string version;
};

// Picture and link of the anniversary page.
struct NineYearInfos {
  std::string imageId;
  std::string url;
};

// One outcome of the event that a tax collection brought.
struct CollectionReward {
  i32 kind{};
  i32 value{};
};

// The wait between two moves in the battle across servers. Stamps are device time.
struct CSBattleCDTimes {
  i32 moveWait{};
  i32 moveStamp{};
  i32 getMoveLeftTime() const;
};

// The waits of the city defence battle.
struct CityBattleCDtimes : CSBattleCDTimes {
  i32 fieldStamp{};  // when the battle points were last set
  i32 queueWait{};   // until the waiting players are let in
  i32 queueStamp{};
};

namespace Protocol {
// What the automatic visit to the tavern does.
struct AutoTavernConfig {
  i32 isDrink{};
  i32 isGeneral{};
  i32 isNpc{};
  i32 count{};
  std::vector<i32> generalList;
  std::vector<i32> npcList;
  i32 isBackNpc{};
  i32 autobuyCount{};
  i32 casualTalk{1};
  i32 isSpecialGeneral{};
  Json::Value classToJsonValue() const;
};

// One bundle of the seafood exchange. Each entry is a reward's description: picture, name, count and so on.
struct haixianExchangInfo {
  std::vector<std::vector<std::string>> requirements;  // end with the id and the type
  std::vector<std::vector<std::string>> rewards;
  i32 count{};  // how often it can be exchanged
};

struct BorrowArrowAward {
  i32 rewardType{};
  i32 rewardId{};
  i32 rewardCount{};
};

// What a rank in borrowing arrows earns.
struct BorrowArrowAwards {
  std::vector<BorrowArrowAward> awards;
  i32 rank{};
  i32 limitPoints{};
};

// One line of the log of the boats that borrow arrows.
struct BorrowAwardTime {
  i32 time{};  // server time of the return
  i32 arrows{};
  i32 sailType{};
  i32 rewardType{};
  i32 rewardId{};
  i32 rewardCount{};
};
}  // namespace Protocol

// What the automatic visit to the beauties does.
struct ConfidantNode {
  bool enabled{};
  i32 isConfidant{};
  i32 isNpc{};
  i32 count{};
  std::vector<i32> confidantList;
  std::vector<i32> npcList;
  Json::Value getConfigJsonValue() const;
};

// Goods of the discount shop.
struct EventStore::DiscountShopItem {
  i32 stockTotal{};  // this and the next are set by the shop
  i32 allowanceTotal{};
  i32 limitNum{};  // left for all players together
  i32 count{};     // left for this player
  i32 level{};     // of the main building
  i32 viplevel{};
  i32 price{};  // gold
  i32 discount{};
  std::string name;
  i32 bag{};
  std::vector<std::string> reward;
};

// Goods that borrowed arrows buy.
struct EventStore::LoadBorrowArrowsStoreItem {
  i32 rewardId{-1};  // the id for reward types 6 and 61, else the type
  std::string name;
  std::string iconPath;
  i32 rewardCount{};
  i32 exchangeLimit{};
  i32 cost{};
  i32 exchangeId{-1};  // place in the activity's list, by which the server names it
  i32 thingId{};       // -1 for reward type 6, else the id
  i32 remaining{};
};

// One reward for logging in on several days.
struct EventStore::activityMoreLoginRewardBase {
  i32 rewardKey{};
  i32 amount{};
  i32 id{};  // of a thing; 1 for an amount that grows with the city
};

// One entry of the resource warehouse.
struct ShopStore::LoadResWareHouseItem {
  i32 ident{};  // the reward type of a plain resource, else an id of its own table
  std::string name;
  i64 count{};
  std::string iconPath;
  bool isMaterial{};
  i32 materialType{};  // for deity stones and ship materials, their id
  bool isAttStone{};
  i32 kind{};  // the reward type of skill cards, special generals, tokens and ship materials
};

// A lot of the auction across servers.
struct ShopStore::activitycrossServerShopAuctionBase {
  i64 startTime{};
  i64 endTime{};
  i32 cost{};
  std::string reward;
};
