/*
 * Lets the player fight one stage up to 50 times in a row and lists the battles with links to
 * their replays. The runs go out in batches of at most five, and the answer to one batch triggers
 * the next until the total is reached or the server ends the series. Progress is the number of
 * battle ids collected so far, which also numbers and places the lines. Answers are counted for
 * the whole program, and a window handles one only while it has a batch out.
 */
#include "campaign/attack/army.h"
#include "engine/notifications.h"
#include "net/receive_queue.h"
#include "protocol/requests/campaign.h"
#include "protocol/window_answers.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/battle_gate.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr u32 kRunsAnswer = Packet_S2C_RepeatedPveBattleRes::kId;
enum Result { kStopped = 0, kFailed = 2 };
constexpr int kBatch = 5, kMostRuns = 50, kLevelWithoutSoldiers = 15;
constexpr float kRowHeight = 25;
constexpr Size kPanel{547, 390}, kView{520, 190};
constexpr Colour kGreen{101, 255, 0};
constexpr Colour kLineColours[] = {kWhite, kGreen, kWhite, kGreen, {255, 0, 0}, kWhite, kGreen, kGreen};

// All answers are counted, also while no window is open, so that each window finds its own.
[[maybe_unused]] const bool kCounted = ReadBufferBank::addHub([] {
  // Static, so that the observer outlives the windows and goes on counting when none is open.
  static const Ref<Object> counter = make<Object>();
  notifications::observe(std::to_string(kRunsAnswer),
                         {counter.get(), [](Object*) { Answers::shared().raise(kRunsAnswer); }});
});

std::string outcomeText(int outcome) {
  switch (outcome) {
    case 3: return gameText("lk.armydialog.lz.sl");
    case 4: return gameText("lk.armydialog.lz.sb");
    case 5: return gameText("lk.armydialog.lz.pj");
    default: return {};
  }
}

// Up to city level 15 a player passes even without soldiers. From level 16 on, having none stops
// the start with a message.
bool hasSoldiers() {
  if (player::cityLevel() <= kLevelWithoutSoldiers || player::soldiers() != 0) return true;
  toast("lk.armydialog.lz.error2");
  return false;
}

// Fights one stage several times in a row, and lists each battle with its replay.
class CRepeatePveControlLayer : public ModalLayer {
 public:
  // The name shown in the lines comes from GlobelValue::army and not from stageId, so the opener
  // must have set both to the same stage.
  CRepeatePveControlLayer(int mode, u32 campaignId, u32 stageId)
      : mode(mode), campaignId(campaignId), stageId(stageId), stageName_(XmlRecord(GlobelValue::army).text("name")) {
    initUI();
    // Not only while on stage: the player may watch a replay while the next batch is out.
    notifications::observe(std::to_string(kRunsAnswer), {this, &CRepeatePveControlLayer::recMsg_2493_RepeatPve});
  }

  void closeCallback() { removeFromParent(); }
  void maxCallback() { count_->most(); }

  void startCallback() {
    const int runs = int(count_->value());
    // The field accepts 0 as its least value, so an empty order has to be caught here.
    if (runs < 1) return toast("lk.armydialog.lz.error1");
    // The reset waits until the checks have passed, so a refused start leaves the old list
    // standing. The ids must be cleared before sendMsgPVE(), which works out the batch from their
    // number.
    gate::pass(this, {gate::check(hasSoldiers), gate::equipment({.z = 100})}, [this, runs] {
      lines_->removeAllChildren();
      battleIds.clear();
      total = runs;
      start_->setEnabled(false);
      sendMsgPVE();
    });
  }

  void reportCallback(Object* sender) {
    const size_t run = static_cast<Node*>(sender)->tag();
    // The tag is the battle's index as set in getLabByStrs(). An index outside the list is
    // ignored.
    if (run < battleIds.size()) BattleHelper::getInstance()->startPersonalBattle(battleIds[run], "");
  }

  void recMsg_2493_RepeatPve(Object* message) {
    auto* buffer = dynamic_cast<Dedude::Buffer*>(message);
    // The last batch of a window that he has closed may still be told.
    if (!buffer || !batchOut_ || !Answers::shared().has(this, kRunsAnswer)) return;
    Answers::shared().use(this, kRunsAnswer);
    batchOut_ = false;
    const auto answer = Protocol::read<Packet_S2C_RepeatedPveBattleRes>(*buffer);
    // Comes before the tests below, because it adds the new battles to done().
    updateScroll(answer.runs);
    // Tested first, so a series that has reached its total ends as finished, whatever result the
    // last answer carries.
    if (done() >= total) {
      toast("lk.armydialog.lz.error3", kToastGreen);
    } else if (answer.result == kStopped) {
      return toast("lk.armydialog.lz.error4", kToastGreen);
    } else if (answer.result == kFailed || answer.runs.empty()) {
      toast("lk.armydialog.lz.error5");
    } else {
      // Returns early to keep the start button disabled while the next batch is out.
      return sendMsgPVE();
    }
    start_->setEnabled(true);
  }

