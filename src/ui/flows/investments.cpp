#include "ui/flows/investments.h"

#include "config/lookups/activity_lookups.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace {

using G = GlobelValue;

constexpr int kNotForSale = -1, kPlansWithPicture = 5, kQuestionZ = 1024;

void updateButtonStatus(MenuItem* bought) {
  captionOf(bought)->setText(gameText("dialog.investment.text3"));
  bought->setEnabled(false);
}

}  // namespace

XmlRecord CinvestmentInfo::record() const { return ActivityLookups::getInvestmentTypeXmlNode(planId); }

Investments::Investments(int kind) : kind_(kind) {
  watchAnswers<Protocol::Packet_S2C_InvestmentInfo>(this, &Investments::markBought);
  const Json::Value groups = parseJson((kind == kGold ? G::s_investmentInfo : G::s_silverInvestmentInfo).content);
  if (!groups.isObject()) return;
  for (const Json::Value& group : groups) {
    for (const Json::Value& numbers : listIn(group)) {
      if (!numbers.isArray()) continue;
      const int id = intIn(numbers[0]);
      plans_.push_back({id, intIn(numbers[1]), intIn(numbers[2]), intIn(numbers[3]), getInvestmentStatus(id)});
    }
  }
}

std::vector<CinvestmentInfo> Investments::shownPlans() const {
  std::vector<CinvestmentInfo> shown = plans_;
  std::erase_if(shown, [](const CinvestmentInfo& plan) { return !plan.record(); });
  return shown;
}

bool Investments::getInvestmentStatus(int planId) const {
  const u32 mask = (kind_ == kGold ? G::s_investInfoStatus : G::s_silverInvestInfoStatus).boughtPlans;
  return planId <= 32 && (mask >> (std::max(planId, 1) - 1) & 1);
}

std::string Investments::getInvestImgById(int planId) {
  return planId >= 1 && planId <= kPlansWithPicture ? strf("UI/a/tz%d.png", planId) : "";
}

void Investments::addBuyButton(Menu* menu, Button look, const CinvestmentInfo& plan) {
  look.text = "dialog.investment.text2";
  look.tag = plan.planId;
  MenuItem* item = button(menu, look, {this, [this, plan] { sendInvestMsg(plan); }});
  if (plan.bought) updateButtonStatus(item);
  buttons_.emplace_back(item);
}

void Investments::showSilverOn(Label* silver) {
  silver_ = silver;
  if (silver) silver->setText(std::to_string(player::silverIngot()));
}

void Investments::explain(int z) const {
  const int value = plans_.empty() ? 0 : plans_.front().detailValue;
  openWindow("CCInvestmentExplain"_door, {.z = z, .p = jsonOf({{"kind", kind_}, {"value", value}})});
}

bool Investments::refusedAsClosed() const {
  const bool closed = !G::s_investmentState && !G::s_silverInvestmentState;
  if (closed) toast("dialog.investment.text13");
  return closed;
}

void Investments::sendInvestMsg(const CinvestmentInfo& plan) {
  if (refusedAsClosed() || plan.cost == kNotForSale) return;
  const bool gold = kind_ == kGold;
  if ((gold ? player::gold() : player::silverIngot()) < plan.cost)
    return toast(gold ? "dialog.investment.text6" : "dialog.investment.text11");
  question(this, {.text = gameText(gold ? "dialog.investment.text5" : "dialog.investment.text12", plan.cost,
                                   plan.record().text("name"), plan.detailValue),
                  .z = kQuestionZ,
                  .yes = [this, id = plan.planId](bool) { buy(id); }});
}

void Investments::buy(int planId) {
  if (refusedAsClosed()) return;
  ask(this, Protocol::Packet_C2S_BuyInvestment::of(kind_, planId), &Investments::revInvestMsg);
}

void Investments::revInvestMsg(float) {
  if (!take<Protocol::Packet_S2C_BuyInvestment>(this)) return;
  showSilverOn(silver_);
}

void Investments::markBought(float) {
  if (!take<Protocol::Packet_S2C_InvestmentInfo>(this)) return;
  for (const Weak<MenuItem>& item : buttons_) {
    if (item && getInvestmentStatus(item->tag())) updateButtonStatus(item);
  }
}
