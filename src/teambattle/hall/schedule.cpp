#include "state/globel_value.h"
#include "teambattle/hall/hall.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"

namespace teambattle {

// The ten matches of the own team: fought ones to watch again, the coming one to enter.
class CCMultiBattleScheduleView : public CCMultiBattleViewUi {
 public:
  void OnInit(float& extent, bool&) override {
    menu_ = addMenuTo<MyMenu>(m_pContentNode, 50);
    matches_ = listIn(Hall::known("team_schedule_array"));
    ownName_ = teamName(jsonText(Hall::known("signed_info"), "team_leader"));
    for (int number = 1; const Json::Value& match : std::as_const(matches_)) {
      Sprite* row = picture(m_pContentNode, "UI/a/a692.png", {500, -93 * (number - 1)});
      addNumber(row, number);
      switch (jsonInt(match, "stage")) {
        case kDecided: showDecided(row, match, number); break;
        case kComing: showComing(row, match, number); break;
        default: label(row, "multibattle.text24", row->contentSize().centre(), 16, kSkyBlue);
      }
      extent += 97;
      ++number;
    }
    extent -= 15;
  }

  void OnClick(int tag) override {
    const Json::Value match = matches_[tag - 1];
    if (jsonInt(match, "stage") == kComing) return enter(match);
    const std::string report = jsonText(match, "battle_report_id");
    if (report.empty()) return;
    playReport({reportId(to_ll(report)), GlobelValue::gameServerCorpsBattleAddress, Replay::GroupNew, kSceneFade});
  }

 private:
  using Hall = CCMultiBattleDialog;
  enum { kComing = 1, kDecided };

  static void enter(const Json::Value& match) {
    if (now(Clock::Server) <= numberIn(Hall::known("countdown_timestamp"))) return toast("multibattle.text38");
    openWindow("CCMultiBattleAreaDialog"_door,
               {.p = jsonOf({{"item", match}, {"match_index", match["match_index"]}}), .opener = Hall::pThis});
  }

  static void addNumber(Node* row, int number) {
    const float y = row->height() / 2;
    picture(row, "d898_8.png", {35, y});
    if (number < 10) {
      picture(row, strf("d873_0%d.png", number), {55, y});
    } else {
      picture(row, "d873_01.png", {48, y});
      picture(row, "d873_10.png", {60, y});
    }
    picture(row, "d898_4.png", {80, y});
  }

  static void addName(Node* row, std::string name, Vec at, float width) {
    textBlock(row, std::move(name), at, 14, kGreen, {width});
  }

  static void addStart(Node* row, const Json::Value& match) {
    label(row, jsonText(match, "begin_time"), {210, row->height() / 2 + 35}, 16, kYellow);
  }

  void showDecided(Node* row, const Json::Value& match, int tag) {
    const float middle = row->height() / 2;
    addName(row, ownName_, {140, 55}, 95);
    if (jsonInt64(match, "winer")) {
      const bool won = jsonBool(match, "is_win");
      label(row, "multibattle.text41", {won ? 140 : 330, middle - 18}, 14, kGreen);
      label(row, "multibattle.text42", {won ? 330 : 140, middle - 18}, 14, kRed);
    } else {
      addStart(row, match);
    }
    picture(row, "d942.png", {205, middle});
    const bool bye = jsonText(match, "battle_report_id").empty();
    if (!bye) addName(row, teamName(jsonText(match, "opponent")), {330, 55}, 165);
    addLabelBtn(menu_, gameText(bye ? "multibattle.text36" : "multibattle.text22"), row->position() + Vec{200, 0},
                kGreen, tag, 16);
  }

  void showComing(Node* row, const Json::Value& match, int tag) {
    addName(row, ownName_, {140, 48}, 90);
    addStart(row, match);
    picture(row, "d942.png", {205, row->height() / 2});
    addName(row, teamName(jsonText(match, "opponent")), {300, 48}, 110);
    addTextBtn(menu_, "c48_1.png", "c48_2.png", gameText("multibattle.text23"), row->position() + Vec{167, 0}, kOrange,
               tag, 16);
  }

  Menu* menu_ = nullptr;
  Json::Value matches_;  // as they are shown; the hall's may have moved on
  std::string ownName_;
};

CCMultiBattleViewUi* makeScheduleView() { return make<CCMultiBattleScheduleView>(); }

}  // namespace teambattle
