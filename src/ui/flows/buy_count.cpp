#include "ui/flows/buy_count.h"

#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/elite_yield.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kQuestionZ = 160;

constexpr int kUseTexts[] = {29, 46, 56, 65, 74, 83};  // an elite map's

int mapOr(int chosen) { return chosen ? chosen : GlobelValue::s_eliteInstanceInfo.eliteType; }

i64 priceOf(int map, i64 cards) { return cappedProduct(elite::cardPrice(map), cards); }

std::string offerOf(int map, i64 cards) {
  std::string list;
  for (const std::string& entry : elite::cardYield(map, cards)) list += (list.empty() ? "" : ",") + entry;
  return gameText("dialog.supercampaign.text19_1", priceOf(map, cards), list);
}

std::string lineOf(int mode, int map, i64 cards) {
  if (mode == CCMaxDailog::kBuyCards) return offerOf(map, cards);
  if (mode != CCMaxDailog::kUseCards || map < 1 || map > int(std::size(kUseTexts))) return {};
  return gameText(strf("dialog.supercampaign.text%d", kUseTexts[map - 1]), cards);
}

const Door kDoor = door(
    "CCMaxDailog",
    [](const Open& open) -> Node* {
      return make<CCMaxDailog>(jsonInt(open.p, "most"), jsonText(open.p, "title"), dynamic_cast<OnBuyOk*>(open.opener),
                               "", jsonInt(open.p, "mode"));
    },
    R"({"most": 10, "title": "dialog.supercampaign.text18", "mode": 1})");

}  // namespace

CCMaxDailog::CCMaxDailog(int maximum, const std::string& titleKey, OnBuyOk* receiver, const std::string&, int mode,
                         int eliteMap)
    : CountDialog({.most = [maximum] { return maximum; },
                   .line = [mode, map = mapOr(eliteMap)](i64 cards) { return lineOf(mode, map, cards); }},
                  titleKey.c_str()),
      receiver_(receiver),
      buysCards_(!receiver),
      eliteMap_(mapOr(eliteMap)) {
  count->whenTyped = [maximum](i64 typed) { return std::min<i64>(typed, std::max(maximum, 0)); };
}

void CCMaxDailog::confirm() {
  if (!buysCards_) {
    if (receiver_) receiver_->buy(int(count->value()));
    return removeFromParent();
  }
  if (count->value() < 1) return;
  question(this, {.text = [this] { return offerOf(eliteMap_, count->value()); },
                  .form = Question::Line,
                  .z = kQuestionZ,
                  .yes = [this](bool ticked) { onOk(ticked); }});
}

void CCMaxDailog::onOk(bool) {
  if (player::gold() < priceOf(eliteMap_, count->value())) return;
  cardsAsked_ = count->value();
  ask(this, Protocol::Packet_C2S_EliteCardBuy::of(eliteMap_, cardsAsked_), &CCMaxDailog::waitBuyRes);
}

void CCMaxDailog::waitBuyRes(float) {
  if (!take<Protocol::Packet_S2C_EliteCardBuy>(this)) return;
  for (const std::string& entry : elite::cardYield(eliteMap_, cardsAsked_)) toast(entry, kToastGreen);
  removeFromParent();
}
