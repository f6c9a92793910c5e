#include "army/formation/head_column.h"

#include "army/formation/field_side.h"
#include "protocol/beauties.h"
#include "protocol/general.h"
#include "state/globel_value.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace army {
namespace {

constexpr int kHighestMark = 5, kBadgeZ = 56, kExchangeZ = 255;
constexpr float kBadgeScale = 1.2f;

}  // namespace

GeneralListPanel::GeneralListPanel() {
  list_ = list(this, {.view = {120, 350},
                      .grid = {.dy = 90, .x0 = 60, .y0 = 45},
                      .id = [this](int i) { return ids_[i]; },
                      .cell =
                          [this](int i) {
                            return type_ == kGeneralFormation ? CreateGeneralItem(ids_[i]) : CreateBeautyItem(ids_[i]);
                          }});
  updateGeneralInfo(kGeneralFormation, false);
}

void GeneralListPanel::updateGeneralInfo(int type, bool keepOffset) {
  type_ = type;
  ids_.clear();
  if (type == kGeneralFormation) {
    for (const auto* general : GlobelValue::generalList) {
      if (general && CCDataTools::getGeneralInfo(general->generalId)) ids_.push_back(general->generalId);
    }
  } else {
    for (const auto& beauty : GlobelValue::bosomFriendInfo.friends) {
      if (!beautyPicture(beauty.npcId).empty()) ids_.push_back(beauty.npcId);
    }
  }
  keepOffset ? list_->reload(ids_.size()) : list_->restart(ids_.size());
}

MenuItem* GeneralListPanel::CreateGeneralItem(int generalId) {
  MenuItem* item = generalHeadButton(generalId, {.mark = kHighestMark}, {this, &GeneralListPanel::ItemGeneralCallBack});
  if (CCDataTools::isGeneralIdOnFormation(generalId))
    picture(item, "d470.png", {85, 5}, kCentre, kBadgeZ)->setScale(kBadgeScale);
  if (const int worn = CCDataTools::getEquipmenNumByGeneralId(generalId); worn > 0) {
    const int grade = worn <= 2 ? 1 : worn <= 5 ? 2 : 3;
    picture(item, strf("d1061_%d.png", grade), {18, 15}, kCentre, kBadgeZ)->setScale(kBadgeScale);
  }
  return item;
}

Node* GeneralListPanel::CreateBeautyItem(int id) {
  Node* head = createBeautyHeadpg(id);
  head->setScale(0.75f);
  label(head, CCDataTools::getGirlProperty(std::to_string(id)).text("name"), {head->width() / 2, -8}, 15)
      ->setScale(1.4f);
  return head;
}

int GeneralListPanel::getTouchGeneral(const Touch& touch) const {
  if (!list_->viewRect().contains(touch.location)) return -1;
  for (int i = 0; i < list_->count(); ++i) {
    if (list_->cell(i)->containsWorldPoint(touch.location)) return ids_[i];
  }
  return -1;
}

void GeneralListPanel::ItemGeneralCallBack(Object* sender) {
  GeneralsPanelStatics::index_shared =
      std::find(ids_.begin(), ids_.end(), static_cast<Node*>(sender)->tag()) - ids_.begin();
  openWindow("CCExchangeEp"_door, {.z = kExchangeZ});
}

}  // namespace army
