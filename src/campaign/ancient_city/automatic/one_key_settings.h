#pragma once

#include "state/for_player.h"
#include "ui/kit/modal_layer.h"

class CountField;

namespace campaign::ancient {

class CCAncientCityDialog;

// What the player decides before several runs are played in one go. It is kept until the game ends.
class YiJianExploreLayer : public ModalLayer {
 public:
  enum sets { kBuyCount = 2, kInSecret, kMustSecret, kAcceptChange, kBuyLong, kBuyGold };
  enum openBag { kAsItIs = 6, kOneCheapChange, kOneDearChange, kUntilBestGrade };

  static inline ForPlayer<int> s_counts, s_allCounts;
  static inline ForPlayer<bool> s_isBuyCount, s_isInSecret, s_isMustSecret, s_isAcceptChange, s_isBuyLong, s_isBuyGold;
  static inline ForPlayer<openBag> bagTag{kAsItIs};

  YiJianExploreLayer(int cityId, CCAncientCityDialog* layer);
  void resCheck(bool ok, int code);

 private:
  void init();
  void addCount();
  void addOptions(Node* sheet);
  void addTreasureChoice(Node* sheet);
  void start();

  const int cityId_;
  Weak<CCAncientCityDialog> cities_;
  CountField* count_ = nullptr;
};

inline constexpr const char* kOneKeyBackground = "UI/a/a931.png";
// The title, and the header with the city's name; the two places are counted from the header's middle.
void addOneKeyHeader(Node* window, int cityId, float captionX, float nameX);

}  // namespace campaign::ancient
