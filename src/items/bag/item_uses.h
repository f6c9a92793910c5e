#pragma once

#include "config/xml_data.h"
#include "ui/kit/catalogue.h"

namespace items {

// What the use button does with a kind of item.
enum class Use {
  None,
  Plain,
  LevelGift,
  Demotion,
  SeasonPass,
  AvatarChest,
  SoldierSkinChest,
  ChoiceChest,
  CitySkinGift,
  TokenBox,
  GeneralSkinBox,
};

Use useOf(XmlRecord kind);
u32 firstItemFor(Use use);  // its key in the bag, or 0

bool isInBag(u32 uid);

// The door of a window that opens one item of the bag, named by {"uid"}.
template <class Window, Use ForExample>
Door itemDoor(const char* name, const char* file = __builtin_FILE()) {
  return door(
      name, [](const Open& open) -> Node* { return make<Window>(u32(jsonInt64(open.p, "uid"))); },
      [](Open& open) {
        open.p = jsonOf({{"uid", firstItemFor(ForExample)}});
      },
      file);
}

// The line that follows a sale, whether or not it went through.
void toastSale(int itemId, bool sold);
// "Coins" are silver. The store holds only so much, and a sale that would overflow it is refused.
i64 coinCapacity();
bool saleFits(XmlRecord kind, i64 count = 1);

}  // namespace items
