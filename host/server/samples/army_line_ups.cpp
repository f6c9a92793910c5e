// The line-ups that other players have shared on the forum.

#include "host/server/sample.h"
#include "platform/json_values.h"
#include "state/data_utils.h"

namespace {

// All of them replay one battle.
struct SharedBattle {
  std::string id, address;
};

constexpr const char* kSharers[][3] = {
    {"锦官城主", "卧龙岗", "西凉铁骑"}, {"江东小霸王", "赤壁东风", "锦帆客"}, {"许都令", "虎豹骑", "铜雀台"}};

Json::Value postOf(int country, int row, const SharedBattle& battle) {
  Json::Value formation = jsonOf({{"serverName", "桃园"},
                                  {"username", kSharers[country - 1][row]},
                                  {"reporturl", battle.address},
                                  {"headImgId", 27 + row}});
  for (int position : {2, 4, 6, 8}) {
    formation["generalInfo"].append(jsonOf({{"generalId", 10 * (country - 1) + row + position / 2},
                                            {"pos", position},
                                            {"skill", position},
                                            {"maxSoldierNum", 3000 + 100 * position}}));
  }
  const Json::Value data = jsonOf({{"formation", "1"},
                                   {"level", std::to_string(42 + row)},
                                   {"sword", std::to_string(8600 + 450 * row)},
                                   {"swordscore", std::to_string(96 - 4 * row)},
                                   {"warid", battle.id},
                                   {"playformation", formation.toStyledString()}});
  const std::string id = std::to_string(10 * country + row);
  return jsonOf({{"id", id}, {"tid", "7" + id}, {"fid", "2"}, {"data", data.toStyledString()}});
}

}  // namespace

AT_LOGIN {
  reply.kept<SharedBattle>() = {CCDataUitls::convertReportIdToStr(reply.report()), "http://" + reply.reportHost()};
}

WEB_SAMPLE("action=getform") {
  const int country = std::clamp(std::atoi(request.param("country").c_str()), 1, 3);
  Json::Value posts;
  for (int row = 0; row < 3; ++row) posts.append(postOf(country, row, lord.kept<SharedBattle>()));
  return posts.toStyledString();
}

WEB_SAMPLE("action=lookup") { return "{}"; }
