#include "config/lookups/reward_lookups.h"
#include "protocol/borrow_arrows.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace activity {

namespace {

constexpr Colour kSand{255, 255, 176}, kSky{0, 191, 255};
constexpr int kLine = 20, kRules = 8, kTiersWithLimit = 3;
constexpr float kPageTop = 630;

void addBlock(Node* page, const Text& text, float y, Colour colour, float height = 0, float size = 18) {
  textBlock(page, text, {400, y}, size, colour, {540, height, Align::Left});
}

std::string tierText(const Protocol::BorrowArrowAwards& tier) {
  const std::string places = tier.rank == 5 ? "4-5" : tier.rank == 10 ? "6-10" : std::to_string(tier.rank);
  std::string text = gameText("borrow.arrow.command.text3", places);
  for (const auto& award : tier.awards) {
    text += RewardLookups::getRewardIconPathAndNameAndCount(award.rewardType, award.rewardId)[1];
    text += strf("*%d,", award.rewardCount);
  }
  return text;
}

// Returns the lines that they take.
int addTiers(Node* page) {
  int lines = 0, place = 0;
  for (const auto& tier : GlobelValue::g_borrowArrowAwards) {
    if (!tier.awards.empty()) {
      const std::string text = tierText(tier);
      const int extra = text.size() > 80 ? text.size() / 80 : 0;
      lines += extra;
      addBlock(page, text, 510 + 10 * extra - kLine * lines, kWhite, 38);
      if (place < kTiersWithLimit)
        addBlock(page, gameText("borrow.arrow.need", tier.limitPoints), 490 - kLine * lines++, kGreen);
    }
    ++lines, ++place;
  }
  return lines;
}

// Returns where the text ends.
float createLayer2(Node* page) {
  addBlock(page, gameText("borrow.arrow.command.text2", GlobelValue::s_borrowArrowsInfos.points), 610, kSand);
  addBlock(page, "borrow.arrow.command.text4", 580, kSand);
  addBlock(page, "borrow.arrow.command.text5", 535, kSky, 0, 20);
  int lines = addTiers(page);
  for (int rule = 0; rule < kRules; ++rule) {
    const std::string text = gameText(strf("borrow.arrow.command.rule%d", rule));
    const int extra = text.size() * 9 / 800;
    addBlock(page, text, 490 - kLine * lines - 10 * extra, rule == 0 ? kSky : kWhite, 54);
    lines += extra + 1;
  }
  return 490 - kLine * lines;
}

// Tells what the borrow-arrows event is about, its rules and what the ranks earn.
class CCBorrowArrowCommand : public ModalLayer {
 public:
  CCBorrowArrowCommand() {
    withFiles(this, {{"UI/a/a988_1.png", "UI/a/a1021_1.png"}}, &CCBorrowArrowCommand::resCheck);
  }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a988_1.png", .closeInset = 10});
    Sprite* plate = picture(background, "d1053_1.png", {15, 380});
    label(plate, "borrow.arrow.activity.tips", plate->contentSize().centre() - Vec{5, 7}, 18, kSand);
    description_ = picture(this, "UI/a/a1021_1.png", {400, 275});
    createScrollView();
    Menu* tabs = addMenuTo(background, 1);
    auto tab = [this, tabs](const char* caption, float x, bool rules) {
      button(tabs, {.looks = "c47", .text = caption, .at = {x, 75}, .size = 22, .colour = kSand},
             {this, [this, rules] { showRules(rules); }});
    };
    tab("borrow.arrow.activity", 275, false);
    tab("borrow.arrow.command", 505, true);
    showRules(false);
  }

  void createScrollView() {
    rules_ = add(make<CCScrollViewFix>(Size{600, 280}), {70, 135});
    rules_->setDirection(ScrollView::kVertical);
    auto* page = make<Node>();
    const float bottom = std::min(createLayer2(page), 0.f);
    rules_->add(page, {-100, -bottom});
    rules_->setContentSize({600, kPageTop - bottom});
    rules_->scrollToStart();
  }

  void showRules(bool rules) {
    description_->setVisible(!rules);
    rules_->setVisible(rules);
  }

  Sprite* description_ = nullptr;
  CCScrollViewFix* rules_ = nullptr;
};

const Door kDoor = door<CCBorrowArrowCommand>("CCBorrowArrowCommand");

}  // namespace

}  // namespace activity
