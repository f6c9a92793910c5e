#pragma once

#include "protocol/activity_centre.h"
#include "state/activity_data.h"

namespace recharge {

// The player's tier with the VIP butler, and the picture of each tier. Only the main package would offer the picture.
class ActivityVipButlerData : public ActivityDataBaseEx<ActivityVipButlerData> {
 public:
  void initData() override;
  void setInfo(const Protocol::Packet_S2C_ActivityVipButler& butler) { tier_ = butler.tier; }
  void showVipButlerPic() const;

 private:
  i32 tier_ = -1;
  std::map<i32, std::string> pictures_;
};

}  // namespace recharge
