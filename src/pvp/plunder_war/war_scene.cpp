#include "protocol/requests/country.h"
#include "pvp/plunder_war/fights.h"
#include "pvp/plunder_war/marchers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/fight_panel.h"

namespace pvp {
namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr u32 kFought = Packet_S2C_PlunderWarBattle::kId, kPlundered = Packet_S2C_PlunderWarRes::kId,
              kResult = Packet_S2C_PlunderWarResult::kId, kJoinAnswer = Packet_S2C_JoinPlunderWar::kId,
              kOutOfQueue = Packet_S2C_DeleteWarPlayer::kId, kWarOver = Packet_S2C_PlunderWarEnd::kId;
constexpr int kChatZ = 55, kResultZ = 75, kFailureZ = 100;
constexpr Vec kSponsorGates[] = {{140, 255}, {200, 205}, {265, 160}, {330, 120}, {400, 75}};
constexpr Vec kEnemyGates[] = {{470, 430}, {530, 390}, {590, 350}, {650, 310}, {710, 270}};
constexpr const char* kMarchSheets[] = {"LD_BLUE",  "LD_BLUE_2",  "LD_RED", "LD_RED_2",
                                        "LD_GREEN", "LD_GREEN_2", "LD_CSZ", "LD_JT"};
constexpr const char* kResultSheets[] = {"LD_TJ_01", "LD_TJ_02", "LD_LAYER"};
constexpr const char* kFlags[] = {"d773_1.png", "d773_3.png", "d773_4.png"};

constexpr Piece kLayout[] = {
    picture("GZLD_01.png", {}, kBottomLeft, 1),
    picture("UI/a/a398.png", {}, kBottomLeft, 1),
    picture("d775.png", {20, 360}, kCentre, 2),
    picture("d776.png", {700, 30}, kCentre, 2),
    label("plunder.attack", {40, 370}, 16, kWhite, kLeft),
    label("plunder.point", {58, 350}, 16),
    label("plunder.defence", {728, 45}, 16, kWhite, kLeft),
    label("plunder.point", {746, 25}, 16),
    label("plunder.warcooldown", {48, 314}, 16),
    label("plunder.cooldowntext", {40, 280}, 16),
    label("plunder.killed", {40, 245}, 16),
};

// The battlefield on which one country raids another.
class CCPlunderSence : public Layer {
  using Self = CCPlunderSence;

 public:
  CCPlunderSence() {
    fitToScreen(this);
    addChild(make<CCSocketErrorLayer>());
    withFiles(this, {{"UI/a/a398.png", "Image/PlunderWar/PlunderBack*"}}, &Self::resCheck1);
  }

  ~CCPlunderSence() override {
    G::plunderResMap.clear();
    G::plunderBattleMap.clear();
    Answers::clear(Packet_S2C_LoadPlunderWarInfo::kId);
    Packet_C2S_CloseWarWindow::of(G::plunderOpenWarWindow.sponsorCountryId).send();
  }

  void resCheck1(bool ok, int) {
    if (!ok) return giveUp();
    sheets_.load("Image/PlunderWar/PlunderBack.plist");
    init();
    schedule(&Self::scheduel2, 0.1f);
  }

  void init() {
    addPieces(this, kLayout);
    label(this, "plunder.country_resource", attacks() ? Vec{140, 460} : Vec{620, 130}, 18);
    follow(label(this, {}, attacks() ? Vec{200, 460} : Vec{680, 130}, 18),
           [this] { return (attacks() ? "+" : "-") + std::to_string(G::plunderOpenWarWindow.resourceVal); });
    follow(label(this, {}, {90, 350}, 16), [] { return std::to_string(G::plunderOpenWarWindow.sponsorIntegal); });
    follow(label(this, {}, {778, 25}, 16), [] { return std::to_string(G::plunderOpenWarWindow.enemyIntegal); });
    follow(label(this, {}, {100, 314}, 16, kWhite, kLeft), [this] {
      const i64 left = war_.plunderLastTime.left();
      return CCDataUitls::getTimeHourStr(left > 0 ? left : war_.dareTime.left());
    });
    follow(label(this, {}, {105, 280}, 16), [this] {
      const i64 wait = player::left(Slot::Plunder);
      return inQueue_   ? gameText("plunder.fighting")
             : wait > 0 ? CCDataUitls::getTimeMiniteStr(wait)
                        : gameText("plunder.canfight");
    });
    follow(label(this, {}, {97, 245}, 16), [this] { return std::to_string(kills_); });
    menu_ = addMenuTo(this, 2);
    addButton("d668.png", 50, &Self::chatCallback);
    addButton("d774.png", 130, &Self::fightCallback);
    addButton("d667.png", 210, &Self::exit);
  }

  void scheduel2(float) {
    unschedule(&Self::scheduel2);
    Files files;
    for (const char* sheet : kMarchSheets) files.list.push_back(strf("Image/PlunderWar/%s*", sheet));
    for (const char* sheet : kResultSheets) files.list.push_back(strf("Image/PlunderWar/%s*", sheet));
    withFiles(this, files, &Self::resCheck2);
  }

  // Channels that were told while the files loaded are kept: without them there are no gates.
  void resCheck2(bool ok, int) {
    if (!ok) return giveUp();
    for (u32 id : {kJoinAnswer, kPlundered, kResult, kOutOfQueue, kWarOver, kFought}) Answers::clear(id);
    initReource();
  }

