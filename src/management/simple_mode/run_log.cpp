#include "engine/director.h"
#include "engine/notifications.h"
#include "management/background/chore_steps.h"
#include "management/simple_mode/card_sources.h"
#include "management/simple_mode/run_gains.h"
#include "management/simple_mode/simple_window.h"
#include "net/my_thread.h"
#include "protocol/area.h"
#include "protocol/bag.h"
#include "protocol/battle.h"
#include "protocol/country.h"
#include "protocol/hunting.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/country.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/towers.h"
#include "protocol/smelting.h"
#include "protocol/trials_tower.h"
#include "protocol/workshop.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

using namespace Protocol;

namespace management {
namespace {

using G = GlobelValue;

constexpr int kOrder[] = {kLevy,  kHarvest, kSalary,   kHunt,       kJars,    kDevelopment, kPatrol, kWorkshop,
                          kDraws, kTower,   kSmelting, kHardStages, kPirates, kElite,       kTavern, kCityBattle};
constexpr int kEnd = -1, kJarSlots = 16, kWorkshopGoods = 3, kFreeSilverDraws = 6;
enum DrawMode { kSilverDraw = 1, kGoldDraw };
enum LogId { kEventLine = 111, kSalaryLine, kOfficeSalaryLine, kGoodsSold, kItemSold, kIronSold, kGoldSold };
// clang-format off
enum AnswerId : u32 {
  kLevied = Packet_S2C_Collection::kId, kEventChosen = Packet_S2C_EventSelect::kId, kHarvested = Packet_S2C_FramHarvest::kId, kSalaryDrawn = Packet_S2C_DrawSalary::kId, kOfficeSalaryDrawn = Packet_S2C_GetSalary::kId,
  kHunted = Packet_S2C_HuntingFinish::kId, kJarsShown = Packet_S2C_PlayJarInfo::kId, kJarHit = Packet_S2C_PlayJarHit::kId, kDeveloped = Packet_S2C_InvestRes::kId, kPatrolled = Packet_S2C_PatrolReward::kId, kProduced = Packet_S2C_WorkShopProduceRes::kId, kProductSold = Packet_S2C_WorkShopSaleRes::kId,
  kDrawn = Packet_S2C_AppointItem_Result::kId, kDrawSold = Packet_S2C_SaleEquipmentFromWareHouse_Result::kId, kClimbed = Packet_S2C_AutoRushTowerExchange::kId, kSmelted = Packet_S2C_DoSmelt::kId, kSmeltSold = Packet_S2C_SellSmelt::kId, kFought = Packet_S2C_BattleDropedInfo::kId,
};
// clang-format on
// Told whenever they come. The run waits for the others.
constexpr u32 kAwaited[] = {kEventChosen, kSalaryDrawn, kOfficeSalaryDrawn, kDeveloped, kProductSold,
                            kSmeltSold,   kFought};
constexpr float kViewSide = 400, kLineHeight = 25;
constexpr const char* kSilverFull = "gamesimple.run.silverFull";

int huntPrice() {
  switch (option(kHunt, 0)) {
    case 1: return player::vip() > 1 || player::cityLevel() > 109 ? 0 : G::s_getDiscountedValue(2, 10);
    case 2: return G::s_getDiscountedValue(2, 30);
    case 3: return G::s_getDiscountedValue(3, 60);
    default: return 0;
  }
}

bool drawsWithSilver() { return option(kDraws, 0) == 1 && G::appointInfo.silverDrawsUsed < kFreeSilverDraws; }
bool wantsSalary() { return option(kSalary, 0) == 1 && steps::salaryDue(); }
bool wantsOfficeSalary() { return option(kSalary, 1) == 1 && steps::officeSalaryDue(); }

// The simple mode at work: it performs the chores in turn and writes a line for each step.
class GameSimpleLogLayer : public ModalLayer {
 public:
  GameSimpleLogLayer(int scope, GameSimpleLayer* window) : window_(window), scope_(scope) {
    if (isOn(kHardStages)) CCGameSimpleData::SharedInstance()->StartInitSkillCard();
    withFiles(this, {{"UI/a/a913.png"}}, &GameSimpleLogLayer::ResCheck);
  }

  void ResCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  bool onTouchBegan(const Touch& touch) override {
    if (background && !background->containsWorldPoint(touch.location)) StopAndClose();
    return true;
  }

  void waitCmd(float) {
    for (u32 id : kAwaited) {
      if (!Answers::isRaised(id)) continue;
      Answers::clear(id);
      onAnswer(id);
    }
  }

