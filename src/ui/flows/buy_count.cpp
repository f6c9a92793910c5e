#include "ui/flows/buy_count.h"

#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/elite_yield.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kQuestionZ = 160;

// The numbers of an elite map's texts.
struct MapTexts {
  int buy, use;
};
constexpr MapTexts kMapTexts[] = {{19, 29}, {42, 46}, {52, 56}, {61, 65}, {70, 74}, {79, 83}};

int mapOr(int chosen) { return chosen ? chosen : GlobelValue::s_eliteInstanceInfo.eliteType; }

i64 priceOf(int map, i64 cards) { return cappedProduct(elite::cardPrice(map), cards); }

std::string offerOf(int map, i64 cards) {
  std::string list;
  for (const std::string& entry : elite::cardYield(map, cards)) list += (list.empty() ? "" : ",") + entry;
  return gameText("dialog.supercampaign.text19_1", priceOf(map, cards), list);
}

std::string lineOf(int mode, int map, i64 cards) {
  if (map < 1 || map > int(std::size(kMapTexts))) return {};
  const MapTexts& texts = kMapTexts[map - 1];
  const std::string stem = "dialog.supercampaign.text";
  if (mode == CCMaxDailog::kBuyCards) return gameText(stem + std::to_string(texts.buy), priceOf(map, cards), cards);
  return mode == CCMaxDailog::kUseCards ? gameText(stem + std::to_string(texts.use), cards) : "";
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
                   .read = Count::KeyboardClosed,
                   .line = [mode, map = mapOr(eliteMap)](i64 cards) { return lineOf(mode, map, cards); }},
                  titleKey.c_str()),
      receiver_(receiver),
      buysCards_(!receiver),
      mode_(mode),
      eliteMap_(mapOr(eliteMap)) {
  count->whenTyped = [maximum](i64 typed) { return std::min<i64>(typed, std::max(maximum, 0)); };
  schedule(&CCMaxDailog::listener, 0.1f);
}

void CCMaxDailog::listener(float) {
  const i64 cards = count->value();
  if (mode_ == kBuyCards) lineLabel->setText(offerOf(eliteMap_, cards));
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
