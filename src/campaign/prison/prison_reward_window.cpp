/*
 * Shows the outcome of a prison fight and leads back to the prison scene. Once its pictures are
 * there, it reads GlobelValue::knightTowerRes, chooses the victory or defeat layout and sets out
 * the rewards in a centred row. Closing it marks the cost as outdated and asks for new counts,
 * which the prison scene picks up in waitCostLabrefresh.
 */
#include "campaign/prison/prison_page.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr int kBossBeaten = 2;
constexpr size_t kMostRewards = 10;

constexpr Piece kVictory[] = {picture("UI/a/a956_1.png", {400, 240}), picture("d1148.png", {400, 350}),
                              picture("d1147.png", {400, 350})};
constexpr Piece kDefeat[] = {picture("UI/a/a956_2.png", {400, 240}), picture("d1148_1.png", {400, 240}),
                             picture("d1444.png", {400, 240})};

// How a prison fight has ended and what it brought. OK leads back to the prison.
class CCKnightTowersFightReward : public ModalLayer {
 public:
  CCKnightTowersFightReward() {
    withFiles(this, {{"UI/a/a956_{1..2}.png", "UI/a/a935.png"}}, &CCKnightTowersFightReward::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    const auto& result = GlobelValue::knightTowerRes;
    const bool won = result.result == kBossBeaten;
    addFrame({.claim = Frame::None, .close = nullptr});
    addPieces(this, won ? kVictory : kDefeat);
    // Rewards past the tenth are not drawn, and with none the loop does not run.
    const int shown = std::min(result.rewards.size(), kMostRewards);
    // Cells stand 65 apart around x = 400: three rewards land at 335, 400 and 465, and a single
    // one at 400. The row sits lower after a defeat.
    for (int i = 0; i < shown; ++i) addReward(result.rewards[i], {400 - 32.5f * (shown - 1) + 65 * i, won ? 250 : 185});
    button(addMenuTo<MyMenuHighProperty>(this, 1),
           {.looks = "c47", .text = "milleniumprison.ok", .at = {400, 100}, .size = 17},
           {this, &CCKnightTowersFightReward::menuCloseCallback});
  }

  void menuCloseCallback(Object* = nullptr) override {
    // Set before the request goes out, because the prison scene redraws the cost on an answer only
    // if it finds this flag raised.
    PrisonPage::isCostFresh = true;
    Packet_C2S_KnightTowerTeamNum::of(PrisonStatics::preBossIdent).send();
    // From here on the window is off the screen, and the remaining steps use no member of it.
    removeFromParent();
    Packet_C2S_KnightTowerTeamLeave().send();
    GlobelValue::knightTowerTeamVec.clear();
    goBack(kPrisonScene);
  }

 private:
  void addReward(const KnightTowerReward& reward, Vec at) {
    const auto texts = RewardLookups::getRewardIconPathAndNameAndCount(reward.rewardType, reward.rewardValue);
    picture(this, "d1052.png", at);
    add(iconOf(texts[0]), at)->stretchTo({55, 55});
    label(this, texts[1], at - Vec{0, 40}, 13);
    label(this, texts[2], at - Vec{0, 56}, 13);
  }
};

const Door kDoor = door<CCKnightTowersFightReward>("CCKnightTowersFightReward");

}  // namespace
}  // namespace campaign