  void AutoSkillCardDiffFB(float) {
    if (battles_.empty() || player::orders() <= 0) {
      unschedule(&GameSimpleLogLayer::AutoSkillCardDiffFB);
      return goOn(kHardStages);
    }
    Packet_C2S_RequestBattleHard_PVE::of(battles_.front().campaign, battles_.front().stage, 1).send();
    battles_.pop_front();
  }

 private:
  void initUI() {
    addFrame({.back = "UI/a/a913.png", .close = nullptr});
    label(background, "gamesimple.run.title", {background->width() / 2, background->height() - 5}, 18, kPaleYellow,
          {0.5f, 1});
    view_ = add(make<CCScrollViewFix>(Size{kViewSide, kViewSide}), {200, 25}, 1);
    view_->setDirection(ScrollView::kVertical);
    lines_ = view_->container()->add(make<Node>(), {});
    for (u32 id : kAwaited) Answers::clear(id);
    G::battleDropedInfo.clear();
    notifications::observe(std::to_string(kProductSold), {this, &GameSimpleLogLayer::noteSaleResult});
    if (scope_ == kEverything || scope_ == kDailyChores) StartAutoAction(kLevy);
    schedule(&GameSimpleLogLayer::waitCmd);
  }

  // The handler keeps nothing of this answer.
  void noteSaleResult(Object* answer) {
    goodsSold_ = Protocol::read<Packet_S2C_WorkShopSaleRes>(dynamic_cast<Dedude::Buffer&>(*answer)).result == 0;
  }

  void StopAndClose() {
    if (window_) window_->RefreshTimes();
    removeFromParent();
  }

  int GetNextActionIdent(int chore) const {
    const int* at = std::find(std::begin(kOrder), std::end(kOrder), chore);
    if (std::end(kOrder) - at < 2 || (scope_ != kEverything && (chore == kElite || chore == kTavern))) return kEnd;
    return at[1];
  }

  // An answer to something else, tapped before the run or left by an earlier one, moves nothing on.
  void goOn(int after) {
    if (after == chore_) StartAutoAction(GetNextActionIdent(after));
  }
  // False without a link: nothing would ever carry the run on.
  bool order(const Packet& request, AnswerIds answers) {
    if (!MyThread::isSocketOk) return false;
    askThen(this, request, answers, [this, id = *answers.begin()] { onAnswer(id); });
    return true;
  }

  void StartAutoAction(int chore) {
    chore_ = chore;
    if (chore == kEnd) return AddLogs1("gamesimple.run.stop");
    isOn(chore) ? RunAc(chore) : goOn(chore);
  }

  bool need(bool met, int id, const char* lack) {
    if (!met) logFailure(id, lack);
    return met;
  }

  bool AssetCanRun(int chore) {
    if (steps::today(chore).left <= 0) return false;
    switch (chore) {
      case kLevy: return need(steps::levyFits(), chore, kSilverFull);
      case kHarvest: return need(steps::harvestFits(), chore, "gamesimple.run.foodFull");
      case kSalary:
        return (wantsSalary() && CCDataTools::getPrestigeInfo(player::prestige()) &&
                need(steps::salaryFits(), kSalaryLine, kSilverFull)) ||
               wantsOfficeSalary();
      case kHunt:
        return need(option(kHunt, 0) > 0, chore, "") &&
               need(player::gold() >= huntPrice(), chore, "gamesimple.run.goldlack");
      case kDevelopment: return paysDevelopment();
      case kDraws: return drawsWithSilver() || (option(kDraws, 1) == 1 && G::appointInfo.goldDrawsUsed < 1);
      case kTower: return window_ && window_->dailyChores() && player::towerPoints() >= kPointsPerTowerRun;
      case kHardStages: return need(player::orders() > 0, chore, "gamesimple.run.militoryOrderlack");
      default: return true;
    }
  }

  bool paysDevelopment() {
    const int strength = option(kDevelopment, 1);
    if (strength == 0)
      return need(player::silver() >= CCDataTools::CalCityDevelopMoney(0), kDevelopment, "gamesimple.run.silverlack");
    return need(player::gold() >= CCDataTools::CalCityDevelopMoney(strength), kDevelopment, "gamesimple.run.goldlack");
  }

  void RunAc(int chore) {
    if (!AssetCanRun(chore) || !start(chore)) goOn(chore);
  }

