// Boxes, lessons and results come whatever he is looking at. He gets what he sees, and can always answer.
#include "net/my_thread.h"
#include "protocol/medals.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/answers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "support/hidden_buttons.h"
#include "support/in_a_copy.h"
#include "ui/kit/kit.h"

namespace {

using G = GlobelValue;

struct Moment {
  const char* name;
  void (*play)(Robot& r);
};

void openAtZ(const char* window, int z) {
  Open how = catalogue::find(window)->exampleOpening();
  how.z = z;
  openWindow(window, how);
}

constexpr Moment kLooksAt[] = {
    {"the_city", [](Robot&) {}},
    {"a_window", [](Robot& r) { r.open("CCTrainDialog"); }},
    {"the_shop", [](Robot&) { openAtZ("CCShopDialog", 60); }},
    {"the_activities", [](Robot&) { openAtZ("NewActivityDialog", 255); }},
    {"the_VIP_page", [](Robot&) { openAtZ("CVIPPay", 255); }},
    {"the_assistant", [](Robot&) { openAtZ("GameAssistantDialogNew", 255); }},
    {"a_question", [](Robot& r) { question(r.scene(), {.text = "notice.end.game"}); }},
    {"a_notice", [](Robot&) { notice("notice.end.game"); }},
    {"a_lesson", [](Robot&) { openAtZ("CCNewBieGuide", 1010); }},
    {"a_new_outfit", [](Robot&) { events::post(events::kSkinGained, u32(1)); }},
    {"a_duel",
     [](Robot& r) {
       r.open("CCAthleticsDialog").answered().run(0.5, 0.1);
       r.tap("athletics.res.text17").answered();
     }},
};

constexpr Moment kComes[] = {
    {"the call to the war", [](Robot&) { Answers::shared().raise(3336); }},
    {"the war's reward", [](Robot&) { Answers::shared().raise(3335); }},
    {"the defence's result", [](Robot&) { Answers::shared().raise(3141); }},
    {"the plunder's beginning", [](Robot&) { Answers::shared().raise(3773); }},
    {"the harem's welcome", [](Robot&) { Answers::shared().raise(3206); }},
    {"the war's end",
     [](Robot&) {
       G::s_worldCityPlayerInfo.masterId = 1;
       Answers::shared().raise(Protocol::Packet_S2C_WorldCityOver::kId);
     }},
    {"a medal",
     [](Robot&) {
       G::s_getMedal.medalId = 1;
       events::post(events::kMedalObtained);
     }},
    {"a new outfit", [](Robot&) { events::post(events::kSkinGained, u32(1)); }},
    {"the loss of the link", [](Robot&) { MyThread::isSocketOk = false; }},
    {"advice after a defeat",
     [](Robot&) {
       G::battleFailedGuideType = 1;
       G::isBattleFailed = true;
     }},
    {"the cup's reminder",
     [](Robot&) {
       G::isAutoRemind = G::s_isChallenge = true;
       G::isRemided = false;
     }},
    {"a lesson", [](Robot&) { openAtZ("CCNewBieGuide", 1010); }},
    {"a notice", [](Robot&) { notice("crossplunder.warn1"); }},
    {"an announcement", [](Robot&) { openAtZ("NewGameAccouncementDialog", 255); }},
};

class ComesByItself : public testing::TestWithParam<Moment> {};

TEST_P(ComesByItself, AndLocksNobodyIn) {
  Robot r({.window = kDesignSize});
  r.hush();
  r.enterCity().run(3, 0.1).answered().run(1, 0.1);
  GetParam().play(r);
  r.answered().run(1, 0.1);
  std::string all;  // a copy would inherit a failure
  for (const Moment& event : kComes) {
    const auto found = inACopy(r, [&]() -> std::string {
      event.play(r);
      r.run(1.5, 0.1);
      if (director().ended()) return "";
      r.answered().run(0.6, 0.1);
      return hiddenButtonsThatFeel(r) + deadButtonsOnTop(r);
    });
    if (!found || !found->empty())
      all += std::string(event.name) + "\n" + found.value_or("  it crashes, hangs or fails\n");
  }
  EXPECT_EQ(all, "");
  r.takeErrors();
}

INSTANTIATE_TEST_SUITE_P(Over, ComesByItself, testing::ValuesIn(kLooksAt),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
