#include "citywar/tournament/rewards.h"
#include "config/xml_config.h"
#include "protocol/requests/tournament.h"
#include "protocol/tournament.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace citywar::tournament {
namespace {

using namespace Protocol;

constexpr u32 kMatchRewardTaken = Packet_S2C_TournamentReadyNotify::kId,
              kScoreRewardTaken = Packet_S2C_TournamentIntegralNotify::kId;
constexpr Size kView{630, 280};
constexpr int kRowHeight = 95;
constexpr Colour kOrange{255, 153, 0};
enum Page { kMatches, kScore, kRanks, kPages };
enum AwardText { kFirstTab = 1, kFirstTitle = 4, kFirstCaption = 7 };

// By Claim.
constexpr const char* kClaimCaptions[] = {"athletics.achievement.text3", "athletics.achievement.text9",
                                          "athletics.achievement.text4"};

std::string awardText(int number) { return gameText(strf("new.city.battle.award.text0%d", number)); }

XmlRecords entriesOf(int page) {
  if (page == kMatches) return matchRewards();
  return config::table(page == kScore ? XML_NAME::QxIntegralReward : XML_NAME::QxRankReward).children("Rewards");
}

std::string matchText(XmlRecord entry) {
  const auto matches = matchesFor(entry);
  if (!matches) return "";
  const bool second = entry.integer("matchType") == 1;
  const char* reached = second ? "new.city.battle.reward.text02" : "new.city.battle.reward.text01";
  const char* underWay = second ? "new.city.battle.reward.text05" : "new.city.battle.reward.text04";
  return gameText(claimOfMatchReward(entry) == Claim::NotReached ? underWay : reached, entry.integer("matchNum"),
                  *matches);
}

std::string rankText(XmlRecord entry) {
  constexpr int kLastSingleRank = 3, kFirstBand = 16;
  const int last = entry.integer("rewardRankLimit");
  if (last <= kLastSingleRank) return gameText("athletics.achievement.text11", last);
  const XmlRecord above = entriesOf(kRanks).byIdent(entry.ident() - 1);
  const int before = entry.ident() == kFirstBand ? kLastSingleRank : above.integer("rewardRankLimit");
  return gameText("athletics.achievement.text12", before > 0 ? std::to_string(before + 1) : "{0}", last);
}

// What matches, score and rank pay in the tournament; the first two are claimed here.
class CNewCityBattleReward : public ModalLayer {
 public:
  using Self = CNewCityBattleReward;

  CNewCityBattleReward() { withFiles(this, {{"UI/a/a{1357..1360}.png"}}, &Self::ResCheck); }

  void ResCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void menuCallback(Object* sender) {
    menuState = static_cast<Node*>(sender)->tag();
    refreseUI();
  }

  void menuSelectCallBack(Object* sender) {
    const XmlRecord entry = entriesOf(menuState).byIdent(static_cast<Node*>(sender)->tag());
    if (menuState == kMatches) {
      ask(this, Packet_C2S_TournamentReadyNotift::of(entry.ident()), &Self::loadRewardInfo);
    } else {
      ask(this, Packet_C2S_TournamentIntegralNotify::of(entry.integer("integralLimit")), &Self::loadRewardIntegralInfo);
    }
  }

  void loadRewardInfo(float) { showClaimed(kMatchRewardTaken); }
  void loadRewardIntegralInfo(float) { showClaimed(kScoreRewardTaken); }

 private:
  static inline ForPlayer<int> menuState{kMatches};

  static Claim claimOf(XmlRecord entry) {
    return menuState == kMatches ? claimOfMatchReward(entry) : claimOfScoreReward(entry);
  }

