#include "ui/kit/ways_out.h"

#include "config/texts.h"
#include "engine/label.h"
#include "engine/menu.h"
#include "ui/kit/modal_layer.h"

bool isWayOut(const MenuItem& item) {
  for (const Node* node = item.parent(); node; node = node->parent()) {
    if (auto* window = dynamic_cast<const ModalLayer*>(node); window && window->wayOut() == &item) return true;
  }
  const auto* look = item.child<Sprite>();
  for (const char* cross : {"c52_", "c272_"}) {
    if (look && look->pictureName().find(cross) != std::string::npos) return true;
  }
  const auto* caption = item.child<TextNode>();
  return caption &&
         std::ranges::any_of(std::array{"cancel", "seatrade.nosure", "dialog.cg.text5", "battle.menuitem.back"},
                             [caption](const char* key) { return caption->text() == gameText(key); });
}
