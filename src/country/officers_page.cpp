/*
 * Lists the country's office holders six to a page, with their merit and salary, and lets the
 * player draw his own pay. The constructor builds empty lines and asks for the list; cheakRes
 * fills the player's own line and the first page once the answer is in. Turning a page only
 * redraws from GlobelValue::officerVec, without a new request. The salary worked out for the own
 * line is kept in ownSalary_, and tellSalary reports that figure when the draw succeeds.
 */
#include "config/lookups/master_lookups.h"
#include "country/politics_page.h"
#include "protocol/country.h"
#include "protocol/requests/country.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/figures.h"

namespace country {
namespace {

using namespace Protocol;

constexpr u32 kListBeginAnswer = Packet_S2C_LoadKingOfficerInfoBegin::kId,
              kListEndAnswer = Packet_S2C_LoadKingOfficerInfoEnd::kId;
constexpr int kLinesAPage = 6, kHighestGrade = 13, kLeastPaidMerit = 100;
constexpr float kPositionX = 45, kNameX = 200, kRankX = 348, kMeritX = 530, kSalaryX = 710;
constexpr Vec kAboveSalaryButton{666, 70};
enum Action { kPrevious, kNext, kDraw };

struct Pay {
  std::string merit;  // as shown, with what the next grade needs
  int salary = 0;
};

// Nothing where the table has no grade above that merit.
std::optional<Pay> payOf(int merit, int position) {
  // At or above the position's cap no further goal is shown: merit 900 with a cap of 800 reads
  // "900/-". Below it, the first grade that needs more than the merit is the next one, and the pay
  // is that of the grade before. If grade 2 needs 250 and grade 3 needs 600, merit 300 reads
  // "300/600" and earns the pay of grade 2. This relies on the needs rising with the grade.
  const int cap = MasterLookups::getOfficerMaxSalary(position);
  if (merit >= cap) return Pay{strf("%d/-", merit), MasterLookups::getMaxSalary1(cap)};
  for (int grade = 2; grade <= kHighestGrade; ++grade) {
    const int needed = MasterLookups::getOfficerSalary(grade);
    if (needed > merit) return Pay{strf("%d/%d", merit, needed), MasterLookups::getMaxSalary(grade - 1)};
  }
  return std::nullopt;
}

int listedBonus(u32 position) { return position == 1 ? 10 : position == 2 || position == 3 ? 5 : 0; }

void fillLine(Node* line, const OfficerInfo& officer, const std::optional<Pay>& pay) {
  const float y = line->height() / 2;
  positionLabel(line, officer.officer, {kPositionX, y});
  label(line, officer.playerName, {kNameX, y}, 18);
  figureLabel(line, strf("%d", officer.rank), {kRankX, y});
  // Without a pay the merit and salary columns stay blank, but position, name and rank are still
  // shown.
  if (!pay) return;
  figureLabel(line, pay->merit, {kMeritX, y});
  label(line, gameText("politics.wealth.goal") + std::to_string(pay->salary), {kSalaryX, y}, 18, kPaleYellow);
}

// The country's office holders, and the player's own salary.
class CCCountryOfficer : public CCPoliticsDialog {
  using Self = CCCountryOfficer;

 public:
  CCCountryOfficer() : CCPoliticsDialog(kOfficersPage) {
    Sprite* back = picture(this, "UI/a/a196.png", {400, 253});
    textBlock(back, "politics.getmoneyNotice", {485, -39}, 14, kWhite, {200}, kCentre, 20);
    Sprite* header = picture(this, "UI/a/a388.png", {400, 409});
    for (const auto& [key, x] : {std::pair{"politics.officer", kPositionX},
                                 {"politics.name", kNameX},
                                 {"politics.rank", kRankX},
                                 {"politics.rankneed", kMeritX},
                                 {"politics.ownmoney", kSalaryX}}) {
      label(header, key, {x, header->height() / 2}, 18, kCream);
    }
    for (int i = 0; i < kLinesAPage; ++i) lines_[i] = picture(this, "UI/a/a389.png", {400, 369 - 43 * i});
    ownLine_ = picture(this, "UI/a/a389.png", {400, 104});

    addPageTurners({this, &Self::menuCallback}, kPrevious, kNext);
    pageLabel_ = label(this, "", {260, 28}, 18, kPaleYellow, kBottomLeft);
    draw_ = button(menu, {kWideButton, "politics.getmoney", {666, 41}, kDraw}, {this, &Self::menuCallback});
    draw_->setVisible(getHasRight(kDrawSalary));
    ask(this, Packet_C2S_LoadKingOfficerInfo(), {kListBeginAnswer, kListEndAnswer}, &Self::cheakRes);
  }

