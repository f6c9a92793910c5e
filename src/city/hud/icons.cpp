// The icons of the features and activities: their looks, when they show, and where they stand.

#include "city/hud/icons.h"

#include "protocol/account.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/character.h"
#include "protocol/country.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/guild_war.h"
#include "protocol/plunder_war.h"
#include "protocol/world_city_battle.h"
#include "state/activity_data.h"
#include "state/client_records.h"
#include "state/contest_status.h"
#include "state/entry_hints.h"

namespace city {

using namespace hud;
using Protocol::Packet_S2C_ActivityDay;

namespace {

constexpr Vec kCaptionAt{30, 5};
// An icon with kNoSlot stays out of iconSlots, so neither the layout nor the beginners' filter
// reaches it. Slots 9 and 18 are missing from the table because their icons are made later, when
// their activity runs.
constexpr int kNoSlot = -1, kActivityCampaignSlot = 9, kDialSlot = 18;

// When an icon shows. Without a rule it starts hidden, and the poll has code of its own for it, or none.
using Rule = bool (*)();
// A lambda without captures converts to a plain function pointer, which lets the table be
// constexpr. The condition is evaluated afresh at each call, and the bool makes counts and flags
// fit the same type.
#define WHILE(condition) [] { return bool(condition); }

// Rows are filled by position, so the order of the fields matters, and a new field belongs at the
// end with a default.
struct Icon {
  // An index into iconSlots, so it must be below kIconSlots and unique: a second icon with the
  // same slot would replace the first there, and the first would no longer be laid out.
  int slot;
  SpriteItem* Hud::*member;
  Looks looks;
  // Null for an icon that has no fixed caption; addExtras or changeActivityNine gives it one.
  const char* caption;
  void (Hud::*tap)(Object*);
  Rule rule = nullptr;
  // Empty means no glow at all, which is different from a glow without a tag.
  std::optional<int> glowTag{};
  Vec captionAt = kCaptionAt;
  float captionScale = 1;
  // The tag of the item in the menu. The three world war reward icons share one tap function and
  // differ only by their tags 0, 1 and 2, apart from their captions and rules.
  int tag = Node::kNoTag;
};
// A glow that is not looked up later, since it goes and comes with its icon.
constexpr int kGlow = Node::kNoTag;

int level() { return player::cityLevel(); }
// Looks at the value and the time but not at the type; runsAs does the reverse, so teamBattleOpen
// has to test the value itself.
bool runs(const Packet_S2C_ActivityDay& day) { return day.value >= 0 && day.getLeftTime() > 0; }
bool runsAs(const Packet_S2C_ActivityDay& day, int type) { return day.type == type && day.getLeftTime() > 0; }
bool endsLater(u32 serverTime) { return serverTime > player::serverNow(); }
// The cast lets an unsigned field that holds 4294967295 match -1, the mark for no reward.
bool offered(const Protocol::Packet_S2C_WorldCityRewardIndex& reward) { return i32(reward.rewardType) != -1; }
// Open while at least one of the two values is zero; it closes only when both are set.
bool arenaOpen() { return !G::s_athleticsStatus.local.value || !G::s_athleticsStatus.master.value; }
bool teamBattleOpen() {
  return runsAs(G::s_crossServerCorpsOpenStu, Protocol::ActivityKind::kTeamBattle) &&
         G::s_crossServerCorpsOpenStu.value > 0;
}

bool plunderWarRuns() {
  // One war with time left on either of its clocks is enough. An empty list gives false.
  return std::any_of(G::plunderWars.begin(), G::plunderWars.end(),
                     [](const auto& war) { return war.temp.left() > 0 || war.plunderLastTime.left() > 0; });
}

// In the order of their menu. The slot is the order on the screen.
// clang-format off
constexpr Icon kIcons[] = {
    {0,  &Hud::checkInItem,            "f101", "f102.png", &Hud::menuCheckInCallback},
    {kNoSlot, &Hud::ltItem,            "95",   "f100.png", &Hud::menuLTCallback},
    {2,  &Hud::cjItem,                 "f135", "f136.png", &Hud::menuCJCallback, WHILE(true)},
    {3,  &Hud::zaguanItem,             "f137", "f138.png", &Hud::menuZaguanCallback},
    {4,  &Hud::kjhdItem,               "f159", "f160.png", &Hud::menuKjhdCallback},
    {6,  &Hud::cityBattleItem,         "94",   "f173.png", &Hud::menuCityBattleEnter, WHILE(false)},
    {19, &Hud::cityBattleRewardItem,   "f172", "f173.png", &Hud::menuCityBattleReward,
         WHILE(player::battleReward() == 1), kGlow},
    {7,  &Hud::gzItem,                 "f200", "f99.png",  &Hud::menuGZCallback,
         WHILE(level() >= 170 && G::s_activityCountriesJudegeBattleInfo.endTime > 0)},
    {8,  &Hud::firstPayItem,           "f143", "f144.png", &Hud::menuFirstPayRewardCallback,
         WHILE(G::s_firstPay.value > 0)},
    {10, &Hud::guoWangzhanItem,        "f131", "f132.png", &Hud::menuGuoWangzhanCallback,
         WHILE((G::kingCupStatus == 0 || G::kingCupStatus == 1) && level() >= 130)},
    {11, &Hud::tuanZhanItem,           "f105", "f110.png", &Hud::menuTuanZhanCallback,
         WHILE(!G::mutiBattleMsgs.empty())},
    {12, &Hud::fengshangItem,          "f129", "f130.png", &Hud::menuFengshangCallback,
         WHILE(i32(G::kingLargess.amount) > 0), kGlow},
    {13, &Hud::offlineRewardItem,      "96",   "f123.png", &Hud::menuOfflineRewardCallback,
         WHILE(G::offlineReward.ident), kGlow},
    {14, &Hud::onlineRewardItem,       "96",   "f122.png", &Hud::menuOnlineRewardCallback,
         WHILE(G::onlineReward.ident), kOnlineGlowTag},
    {15, &Hud::onceRewardItem,         "f249", "f249.png", &Hud::menuOnceRewardCallback,
         WHILE(G::onceReward.ident && G::s_ActivityNewLoginDaysInfo.days.size() < 7), kOnceGlowTag},
    {16, &Hud::plunderWarItem,         "f133", "f134.png", &Hud::menuPlunderWarCallback, WHILE(plunderWarRuns())},
    {17, &Hud::loginRewardItem,        "f139", "f140.png", &Hud::menuLoginRewardCallback,
         WHILE(G::g_NewLoginActivityState), kGlow},
    {20, &Hud::allActivityItem,        "f176", "f142.png", &Hud::allActivityCallback,
         WHILE(G::activityIsOpen), kLightTag},
    {21, &Hud::superCampaignItem,      "f177", "f178.png", &Hud::superCampaginCallback},
    {22, &Hud::warFightItem,           "f184", "f185.png", &Hud::menuWarFight, WHILE(false), {}, {28, 5}, 0.9f},
    {25, &Hud::warFightRewardTYItem,   "f193", "f196.png", &Hud::menuWarFightReward,
         WHILE(offered(G::s_worldCityTYReward)), kGlow, {27, 5}, 0.9f, 1},
    {27, &Hud::warFightRewardSLItem,   "f193", "f195.png", &Hud::menuWarFightReward,
         WHILE(offered(G::s_worldCitySLReward)), kGlow, {27, 5}, 0.9f, 2},
    {26, &Hud::warFightRewardLHItem,   "f193", "f194.png", &Hud::menuWarFightReward,
         WHILE(offered(G::s_worldCityLHReward)), kGlow, {27, 5}, 0.9f, 0},
    {23, &Hud::travelItem,             "f179", "f180.png", &Hud::loadTravelRes},
    {24, &Hud::riderItem,              "f181", "f182.png", &Hud::loadRiderRes, WHILE(G::s_RiderState)},
    {28, &Hud::ancientCityItem,        "f199", "f199.png", &Hud::loadAncientCityRes},
    {29, &Hud::superFirstPayItem,      "f143", "f144.png", &Hud::menuSupperFirstPayRewardCallback},
    {31, &Hud::findSysItem,            "f202", "f202.png", &Hud::menuFindSysCallback},
    {33, &Hud::investmentItem,         "f141", "f141.png", &Hud::loadInvestmentRes, WHILE(G::s_investmentState)},
    {42, &Hud::tavernItem,             "f210", "f210.png", &Hud::loadTavernRes, WHILE(level() > 10)},
    {49, &Hud::cropsBattleGiftItem,    "f223", "f223.png", &Hud::loadCropsBattleGiftRes},
    {50, &Hud::skillBookItem,          "f149", nullptr,    &Hud::enterSkillBookCampaign,
         WHILE(runsAs(G::skillBookCamActivity, Protocol::ActivityKind::kSkillBookCampaign))},
    {54, &Hud::ancientBattleItem,      "f226", "f226.png", &Hud::loadAncientBattleRes},
    {58, &Hud::playerBackItem,         "f232", "f232.png", &Hud::loadPlayerBackRes,
         WHILE(level() >= 130 && endsLater(G::s_backActivityEventInfo.endTime))},
    {37, &Hud::signInItem,             "f208", "f208.png", &Hud::signInCallback, WHILE(G::g_signInActivityState)},
    {38, &Hud::sevenLoginItem,         "f207", "f207.png", &Hud::sevenLoginCallback, WHILE(false)},
    {40, &Hud::vipGiftItem,            "f212", "f212.png", &Hud::vipLvlGiftCallback,
         WHILE(G::charInfo.vipLevel > G::charInfo.levelGiftValue)},
    {41, &Hud::vipGiftShowItem,        "f211", "f211.png", &Hud::vipLvlGiftShowCallback, WHILE(G::s_isShowVipUPLvl)},
    {43, &Hud::arenaItem,              "f213", "f213.png", &Hud::loadArenaRes, WHILE(arenaOpen() && level() >= 50)},
    {32, &Hud::competitionItem,        "f216", nullptr,    &Hud::loadCompetitionRes,
         WHILE(CompetitionStanding::isOpen() && level() >= 10)},
    {45, &Hud::multiBattleItem,        "f215", "f215.png", &Hud::loadMultiBattleRes,
         WHILE(teamBattleOpen() && level() >= 130)},
    {46, &Hud::multiBattleRewardItem,  "96",   "f219.png", &Hud::menuMultiBattleRewardCallback,
         WHILE(G::s_crossServerCorpsBattleReward.kind == 0), kGlow},
    {47, &Hud::crossPlunderItem,       {"f222_3.png", "f222_4.png"}, "f222.png", &Hud::loadCrossPlunderRes,
         WHILE(G::s_crossServerPlunderWarState.state == 1 && level() >= 80)},
    {48, &Hud::crossPlunderRewardItem, "f172", "f222.png", &Hud::menuCrossPlunderBattleRewardCallback,
         WHILE(G::s_crossServerPlunderWarSendWeekReward.value), kGlow},
    {53, &Hud::redEnvelopeItem,        "f227", "f227.png", &Hud::menuRedEnvelope,
         WHILE(G::s_activityRedEnvelopeInfo.getLeftTime())},
    {55, &Hud::globalRewardItem,       "f228", "f228.png", &Hud::menuGolbaleRewardCallback,
         WHILE(endsLater(G::s_globalCompensationInfo.value))},
    {56, &Hud::monthCardItem,          "f229", "f229.png", &Hud::menuMonthCardCallback,
         WHILE(G::g_activityMonthCard.getLeftTime() > 0)},
    {57, &Hud::onlineRewardExtItem,    "96",   "f122.png", &Hud::menuOnlineRewardExtCallback,
         WHILE(G::s_bOnlineRewardStatus), kOnlineGlowTag},
    {1,  &Hud::dailyActivityItem,      "f230", "f230.png", &Hud::menuHaveDailyActivityIcon},
    {61, &Hud::handBookItem,           "f236", "f236.png", &Hud::enterHandBookDialog},
    {62, &Hud::questionnaireItem,      "f237", "f237.png", &Hud::gotoQuestionnare, WHILE(G::s_isQuestionnareOpen)},
    {63, &Hud::drawSevenItem,          "f238", "f238.png", &Hud::menuDrawSevenRewardCallback,
         WHILE(endsLater(G::s_drawSevenTaskInfo.endTime)), kDrawSevenGlowTag, {30, 8}},
    {64, &Hud::gameSimpleItem,         "f239", "f239.png", &Hud::menuGameSimpleCallback, WHILE(level() >= 100)},
    {66, &Hud::passportItem,           "f242", "f242.png", &Hud::menuPassportCallback,
         WHILE(runsAs(G::s_activityPassport, 68))},
    {68, &Hud::activityTotalItem,      "f245", nullptr,    &Hud::menuActivityTotalCallback},
    {70, &Hud::nineYearItem,           "f239", nullptr,    &Hud::menuNineYearCallback,
         WHILE(runs(G::s_activityNineYear))},
    {72, &Hud::eightMatrixItem,        "f250", "f250.png", &Hud::menuEightMatrixCallback,
         WHILE(runs(G::s_activityEightMatrix))},
};
// clang-format on

Sprite* addGlow(Node* item, int tag = Node::kNoTag) {
  // The glow hangs on the item, so it hides with it, and the tag is how later code finds or
  // removes it.
  Sprite* glow = playForever(item, {"ts_%02d.png", 13, 0.9f}, item->contentSize().centre() + Vec{2, 0});
  glow->setTag(tag);
  return glow;
}

// Makes the button, stores it in the member that the row names, and puts it in the menu. The tap
// handler copies the slot and the function out of the row, because the rows of the campaign and
// the dial are locals or temporaries that are gone before the first tap.
void addIcon(Hud& hud, const Icon& icon, int z = 0) {
  // An icon that has slid under his finger opens nothing yet.
  const auto tap = [&hud, slot = icon.slot, open = icon.tap](Object* sender) {
    if (!hud.iconPlaces.rests(slot + 1)) (hud.*open)(sender);
  };
  // It has no position of its own yet; layOutIcons gives it one once it is visible and has a slot.
  SpriteItem* item = hud.*icon.member = cornerButton(icon.looks, {}, {&hud, tap});
  if (icon.caption) picture(item, icon.caption, icon.captionAt)->setScale(icon.captionScale);
  if (icon.glowTag) addGlow(item, *icon.glowTag);
  // Without a rule the result is false, so the icon waits for other code to show it.
  item->setVisible(icon.rule && icon.rule());
  if (icon.slot != kNoSlot) hud.iconSlots[icon.slot] = item;
  hud.iconMenu->addChild(item, z, icon.tag);
}

// Needs every icon of the table to exist, since it hangs labels and glows on them without testing
// for null.
void addExtras(Hud& hud) {
  auto warClock = [](Node* icon) { return digits(icon, "", kYellowDigits, 0.2f, {icon->width() / 2, -7}); };
  auto rewardClock = [](Node* icon) { return digits(icon, "00:00:00", kMoneyDigits, 0.3f, {icon->width() / 2, -10}); };
  hud.cityBattleLabel = warClock(hud.cityBattleItem);
  hud.crossPlunderLabel = warClock(hud.crossPlunderItem);
  hud.warFightLabel = warClock(hud.warFightItem);
  hud.warFightLabel->setVisible(false);
  hud.onlineRewardTimeLabel = rewardClock(hud.onlineRewardItem);
  hud.onlineRewardExtTimeLabel = rewardClock(hud.onlineRewardExtItem);

  picture(hud.skillBookItem, "f146.png", {hud.skillBookItem->width() / 2, 7});
  // Left empty here; followActivityCentre finds the label by this tag and writes the title at each
  // poll.
  label(hud.activityTotalItem, "", kCaptionAt, 14, kWhite, kCentre, 1)->setTag(kTitleTag);
  // An empty sprite that dressCompetitionIcon fills, so it must be added before that call.
  hud.competitionItem->add(make<Sprite>(), kCaptionAt, 0, kCompetitionCaptionTag);
  // Marks the icon as dressed on a guess, so that followCompetition dresses it once more when the
  // contest is open.
  hud.competitionItem->setTag(kCompetitionUnknownTag);
  dressCompetitionIcon(hud);

  // These two glows carry no tag, so the HUD keeps pointers to them.
  hud.checkInGlow = addGlow(hud.checkInItem);
  hud.competitionGlow = addGlow(hud.competitionItem);
  // Hidden until showLights finds a finished task.
  hud.drawSevenItem->childByTag(kDrawSevenGlowTag)->setVisible(false);
}

}  // namespace

void hud::buildIcons(Hud& hud) {
  // The menu comes first because addIcon adds each item to it.
  hud.iconMenu = hud.add(make<MyMenuNotPass>(), {}, 4, 24);
  for (const Icon& icon : kIcons) addIcon(hud, icon);
  addExtras(hud);
  // Where they would appear if another feature showed them; the layout moves all but the first.
  hud.ltItem->setPosition({515, 464});
  hud.zaguanItem->setPosition({454, 464});
  hud.handBookItem->setPosition({200, 200});
  // If the activity answer came before the HUD was built, its limit is read now; otherwise
  // followSuperFirstPay reads it once the offer is there.
  if (Answers::isRaised(Protocol::Packet_TEMP_ActivityInfo::kId)) readSuperFirstPayLimit(hud);
}

void hud::applyIconRules(Hud& hud) {
  for (const Icon& icon : kIcons) {
    // Icons without a rule are left as they are, so what the poll's own steps decided about them
    // is not undone. The dial and the campaign are not in the table, so their members may still be
    // null here.
    if (icon.rule) (hud.*icon.member)->setVisible(icon.rule());
  }
}

void hud::dressCompetitionIcon(Hud& hud) {
  // Read at the time of the call: the icon does not change by itself when isLocal does.
  const bool local = CompetitionStanding::isLocal;
  hud.competitionItem->setNormalImage(spriteOf(local ? "f216_1.png" : "f216_3.png"));
  hud.competitionItem->setSelectedImage(spriteOf(local ? "f216_2.png" : "f216_4.png"));
  hud.competitionItem->child<Sprite>(kCompetitionCaptionTag)->setFrameNamed(local ? "f216.png" : "f218_1.png");
}

// Builds the row at run time because the look depends on the stage: 73 and 75 share a picture but
// not a caption, and a stage that is not listed, such as 70, keeps f145 with f146.png. The icon
// starts hidden, and followActivityCampaign shows it straight after.
void hud::makeActivityCampaignIcon(Hud& hud, int stage) {
  static constexpr struct {
    int stage;
    const char *looks, *caption;
  } kOwnLooks[] = {{65, "f149", "f146.png"}, {67, "f155", "f146.png"}, {71, "f156", "f146.png"},
                   {73, "f163", "f165.png"}, {75, "f163", "f166.png"}, {88, "f203", "f203.png"}};
  Icon icon{kActivityCampaignSlot, &Hud::camActivityItem, "f145", "f146.png", &Hud::menuCamActivityCallback};
  icon.captionAt = {28, 9};
  for (const auto& own : kOwnLooks) {
    if (own.stage != stage) continue;
    icon.looks = own.looks;
    icon.caption = own.caption;
  }
  addIcon(hud, icon, 1);
}

void hud::readSuperFirstPayLimit(Hud& hud) {
  // Without the field the limit becomes -1, the same mark as not read yet.
  hud.superFirstPayLevelLimit = jsonInt(parseJson(G::s_supperFirstPayInfo.content), "lvllimit", -1);
}

// The suffix picks one of three pictures: none for the caption, _1 for the normal look and _2 for
// the pressed one. An imageId of abc with _1 gives UI/a/abc_1.png.
std::string hud::nineYearPicture(const char* suffix) { return "UI/a/" + G::nineYearInfo.imageId + suffix + ".png"; }

// Each call takes one step: the first makes the icon, still hidden, the next shows it, and only a
// call that finds it visible sets its light. Types other than 7 and 26 get no icon.
void CCGamePublicWidget::setSpinWinBtnState() {
  if (spinWinItem && spinWinItem->visible()) {
    spinWinItem->childByTag(kLightTag)->setVisible(i32(G::spinRotaryDrawLoad.boxesLeft) > 0 || G::isHaveRewardSpinBox);
  } else if (spinWinItem) {
    spinWinItem->setVisible(true);
  } else if (const int type = G::g_activitySpinWin.type; type == 7 || type == 26) {
    const Looks looks = type == 7 ? "f201_1.png" : "f161";
    const char* caption = type == 7 ? "f201.png" : "f162.png";
    // The empty braces leave the rule null, and kLightTag gives the row the glow that the first
    // branch looks up.
    addIcon(*this, {kDialSlot, &Hud::spinWinItem, looks, caption, &Hud::spinWinCallback, {}, kLightTag}, 1);
  }
}

void CCGamePublicWidget::showCircling(MenuItem* item) {
  // Calling this at each poll is fine: an item that already has the light does not get a second
  // one, and a null item is passed over.
  if (item && !item->childByTag(circlingLightTag)) addGlow(item, circlingLightTag);
}

void CCGamePublicWidget::updateFindSysNoice() { findSysItem->setVisible(G::getInComeFindNeedShow()); }

void CCGamePublicWidget::changeActivityNine() {
  // Without its pictures the icon keeps the usual ones.
  Sprite* normal = Sprite::fromFile(nineYearPicture("_1"));
  // The file may not be there, and then nothing of the icon is touched.
  if (!normal) return;
  nineYearItem->setNormalImage(normal);
  nineYearItem->setSelectedImage(Sprite::fromFile(nineYearPicture("_2")));
  nineYearItem->setTag(Protocol::ActivityKind::kAnniversary);
  // Takes away the caption of an earlier call, so that a second call does not stack two of them.
  nineYearItem->removeChildByTag(kNineYearCaptionTag);
  nineYearItem->add(spriteOf(nineYearPicture("")), kCaptionAt, 1, kNineYearCaptionTag);
}

// Decides whether the activity centre has anything to offer. One open activity in the registry is
// enough; otherwise the separate flags and clocks are asked, two of them with a minimum level of
// 40 or 100.
bool CCGamePublicWidget::checkNewActivityStatus() {
  for (const auto& [id, activity] : ActivityData::getInstance()->registry) {
    // The registry may hold null entries, which count as closed.
    if (activity && activity->getActivityIsOpen()) return true;
  }
  return G::g_newSevenSpinWinState || G::g_everyDayRechargeState || G::g_activityContunityPayNew.getLeftTime() > 0 ||
         G::s_silverInvestmentState || G::s_newEveryStepState || G::s_everyStepState || G::g_newSevenSpinWinState1 ||
         (runs(G::s_activityDiscountShop) && level() >= 40) || (runs(G::s_activityBorrowArrows) && level() >= 100) ||
         (G::g_sevenSpinWinState && G::g_activitySevenSpinWin.getLeftTime() > 0) || runsAs(G::s_activityJINNANG, 60);
}

// The place follows from k alone. The first four run leftwards along the top, from x 576 to 393 at
// y 459. After that come rows of nine: k = 4 stands at 637, 398, k = 12 at 149, 398, and k = 13
// starts the next row at 637, 337.
Vec CCGamePublicWidget::getRandPos(int k) {
  constexpr int kTopRow = 4, kRow = 9, kStep = 61;
  if (k < kTopRow) return {576 - kStep * k, 459};
  return {637 - kStep * ((k - kTopRow) % kRow), 398 - kStep * ((k - kTopRow) / kRow)};
}

void CCGamePublicWidget::RefreshIcons() {
  // Slots, not positions in the table, so a row that gets another slot needs this list changed
  // too.
  static constexpr int kForBeginnersToo[] = {2, 8, 12, 13, 14, 15, 29, 42, 62, 63, 66, 72};
  // These three icons have no rule in the table, so their level limits stand here.
  checkInItem->setVisible(level() >= 40);
  cropsBattleGiftItem->setVisible(level() >= 40);
  dailyActivityItem->setVisible(level() >= 60);
  // Below level 20 the loop only hides. A slot in the list keeps the visibility that its rule or
  // the poll gave it, and slots without an icon are skipped.
  if (level() >= 20) return;
  for (int slot = 0; slot < kIconSlots; ++slot) {
    const bool stays = std::count(std::begin(kForBeginnersToo), std::end(kForBeginnersToo), slot);
    if (iconSlots[slot] && !stays) iconSlots[slot]->setVisible(false);
  }
}

}  // namespace city
