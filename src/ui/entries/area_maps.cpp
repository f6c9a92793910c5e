#include "ui/entries/area_maps.h"

#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "state/answers.h"
#include "state/store/world.h"
#include "ui/kit/navigation.h"

void openAreaMap(int area, int page) {
  WorldStore::currWorldId = area;
  WorldStore::areaPage = page;
  go(kAreaScene, {.then = [area] { Protocol::Packet_C2S_AreaGetMaxSeqNo::of(area).send(); }});
}

void openResourceMap(int area) {
  WorldStore::currWorldId = area;
  WorldStore::resourcePage = 1;
  go(kResourceScene, {.then = fetchResourcePage});
}

void fetchResourcePage() {
  const u32 area = WorldStore::currWorldId, page = WorldStore::resourcePage;
  if (WorldStore::resourceFlag[area][page]) {
    WorldStore::areaResInfo = WorldStore::resourceInfos[area][page];
    Answers::shared().raise(Protocol::Packet_S2C_AreaResInfo::kId);
  } else {
    Protocol::Packet_C2S_AreaResInfo::of(area, page).send();
  }
}
