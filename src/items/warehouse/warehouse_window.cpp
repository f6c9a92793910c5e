#include "items/warehouse/warehouse_window.h"

#include "items/warehouse/stock_list.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/entries/entries.h"
#include "ui/entries/shortcuts.h"
#include "ui/items/resource_popup.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace items {
namespace {

constexpr i64 kTokensForAGeneral = 50;
constexpr int kTokenExchangeLevel = 230, kSoulLevel = 120, kNavyLevel = 180, kNavyFunction = 93, kIronStage = 18;
constexpr int kOverWarehouseZ = 58;

// A tab, and the level of the city from which on the warehouse leads there.
struct GatedTab {
  int menuId, level;

  bool open() const {
    if (player::cityLevel() < level) return toast("fight.force.text21"), false;
    openTab(menuId);
    return true;
  }
};
constexpr GatedTab kGeneralsTab{13, 120}, kShipyardTab{40, 130}, kSmithyTab{5, 110};

// Where a resource is spent, by reward type.
const std::pair<std::vector<int>, GatedTab> kResourceTabs[] = {
    {{11}, {19, 75}},
    {{13}, {18, 75}},
    {{36}, {53, 120}},
    {{37}, {17, 120}},
    {{33}, {72, 0}},
    {{62}, {78, 0}},
    {{26, 27, 28, 39, 40, 41, 55, 56, 57, 60, 63, 67, 68, 69}, kGeneralsTab},
};
constexpr int kSouls[] = {12, 18, 19, 20, 21}, kTavernSpirits[] = {43, 44, 45, 46};
constexpr int kArenaPoints = 51, kCashGift = 58, kSeasonPassPoints = 74;

bool canExchange(const StockEntry& entry) {
  return entry.kind == StockKind::kToken && entry.count >= kTokensForAGeneral &&
         !CCDataTools::tokenExchanged(entry.ident);
}

const Door kDoor = door<CCResStorageDialog>("CCResStorageDialog");

}  // namespace

CCResStorageDialog::CCResStorageDialog() {
  shouldAutoPopUp = false;
  Sprite* plate = picture(this, "UI/a/a200.png", {12, 60}, kBottomLeft);
  label(plate, "shop.res.title", {plate->width() / 2, 365}, 16, kPaleYellow);
  label(this, "shop.res.tip", {180, 35}, 16, {255, 70, 70});
  panel_ = add(make<ResStorageItemInfoPanel>(), {632, 60});
  panel_->showWhile({this, [this] { return selected() != nullptr; }});
  Menu* buttons = addMenuTo(this, 1);
  useButton_ = button(buttons, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "shop.res.use", {560, 32}, 1, 18, kCream},
                      {this, &CCResStorageDialog::JumpToUse});
  button(buttons, {"c48", "etch.synthesis.text5", {430, 32}, 2, 18, kCream}, {this, &CCResStorageDialog::JumpToExUse})
      ->showWhile({this, [this] { return selected() && canExchange(*selected()); }});

  Answers::clear(Packet_S2C_CrossBattle_AddPellet::kId);
  watchAnswers<Packet_S2C_CrossBattle_AddPellet>(this, &CCResStorageDialog::waitResourceInfo, 0.1f);
  notifications::observe(events::kTokenExchanged, {this, [this] { loadRes(true, 0); }});
  schedule(&CCResStorageDialog::lookAgain);
  withFiles(this,
            {{"UI/a/a640.png", "UI/a/a656.png", "UI/a/a657.png", "UI/a/a658.png", "UI/a/a542_01.png",
              "Image/ResType/d1154_1.png"}},
            &CCResStorageDialog::loadRes);
}

void CCResStorageDialog::loadRes(bool ok, int) {
  if (ok) ask(this, Packet_C2S_Load_Resourece_Warehouse(), &CCResStorageDialog::waitRes);
}

void CCResStorageDialog::waitResourceInfo(float) {
  if (take<Packet_S2C_CrossBattle_AddPellet>(this)) loadRes(true, 0);
}

void CCResStorageDialog::lookAgain(float) {
  const auto& siblings = parent()->children();
  const bool covered = std::any_of(siblings.begin(), siblings.end(), [this](Node* each) {
    return each != this && each->z() >= z() && (dynamic_cast<ModalLayer*>(each) || dynamic_cast<DialogCore*>(each));
  });
  if (std::exchange(covered_, covered) && !covered) loadRes(true, 0);
}

void CCResStorageDialog::waitRes(float) {
  if (!take<Packet_S2C_LoadResourceWarehouse>(this)) return;
  GlobelValue::s_loadResourceWarehouse = sortStock(GlobelValue::s_loadResourceWarehouseMsg.warehouseText);
  updateList();
}

// The list is refilled, not made anew: a new one would take the touches from a window that lies over the warehouse.
void CCResStorageDialog::updateList() {
  const std::optional<Vec> stoodAt = lastPoint;
  const bool opens = !list_;
  if (opens) {
    list_ = add(make<ResStorageList>(), {12, 70}, 1);
    list_->whenSelected = {this, &CCResStorageDialog::showSelected};
    list_->whenDoubleTapped = {this, &CCResStorageDialog::onDoubleTap};
  }
  list_->fill(GlobelValue::s_loadResourceWarehouse);
  if (opens) {
    list_->select(GlobelValue::resStorageIndex);
    if (stoodAt) list_->setContentOffset(list_->restingOffset(*stoodAt));
  }
}

