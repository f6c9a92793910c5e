#pragma once

#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/ranking.h"
#include "state/cooldowns.h"

namespace practice {

// Something in the bag.
struct Item : ItemData {
  Protocol::Packet_S2C_LoadSingleEquipmentInfo detail;  // goes out with the item's own key and level
};

// A player as the server knows him. Changing him tells the game nothing; a Reply does that.
struct Lord {
  static constexpr size_t kMostBuildQueues = 8;

  static Lord newcomer(u64 id, std::string name, u32 country);
  static Lord veteran(u64 id);  // with all that the VETERAN rows add

  std::string name;
  bool isVeteran = false;
  u16 level = 1;                            // his own; the city's is that of building 0
  Protocol::Packet_S2C_CharInfo character;  // purse, VIP level, guild, open campaigns
  u32 recharged = 0;
  std::map<u32, u16> levels;        // by building
  std::map<u16, u16> technologies;  // their levels
  std::deque<Protocol::SGeneralInfo> generals;
  std::array<u16, 2> head{};                        // his portrait: kind and id; by default the first
  u32 mainGeneral = 0;                              // 0: the first
  Protocol::Packet_S2C_RankPowerAttriInfo bonuses;  // only what others add to the power of his generals
  std::deque<Item> bag;
  u8 freeRebuilds = 3;                         // of his generals' soldiers, today
  u32 paidRebuilds = 0, breakthroughGold = 0;  // what the last breakthrough with gold cost
  Protocol::Packet_S2C_AllFormationInfo formations;
  std::map<u32, std::vector<u32>> passed;  // the stages of each campaign
  size_t buildQueues = 2;
  std::array<i64, kMostBuildQueues> busyUntil{};  // by the server's clock
  std::map<Slot, i64> waitsUntil;
  std::map<int, i64> otherWaitsUntil;  // by the kind under which they are bought off
  using Stocks = std::map<std::pair<int, int>, u32>;
  // What he owns beside purse, bag and generals, by kind of cost or reward; a thing also by its id.
  Stocks stocks;

  // Each is null if he has none.
  Protocol::SGeneralInfo* general(u32 generalId);
  Item* item(u32 dbId);
  Item* itemOfKind(u32 itemId);
  Protocol::Formation_Info* formation(u32 formationId);

  // Filled from the tables. A general whom he has stays as he is; what stacks joins its stack.
  Protocol::SGeneralInfo& addGeneral(u32 generalId, u16 level = 1);
  void addFormation(u32 formationId, u8 level);  // of his first generals
  Item& addItem(u32 itemId, u32 count = 1);
  // Gives what is left of it.
  u32 removeItem(u32 dbId, u32 count = 1);
  size_t bagUsed() const;

  // Of his purse and his stocks. Who has less than the price keeps what he has.
  i64 owns(int kind, int id = 0);
  void gain(int kind, i64 amount, int id = 0);
  [[nodiscard]] bool pay(int kind, i64 price, int id = 0);
  std::map<int, u32> things(int kind) const;  // how many of each id

  void recharge(u32 gold);  // with the VIP level that this reaches

  void replenishOrders();  // one a minute, until he has as many as his talents allow

  void wait(Slot slot, u32 seconds);
  u32 secondsLeft(Slot slot) const;
  u32 secondsLeft(size_t queue) const;

  int cityLevel() const;
  // Of each general in his formation, by the game's own reckoning as far as a lord of few arts needs it: the first
  // change that the game shows is a plausible one.
  std::vector<std::pair<u32, i32>> powers() const;

  // As others see him, wherever he stands in a list.
  struct Profile {
    std::string name;
    u8 country;
    u16 level;
    u32 power, prestige;
  };
  Profile profile() const;

  // Each does all or nothing, and says which.
  bool raise(u32 building);
  bool buyOff(int kind, size_t queue);

  // What a feature remembers of him; made on first use. Declare T in an unnamed namespace, or in a header of
  // samples/ if two features share it.
  template <class T>
  T& kept() {
    static char key;
    auto& held = keptByType[&key];
    if (!held) held = std::make_shared<T>();
    return *static_cast<T*>(held.get());
  }

  i64 lastOrderAt = 0;
  std::map<const void*, std::shared_ptr<void>> keptByType;
  u32 lastItemKey = 0;
};

}  // namespace practice
