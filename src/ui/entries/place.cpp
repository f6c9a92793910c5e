#include "ui/entries/place.h"

#include "engine/director.h"
#include "ui/dialog/tabs.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/navigation.h"

Node* Place::open() const {
  if (!window) return nullptr;
  if (tab == kNoTabs) return openWindow(window, {.z = z, .p = p});

  // A window may look at its current tab when it comes on stage.
  Node* opened = makeWindow(window, {.z = z, .p = p});
  if (auto* tabbed = dynamic_cast<CCDialogBase1*>(opened)) {
    std::vector<std::string> ids;
    for (int id : row.empty() ? tabRowOf(tab) : row) ids.push_back(std::to_string(id));
    tabbed->setDialogTopTag(ids, std::to_string(tab));
  }
  if (opened && !opened->parent()) showOnScene(opened, z);
  return opened;
}

Place tabPlace(int menuId, int z, std::vector<int> row) { return {windowOfMenuId(menuId), z, menuId, std::move(row)}; }
