#include "protocol/requests/cross_server.h"
#include "state/player.h"
#include "teambattle/hall/hall.h"
#include "ui/flows/countries.h"

namespace teambattle {

// The teams of the hall's page, each with a join button if it would take the player.
class CCMultiBattleTeamView : public CCMultiBattleViewUi {
 public:
  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode, 50);
    for (int tag = 1; const Json::Value& team : listIn(Hall::known("team_participate_array"))) {
      const Vec at{500, 80 - extent};
      addRow(team, at);
      if (mayJoin(team))
        addTextBtn(menu, "c232_1.png", "c232_2.png", gameText("multibattle.text30"), at + Vec{163, -14}, kWhite, tag,
                   16);
      Hall::pThis->joinRows.put(tag - 1, m_teamIdByTag[tag] = jsonInt64(team, "team_index"));
      ++tag;
      extent += 93;
    }
    extent += 10;
  }

  void OnClick(int tag) override {
    const u32 team = Hall::pThis->joinRows.meant(m_teamIdByTag[tag]);
    if (team) Protocol::Packet_C2S_CrossServerCorpsPlayerJion::of(team).send();
  }

 private:
  using Hall = CCMultiBattleDialog;

  static bool mayJoin(const Json::Value& team) {
    return jsonInt(team, "country") == intIn(Hall::known("my_country")) && !Hall::known("has_signed").asBool() &&
           player::cityLevel() >= jsonInt64(team, "team_need_level") &&
           player::power() >= jsonInt64(team, "team_need_combat_efficiency") &&
           jsonInt64(team, "team_number") < kTeamSize;
  }

  void addRow(const Json::Value& team, Vec at) {
    Sprite* row = picture(m_pContentNode, "UI/a/a685.png", at);
    std::vector<Run> title{{teamName(jsonText(team, "username")), kStraw}};
    if (Hall::isNeedShowServerId(jsonText(team, "server_id")))
      title.insert(title.begin(), {withServer(jsonText(team, "server_name"), ""), kGreen});
    labelRow(row, title, {row->width() / 2, row->height() - 17}, 16);

    const int country = jsonInt(team, "country");
    if (const CountryLook* look = countryLook(country)) {
      Sprite* flag = picture(row, strf("UI/a/a686_%d.png", country), {25, 45});
      label(flag, look->name, flag->contentSize().centre(), 24, {255, 218, 0});
    }

    const auto figure = [&](const char* caption, std::string value, Vec seam, Colour colour = kStraw) {
      label(row, caption, seam, 14, kWhite, kRight);
      label(row, std::move(value), seam - Vec{2, 0}, 14, colour, kLeft);
    };
    const i64 members = jsonInt64(team, "team_number");
    figure("multibattle.text6", headCount(members), {145, 42}, members < kTeamSize ? kRed : kStraw);
    figure("multibattle.text16", jsonText(team, "team_need_level"), {272, 42});
    figure("multibattle.text7", jsonText(team, "team_combat_efficiency"), {145, 22});
    figure("multibattle.text17", jsonText(team, "team_need_combat_efficiency"), {272, 22});
  }

  std::map<int, u32> m_teamIdByTag;
};

CCMultiBattleViewUi* makeTeamView() { return make<CCMultiBattleTeamView>(); }

}  // namespace teambattle
