#include "campaign/ancient_city/city_list.h"

#include "campaign/ancient_city/city_window.h"
#include "config/lookups/store_lookups.h"
#include "state/player.h"

namespace campaign::ancient {
namespace {

XmlRecord listedCity(int row) {
  return StoreLookups::getAncientCityArmyInfoById(row + 1, StoreLookups::getAncientCityInfo());
}

int openCities() {
  const int all = StoreLookups::getAncientCityInfo().children().count();
  int open = 0;
  while (open < all && player::cityLevel() >= listedCity(open).integer("level")) ++open;
  return open;
}

bool hasFirstPassReward(int cityId) {
  const PassCityInfo* progress = progressIn(cityId);
  return progress && progress->firstPassState == 1;
}

}  // namespace

const char* cityRowPicture(int row) { return row % 2 ? "UI/a/a552_3.png" : "UI/a/a552_4.png"; }

CCAncientCityList::CCAncientCityList(Vec origin, CCAncientCityDialog* owner)
    : ListView({.pos = origin,
                .view = {219, 399},
                .grid = {.dy = 57, .x0 = 110, .y0 = 30},
                .mark = "UI/a/a552_15.png",
                .markScale = 1,
                .pickFirst = false,
                .cell = [this](int row) { return createListBoxItem(row); },
                .picked = [this](int row) { clickCityCallBack(row); }}),
      owner_(owner) {
  reload(openCities());
  const int chosen = owner->getCurAncientCityId();
  const int row = (cell(chosen - 1) ? chosen : count()) - 1;
  pick(row);
  scrollTo(row);
}

MenuItem* CCAncientCityList::createListBoxItem(int row) {
  const int cityId = row + 1;
  const PassCityInfo* progress = progressIn(cityId);
  const int floor = progress ? std::min<int>(progress->floorReached, kLastFloor) : 1;
  MenuItem* item = button(nullptr, {.looks = cityRowPicture(row), .tag = cityId}, {});
  label(item, listedCity(row).text("name"), {55, 23}, 20);
  label(item, gameText("dialog.ancientCity.text44", floor), {158, 23}, 20);
  if (hasFirstPassReward(cityId)) {
    button(addMenuTo<InScrollView<MyMenuNotPass>>(item, kLabelZ), {.looks = "f127.png", .at = {190, 23}, .tag = cityId},
           {this, &CCAncientCityList::clickRewardCallBack});
  }
  return item;
}

void CCAncientCityList::clickCityCallBack(int row) { owner_->setCurAncientCityId(row + 1); }

void CCAncientCityList::clickRewardCallBack(Object* sender) {
  const int cityId = static_cast<Node*>(sender)->tag();
  if (hasFirstPassReward(cityId)) owner_->claimFirstPassReward(cityId);
}

}  // namespace campaign::ancient
