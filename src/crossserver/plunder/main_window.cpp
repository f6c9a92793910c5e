#include "crossserver/plunder/war.h"
#include "ui/kit/countdown.h"
#include "ui/kit/with_files.h"

namespace crossserver {
namespace {

using namespace plunder;
using namespace Protocol;
using G = GlobelValue;

constexpr int kApplied = Packet_S2C_CrossServerPlunderWarApplyRes::kId,
              kStatusTold = Packet_S2C_CrossServerPlunderWarStatus::kId,
              kCounts = Packet_S2C_CrossServerPlunderWarLoadChallengeNum::kId,
              kCancelled = Packet_S2C_CrossServerPlunderWarCancelApply::kId,
              kRanking = Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank::kId,
              kStarted = Packet_S2C_CrossServerPlunderWarBattleStart::kId;
enum Status { kBattle = 0, kSignUpOpen = 1, kSignedUp = 2, kClosed = 3 };
enum Tag { kSignUp = 2, kResult, kExchange, kRules, kClose, kWeekRanking };
constexpr int kStartBox = 1, kExchangeTab = 44, kExchangeTag = 45, kLastBattleId = 30, kTopOfFirstBracket = 160;
constexpr Colour kNews{102, 255, 0}, kGreyed{128, 128, 128};

struct Bracket {
  const char *countKey, *panel, *emblem, *caption;
  float x;
};
constexpr Bracket kBrackets[] = {
    {"senior_num", "UI/a/a709_1.png", "d949_1.png", "crossplunder.text3", 225},
    {"principal_num", "UI/a/a709_2.png", "d949_2.png", "crossplunder.text4", 575},
};

constexpr Piece kCloseButton[] = {button("c48", "crossplunder.text8", {730, 32}).font(16, kSand).tagged(kClose)};
constexpr Piece kLayout[] = {
    picture("UI/a/a716.png", kScreenCentre),
    picture("UI/a/a491.png", {400, 448}),
    picture("d952.png", {400, 455}),
    button("c208", "crossplunder.text6", {500, 25}).font(16, kSand).tagged(kExchange),
    button("c208", "crossplunder.text7", {615, 25}).font(16, kSand).tagged(kRules),
};

// The way into the plunder war between servers: the sign-up, and the battlefield once the battle is on.
class CCCrossPlunderDialog : public CCDialogUiExt<CCCrossPlunderDialog> {
 public:
  CCCrossPlunderDialog() {
    for (const char* sheet : {"KFLD_01", "LD_BLUE", "LD_BLUE_2", "LD_RED", "LD_RED_2", "LD_GREEN", "LD_GREEN_2",
                              "LD_CSZ", "LD_JT", "crossPlunderWar", "LD_DCR_1", "LD_DCR_2"}) {
      sheets_.load(strf("Image/PlunderWar/%s.plist", sheet));
    }
  }

  void OnInit() override {
    AddCmdIdObserver(kStatusTold, kCounts, kRanking, kApplied, kCancelled, kStarted);
    unschedule(&CCCrossPlunderDialog::tickTimeLoadChallengeNum);
    m_pMaskLayer->setVisible(false);
    m_timeLabel = nullptr;
    countLabels_ = {};
    Menu* menu = addMenuTo(this, kMenuZ);
    addPieces(this, kCloseButton, {.menu = menu, .byTag = getHandler()});
    if (!m_json.isMember("status")) {
      Packet_C2S_CrossServerPlunderWarLoadStatus().send();
      Packet_C2S_CrossServerPlunderWarLoadChallengeNum().send();
      G::s_crossServerPlunderWarWeekCreditRank.entries.clear();  // its answers add to the list
      Packet_C2S_CrossServerPlunderWarWeekCreditRank().send();
    } else if (status() == kBattle) {
      openBattlefield();
    } else {
      build(menu);
    }
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kSignUp: return void(Packet_C2S_CrossServerPlunderWarApplyBattle::of(1, getMyBattleType()).send());
      case kResult: return open("CCCrossPlunderResultDialog", lastFightResult(kLastBattleId));
      case kExchange: return void(openTab(kExchangeTab, {.tag = kExchangeTag}));
      case kRules: return open("CCCrossPlunderInstructionDialog");
      case kClose: return Close();
      case kWeekRanking:
        return open("CCCrossPlunderJunXunDialog",
                    jsonOf({{"rank_top10", m_json["rank_top10"]}, {"rank_myself", m_json["rank_myself"]}}));
    }
  }

  void OnOKDialog(int id, bool, bool cancelled) override {
    if (id != kStartBox) return;
    G::s_crossServerPlunderNeedShowTip = false;  // else the city asks the same
    if (cancelled) return Close();
    if (panel_) panel_->removeFromParent();  // it holds the rebuild back
    m_json["status"] = kBattle;
    Refresh();
  }

  void OnTick() override {
    if (!m_timeLabel || status() == kBattle) return;
    const i64 left = jsonInt64(m_json, "signup_over_timestamp") - player::serverNow();
    m_timeLabel->setText(gameText("crossplunder.text1", clockText(std::max<i64>(left, 0))));
  }

  // An answer that waited in the queue would be lost in the rebuild that the one before it has caused.
  bool OnCmdIdObserverImmediately(int cmd) override { return OnCmdIdObserver(cmd); }

