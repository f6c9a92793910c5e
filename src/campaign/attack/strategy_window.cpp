#include "campaign/attack/army.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr int kFirstPassTab = 0, kCountries = 3, kRecentRows = 5, kRankedRows = 3;
constexpr int kWithOwnServer = 1, kWithAllServers = 2;  // tiers
constexpr float kLeftX = 275, kRightX = 655, kLeftHalfX = 208, kRightHalfX = 592, kPanelY = 205, kHeaderY = 372;
constexpr Colour kRecentColour{233, 231, 207};

// One of the lists of three.
struct Ranking {
  const char* looks[2];
  float x;
  bool serverNames;
};
constexpr Ranking kLowest{{"UI/a/a975_1.png", "UI/a/a975_2.png"}, kLeftX, true};
constexpr Ranking kOwnServerAlone{{"UI/a/a975_1.png", "UI/a/a975_2.png"}, kLeftX, false};
constexpr Ranking kOwnServer{{"UI/a/a1310_1.png", "UI/a/a1310_2.png"}, kRightHalfX, false};
constexpr Ranking kAllServers{{"UI/a/a1310_1_1.png", "UI/a/a1310_2_1.png"}, kLeftHalfX, true};

std::optional<int> getCampaignIdByLevel(int level) {
  const XmlRecord limit = CCDataTools::getLevelLimitInfo(level);
  return limit ? std::optional(limit.integer("campaignId")) : std::nullopt;
}

// Late campaigns also honour who passed first.
int tierOf(int instanceId) {
  auto reaches = [&](int level) {
    const std::optional<int> first = getCampaignIdByLevel(level);
    return first && instanceId >= *first;
  };
  return reaches(199) + reaches(299);
}

void addPortrait(Node* frame, const RemotInstanceNpcGuide& victor) {
  const bool lord = victor.headKind >= 3 && victor.headKind <= 5;
  const XmlRecord head =
      lord ? CCDataTools::getMasterHeadById(victor.headId) : CCDataTools::getGeneralInfo(victor.headId);
  if (head.text("icon").empty()) return;
  Sprite* face = resources().spriteWithFile("Image/" + head.text("icon"), CCReourceManager::kStandByPicture, true,
                                            "UI/a/a976_1.png");
  frame->add(face, frame->contentSize().centre())->setScale(0.875f);
  picture(frame, "UI/a/a976_2.png", frame->contentSize().centre(), kCentre, 1);
}

// How other players beat the army: the latest, the weakest and the first of them, each with a replay.
class CCNewStrategyDialog : public ModalLayer {
 public:
  CCNewStrategyDialog(int instanceId, int country, int battleKind)
      : instanceId_(instanceId),
        country_(country),
        battleKind_(battleKind),
        npcId_(XmlRecord(GlobelValue::army).ident()),
        tier_(battleKind == kNormalBattle ? tierOf(instanceId) : 0) {
    withFiles(this,
              {{"UI/a/a107_2.png", "UI/a/a402_{2..3}.png", "UI/a/a965.png", "UI/a/a975_{1..2}.png",
                "UI/a/a976_{1..2}.png", "UI/a/a977_{1..2}.png", "UI/a/a1308.png", "UI/a/a1309.png",
                "UI/a/a1310_{1..2}.png", "UI/a/a1310_{1..2}_1.png"}},
              &CCNewStrategyDialog::checkRes);
  }

