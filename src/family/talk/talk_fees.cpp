#include "family/talk/talk_fees.h"

#include "family/talk/beauty.h"
#include "protocol/beauties.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace family {

using G = GlobelValue;

namespace {
constexpr int kTalkQuestion = 35, kTalkDiscount = 21;
}

bool oneKeyRun::active() { return G::oneKeyFindStatus == 1; }

void oneKeyRun::start(std::vector<int> wanted, int talks) {
  G::oneKeyIds = std::move(wanted);
  G::oneKeyNeedtoTalkids.clear();
  G::oneKeyFindTimes = talks;
  G::oneKeyFindStatus = 1;
  CNoTouchProgress::openProgress();
}

void oneKeyRun::stop() {
  G::oneKeyFindStatus = G::oneKeyFindTimes = 0;
  G::oneKeyIds.clear();
  G::oneKeyNeedtoTalkids.clear();
  CNoTouchProgress::closeProgress();
}

void oneKeyRun::countTalk() {
  if (active() && --G::oneKeyFindTimes <= 0) stop();
}

int talksUsed() { return std::min<u32>(G::bosomFriendInfo.talksUsed, 1'000'000); }
void countTalk() { G::bosomFriendInfo.talksUsed = talksUsed() + 1; }
std::string talksLeftText() { return std::to_string(std::max(kFreeTalks - talksUsed(), 0)) + "/10"; }
int talkFee(int most) { return std::min(2 * (talksUsed() - 7), most); }

Question warningBox(Saying text) {
  return {.text = std::move(text), .form = Question::Line, .tick = true, .caption = "wifeandson.nonoitce222"};
}

bool canPay(i64 gold) {
  if (player::gold() >= gold) return true;
  toast("error.train.error3");
  oneKeyRun::stop();
  return false;
}

void payForTalk(Object* owner, i64 goldNeeded, std::function<void()> talk) {
  if (talksUsed() < kFreeTalks) return talk();
  const auto price = [] { return G::s_getDiscountedValue(kTalkDiscount, talkFee()); };
  const auto pay = [=](bool ticked) {
    if (!canPay(goldNeeded)) return;
    if (!oneKeyRun::active()) tellUnasked(kTalkQuestion, price());
    if (ticked) setDontAskAgain(kTalkQuestion);
    talk();
  };
  if (oneKeyRun::active() || dontAskAgain(kTalkQuestion)) return pay(false);
  Question box = warningBox([=] { return gameText("wifeandson.nonoitce3", price()); });
  box.yes = pay;
  question(owner, box);
}

void addGoldDisplay(Node* screen) {
  picture(screen, "d625_1.png", {470, 35}, kCentre, 11);
  Label* gold = label(screen, std::to_string(player::gold()), {490, 35}, 16, {251, 216, 96}, kLeft, 11);
  gold->schedule(std::string("goldListener"), 0, [gold](float) {
    if (const std::string now = std::to_string(player::gold()); now != gold->text()) gold->setText(now);
  });
}

}  // namespace family