  // False if there is nothing to wait for.
  bool start(int chore) {
    switch (chore) {
      case kLevy: return player::left(Slot::Levy) == 0 && order(Packet_C2S_Collection(), {kLevied});
      case kHarvest: return order(Packet_C2S_FramHarvest(), {kHarvested});
      // The second says how many are left free.
      case kPatrol: return order(Packet_C2S_PatorlOK(), {kPatrolled, Packet_S2C_PatrolInfo::kId});
      case kWorkshop: return order(Packet_C2S_WorkShopProduce::of(0, steps::workshopOption()), {kProduced});
      case kSalary:
        if (wantsSalary() && steps::salaryFits()) Packet_C2S_DrawSalary().send();
        if (wantsOfficeSalary() && steps::officeHasSalary()) Packet_C2S_GetSalary().send();
        return false;
      case kHunt:
        if (!order(Packet_C2S_HuntingStart::of(option(kHunt, 0)), {kHunted})) return false;
        countDown(G::huntingCountInfo.huntsLeft);
        return true;
      case kJars: return order(Packet_C2S_PlayJarInfo(), {kJarsShown});
      case kSmelting: return order(Packet_C2S_DoSmelt(), {kSmelted});
      case kDevelopment: steps::develop(kWorking); return true;
      case kDraws: return sendDraw();
      case kTower: {
        auto& fields = *window_->dailyChores();
        return order(Packet_C2S_AutoRushTowerExchange::of(fields.getTowerFloor(), fields.getTowerNum()), {kClimbed});
      }
      case kHardStages: queueBattles(); return true;
      default: return false;
    }
  }

  // Only the server's count ends the draws: if one was not counted, going on would spend without end.
  bool sendDraw() {
    const i64 counted = i64{G::appointInfo.silverDrawsUsed} + G::appointInfo.goldDrawsUsed;
    if (std::exchange(drawsCounted_, counted) == counted) return false;
    return order(Packet_C2S_AppointItem::of(drawsWithSilver() ? kSilverDraw : kGoldDraw, 0), {kDrawn});
  }

  void hitJar() {
    const int jar = G::jarInfo.freeHits > 0 ? RandJarPos() : -1;
    if (jar < 0 || !order(Packet_C2S_PlayJarHit::of(jar, option(kJars, 0)), {kJarHit})) goOn(kJars);
  }

  static int RandJarPos() {
    const auto& jars = G::jarInfo;
    const int type = option(kJars, 0);
    const u32 broken = type == 0 ? jars.normalBroken : type == 1 ? jars.highBroken : jars.superBroken;
    std::vector<int> whole;
    for (int slot = 0; slot < kJarSlots; ++slot) {
      if (!(broken >> slot & 1)) whole.push_back(slot);
    }
    return whole.empty() ? -1 : whole[lrand48() % whole.size()];
  }

  void queueBattles() {
    auto* sources = CCGameSimpleData::SharedInstance();
    sources->InitSkillCardResourceAll();
    for (XmlRecord card : CCGameSimpleData::cards()) {
      if (card.ident() == CCGameSimpleData::kCardWithoutStages || !option(kHardStages, card.ident())) continue;
      for (const auto& stage : sources->getSkillCardResoureces(card.ident())) battles_.push_back(stage);
    }
    schedule(&GameSimpleLogLayer::AutoSkillCardDiffFB, 1);
  }

  void onAnswer(u32 id) {
    switch (id) {
      case kLevied: logSuccess(kLevy, gains::ofLevy()); return SolveLevyEvent();
      case kEventChosen:
        if (!need(steps::settleLevyEvent(), kEventLine, "")) return goOn(kLevy);
        logSuccess(kEventLine, gains::ofLevyEvent());
        return SolveLevyEvent();
      case kHarvested:
        return need(G::harvest.result == 0, kHarvest, "") ? repeat(kHarvest, gains::ofHarvest()) : goOn(kHarvest);
      case kSalaryDrawn:
        if (need(G::drawSalaryRet == 0, kSalaryLine, "")) logSuccess(kSalaryLine, gains::ofSalary());
        return;
      case kOfficeSalaryDrawn:
        if (need(G::getSalaryRet == 0, kOfficeSalaryLine, "")) logSuccess(kOfficeSalaryLine, gains::ofOfficeSalary());
        return steps::settleOfficeSalary();
      case kHunted: return repeat(kHunt, gains::ofHunt());
      case kJarsShown: return hitJar();
      case kJarHit: return repeat(kJars, gains::ofJar());
      case kDeveloped: logSuccess(kDevelopment, gains::ofDevelopment()); return goOn(kDevelopment);
      case kPatrolled: return repeat(kPatrol, gains::ofPatrol());
      case kProduced: return onProduced();
      case kProductSold:
        if (need(goodsSold_, kGoodsSold, "")) logSuccess(kGoodsSold, gains::silver(goodsPrice_));
        return;
      case kDrawn: return onDrawn();
      case kDrawSold:
        if (need(G::saleEqRes, kItemSold, "")) logSuccess(kItemSold, gains::ofSale(itemPrice_));
        return RunAc(kDraws);
      case kClimbed: logSuccess(kTower, gains::ofTower()); return goOn(kTower);
      case kSmelted: return onSmelted();
      case kSmeltSold:
        return logSuccess(G::s_sellSmelt.what ? kGoldSold : kIronSold, gains::silver(G::s_sellSmelt.gained));
      case kFought:
        if (const gains::Texts cards = gains::ofBattles(); !cards.empty()) logSuccess(kHardStages, cards);
    }
  }