  void checkRes(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    static constexpr Piece kTitle[] = {
        picture("UI/a/a965.png", {400, 460}),
        label("newstrategy.title", {400, 460}, 20, kPaleYellow),
    };
    static constexpr Piece kPanels[] = {
        picture("UI/a/a402_2.png", {kLeftX, kPanelY}),
        picture("UI/a/a402_3.png", {kRightX, kPanelY}),
        picture("d1129.png", {kRightX, kHeaderY}),
        label("newstrategy.text2", {kRightX, kHeaderY}, 16, kPaleYellow),
    };
    static constexpr Piece kHalves[] = {
        picture("UI/a/a1308.png", {kLeftHalfX, kPanelY}),
        label("newstrategy.firstPass.whole", {kLeftHalfX, kHeaderY}, 16, kPaleYellow),
        picture("UI/a/a1309.png", {kRightHalfX, kPanelY}),
        label("newstrategy.firstPass.local", {kRightHalfX, kHeaderY}, 16, kPaleYellow),
    };
    addFrame({.back = "UI/a/a107_2.png", .close = "c272", .closeInset = 20, .menuZ = 111});
    addPieces(this, kTitle);
    addPieces(panels_ = add(make<Node>(), {}), kPanels);
    addPieces(halves_ = add(make<Node>(), {}), kHalves);
    header_ = label(panels_, "newstrategy.text1", {kLeftX, kHeaderY}, 16, kPaleYellow);
    for (Menu** rows : {&recent_, &lowest_, &ownServer_, &allServers_}) *rows = addMenuTo(this, 10);
    addTabs();

    // Watched, since two of them are asked for at once. Each says which it is.
    watchAnswers<Packet_S2C_FirstPassStrategy>(this, &CCNewStrategyDialog::waitFirstPassInfo);
    tier_ > 0 ? FirstPassCallBack() : ChooseCountryCallBack(tabs_[std::clamp(country_, 1, kCountries)]);
  }

  void FirstPassCallBack() {
    select(kFirstPassTab, "newstrategy.firstPass.local");
    if (tier_ == kWithOwnServer) askForRecent(country_);
    Answers::clear(Packet_S2C_FirstPassStrategy::kId);
    Packet_C2S_FirstPassStrategy::of(instanceId_, npcId_, 1).send();
    if (tier_ == kWithAllServers) Packet_C2S_FirstPassStrategy::of(instanceId_, npcId_, 0).send();
  }

  void ChooseCountryCallBack(Object* tab) {
    const int country = static_cast<Node*>(tab)->tag();
    select(country, "newstrategy.text1");
    askForRecent(country);
    ask<Packet_S2C_LowestPowerStrategy>(
        this, Packet_C2S_LowestPowerStrategy::of(country, instanceOrCurrent(instanceId_), npcId_),
        &CCNewStrategyDialog::waitLowestInfo);
    fill(lowest_, kLowest, {});
  }

  void waitNpcGuide(float) {
    if (take<Packet_S2C_InstanceNpcGuide>(this) && panels_->visible()) SetRecentData();
  }

  void waitLowestInfo(float) {
    if (take<Packet_S2C_LowestPowerStrategy>(this) && tab_ != kFirstPassTab) SetLowestData();
  }

  void waitFirstPassInfo(float) {
    if (!take<Packet_S2C_FirstPassStrategy>(this) || tab_ != kFirstPassTab) return;
    GlobelValue::s_firstPassStrategy.ownServer == 1 ? SetFirstPassLocalData() : SetFirstPassWholeData();
  }

  void SetRecentData() {
    recent_->removeAllChildren();
    const auto& victors = GlobelValue::instanceNpcGuide.guides;
    for (int i = 0; i < std::min<int>(victors.size(), kRecentRows); ++i) {
      const std::string caption = std::string(victors[i].playerName) + " Lv" + std::to_string(victors[i].level);
      button(recent_, {"UI/a/a977", caption, {kRightX, 325 - 50 * i}, i, 18, kRecentColour},
             {this, [this, battle = victors[i].reportId] { replay(battle, {}); }});
    }
  }

  void SetLowestData() { fill(lowest_, kLowest, GlobelValue::s_lowestPowerStrategy.guides); }

  void SetFirstPassLocalData() {
    fill(ownServer_, tier_ == kWithAllServers ? kOwnServer : kOwnServerAlone, GlobelValue::s_firstPassStrategy.guides);
  }

  void SetFirstPassWholeData() {
    if (tier_ == kWithAllServers) fill(allServers_, kAllServers, GlobelValue::s_firstPassStrategy.guides);
  }