  void initReource() {
    for (const char* sheet : kMarchSheets) sheets_.load(strf("Image/PlunderWar/%s.plist", sheet));
    marchers_ = add(make<PlunderMarchers>(war_.sponsorCountryId, war_.enemyCountryId), {}, 2);
    fightLines_ = add(make<FightPanel>(), {105, 350}, 3);
    plunderLines_ = add(make<FightPanel>(), {440, 20}, 3);
    s2cOpenWarWindow();
    for (auto poll : {&Self::s2cLoadPlunderWarInfo, &Self::s2cPlunderWarBattle, &Self::s2cPlunderWarRes})
      schedule(poll);
    for (auto poll : {&Self::s2cDeleteWarPlayer, &Self::s2cPlunderWarResult}) schedule(poll, 0.5f);
  }

  void s2cOpenWarWindow() {
    inQueue_ = G::plunderOpenWarWindow.isInWar == 0;
    kills_ = G::plunderOpenWarWindow.atkCount;
  }

  void calLBackTouchCsz(Object* gate) {
    if (player::left(Slot::Plunder) > 0) return toast("plunder.cooldowning");
    if (inQueue_) return toast("plunder.alreadyinqueue");
    ask(this, Packet_C2S_JoinPlunderWar::of(war_.sponsorCountryId, static_cast<Node*>(gate)->tag()),
        &Self::s2cJoinPlunderWar);
  }

  void s2cJoinPlunderWar(float) {
    if (!take(this, {kJoinAnswer}) || G::plunderJoinPlunderWar.ret != 0) return;
    inQueue_ = true;
    toast("plunder.joinsuccess", "0x66cc99");
  }

  void s2cDeleteWarPlayer(float) {
    if (take(this, {kOutOfQueue})) inQueue_ = false;
  }

  void s2cLoadPlunderWarInfo(float) {
    const auto& state = G::plunderLoadPlunderWarInfo;
    if (!take<Packet_S2C_LoadPlunderWarInfo>(this) || state.sponsorCountryId != war_.sponsorCountryId) return;
    if (!std::exchange(hasGates_, true)) addGatesAndFlags();
    for (size_t channel = 0; channel < state.channels.size(); ++channel)
      marchers_->show(channel, state.channels[channel]);
  }

  void s2cPlunderWarBattle(float) {
    if (!take(this, {kFought})) return;
    for (auto& [key, unseen] : G::plunderBattleMap) {
      if (!std::exchange(unseen, false)) continue;
      const PlunderFight fight{key[0], key[1], key[2]};
      marchers_->knockOut(fight.loser);
      fightLines_->addContent(fight.winner, gameText("plunder.beaten"), fight.loser, 0, 204, 51);
      fights_.insert(fight);
      kills_ += isMe(fight.winner);
    }
  }

  void s2cPlunderWarRes(float) {
    if (!take(this, {kPlundered})) return;
    for (const auto& [name, isTold] : std::exchange(G::plunderResMap, {})) {
      marchers_->dismiss(name);
      if (!isTold) continue;
      plunderLines_->addContent2(name, gameText("plunder.get"), gameText("plunder.onepoint"),
                                 gameText("plunder.resource"));
    }
  }

  void s2cPlunderWarResult(float) {
    if (!take(this, {kResult}) || G::plunderWarResult.sponsorCountryId != war_.sponsorCountryId) return;
    unschedule(&Self::s2cPlunderWarResult);
    // It takes every touch, so it must not lie hidden under the chat or the list of fights.
    openWindow("PlunderResultLayer", {.z = kResultZ});
  }

  void chatCallback() { openWindow("CCChatDialog"_door, {.z = kChatZ}); }

  void fightCallback() {
    Boxed<PlunderFights> fights(fights_);
    openWindow("CCPlunderFightDialog", {.with = &fights});
  }

  void exit() { go(kCityScene); }

 private:
  bool attacks() const { return player::country() == war_.sponsorCountryId; }

  // The box goes on the running scene, which may not be this one yet.
  void giveUp() {
    setVisible(false);
    scheduleOnce("giveUp", 0, [this] { noticeThen("download.texttext1", {this, &Self::exit}, kFailureZ); });
  }

  void addButton(const char* icon, float x, void (Self::*tap)()) {
    MenuItem* item = button(menu_, {.looks = "c210", .at = {x, 50}}, {this, tap});
    picture(item, icon, middleOf(item), kCentre, 1);
  }

  void addGatesAndFlags() {
    for (int channel = 0; channel < int(std::size(kSponsorGates)); ++channel) {
      const Vec at = attacks() ? kSponsorGates[channel] : kEnemyGates[channel];
      SpriteItem* gate = button(menu_, {.looks = {"LD_CSZ_01.png", "LD_CSZ_02.png"}, .at = at, .tag = channel},
                                {this, &Self::calLBackTouchCsz});
      gate->normalImage()->runAction(act::forever(Frames{"LD_CSZ_%02d.png", 10, 1}.action()));
      playForever(this, {"LD_JT_%02d.png", 8, 0.8f}, at + Vec{0, 40}, 1);
    }
    addFlag(war_.sponsorCountryId, {60, 430});
    addFlag(war_.enemyCountryId, {740, 100});
  }

  void addFlag(size_t country, Vec at) {
    if (country - 1 < std::size(kFlags)) picture(this, kFlags[country - 1], at, kCentre, 2);
  }

  const Packet_S2C_PlunderWarStart war_ = G::plunderCurrent;
  Sheets sheets_;
  PlunderFights fights_;
  PlunderMarchers* marchers_ = nullptr;
  FightPanel *fightLines_ = nullptr, *plunderLines_ = nullptr;
  Menu* menu_ = nullptr;
  i64 kills_ = 0;
  bool inQueue_ = false, hasGates_ = false;
};

const Door kDoor = sceneDoor("CCPlunderSence", [](const Open&) -> Node* { return make<CCPlunderSence>(); });

}  // namespace
}  // namespace pvp
