#include "platform/clock.h"
#include "protocol/assistant.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/tournament.h"
#include "protocol/tournament.h"
#include "protocol/world_boss.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/dialog/dialog_template.h"
#include "ui/entries/entries.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u32 kDailyInfo = Packet_S2C_DailyinfoReturn::kId, kBossLoaded = Packet_S2C_CrossServerWorldBossStatus::kId,
              kTournamentLoaded = Packet_S2C_TournamentLoad::kId;
constexpr int kCloseTag = 120, kFirstLineTag = 1101;
constexpr int kCityBattleLevel = 210;  // its button is unlocked earlier
constexpr Colour kGood{0, 255, 48}, kBad{240, 47, 24};

enum MissionTag { kCup = 111, kAncientCity = 114, kSuperCampaign = 116, kBoss = 117, kCityBattle = 118, kJars = 123 };

constexpr struct Mission {
  MissionTag tag;
  const char *button, *name;
  int level;
} kMissions[] = {
    {kCup, "c340.png", "d1019.png", 60},          {kJars, "c373_1.png", "d1070.png", 21},
    {kCityBattle, "c364.png", "d1058.png", 150},  {kBoss, "c359.png", "d1048.png", 125},
    {kAncientCity, "c339.png", "d1018.png", 140}, {kSuperCampaign, "c342.png", "d1022.png", 170},
};

const Files kCityBattleFiles{
    {"UI/a/a626.png",     "UI/a/a652.png",        "UI/a/a659.png",     "UI/a/a662.png",
     "UI/a/a571.png",     "UI/a/a664.png",        "UI/a/a864.png",     "UI/a/a864_{1..5}.png",
     "UI/a/a865.png",     "UI/a/a865_{1..2}.png", "UI/a/a866.png",     "UI/a/a663.png",
     "UI/a/a661.png",     "UI/a/a210.png",        "UI/a/a113.png",     "UI/a/a866_{1..2}.png",
     "Image/Anim/182_1*", "Image/Anim/182_2*",    "Image/Anim/182_3*", "Image/Anim/182_4*",
     "Image/Anim/182_5*", "Image/Anim/182_6*",    "UI/huyou.png",      "Image/WorldBoss/QT221*"}};

void askAnew(const Packet& request, u32 answer) {
  request.send();
  Answers::clear(answer);
}

// The time of day so many seconds from now, to the nearest ten minutes.
std::string timeOfDayIn(i64 seconds) {
  const std::tm today = clocks::local(now());
  const i64 then =
      std::max<i64>(today.tm_hour * 3600 + today.tm_min * 60 + today.tm_sec + seconds + 300, 0) / 600 * 600;
  return strf("%02d:%02d", int(then / 3600 % 24), int(then % 3600 / 60));
}

bool cityBattleRuns() {
  constexpr int kSunday = 0, kSaturday = 6, kLastCall = 30;
  const std::tm today = clocks::local(now(Clock::Arena));
  const bool weekend = today.tm_wday == kSaturday || today.tm_wday == kSunday;
  return i64{GlobelValue::s_tournamentLoad.endTime} - kLastCall > now(Clock::Arena) ||
         (weekend && today.tm_hour >= 10 && today.tm_hour < 22);
}

Run countLine(const char* key, u32 count) { return {gameText(key) + ":" + std::to_string(count), kGood}; }

std::vector<Run> cupLines() {
  const auto& info = GlobelValue::s_dailyinfoReturn;
  const Run stake = info.cupRewardWaits ? Run{"dailyMission.info5", kGood}
                    : info.cupBetPlaced ? Run{"dailyMission.info7", kGood}
                                        : Run{"dailyMission.info6", kBad};
  if (info.cupState == -1) return {{"dailyMission.info1", kGood}, {timeOfDayIn(info.cupSeconds), kGood}, stake};
  return {{"dailyMission.info3", kBad},
          info.cupEntered ? Run{"dailyMission.info2", kGood} : Run{"dailyMission.info4", kBad},
          stake};
}

std::vector<Run> statusLines(int mission) {
  const auto& info = GlobelValue::s_dailyinfoReturn;
  const Run closed{"dailyMission.info10", kGood};
  switch (mission) {
    case kCup: return cupLines();
    case kAncientCity: return {countLine("dailyMission.info13", info.ancientCityCount)};
    case kBoss: return {info.bossState == 1 ? countLine("dailyMission.info12", info.bossCount) : closed};
    case kCityBattle:
      return {cityBattleRuns() ? countLine("dailyMission.info11", GlobelValue::s_tournamentLoad.rankValue) : closed};
    case kSuperCampaign: {
      const auto [left, total] = info.superCampaignCounts;
      return {{gameText("dailyMission.info15") + strf(":%u/%u", left, total), kGood}};
    }
    default: return {};
  }
}

class CCDailyMissionIconView;

