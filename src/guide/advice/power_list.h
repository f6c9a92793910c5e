#pragma once

#include "ui/kit/modal_layer.h"

class ListView;

namespace guide {

// The sources of fighting power, by the numbers of their texts and pictures.
enum PowerRow {
  kGeneralsRow = 2,
  kTrainingRow,
  kFormationRow,
  kResearchRow,
  kEquipmentRow,
  kAwardRow,
  kMedalRow,
  kBeautyRow,
  kWifeRow,
  kHorseRow = 12,
  kSoulRow,
};

// How far a source is developed; 1 is full. Only generals and equipment have a second bar.
struct Rating {
  float first = 0, second = 0;
};
using Ratings = std::map<PowerRow, Rating>;

float horseRating();  // as the server has told it last

// The cells of the power overview, each with the way to the screen that raises it.
class CCFightForceList : public Node {
 public:
  CCFightForceList(Vec position, ModalLayer* owner, Ratings rates);

 private:
  Node* createCell(int index);
  void clickCallBack(Object* sender);
  void openStable();
  void loadHomeRes();
  void enterHomeDialog(bool ok, int code);

  ModalLayer* owner_;  // its parent
  Ratings rates_;
  ListView* cells_;
};

}  // namespace guide