  void initUI() {
    addFrame({.back = "UI/a/a1357.png",
              .title = "draw.seven.reward.text14",
              .titleSize = 18,
              .close = "c272",
              .closeInset = 20});
    const Vec corner = background->boundingBox().origin();
    for (int page = 0; page < kPages; ++page) {
      const Looks looks{"c200_1.png", "c201_1.png", "c201_1.png"};
      button(menu, {looks, awardText(kFirstTab + page), corner + Vec{84 + 110 * page, 390}, page, 16},
             {this, &Self::menuCallback})
          ->enableWhile({this, [page] { return page != menuState; }});
    }
    Sprite* frame = picture(background, "UI/a/a1358.png", {background->width() / 2, 190});
    listTitle_ = label(frame, {}, {20, 351}, 16, kWhite, kLeft);

    Sprite* bar = picture(frame, "UI/a/a1359.png", {frame->width() / 2, 30});
    const auto& own = GlobelValue::s_tournamentLoad;
    const i64 figures[] = {own.rank, own.rankValue, own.integral};
    for (int i = 0; i < std::ssize(figures); ++i) {
      const float y = bar->height() / 2;
      label(bar, awardText(kFirstCaption + i), {110 + 140 * i, y}, 16, {243, 243, 218});
      label(bar, std::to_string(figures[i]), {160 + 130 * i, y}, 16, i == 0 ? Colour{255, 255, 0} : kOrange, kLeft);
    }
    refreseUI();
  }

  void refreseUI() {
    listTitle_->setText(awardText(kFirstTitle + menuState));
    std::vector<XmlRecord> entries = entriesOf(menuState);
    if (menuState != kRanks)
      std::stable_sort(entries.begin(), entries.end(),
                       [](XmlRecord a, XmlRecord b) { return claimOf(a) < claimOf(b); });

    if (rows_) rows_->ancestor<ScrollView>()->removeFromParent();
    const int count = entries.size();
    const Size content{kView.width, std::max<float>(kRowHeight * count, kView.height)};
    rows_ = ScrollViewControl::scrollLayerCreate(background, kView, content, {30, 62}, ScrollView::kVertical);
    const auto create = menuState == kMatches ? &Self::createItem
                        : menuState == kScore ? &Self::createIntegralItem
                                              : &Self::createRankItem;
    for (int i = 0; i < count; ++i)
      rows_->add((this->*create)(entries[i]), {5, (count - i - 0.5f) * kRowHeight})->setAnchor(kLeft);
  }

  static Sprite* rowOfRewards(XmlRecord entry) {
    Sprite* row = spriteOf("UI/a/a1360.png");
    const auto [middle, y] = row->contentSize().centre();
    int place = 0;
    for (XmlRecord reward : entry.children("Reward"))
      showReward(picture(row, "d1052.png", {middle - 65 + 65 * place++, y}), reward, kCream);
    return row;
  }

  Sprite* createItem(XmlRecord entry) {
    Sprite* row = rowOfRewards(entry);
    label(row, matchText(entry), {75, row->height() / 2}, 18, {255, 253, 212});
    addClaimButton(row, entry);
    return row;
  }

  Sprite* createIntegralItem(XmlRecord entry) {
    Sprite* row = rowOfRewards(entry);
    const float y = row->height() / 2;
    label(row, entry.text("name"), {75, y + 12}, 18, {255, 255, 0});
    label(row, gameText("athletics.achievement.text10", entry.integer("integralMin"), entry.integer("integralLimit")),
          {75, y - 12}, 18, kOrange);
    addClaimButton(row, entry);
    return row;
  }

  Sprite* createRankItem(XmlRecord entry) {
    Sprite* row = rowOfRewards(entry);
    label(row, rankText(entry), {75, row->height() / 2}, 18);
    return row;
  }

  void addClaimButton(Sprite* row, XmlRecord entry) {
    const float y = row->height() / 2;
    const Claim claim = claimOf(entry);
    const Button spec{
        {"c235_1.png", "c235_2.png", "c235_3.png"}, kClaimCaptions[int(claim)], {480, y}, entry.ident(), 20};
    button(listMenu(row), spec, {this, &Self::menuSelectCallBack})->setEnabled(claim == Claim::Ready);
  }

  void showClaimed(u32 answer) {
    if (!take(this, {answer}, {.keep = true})) return;
    refreseUI();
    toast("secondMedal.label.demotion.get1", kToastGreen);
  }

  Label* listTitle_ = nullptr;
  Node* rows_ = nullptr;
};

const Door kDoor = door<CNewCityBattleReward>("CNewCityBattleReward");

}  // namespace
}  // namespace citywar::tournament