// Six timed features behind large buttons, each with how it stands today.
class CCDailyMissionIcon : public CCDialogUiExt<CCDailyMissionIcon> {
 public:
  void OnInit() override {
    Sprite* back = addSprite(this, "UI/a/a807.png", kScreenCentre);
    Sprite* bar = picture(back, "UI/a/a546_2.png", {back->width() / 2, back->height() - 50});
    picture(bar, "d1023.png", bar->contentSize().centre() - Vec{15, 0});
    back->add(make<ColourLayer>(kBlack, 100, Size{back->width(), 360}), {0, 30});
    button(addMenuTo(this), {"c272", {}, back->contentSize().corner() - Vec{30, 30}, kCloseTag}, getHandler());

    AddCmdIdObserver(kDailyInfo, kTournamentLoaded);
    askAnew(Packet_C2S_CrossServerWorldBossLoad(), kBossLoaded);
    askAnew(Packet_C2S_RequestDailyinfo(), kDailyInfo);
    askAnew(Packet_C2S_TournamentLoad(), kTournamentLoaded);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  bool OnCmdIdObserver(int id) override;

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

  void Close() { removeFromParent(); }

  void newCityBattleResource(bool ok, int) {
    if (ok) openWindow("NewCityBattle"_door);
  }

 private:
  Weak<CCDailyMissionIconView> view_;
};

class CCDailyMissionIconView : public CCDialogViewUiExt {
  using Self = CCDailyMissionIconView;

 public:
  explicit CCDailyMissionIconView(CCDailyMissionIcon* hub) : hub_(hub) {}

  void OnInit(float& extent, bool&) override {
    menu_ = listMenu(m_pContentNode);
    for (int i = 0; const Mission& mission : kMissions) {
      const int column = i / 2, row = i++ % 2;
      addMission(mission, {150 + 210 * column, -90 - 170 * row});
      extent = 220 * (column + 1);
    }
  }

  void updateMissionInfo(int tag) {
    auto* item = menu_->child<MenuItem>(tag);
    if (!item || !item->enabled()) return;
    constexpr Vec kPlaces[] = {{-30, 95}, {40, 95}, {0, 75}};  // a single line takes the last
    const std::vector<Run> lines = statusLines(tag);
    for (size_t i = 0; i < lines.size(); ++i) {
      const Vec at = kPlaces[std::size(kPlaces) - lines.size() + i] + Vec{item->width() / 2, 0};
      Label* line = getLabelChild(item, kFirstLineTag + i, at);
      line->setText(lines[i].text.str());
      line->setColour(lines[i].colour);
    }
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kCup:
        if (enter(Feature::ChallengeCup, this)) hub_->Close();
        break;
      case kJars: menuZaguanCallback(); break;
      case kCityBattle: enterCityBattle(); break;
      case kBoss: enter(Feature::WorldBoss, this, {this, &Self::worldBossBattleResource}); break;
      case kAncientCity: enterAncientCity(); break;
      case kSuperCampaign: enterSuperCampagin(); break;
    }
  }

  void menuZaguanCallback() { openWindow("CCPlayJarDialog"_door); }

  void enterAncientCity() { enter(Feature::AncientCity, this, {this, &Self::AncientCityresCheck}); }
  void AncientCityresCheck(bool ok, int) { afterFiles(Feature::AncientCity, this, ok, &Self::ancientCityCallBack); }
  void ancientCityCallBack(float) { afterAnswer(Feature::AncientCity, this); }

  void worldBossBattleResource(bool ok, int) {
    afterFiles(Feature::WorldBoss, this, ok);
    if (ok) hub_->Close();
  }

  void enterSuperCampagin() {
    auto* map = dynamic_cast<CampaignSceneKind*>(runningScene());
    if (map && map->campaignKind == CampaignSceneKind::kSuper) {
      notice("dialog.supercampaign.text36", 55);
    } else {
      openWindow("CCSuperCampaignDialog"_door, {.z = 56, .p = jsonOf({{"value", 0}})});
    }
  }

 private:
  void addMission(const Mission& mission, Vec at) {
    MenuItem* item = button(menu_, {mission.button, {}, at, mission.tag}, getHandler());
    const Vec middle = item->contentSize().centre();
    picture(item, "UI/a/a808.png", {middle.x, 40});
    picture(item, mission.name, {middle.x, 40});
    if (player::cityLevel() >= mission.level) return;
    item->setEnabled(false);
    picture(item, "c336_1.png", middle + Vec{0, 30})->setScale(0.8f);
    label(item, std::to_string(mission.level) + gameText("dailyMission.text1"), middle - Vec{0, 10}, 16, {2, 255, 136});
  }

  static Label* getLabelChild(Node* item, int tag, Vec at) {
    if (auto* line = item->child<Label>(tag)) return line;
    return item->add(labelOf({}, 16), at, kLabelZ, tag);
  }

  void enterCityBattle() {
    if (player::cityLevel() < kCityBattleLevel) return toast("new.city.battle.error.text01");
    withFiles(hub_, kCityBattleFiles, &CCDailyMissionIcon::newCityBattleResource);
    askAnew(Packet_C2S_TournamentLoad(), kTournamentLoaded);
  }

  CCDailyMissionIcon* hub_;
  Menu* menu_ = nullptr;
};

void CCDailyMissionIcon::OnInitScrollView(std::vector<InitViewStu>& views) {
  view_ = make<CCDailyMissionIconView>(this);
  views.push_back({.bRestoreOffset = true,
                   .pos = {50, 30},
                   .size = {670, 360},
                   .direction = ScrollView::kHorizontal,
                   .pView = view_.get()});
}

bool CCDailyMissionIcon::OnCmdIdObserver(int id) {
  for (const Mission& mission : kMissions) {
    if (view_ && (mission.tag == kCityBattle) == (id == kTournamentLoaded)) view_->updateMissionInfo(mission.tag);
  }
  Answers::clear(id);
  return true;
}

const Door kDoor = door<CCDailyMissionIcon>("CCDailyMissionIcon");

}  // namespace
}  // namespace daily
