#pragma once

#include "family/child_city/city_scene.h"
#include "state/for_player.h"

namespace family {

struct ChildCityResource {
  const char* icon;
  Colour colour;
};
inline constexpr ChildCityResource kChildCityResources[] = {
    {"d1081.png", {255, 139, 47}}, {"d1082.png", {21, 139, 255}}, {"d1083.png", {130, 239, 109}}};

// The cities that a child may go to, or the one where it is. It shows what the server has last told.
class RedChildChooseCityLayer : public Layer {
 public:
  static inline ForPlayer<bool> isShowRefresh{true};

  RedChildChooseCityLayer(int childIndex, bool inCity);
  void EnterRedChildCity();

 private:
  void addResources();
  void CreateCityItems(bool inCity);
  void CreateCityItem(int slot, int cityId);
  bool hasSelected() const { return selected_; }
  void SelectCityCallBack(Object* sender);
  void showCity();
  void showExplanation();
  void offerRefresh();
  void refresh(bool asked);
  void waitRefreshCity(float);
  void ResCheck(bool ok, int code);

  const int childIndex_;
  Sprite* panel_;
  Menu *buttons_, *cities_;
  Weak<MenuItem> selected_;
};

}  // namespace family
