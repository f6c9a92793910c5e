#include "world/areas.h"

#include "config/texts.h"

namespace world {

std::string placeText(u32 area, u32 page, const char* pageKey) {
  return WorldLookups::getWorldName(area) + std::to_string(page) + gameText(pageKey);
}

}  // namespace world