  bool OnCmdIdObserver(int cmd) override {
    switch (cmd) {
      case kCounts: takeCounts(); return true;
      case kStatusTold:
        m_json["status"] = G::s_crossServerPlunderWarStatus.status;
        m_json["signup_over_timestamp"] =
            Json::Int64(player::serverNow() + G::s_crossServerPlunderWarStatus.signUpSeconds.left());
        break;
      case kRanking: takeRanking(); break;
      case kApplied:
        if (G::s_crossServerPlunderWarApplyRes.result == 1) changeSignUp(kSignUpOpen, kSignedUp, 1);
        break;
      case kCancelled:
        if (G::s_crossServerPlunderWarCancelApply.result == 1) changeSignUp(kSignedUp, kSignUpOpen, -1);
        break;
      case kStarted: addOkDialogToScene(kStartBox, gameText("crossplunder.warn1")); break;
    }
    status() == kBattle ? openBattlefield() : Refresh();
    return true;
  }

  void tickTimeLoadChallengeNum(float) { Packet_C2S_CrossServerPlunderWarLoadChallengeNum().send(); }

  static int getMyBattleType() { return player::cityLevel() <= kTopOfFirstBracket ? 1 : 2; }

  static std::string getCountryName(size_t country) {
    constexpr const char* kKeys[] = {"world.selectCountry.su", "world.selectCountry.wu", "world.selectCountry.wei"};
    return gameText(country - 1 < std::size(kKeys) ? kKeys[country - 1] : "crossplunder.rank6");
  }

 private:
  int status() const { return jsonInt(m_json, "status"); }
  void open(const char* window, const Json::Value& p = {}) { panel_ = openWindow(window, {.p = p, .opener = this}); }
  void openBattlefield() { openWindow("CCCrossPlunderBattlefieldDialog", {.opener = this}); }

  void build(Menu* menu) {
    addPieces(this, kLayout, {.menu = menu, .byTag = getHandler()});
    addRankingToggle(menu, "d359.png", kWeekRanking, getHandler());
    for (int i = 0; i < int(std::size(kBrackets)); ++i) addBracket(i);
    showCounts();
    if (status() == kClosed) {
      label(this, "crossplunder.text10", {400, 410}, 16, kNews);
    } else {
      m_timeLabel = label(this, {}, {400, 410}, 16, kNews);
      const bool open = status() == kSignUpOpen;
      button(menu,
             {"c207",
              open ? "crossplunder.text5" : "crossplunder.text9",
              {400, 105},
              open ? kSignUp : kResult,
              16,
              kPureYellow},
             getHandler())
          ->setEnabled(open || hasFought());
    }
    schedule(&CCCrossPlunderDialog::tickTimeLoadChallengeNum, 5);
  }

  void addBracket(int index) {
    const Bracket& bracket = kBrackets[index];
    Sprite* panel = picture(this, bracket.panel, {bracket.x, 260});
    Sprite* emblem = picture(panel, bracket.emblem, panel->contentSize().centre());
    countLabels_[index] = label(panel, {}, {panel->width() / 2, 197}, 16, kPureGreen);
    label(panel, bracket.caption, {panel->width() / 2, 17}, 16, kSand);
    if (index + 1 == getMyBattleType()) return;
    panel->setColour(kGreyed);
    emblem->setColour(kGreyed);
  }

  void showCounts() {
    for (size_t i = 0; i < countLabels_.size(); ++i) {
      if (countLabels_[i])
        countLabels_[i]->setText(gameText("crossplunder.text2", jsonInt(m_json, kBrackets[i].countKey)));
    }
  }

  void takeCounts() {
    m_json["senior_num"] = G::s_crossServerPlunderWarLoadChallengeNum.seniorCount;
    m_json["principal_num"] = G::s_crossServerPlunderWarLoadChallengeNum.principalCount;
    showCounts();
  }

  void takeRanking() {
    const auto row = [](u32 rank, int country, u32 credit, const std::string& name) {
      return jsonOf({{"rank", rank},
                     {"country", country},
                     {"country_name", getCountryName(country)},
                     {"credit", credit},
                     {"name", name}});
    };
    const auto& ranking = G::s_crossServerPlunderWarWeekCreditRank;
    Json::Value& top = m_json["rank_top10"] = Json::objectValue;
    for (const PlunderWarRank& each : ranking.entries) {
      top[std::to_string(each.rank)] = row(each.rank, each.country, each.credit, each.playerName);
    }
    m_json["rank_myself"] = row(ranking.ownRank, player::country(), ranking.ownCredit, player::name());
  }

  void changeSignUp(Status from, Status to, int players) {
    if (G::s_crossServerPlunderWarStatus.status != from) return;
    m_json["status"] = G::s_crossServerPlunderWarStatus.status = to;
    const char* key = kBrackets[getMyBattleType() - 1].countKey;
    m_json[key] = std::max(jsonInt(m_json, key) + players, 0);
  }

  Sheets sheets_;
  Weak<Node> panel_;  // the one that it has opened last
  Weak<Label> m_timeLabel;
  std::array<Weak<Label>, 2> countLabels_;
};

const Door kDoor = door<CCCrossPlunderDialog>("CCCrossPlunderDialog");

}  // namespace
}  // namespace crossserver
