#include "medals/rules.h"

#include "config/lookups/store_lookups.h"
#include "protocol/requests/player.h"
#include "state/containers.h"
#include "state/player.h"
#include "state/store/medal.h"
#include "state/window_statics.h"
#include "ui/kit/kit.h"

namespace medals {

const MedalInfo* medalOf(int id) { return findOwned(MedalStore::medalMap, id); }
bool checkMedalIsOwner(int id) { return medalOf(id) && medalOf(id)->slot != kOnOffer; }
bool isWorn(int id) { return id != 0 && holds(MedalStore::newMedalPos, id); }

std::string iconOf(int id) {
  constexpr size_t kFolder = 6, kName = 9;
  const std::string file = StoreLookups::getMedalInfo(id).text("icon");
  return file.substr(std::min(kFolder, file.size()), kName);
}

std::string titleOf(int id) {
  const int level = medalOf(id) ? medalOf(id)->level : 0;
  return StoreLookups::getMedalInfo(id).text("name") + (level > 0 ? " Lv" + std::to_string(level) : "");
}

i64 priceOf(int id) { return priceOf(id, medalOf(id) ? medalOf(id)->progress : 0); }

i64 priceOf(int id, i64 progress) {
  const XmlRecord record = StoreLookups::getMedalInfoById(id);
  const i64 cost = record.integer("cost"), count = record.children().first().integer("count");
  if (record.integer("progress") != 1 || count <= 0) return cost;
  return (count - std::clamp<i64>(progress, 0, count)) * cost / count;
}

SlotOffer slotOffer(u32 slots) {
  switch (slots) {
    case 6: return {2000, 200};
    case 7: return {4000, 240};
    case 8: return {4000, 280};
    default: return {1000, 0};
  }
}

void buyMedal(Node* screen, int id, i64 price, bool waitingLayer, std::function<void()> then) {
  if (player::gold() < price) return toast("politics.notgoal");
  const AskOpt locks{.layer = waitingLayer};
  askThen(
      screen, Packet_C2S_BuyMedal::of(id),
      [=] {
        if (MedalStore::s_buyMedal.result != Packet_S2C_BuyMedal::kBought) return toast("dialog.medal.text11");
        askThen(screen, Packet_C2S_LoadMedalInfo(), then, locks);
      },
      locks);
}

void MedalSheets::loadIcons() {
  for (const char* sheet : {"Image/Medal.plist", "Image/Medal2.plist", "Image/Medal3.plist"}) load(sheet);
  if (!std::exchange(holds_, true)) ++holders_;
  MedalDialogStatics::s_isInMedalDialog = true;
}

MedalSheets::~MedalSheets() {
  if (holds_ && --holders_ == 0) MedalDialogStatics::s_isInMedalDialog = false;
}

}  // namespace medals
