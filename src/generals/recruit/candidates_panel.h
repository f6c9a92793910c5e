#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "platform/types.h"
#include "state/for_player.h"
#include "ui/kit/kept.h"
#include "ui/kit/rules.h"

class CCGeneralInfoPanelNew;
class TextFieldTTFDefaultTest;

namespace generals {

// The generals who can be recruited, nine to a page, with filters and a search by name.
class NewRecruitePanel : public Layer {
 public:
  static inline ForPlayer<std::vector<int>> s_vec_generals;  // recommended for the player's level and country

  NewRecruitePanel();

  void setInfoPanel(CCGeneralInfoPanelNew* card);
  void updateRecruitePanel();
  void jumpToGeneralId(int generalId);
  void menuCallback(Object* cell);
  void waitInfo(float);

  u32 selectGeneralId = 0;  // 0 for none
  u32 generalToSelect = 0;  // once, when the list is there

 private:
  static constexpr int kCells = 9;

  // A row of boxes of which one at the most is ticked.
  struct Filter {
    Weak<Node> marker;
    int value() const { return marker ? marker->tag() : 0; }
  };

  void addFilters();
  void createSelectItem(Menu* menu, Filter& filter, const std::string& text, int value, Vec at);
  void addSearch(Menu* menu);
  void addGrid(Menu* menu);
  void sortTempGeneralInfo();
  void updateInfos();
  Pager pager() const;
  void turnPage(int by);
  void showPageOf(u32 chosen);
  void mark(u32 id);
  void forgetChoice();
  void search();
  void choose(size_t index);
  void showChosen();

  std::vector<u32> shownGeneralList;
  std::string lastSearch_;
  Filter skillType_, quality_;
  std::array<MenuItem*, kCells> cells_;
  MovingRows places_;  // of the page
  TextNode *pageLabel_, *costLabel_;
  TextFieldTTFDefaultTest* searchField_;
  Weak<CCGeneralInfoPanelNew> card_;
};

}  // namespace generals
