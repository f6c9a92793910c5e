#pragma once

#include "engine/node.h"
#include "protocol/activity_schedule.h"

// What is known of one activity that keeps data of its own.
class ActivityDataBase : public Node {
 public:
  virtual void initData() = 0;  // `info` is new: reads the activity's own data from it

  bool getActivityIsOpen() const;
  virtual void clearData();

  Protocol::Packet_S2C_ActivityDay day;
  Protocol::Packet_S2C_ActivityInfo info;
  bool requestInfo = true;  // whether a schedule entry makes the client ask for the content
  int activityId = -1;
};

template <class T>
class ActivityDataBaseEx : public ActivityDataBase {
 public:
  static T* getInstance() { return mThis ? mThis : mThis = new T; }

 private:
  static inline T* mThis = nullptr;
};

// Hands schedule entries and contents to the activities that keep their own, and knows the tavern's special generals.
class ActivityData {
 public:
  static constexpr int kFirstChargeDouble = 75;
  static constexpr int kTavern = 77;
  static constexpr int kWishLantern = 78;
  static constexpr int kVipButler = 79;

  // How an activity's own folder makes its data known, at the start of the program:
  //   static const bool offered = ActivityData::offer<ActivityWishLanterData>(ActivityData::kWishLantern);
  template <class T>
  static bool offer(int id) {
    return offers().emplace(id, []() -> ActivityDataBase* { return T::getInstance(); }).second;
  }

  static ActivityData* getInstance();

  void addData(int id, ActivityDataBase* activity);
  void initData(const Protocol::Packet_S2C_ActivityDay& day);
  void initActivityInfo(const Protocol::Packet_S2C_ActivityInfo& info);
  void getActivityInfo(int id);  // asks the server for the content
  bool getActivityIsOpen(int id) const;
  bool getIsSpecialGeneral(int generalId) const;
  void clearData();

  std::map<i32, i32> idMap;  // the limit of each goods of the sea festival
  Protocol::Packet_S2C_ActivityDay spareDay;
  Protocol::Packet_S2C_ActivityInfo spareInfo;
  Protocol::Packet_S2C_ActivityDay tavernDay;
  Protocol::Packet_S2C_ActivityInfo tavernInfo;
  std::vector<i32> specialGenerals;
  Protocol::Packet_TEMP_ActivityInfo joined;  // the content of which pieces are still to come
  std::map<i32, ActivityDataBase*> registry;

 private:
  ActivityData();
  void addOffers();
  static std::map<int, ActivityDataBase* (*)()>& offers();
  void readSpecialGenerals();
};