const StockEntry* CCResStorageDialog::selected() const { return list_ ? list_->selected() : nullptr; }

void CCResStorageDialog::showSelected() {
  const StockEntry& entry = *selected();
  panel_->updateLocalInfos(entry);
  captionOf(useButton_)->setText(gameText(entry.kind == StockKind::kToken ? "lk.appiont.mc" : "shop.res.use"));
  lastPoint = list_->contentOffset();
}

void CCResStorageDialog::onDoubleTap() {
  const StockEntry* entry = selected();
  if (!entry || entry->kind != StockKind::kToken) return JumpToUse();
  if (canExchange(*entry)) return JumpToExUse();
  toast(entry->count < kTokensForAGeneral ? "token.text4" : "token.text3");
}

void CCResStorageDialog::JumpToUse() {
  if (!selected()) return;
  const StockEntry entry = *selected();
  logDebug("ResStorageList::JumpToUse item.name=%s,item.isMaterial=%d,item.ident=%d,item.materialType=%d",
           entry.name.c_str(), entry.isMaterial, entry.ident, entry.materialType);
  if (entry.kind == StockKind::kSkillCard) {
    if (kGeneralsTab.open()) menuCloseCallback();
  } else if (entry.kind == StockKind::kSpecialGeneral) {
    const int generalId = CCDataTools::getGeneralSuperIdent(entry.ident).integer("generalId");
    openWindow("CCSpecialGeneralDevelop"_door,
               {.z = kOverWarehouseZ, .p = jsonOf({{"generalId", generalId}}), .opener = this});
  } else if (entry.kind == StockKind::kToken) {
    openWindow("CTokenSell", {.z = z(), .p = jsonOf({{"token", entry.ident}, {"count", Json::Int64(entry.count)}})});
  } else if (entry.isMaterial) {
    useMaterial(entry);
  } else if (entry.isAttStone) {
    if (kSmithyTab.open()) removeFromParent();
  } else {
    useResource(entry.ident);
  }
}

void CCResStorageDialog::useMaterial(const StockEntry& entry) {
  if (entry.materialType == StockKind::kGeneralMaterial) {
    kGeneralsTab.open();
  } else if (entry.materialType == StockKind::kMaterial) {
    kShipyardTab.open();
  } else if (entry.ident == StockKind::kDeityStone) {
    if (!GlobelValue::isPassInstance(kIronStage)) return toast("fight.force.text21");
    menuCloseCallback();
    openWindow("CCYunTieExchangeDialog"_door);
  } else if (entry.ident >= 82 && entry.ident <= 84) {
    if (player::cityLevel() < kNavyLevel) return toast(gameText("dailyMission.text", kNavyLevel), kToastGreen);
    MyFunctionOpen::sharedFunctionOpen()->OpenFunction(kNavyFunction);
    menuCloseCallback();
  }
}

void CCResStorageDialog::useResource(int rewardType) {
  for (const auto& [types, tab] : kResourceTabs) {
    if (holds(types, rewardType)) tab.open();
  }
  if (holds(kSouls, rewardType)) {
    if (player::cityLevel() < kSoulLevel) return toast("fight.force.text21");
    openWindow("CCNewGeneralSoulDialog"_door);
  } else if (holds(kTavernSpirits, rewardType)) {
    enter(Feature::Tavern, this);
  } else if (rewardType == kArenaPoints) {
    openWindow("CCAthleticsExchangeDialog"_door, {.z = kOverWarehouseZ});
  } else if (rewardType == kCashGift) {
    ask(this, Packet_C2S_UseCashGift(), &CCResStorageDialog::waitUseVipExp);
  } else if (rewardType == kSeasonPassPoints) {
    const auto& pass = GlobelValue::s_activityPassport;
    if (pass.type == ActivityKind::kSeasonPass && pass.endTime > now()) openWindow("PassportTZDialog"_door);
  }
}

void CCResStorageDialog::waitUseVipExp(float) {
  if (!take<Packet_S2C_UseCashGift>(this)) return;
  toast(gameText("shop.res.word1", GlobelValue::s_useCashGift.gold, GlobelValue::s_useCashGift.vipLevel));
  loadRes(true, 0);
}

void CCResStorageDialog::JumpToExUse() {
  if (!selected() || selected()->kind != StockKind::kToken) return;
  const int tokenId = selected()->ident;
  if (player::cityLevel() < kTokenExchangeLevel) return toast("token.text11", kToastGreen);
  if (!CCDataTools::tokenCampAllowed(tokenId)) return toast("token.text1", kToastGreen);
  const XmlRecord token = CCDataTools::getTokenInfo(tokenId);
  const XmlRecord general = CCDataTools::getGeneralInfo(token.integer("generalId"));
  if (!token || !general) return;

  constexpr Colour kInk{233, 231, 207}, kPurple{185, 0, 255};
  const std::vector<Run> runs{
      {gameText("token.text2", token.text("name")), kInk}, {general.text("name"), kPurple}, {std::string("?"), kInk}};
  Node* line = make<MultiColourLabel>(runs, 20);
  line->setAnchor(kLeft);
  line->setPosition({230, 270});
  const auto exchange = [tokenId](bool) { Packet_C2S_TokenExchangeGeneral_Req::of(tokenId).send(); };
  question(this, {.yes = exchange})->setLabels({line});
}

}  // namespace items
