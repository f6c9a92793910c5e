#include "campaign/elite/elite_pages.h"
#include "config/cost_types.h"
#include "config/fixed_rules.h"
#include "config/lookups/ship_lookups.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/elite_yield.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

using namespace Protocol;
using namespace cost_type;

namespace campaign {
namespace {

constexpr int kCards = 3, kVipForBatches = 5;
constexpr int kSilverTag = 1001, kMeritTag = 1002, kMaterialTag = 1003;
constexpr size_t kMostRewards = 10;
constexpr Colour kAmountYellow{255, 255, 51};
enum Tag { kBuy = 1, kUse = 2, kFirstCard = 3, kContinue = 6, kSkip = 7 };

struct Pace {
  float flip, others, clear;  // seconds
};
Pace pace() { return GlobelValue::s_SuperCampaignSkipState ? Pace{0.01f, 1, 2} : Pace{0.2f, 1.5f, 5}; }

std::span<const EliteReward> lastRewards() {
  const auto& rewards = GlobelValue::s_eliteCardUse.rewards;
  return std::span(rewards).first(std::min(rewards.size(), kMostRewards));
}

std::string meritText(u32 value) {
  return std::to_string(FixedRules::getBuildRewardValue(kMerit, int(std::min<u32>(value, 1'000'000'000))));
}

std::string materialText(const EliteReward& reward) {
  return "[" + ShipLookups::getMaterialName(reward.rewardId) + "]*" + std::to_string(reward.rewardValue);
}

void tell(const EliteReward& reward) {
  auto say = [](const char* key, const std::string& what) { toast(gameText(key) + what, "0xffffff"); };
  if (reward.rewardType == kSilver) say("dialog.supercampaign.text23", std::to_string(reward.rewardValue));
  if (reward.rewardType == kMerit) say("dialog.supercampaign.text24", meritText(reward.rewardValue));
  if (reward.rewardType == kShipMaterial) say("dialog.supercampaign.text25", materialText(reward));
}

// What a card that was not picked shows in the place of this reward.
EliteReward madeUp(int map, EliteReward reward) {
  constexpr u32 kMaterialOfMap[] = {20, 32, 50};
  if (reward.rewardType == kSilver) reward.rewardValue = lrand48() % 300 * player::cityLevel();
  if (reward.rewardType == kMerit) reward.rewardValue = lrand48() % 10000;
  if (reward.rewardType == kShipMaterial) {
    reward.rewardValue = 3;
    if (map >= 1 && map <= int(std::size(kMaterialOfMap))) reward.rewardId = kMaterialOfMap[map - 1];
  }
  return reward;
}

// A turned card is seen from behind, so all on it is mirrored.
void putOnCard(Node* card, Node* part, Vec at, int tag) {
  card->removeChildByTag(tag);
  card->add(part, at, 1, tag)->setScaleX(-part->scaleX());
}

void showOnCard(Node* card, int map, const EliteReward& reward) {
  const bool third = map == 3;  // its cards have another cut
  const float x = card->width() / 2 - 10;
  if (reward.rewardType == kSilver) {
    putOnCard(card, labelOf(gameText("dialog.gift.text6") + std::to_string(reward.rewardValue), 16, kAmountYellow),
              {x, third ? 75 : 85}, kSilverTag);
  } else if (reward.rewardType == kMerit) {
    putOnCard(card, labelOf(gameText("dialog.gift.text7") + meritText(reward.rewardValue), 16, kAmountYellow),
              {x, third ? 45 : 48}, kMeritTag);
  } else if (reward.rewardType == kShipMaterial) {
    const XmlRecord material = ShipLookups::getShipMaterialInfo(reward.rewardId);
    logDebug("matInfo=%x, id=%d", bool(material), reward.rewardId);
    if (!material) return;
    auto* part = make<Node>();
    part->add(iconOf("Image/" + material.text("icon")), {})->stretchTo({96, 96});
    label(part, materialText(reward), {0, -63}, 20);
    part->setScale(0.75f);
    putOnCard(card, part, third ? Vec{x + 5, 148} : Vec{x, 157}, kMaterialTag);
  }
}

// Three elite cards lie face down: the player turns one, or lets the table turn a number of them for him.
class CCCardDialog : public ModalLayer, public OnBuyOk {
  using Self = CCCardDialog;

 public:
  CCCardDialog(bool autoUse, int count)
      : ModalLayer({.back = "UI/a/a521.png", .closeAt = {760, 440}}), automatic_(autoUse), usesLeft_(count) {
    picture(this, "UI/a/a522.png", {400, 155})->stretchTo({750, 36});
    label(this, gameText(eliteTextKey(map_, &ElitePage::title)), {400, 438}, 18, kPaleYellow);
    cardsLine_ = label(this, {}, {400, 155}, 18, kPaleYellow);
    addCards();
    addButtons();
    askForCounts({.layer = true});
  }

  void waitRes(float) {
    if (!take(this, {kCardCountsAnswer})) return;
    logDebug("GlobelValue::s_eliteCardsInfo.cardInfo = %s", GlobelValue::s_eliteCardsInfo.cardBytes.c_str());
    cardsLeft_ = config::toInt(EliteStatics::getLeftNumStr(GlobelValue::s_eliteCardsInfo.cardBytes));
    cardsLine_->setText(gameText(eliteTextKey(map_, &ElitePage::cardsLine), cardsLeft_));
    if (automatic_ && usesLeft_ >= 1 && cardsLeft_ >= 1) {
      schedule(&Self::waitAutoDo, 0.5f);
    } else {
      stopRun();
    }
    setCaption(use_, automatic_ ? "dialog.supercampaign.text30" : "dialog.supercampaign.text26");
    setCaption(continue_, automatic_ ? "dialog.supercampaign.text30" : "dialog.supercampaign.text15");
  }

  void waitAutoDo(float) {
    unschedule(&Self::waitAutoDo);
    --usesLeft_;
    pick(lrand48() % kCards);
  }

  void menuItemCallback(Object* sender) {
    switch (const int tag = static_cast<Node*>(sender)->tag()) {
      case kBuy:
        if (automatic_) return;
        buying_ = true;
        return askHowManyCardsToBuy(map_, this);
      case kUse: return offerRun();
      case kContinue: return void(hasCards());
      case kSkip:
        GlobelValue::s_SuperCampaignSkipState = !GlobelValue::s_SuperCampaignSkipState;
        return skipMark_->setVisible(GlobelValue::s_SuperCampaignSkipState);
      default: return pick(tag - kFirstCard);
    }
  }

  void buy(int count) override {
    if (count < 1) return;
    pending_ = count;
    auto text = [this] {
      return buying_ ? gameText(eliteTextKey(map_, &ElitePage::buyQuestion), price(), pending_)
                     : gameText(eliteTextKey(map_, &ElitePage::useQuestion), pending_);
    };
    question(this, {.text = text, .z = kEliteBoxZ, .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) {
    if (!buying_) {
      automatic_ = true;
      usesLeft_ = pending_;
      askForCounts({});  // their answer starts the run
    } else if (player::gold() >= price()) {
      ask(this, Packet_C2S_EliteCardBuy::of(map_, pending_), &Self::waitBuyRes);
      askForCounts({.layer = true});
    }
  }

  void waitBuyRes(float) {
    if (take<Packet_S2C_EliteCardBuy>(this)) toast("dialog.supercampaign.text22", kToastGreen);
  }

  void waitUseRes(float) {
    if (!take<Packet_S2C_EliteCardUse>(this)) return;
    turn(pictures_[picked_]);
    for (const EliteReward& reward : lastRewards()) tell(reward);
    scheduleOnce("others", pace().others, [this] { waitFP(); });
    scheduleOnce("clear", pace().clear, [this] { waitFPEnd(); });
  }

  void waitFP() {
    for (Sprite* card : pictures_) {
      if (card != pictures_[picked_]) turn(card);
    }
  }

  void waitFPEnd() {
    for (Sprite* card : pictures_) card->setVisible(false);
    continue_->setVisible(true);
    if (automatic_) continue_->activate();
  }

  void objectReset(Node* turning) {
    auto* card = static_cast<Sprite*>(turning);
    const bool picked = card == pictures_[picked_];
    card->setFrameNamed(picked ? currentElitePage().pickedFace : currentElitePage().otherFace);
    for (const EliteReward& reward : lastRewards()) showOnCard(card, map_, picked ? reward : madeUp(map_, reward));
  }

 private:
  static void setCaption(MenuItem* item, const char* key) {
    if (Label* caption = captionOf(item)) caption->setText(gameText(key));
  }

  void addCards() {
    const ElitePage& page = currentElitePage();
    for (int i = 0; i < kCards; ++i) {
      const Vec at{200 + 200 * i, 280};
      pictures_[i] = picture(this, page.cardDisabled, at);
      cards_[i] =
          button(menu, {.looks = {page.cardBack, page.cardPressed, page.cardDisabled}, .at = at, .tag = kFirstCard + i},
                 {this, &Self::menuItemCallback});
      cards_[i]->enableWhile({this, [this] { return !automatic_; }});
    }
  }

  void addButtons() {
    const TapCallback tap{this, &Self::menuItemCallback};
    const char* caption = automatic_ ? "dialog.supercampaign.text30" : "dialog.supercampaign.text15";
    const bool batches = player::accountVip() >= kVipForBatches;
    button(menu, {"c47", "dialog.supercampaign.text14", {300, 105}, kBuy}, tap)->setVisible(batches);
    use_ = button(menu, {"c47", caption, {500, 105}, kUse}, tap);
    use_->setVisible(batches);
    continue_ = button(menu, {"c48", caption, {400, 280}, kContinue}, tap);
    continue_->setVisible(false);
    MenuItem* skip = button(menu, {.looks = "c206", .at = {100, 105}, .tag = kSkip}, tap);
    skipMark_ = picture(skip, "d471.png", skip->contentSize().centre(), kCentre, 1);
    skipMark_->setVisible(GlobelValue::s_SuperCampaignSkipState);
    label(this, "politics.skipAnimal", {160, 105}, 16);
  }

  i64 price() const { return pending_ * elite::cardPrice(map_); }

  void askForCounts(AskOpt locks) { ask(this, Packet_C2S_EliteInstanceCardInfo(), &Self::waitRes, locks); }

  bool hasCards() const {
    if (cardsLeft_ < 1) toast(gameText(eliteTextKey(map_, &ElitePage::noCards)));
    return cardsLeft_ >= 1;
  }

  void stopRun() {
    automatic_ = false;
    unschedule(&Self::waitAutoDo);
  }

  void offerRun() {
    if (!hasCards()) return;
    stopRun();
    buying_ = false;
    showOnScene(
        make<CCMaxDailog>(cardsLeft_, eliteTextKey(map_, &ElitePage::useTitle), this, "", CCMaxDailog::kUseCards),
        kEliteBoxZ);
  }

  void pick(int index) {
    for (MenuItem* card : cards_) card->setVisible(false);
    picked_ = index;
    ask(this, Packet_C2S_EliteCardUse::of(map_), &Self::waitUseRes);
    askForCounts({});
  }

  void turn(Sprite* card) {
    card->stopAllActions();
    card->runAction(act::sequence(
        {act::turn(pace().flip, 0, 90), act::call({this, &Self::objectReset}), act::turn(pace().flip, 90, 180)}));
  }

  const int map_ = GlobelValue::s_eliteInstanceInfo.eliteType;
  bool automatic_, buying_ = false;
  int usesLeft_, cardsLeft_ = 0, pending_ = 0, picked_ = 0;
  std::array<MenuItem*, kCards> cards_;
  std::array<Sprite*, kCards> pictures_;
  MenuItem *use_, *continue_;
  Label* cardsLine_;
  Sprite* skipMark_;
};

const Door kDoor = door("CCCardDialog", [](const Open& open) -> Node* {
  return make<CCCardDialog>(jsonBool(open.p, "autoUse"), jsonInt(open.p, "count"));
});

}  // namespace
}  // namespace campaign
