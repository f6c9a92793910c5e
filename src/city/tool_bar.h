#pragma once

#include "engine/menu.h"

namespace city {

// The fold-out bar in the bottom right corner of the maps, in design points. Other features get one from the catalogue:
// makeWindow("MainToolsBarBottom", {.p = jsonOf({{"mode", 1}})}).
class MainToolsBarBottom : public Layer {
 public:
  enum Mode { kInHud = 0, kInLegionWorld = 1 };
  // The tags of its buttons. Those before kSettings stand in the row, the others in the column.
  enum Item {
    kCity = 1,
    kCampaign,
    kTasks,
    kGenerals,
    kEquipment,
    kResearch,
    kChat,
    kGuild,
    kPolitics,
    kSettings,
    kAreaMap,
    kWorldMap,
    kResourceMap,
    kHomeQuarters,
    kArrow = 16,
  };

  static MainToolsBarBottom* create(int mode, bool open) { return make<MainToolsBarBottom>(mode, open); }
  MainToolsBarBottom(int mode, bool open);

  void openMenu();
  void closeMenu();
  bool isOpen() const { return open_; }
  void updateMenuBar1();  // shows what the city's level allows, without gaps
  MenuItem* item(int id) const { return menu_->child<MenuItem>(id); }

  bool getCanShow(int id) const;
  Vec getPos(int id) const;  // when unfolded

  void initUI();
  MenuItem* CreateMenuItem(const char* normal, const char* pressed, const char* caption, int id);
  void changeMenuArrow();
  void checkItemPos(float);
  void ItemMenuCallback(Object* sender);
  void politicsRes(float);
  void homeresCheck(bool ok, int code);

 private:
  void beginMove(bool open);

  int mode_;
  bool open_;
  Menu* menu_ = nullptr;
};

}  // namespace city
