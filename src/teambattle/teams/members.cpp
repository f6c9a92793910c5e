#include "teambattle/teams/members.h"

#include "config/texts.h"
#include "platform/log.h"
#include "state/own_player.h"

namespace teambattle {
namespace {

struct Column {
  const char* head;
  float headX;
  const char* key;
  float x;
  Colour colour = kStraw;
};
constexpr Column kTable[] = {
    {"multibattle.teaminfo.text2", 58, "username", 45},
    {"multibattle.teaminfo.text3", 130, "job", 128, {51, 255, 255}},
    {"multibattle.teaminfo.text4", 190, "server_name", 185, kGreen},
    {"multibattle.teaminfo.text5", 250, "level", 245},
    {"multibattle.teaminfo.text6", 320, "efficiency", 318},
    {"multibattle.teaminfo.text7", 420, "position", 418},
};

}  // namespace

std::string GetPosDesc(int pos) {
  if (!isPlace(pos)) return "";
  return gameText(strf("multibattle.teaminfo.col%d", pos % kColumns)) + "-" +
         gameText(strf("multibattle.teaminfo.row%d", pos / kColumns));
}

Json::Value memberItem(const Protocol::CorpsPlayerInfo& member) {
  Json::Value item = jsonOf({{"accid", std::to_string(member.accid)},
                             {"team_id", member.teamId},
                             {"username", member.username},
                             {"office", member.office},
                             {"job", gameText(strf("multibattle.teaminfo.office%u", member.office))},
                             {"server_name", member.serverName},
                             {"server_id", member.serverId},
                             {"level", member.level},
                             {"efficiency", member.efficiency},
                             {"position", GetPosDesc(member.position)},
                             {"pos", member.position}});
  if (isMe(member.username, member.serverId)) item["is_me"] = true;
  return item;
}

Json::Value memberItem(const Protocol::Packet_S2C_CrossServerCorpsPlayerLeave& leaver) {
  return jsonOf({{"accid", std::to_string(leaver.playerId)}, {"server_id", leaver.serverId}});
}

u64 accountOf(const Json::Value& item) { return std::strtoull(jsonText(item, "accid").c_str(), nullptr, 10); }

bool sameMember(const Json::Value& a, const Json::Value& b) {
  return jsonText(a, "accid") == jsonText(b, "accid") && jsonText(a, "server_id") == jsonText(b, "server_id");
}

const Json::Value& ownItem(const Json::Value& items) {
  for (const Json::Value& item : listIn(items)) {
    if (jsonBool(item, "is_me")) return item;
  }
  return Json::Value::nullSingleton();
}

bool replaceMember(Json::Value& items, const Protocol::CorpsPlayerInfo& member) {
  const Json::Value changed = memberItem(member);
  for (Json::Value& item : items) {
    if (!sameMember(item, changed)) continue;
    item = changed;
    return true;
  }
  if (items.empty() || jsonInt64(items[0], "team_id") != member.teamId) return false;
  items.append(changed);
  return true;
}

bool removeMember(Json::Value& items, const Protocol::Packet_S2C_CrossServerCorpsPlayerLeave& leaver) {
  const Json::Value gone = memberItem(leaver);
  Json::Value staying = Json::arrayValue;
  for (const Json::Value& item : listIn(items)) {
    if (!sameMember(item, gone)) staying.append(item);
  }
  return std::exchange(items, staying).size() != staying.size();
}

Sprite* addMemberPanel(Node* parent, Vec at) {
  Sprite* panel = picture(parent, "UI/a/a688.png", at);
  addPanelTitle(panel, "multibattle.teaminfo.text1", 17);
  for (const Column& column : kTable) label(panel, column.head, {column.headX, panel->height() - 45}, 16);
  return panel;
}

Sprite* addMemberRow(Node* parent, const Json::Value& item, int index, int line) {
  const bool odd = index % 2;
  Sprite* row =
      picture(parent, odd ? "UI/a/a689_2.png" : "UI/a/a689_1.png", {odd ? 273.5 : 274.5, 65 - kMemberRowHeight * line});
  for (const Column& column : kTable)
    label(row, jsonText(item, column.key), {column.x, row->height() / 2}, 13, column.colour);
  return row;
}

}  // namespace teambattle