  void cheakRes(float) {
    if (!take(this, {kListBeginAnswer, kListEndAnswer})) return;
    // Must come before fillOwnLine, which may switch the button off again for a player with too
    // little merit.
    draw_->setEnabled(!GlobelValue::isDrawSalary);
    fillOwnLine();
    const int count = GlobelValue::officerVec.size();
    pageCount_ = count < kLinesAPage ? 0 : count / kLinesAPage + 1;
    updataOfficerInfo();
  }

  void updataOfficerInfo() {
    pageLabel_->setText(strf("%d/%d", page_ + 1, pageCount_));
    size_t index = page_ * kLinesAPage;
    for (Sprite* line : lines_) {
      // Old labels go first, also on lines past the end of the list, so a short last page keeps
      // nothing of the page before. With 8 officers, page_ 1 starts at index 6, fills two lines
      // and leaves four empty.
      line->removeAllChildren();
      if (index >= GlobelValue::officerVec.size()) continue;
      const OfficerInfo& officer = GlobelValue::officerVec[index++];
      std::optional<Pay> pay = payOf(officer.feat, officer.officer);
      // The bonus is added for the list alone; the player's own line and ownSalary_ go without it.
      if (pay) pay->salary += listedBonus(officer.officer);
      fillLine(line, officer, pay);
    }
  }

  void menuCallback(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (tag == kDraw) return askThen(this, Packet_C2S_GetSalary(), [this] { tellSalary(); });
    const int wanted = page_ + (tag == kNext ? 1 : -1);
    // Keeps page_ inside the list's pages; a tap beyond either end does nothing.
    if (wanted < 0 || wanted >= pageCount_) return;
    page_ = wanted;
    updataOfficerInfo();
  }

 private:
  void fillOwnLine() {
    const int merit = GlobelValue::politicsSelfFeat, position = ownPosition();
    // Someone without a post sees his merit with no goal and a salary of 0.
    std::optional<Pay> pay = position == 0 ? Pay{strf("%d/-", merit)} : payOf(merit, position);
    // Below 100 merit an officer earns nothing yet: his goal becomes the need of grade 1, the
    // salary stays 0 and the button goes dead. One who has already reached a cap lower than 100 is
    // left out and keeps the result of payOf.
    if (position != 0 && merit < kLeastPaidMerit && merit < MasterLookups::getOfficerMaxSalary(position)) {
      pay = Pay{strf("%d/%d", merit, MasterLookups::getOfficerSalary(1))};
      draw_->setEnabled(false);
    }
    ownSalary_ = pay ? pay->salary : 0;
    fillLine(ownLine_, {player::name(), u32(position), u32(merit), u32(GlobelValue::selfFeatRank)}, pay);
  }

  void tellSalary() {
    if (GlobelValue::getSalaryRet != 0) return say("politics.getmoneyfail", kToastRed, kAboveSalaryButton);
    say(gameText("politics.getmoneysucess") + std::to_string(ownSalary_), "0xffff66", kAboveSalaryButton);
    draw_->setEnabled(false);
  }

  std::array<Sprite*, kLinesAPage> lines_;
  Sprite* ownLine_;
  Label* pageLabel_;
  MenuItem* draw_;
  int page_ = 0, pageCount_ = 0, ownSalary_ = 0;
};

const Door kDoor = door<CCCountryOfficer>("CCCountryOfficer");

}  // namespace
}  // namespace country