  void ClearItems() {
    for (Menu* rows : {recent_, lowest_, ownServer_, allServers_}) rows->removeAllChildren();
  }

 private:
  void addTabs() {
    Vec at{70, 420};
    auto addTab = [&](int tab, const Text& caption, float size, TapCallback tap) {
      tabs_[tab] = button(menu, {{"c200_1.png", "c201_1.png", "c201_1.png"}, caption, at, tab, size}, std::move(tap));
      at.x += 110;
    };
    if (tier_ > 0) addTab(kFirstPassTab, "newstrategy.firstPass", 16, {this, &CCNewStrategyDialog::FirstPassCallBack});
    for (int country = 1; country <= kCountries; ++country) {
      addTab(country, gameText("newstrategy.country" + std::to_string(country)), 18,
             {this, &CCNewStrategyDialog::ChooseCountryCallBack});
    }
  }

  void select(int tab, const char* header) {
    tab_ = chooseOne(tabs_, tab_, tab);
    ClearItems();
    header_->setText(gameText(header));
    halves_->setVisible(tab == kFirstPassTab && tier_ == kWithAllServers);
    panels_->setVisible(!halves_->visible());
  }

  void askForRecent(int country) {
    auto send = [this](const auto& request) {
      ask<Packet_S2C_InstanceNpcGuide>(this, request, &CCNewStrategyDialog::waitNpcGuide);
    };
    if (battleKind_ == kEliteBattle) return send(Packet_C2S_EliteInstanceGuide::of(instanceId_, country));
    send(Packet_C2S_LookUpInstanceNpcGuide::of(instanceOrCurrent(instanceId_), npcId_, country));
  }

  void fill(Menu* rows, const Ranking& ranking, const std::vector<RemotInstanceNpcGuide>& victors) {
    rows->removeAllChildren();
    for (int i = 0; i < kRankedRows; ++i) {
      MenuItem* row =
          button(rows, {.looks = {ranking.looks[0], ranking.looks[1]}, .at = {ranking.x, 300 - 110 * i}, .tag = i}, {});
      const float y = row->height() / 2;
      picture(row, "d1030_" + std::to_string(i + 1) + ".png", {32, y}, kCentre, 1);
      Sprite* frame = picture(row, "UI/a/a976_1.png", {110, y}, kCentre, 1);
      if (i >= std::ssize(victors)) {
        picture(row, "d1140.png", {250, y}, kCentre, 1);
        row->setEnabled(false);
        continue;
      }
      const RemotInstanceNpcGuide& victor = victors[i];
      addPortrait(frame, victor);
      if (ranking.serverNames)
        label(row, "[" + std::string(victor.serverName) + "]", {170, y + 28}, 18, kPaleYellow, kLeft);
      label(row, std::string(victor.playerName), {170, y}, 18, kPaleYellow, kLeft);
      label(row, gameText("newstrategy.text3") + std::to_string(victor.power), {170, y - 28}, 18, kPaleYellow, kLeft);
      row->setCallback({this, [this, victor] { replay(victor.reportId, victor.reportAddress); }});
    }
  }

  void replay(u64 battle, const std::string& host) {
    playReport({.id = reportId(i64(battle)), .host = host, .lookup = true});
    removeFromParent();
  }

  const int instanceId_, country_, battleKind_, npcId_, tier_;
  int tab_ = -1;
  std::vector<MenuItem*> tabs_ = std::vector<MenuItem*>(kCountries + 1);
  Node *panels_ = nullptr, *halves_ = nullptr;
  Label* header_ = nullptr;
  Menu *recent_ = nullptr, *lowest_ = nullptr, *ownServer_ = nullptr, *allServers_ = nullptr;
};

const Door kDoor = door(
    "CCNewStrategyDialog",
    [](const Open& open) -> Node* {
      chooseArmy(open);
      return make<CCNewStrategyDialog>(jsonInt(open.p, "instanceId"), player::country(), jsonInt(open.p, "battleKind"));
    },
    R"({"instanceId": 2, "battleKind": 0, "armyId": 205})");

}  // namespace
}  // namespace campaign
