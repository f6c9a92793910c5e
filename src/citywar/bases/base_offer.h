#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

inline constexpr char kBaseFoundedEvent[] = "WarFightBaseFounded";
inline constexpr int kBaseSite = 0;  // the type of place that many bases share

std::string baseSiteName();  // with the room that is left on it

// Offers a base in the city whose resource map is shown.
class WarFightCreateBaseNotice : public ModalLayer, public LiveInstance<WarFightCreateBaseNotice> {
 public:
  explicit WarFightCreateBaseNotice(int cityId);
  static void createBase();

 private:
  void menuCreateBase();
  void createBaseRes(float);

  int m_cityId;
};

}  // namespace citywar
