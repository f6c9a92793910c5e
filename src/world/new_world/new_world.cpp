#include "world/new_world/new_world.h"

#include "config/xml_config.h"
#include "protocol/requests/world.h"
#include "state/containers.h"
#include "state/new_world_data.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace world {
namespace {

struct CityLook {
  std::string_view frame;
  float lift;
  Vec flagAt;
};
constexpr CityLook kCityLooks[] = {
    {"guan2.png", 20, {19, 65}},    {"yiji.png", 13, {17, 60}}, {"erji.png", -5, {17, 65}},
    {"ducheng.png", -26, {20, 75}}, {"ntkd.png", -70, {}},      {"wukuigaota.png", -40, {}},
};

// By country.
constexpr const char* kMapFlags[] = {"d1290_4.png", "d1290_3.png", "d1290_1.png", "d1290_2.png"};
constexpr const char* kWindowFlags[] = {nullptr, "d1359_2.png", "d1359_1.png", "d1359_3.png"};

CityLook lookOf(std::string_view frame) {
  for (const CityLook& look : kCityLooks) {
    if (look.frame == frame) return look;
  }
  return {};
}

}  // namespace

NewWorldMgr* NewWorldMgr::getInstance() {
  static NewWorldMgr instance;
  return &instance;
}

void NewWorldMgr::checkEnterNewWorld() {
  if (NewWorldData::isOpen()) return NewWorldMsgSend::getInstance()->enterNewWorld();
  if (player::hasGuild()) return toast("newWorld.enter.notInCrop", kToastGreen);
  question(nullptr, {.text = "newWorld.enter.notice", .z = 255, .yes = [this](bool ticked) { onOk(ticked); }});
}

void NewWorldMgr::onOk(bool) { NewWorldMsgSend::getInstance()->enterNewWorld(); }

NewWorldMsgSend* NewWorldMsgSend::getInstance() {
  static NewWorldMsgSend instance;
  return &instance;
}

void NewWorldMsgSend::enterNewWorld() { Protocol::Packet_C2S_NewWorld_Enter().send(); }
void NewWorldMsgSend::getCityList() { Protocol::Packet_C2S_NewWorld_Get_Cities_List().send(); }
void NewWorldMsgSend::getNewWorldLegionsRank(int value) { Protocol::Packet_C2S_NewWorld_LegionRank::of(value).send(); }

XmlRecords NewWorldTools::cities() { return config::table(XML_NAME::RedLandMap).children("Object"); }
XmlRecord NewWorldTools::getCityInfo(int ident) { return cities().byIdent(ident); }
bool NewWorldTools::isContested(XmlRecord city) { return among(city.integer("cityType"), {3, 4, 5}); }

std::optional<int> NewWorldTools::ownerOf(int ident) {
  const auto known = NewWorldData::newWorld_cityMap.find(ident);
  return known == NewWorldData::newWorld_cityMap.end() ? std::nullopt : std::optional(known->second.country);
}

std::string NewWorldTools::frameOf(XmlRecord city) {
  const std::string icon = city.text("icon");
  const size_t slash = icon.rfind('/');
  return slash == icon.npos ? icon : icon.substr(slash + 1);
}

Vec NewWorldTools::FixCityPos(std::string_view frame, float x, float y) { return {x, y + lookOf(frame).lift}; }
Vec NewWorldTools::getFlagPos(std::string_view frame) { return lookOf(frame).flagAt; }

Sprite* NewWorldTools::getCountryFlag(int country) {
  if (size_t(country) >= std::size(kMapFlags)) return nullptr;
  Sprite* flag = spriteOf(kMapFlags[country]);
  label(flag, gameText(strf("country.text%d", country)), flag->contentSize().centre(), 14);
  return flag;
}

Sprite* NewWorldTools::getCountryFlag1(int country) {
  return size_t(country) < std::size(kWindowFlags) && kWindowFlags[country] ? spriteOf(kWindowFlags[country]) : nullptr;
}

}  // namespace world
