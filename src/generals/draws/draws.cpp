/*
 * Works out what a draw costs and whether free draws, pellets or the purse cover it, and turns the
 * server's answer into results that can be announced and sold. The state behind this is shared and
 * changes between calls, so both draw windows ask anew at each step. A paid draw goes through
 * confirm, affordable and pay before its request is sent; ofLastAnswer then reads the items that
 * the answer has left in the shared state.
 */
#include "generals/draws/draws.h"

#include "protocol/character.h"
#include "protocol/warehouse.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/rules.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kLargerSilverLevel = 200, kExclusiveCap = 300, kFreeGoldDraws = 1, kFreeExclusiveDraws = 3;
constexpr size_t kPelletSlot = 8;

// A price stands either here or in a text.
struct Terms {
  int question;
  const char *confirmKey, *priceKey;
  // Counts only where priceKey is null.
  i64 price = 0;
};

// Found by kind minus 1, then by multiple: the multiple exclusive draw is [2][1] and costs 1800.
constexpr Terms kTerms[][2] = {
    {{74, "dialog.appoint.silvercost_confirm", "dialog.appoint.silvercost"},
     {75, "dialog.appoint.silver10cost_confirm", "dialog.appoint.silver10cost"}},
    {{76, "dialog.appoint.goldcost_confirm", "dialog.appoint.goldcost"},
     {77, "dialog.appoint.gold10cost_confirm", "dialog.appoint.gold10cost"}},
    {{110, "dialog.appoint.goldcost_confirm", nullptr, 200},
     {111, "dialog.appoint.final10cost_confirm", nullptr, 1800}},
};
// Replaces the multiple silver row from city level 200. Both carry question 75, so a tick given
// for one silences the other as well.
constexpr Terms kLargerSilver{75, "dialog.appoint.silver10cost_confirm_1", nullptr, 2'250'000};

const Terms& termsOf(Draw draw) {
  if (draw.kind == Draw::kSilver && draw.multiple && Draw::silverIsLarger()) return kLargerSilver;
  return kTerms[draw.kind - Draw::kSilver][draw.multiple];
}

// The text has to begin with the number.
i64 numberOf(const char* key) { return leadingDigits(gameText(key)); }

}  // namespace

i64 pellets() { return GlobelValue::s_AddPelletNum.pelletValues[kPelletSlot]; }

bool Draw::silverIsLarger() { return player::cityLevel() >= kLargerSilverLevel; }

// A count past the cap is held at 0: 305 draws give 0 and not -5.
i64 Draw::exclusiveLeft() { return std::max<i64>(kExclusiveCap - i64{GlobelValue::appointInfo.exclusiveDrawCount}, 0); }

int Draw::question() const { return termsOf(*this).question; }

i64 Draw::price() const {
  const Terms& terms = termsOf(*this);
  return terms.priceKey ? numberOf(terms.priceKey) : terms.price;
}

// The free silver draws are counted in a text, the others in the constants above. Single and
// multiple draws of a kind share what is left.
i64 Draw::freeLeft() const {
  const auto& today = GlobelValue::appointInfo;
  const i64 left = kind == kSilver ? numberOf("dialog.appoint.freetry") - today.silverDrawsUsed
                   : kind == kGold ? kFreeGoldDraws - i64{today.goldDrawsUsed}
                                   : kFreeExclusiveDraws - i64{today.exclusiveFreeUsed};
  return std::max<i64>(left, 0);
}

// Free draws and pellets add up for an exclusive draw: 3 free ones and 7 pellets cover a multiple
// one. Silver and gold have free single draws only.
bool Draw::isCovered() const {
  if (kind == kExclusive) return freeLeft() + pellets() >= i64(multiple ? kLeastOfMultiple : 1);
  return !multiple && freeLeft() > 0;
}

void Draw::confirm(Object* owner, std::function<void(bool)> then) const {
  // Passing true makes the caller store a tick that is already there, which changes nothing.
  if (dontAskAgain(question())) return then(true);
  // Holds its own copy of the draw, because the box may be filled after this object has gone.
  const auto offer = [draw = *this](CCOKDialog& box) {
    box.buyNotice(termsOf(draw).confirmKey, draw.price(),
                  draw.kind == kSilver ? "dialog.appoint.yinbi" : "dialog.appoint.jinbi");
  };
  ::question(owner, {.z = kDrawQuestionZ, .tick = true, .yes = std::move(then), .fill = offer});
}

bool Draw::affordable(CCNoticeLayer* toasts) const {
  // A purse with exactly the price is enough.
  if (price() <= (kind == kSilver ? player::silver() : player::gold())) return true;
  toast(kind == kSilver ? "dialog.appoint.error1" : "dialog.appoint.error2", kToastRed, kScreenCentre, toasts);
  return false;
}

void Draw::pay() const {
  if (kind == kSilver) {
    GlobelValue::charInfo.silver -= price();
  } else {
    GlobelValue::charInfo.gold -= price();
  }
}

// For an item, the answer names the piece in the bag, and its item id has to be looked up there.
// If the bag or the item data lacks it, uid stays empty and the result cannot be sold.
std::vector<Drawn> Drawn::ofLastAnswer() {
  std::vector<Drawn> results;
  for (const AppointItem& each : GlobelValue::appointItemsInfo.items) {
    Drawn& result = results.emplace_back(Drawn{int(each.type), int(each.id), each.count, each.marker != 0});
    if (result.type != kItemReward) continue;
    const ItemData* owned = bag::findItem(each.id);
    result.id = owned ? owned->itemId : 0;
    if (result.item()) result.uid = each.id;
  }
  return results;
}

XmlRecord Drawn::item() const { return type == kItemReward ? CCDataTools::getItemInfo(id) : nullptr; }

std::string Drawn::icon() const { return CCDataTools::getRewardIconPathAndNameAndCount(type, id)[0]; }

std::string Drawn::name() const { return CCDataTools::getRewardIconPathAndNameAndCount(type, id)[1]; }

std::string Drawn::colour() const {
  return item() ? CCDataTools::getQualityColor(item().integer("qualityType")) : kToastRed;
}

bool Drawn::isSoldAutomatically() const {
  // The uid is tested first, because only then is there sure to be an item record. A setting of 1
  // sells quality 2 but not 3, as 3 - 1 is above 1; a setting of 5 sells up to quality 6.
  return uid && s_autoSellQuality >= 1 && item().integer("qualityType") - 1 <= s_autoSellQuality;
}

void Drawn::announce(CCNoticeLayer* on, float y) const {
  on->showRoundMsg2(gameText("dialog.appoint.text15"), "*" + std::to_string(count), name(), kToastGreen, colour(),
                    kScreenCentre.x, y);
}

// Needs a uid, and sells one piece.
Packet_C2S_SaleEquipmentFromWareHouse Drawn::sale() const { return Packet_C2S_SaleEquipmentFromWareHouse::of(*uid, 1); }

void Drawn::announceSale(CCNoticeLayer* on, float y, bool sold) const {
  if (sold) audio::playEffect(soundFile("Sound/5-Collect.mp3"));
  // Without a layer the sound is all that tells of the sale.
  if (!on) return;
  on->showRoundMsg("lk.appiont.text3", sold ? "lk.appiont.text4" : "lk.appiont.text5", "[" + name() + "]", kToastGreen,
                   colour(), kScreenCentre.x, y);
}

}  // namespace generals
