/*
 * Reads the raid tables into plain structures. The layers are loaded once, when getInstance first
 * makes the instance. A raid's map is read only when getRaidMapByID is first asked for it, and
 * then stays in maps_.
 */
#include "config/raid_config.h"

#include "config/texts.h"
#include "config/xml_config.h"
#include "platform/log.h"

using namespace CfgType;

namespace {

RaidObject objectOf(XmlRecord row) {
  RaidObject object{.ident = row.ident(),
                    .troops = row.integer("troops"),
                    .x = row.integer("x"),
                    .y = row.integer("y"),
                    .name = row.text("name"),
                    .talk = row.child("Talk").content()};
  for (XmlRecord reward : row.children("Reward")) object.rewards.push_back({reward.integer("value")});
  return object;
}

RaidTroop troopOf(XmlRecord row) {
  RaidTroop troop;
  for (XmlRecord army : row.children("Army")) {
    troop.army.push_back(
        {army.integer("generalId"), army.integer("index"), army.integer("skillLevel"), army.integer("soldierId")});
  }
  return troop;
}

}  // namespace

const RaidObject& RaidMap::object(size_t index) const {
  // Static, because the caller gets a reference that must outlast the call.
  static const RaidObject none;
  return index < objects.size() ? objects[index] : none;
}

RaidCfg* RaidCfg::getInstance() {
  static RaidCfg instance;
  return &instance;
}

void RaidCfg::init() {
  logDebug("start load");
  for (XmlRecord row : config::table(XML_NAME::RaidCfg).children())
    layers_[row.ident()] = {row.text("name"), row.integer("needLevel")};
  logDebug("end init load");
}

RaidLayer RaidCfg::getRaidLayerByID(int id) const { return layers_.contains(id) ? layers_.at(id) : RaidLayer{}; }

const RaidMap& RaidCfg::getRaidMapByID(int id) {
  static const RaidMap none;
  // Checked first, since initRaidMap takes every id but 1 for the second raid and would store a
  // map under it.
  if (id != 1 && id != 2) return none;
  const auto known = maps_.find(id);
  return known != maps_.end() ? known->second : initRaidMap(id);
}

const RaidMap& RaidCfg::initRaidMap(int id) {
  logDebug("start load,id=%d", id);
  const XmlRecord root = config::table(id == 1 ? XML_NAME::RaidShanyueshili : XML_NAME::RaidShanyue2);
  // A std::map does not move its elements, so references to one raid's map stay valid when the
  // other is loaded.
  RaidMap& map = maps_[id];
  map.background = root.text("background");
  TextTools::replaceStr(map.background, ".swf", ".jpg");
  for (XmlRecord row : root.children("Object")) map.objects.push_back(objectOf(row));
  for (XmlRecord row : root.children("Troop")) map.troops[row.ident()] = troopOf(row);
  logDebug("end load,id=%d", id);
  return map;
}