  void repeat(int chore, const gains::Texts& gained) {
    logSuccess(chore, gained);
    RunAc(chore);
  }

  void SolveLevyEvent() {
    if (chore_ == kLevy) steps::levyEventWaits() ? steps::chooseInLevyEvent(kWorking) : RunAc(kLevy);
  }

  void onProduced() {
    logSuccess(kWorkshop, gains::ofWorkshop());
    if (const auto& goods = G::workShopInfo.items; option(kWorkshop, 0) == 1 && !goods.empty()) {
      goodsPrice_ = cappedProduct(goods.front().stock, goods.front().lastValue);
      if (need(steps::silverFits(double(goodsPrice_)), kGoodsSold, kSilverFull))
        Packet_C2S_WorkShopSale::of(kWorkshopGoods).send();
    }
    RunAc(kWorkshop);
  }

  void onDrawn() {
    const auto& drawn = G::appointItemsInfo.items;
    if (!need(!drawn.empty(), kDraws, "")) return goOn(kDraws);
    logSuccess(kDraws, gains::ofDraw());
    const Reward reward = steps::drawnReward(drawn.front());
    const XmlRecord item = reward.type == kItemReward ? CCDataTools::getItemInfo(int(reward.id)) : nullptr;
    const int threshold = option(kDraws, 2, kSaved);
    itemPrice_ = ItemTools::getItemSellPrice(item.ident());
    const bool needsRoom = itemPrice_.currency == cost_type::kSilver;
    const bool sells = item && threshold >= 1 && item.integer("qualityType") - 1 <= threshold &&
                       need(!needsRoom || steps::silverFits(itemPrice_.amount + 1.0), kItemSold, kSilverFull);
    const auto sale = Packet_C2S_SaleEquipmentFromWareHouse::of(drawn.front().id, 1);
    if (!sells || !order(sale, {kDrawSold})) RunAc(kDraws);
  }

  void onSmelted() {
    if (!need(G::s_doSmelt.result != 0, kSmelting, "rider.label.goldNotEnough")) return goOn(kSmelting);
    const gains::Texts gained = gains::ofSmelting();
    steps::settleSmelting();
    repeat(kSmelting, gained);
    const auto& furnace = G::s_loadSmeltInfo;
    if (furnace.runsLeft > 0 || option(kSmelting, 0) != 1) return;
    for (size_t product = 0; product < std::min<size_t>(furnace.amounts.size(), 2); ++product) {
      if (furnace.amounts[product] > 0) Packet_C2S_SellSmelt::of(product).send();
    }
  }

  void newLine() {
    height_ += kLineHeight;
    const float high = std::max(height_, kViewSide);
    lines_->setY(high);
    view_->setContentSize({kViewSide, high});
    view_->setContentOffset({});
  }

  void write(const Text& text, float x, float size, Colour ink = kWhite) {
    label(lines_, text, {x, -height_}, size, ink, {0, 0});
  }

  void AddLogs1(const Text& text) {
    newLine();
    write(text, 0, 18);
  }

  void logFailure(int id, const char* reason) {
    newLine();
    write(numberedText("gamesimple.run.ac", id) + gameText("gamesimple.run.fail"), 0, 16, {204, 255, 153});
    if (*reason) write(reason, 110, 16);
  }

  void logSuccess(int id, const gains::Texts& gained) {
    newLine();
    write(numberedText("gamesimple.run.ac", id) + (id == kEventLine ? "" : gameText("gamesimple.run.suc")), 0, 16,
          {31, 237, 74});
    write("gamesimple.run.get", 140, 16);
    for (size_t i = 0; i < gained.size(); ++i) {
      const int column = (i + 1) % 3;
      if (column == 0) newLine();
      write(gained[i], 110 + 90 * column, 14, {102, 255, 0});
    }
  }

  Weak<GameSimpleLayer> window_;
  int scope_;
  int chore_ = kEnd;  // the one that is under way
  CCScrollViewFix* view_ = nullptr;
  Node* lines_ = nullptr;
  float height_ = 0;
  i64 goodsPrice_ = 0, drawsCounted_ = -1;
  ItemTools::Price itemPrice_{};
  bool goodsSold_ = false;
  std::deque<SkillCardResourceData> battles_;
};

}  // namespace

void openRunLog(int scope, GameSimpleLayer* window) {
  director().runningScene()->addChild(make<GameSimpleLogLayer>(scope, window), kAssistantZ);
}

}  // namespace management