 private:
  int done() const { return battleIds.size(); }
  // Whole runs that the player's orders pay for, capped at 50: with 23 orders and 5 for each run
  // this gives 4.
  int maxCount() const { return std::min(player::orders() / ordersOf(mode), kMostRuns); }

  void initUI() {
    using Self = CRepeatePveControlLayer;
    add(resources().spriteWithFile("UI/a/a1292.png"), kScreenCentre);
    auto* panel = add(make<Node>(), kScreenCentre - kPanel.centre(), 1);
    picture(panel, "d1345.png", {kPanel.width / 2, kPanel.height}, {0.5f, 1});
    const Sprite* input = picture(panel, "UI/a/a318.png", {253.5f, 309}, kCentre, 1);
    // The upper limit is a function, not a number, so it can follow the orders as fights use them
    // up.
    count_ = countField(panel, {.start = kBatch, .least = 0, .most = [this] { return maxCount(); }});
    count_->addInput(input->position(), {123.5f, 282, 260, 54}, 26, kCentre);
    lines_ = ScrollViewControl::scrollLayerCreate(panel, kView, kView, {13, 78}, ScrollView::kVertical);

    Menu* buttons = addMenuTo(panel, 10);
    button(buttons, {.looks = "c272", .at = {547, 345}}, {this, &Self::closeCallback});
    button(buttons, {"c62", "market.max", {433.5f, 309}}, {this, &Self::maxCallback});
    start_ = button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "citybattle.hangup.text17", {273.5f, 30}},
                    {this, &Self::startCallback});
  }

  // The window notes that it is waiting before it sends, since recMsg_2493_RepeatPve() drops an
  // answer that is not expected. A total of 12 goes out as batches of 5, 5 and 2.
  void sendMsgPVE() {
    batchOut_ = true;
    Answers::shared().expect(this, kRunsAnswer);
    Packet_C2S_Repeated_Battle_PVE::of(mode, campaignId, stageId, std::min(total - done(), kBatch)).send();
  }

  // The newest line stands at the top.
  void updateScroll(const std::vector<SinglePveBattleRes>& runs) {
    for (const SinglePveBattleRes& run : runs) {
      if (done() == kMostRuns) break;
      const std::string text =
          gameText("lk.armydialog.lz.txt", done() + 1, stageName_, outcomeText(run.outcome), run.shownValue);
      // Line and replay tag use done() as the index of this battle, so the id may be added only
      // afterwards. The first battle lies at y = 0 and each later one 25 higher.
      lines_->add(getLabByStrs(done(), TextTools::mySplitStr(text, "|")), {10, done() * kRowHeight}, 5);
      battleIds.push_back(run.battleId);
    }
    // Moves the content so that its top edge meets that of the view. Ten lines are 250 high, which
    // gives y = -60 in a view of 190. Five lines need only 125, so the height stays at 190 and y
    // at 0.
    const float height = std::max(done() * kRowHeight, kView.height);
    lines_->setContentSize({kView.width, height});
    lines_->setY(kView.height - height);
  }

  Node* getLabByStrs(int index, const std::vector<std::string>& pieces) {
    auto* line = make<Node>();
    float x = 0;
    for (size_t i = 0; i < pieces.size(); ++i) {
      // Pieces after the eighth keep the last colour. An empty piece draws nothing but still uses
      // up its colour, so the ones behind it look the same whatever the outcome text is.
      const Colour colour = kLineColours[std::min(i, std::size(kLineColours) - 1)];
      if (!pieces[i].empty()) x += label(line, pieces[i], {x, 0}, 18, colour, kBottomLeft)->width();
    }
    auto* report = make<LabelItem>(labelOf("[" + gameText("seatrade.new.log.report") + "]", 16, {229, 230, 2}),
                                   TapCallback{this, &CRepeatePveControlLayer::reportCallback});
    listMenu(line)->add(report, {440, 0}, 0, index)->setAnchor(kBottomLeft);
    return line;
  }

  int mode;
  u32 campaignId, stageId;
  int total = 0;
  // Serves as progress counter as well as replay list, so a battle must be added exactly once.
  std::vector<u64> battleIds;
  std::string stageName_;
  bool batchOut_ = false;
  // These three have no starting value. initUI() sets them in the constructor before the window
  // begins to observe answers.
  CountField* count_;
  Node* lines_;
  MenuItem* start_;
};

const Door kDoor = door(
    "CRepeatePveControlLayer",
    [](const Open& open) -> Node* {
      return make<CRepeatePveControlLayer>(jsonInt(open.p, "mode"), jsonInt(open.p, "campaignId"),
                                           jsonInt(open.p, "stageId"));
    },
    R"({"mode": 0, "campaignId": 2, "stageId": 205})");

}  // namespace
}  // namespace campaign
