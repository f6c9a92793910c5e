/*
 * Fills the two kinds of list on the left of the older handbook: the generals of one camp in a
 * grid, and the most used generals as ranked rows. Both take their shares from
 * GlobelValue::s_allGeneralUsedInfo and make their buttons through addChoice. They finish with
 * chooseAgain, which has to come last because it looks among the buttons already added. The choice
 * then goes through onChosen to the open dialog, which notes it and redraws the right side.
 */
#include "generals/old_handbook/general_lists.h"

#include "config/lookups/store_lookups.h"
#include "generals/handbook/general_facts.h"
#include "generals/old_handbook/old_handbook_window.h"
#include "protocol/evaluation.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/button_factories.h"

namespace generals {
namespace {

constexpr Grid kCampGrid{.cols = 3, .dx = 140, .dy = 150, .x0 = 83, .y0 = 50};
constexpr size_t kMostRanked = 20;
constexpr float kRankHeight = 35;

struct Camp {
  const char* name;
  Colour colour;
};
constexpr Camp kCamps[] = {
    {nullptr, kWhite},
    {"general.handbook.text2", {0, 255, 0}},
    {"general.handbook.text3", {255, 129, 36}},
    {"general.handbook.text4", {0, 0, 255}},
    {"general.handbook.text1", kWhite},
};
constexpr int kCampCount = std::size(kCamps);

// Camps 1 to 4 have their own entries. Any other number, such as 7, gets entry 0, which is white
// and has no name.
const Camp& campOf(int camp) { return kCamps[camp > 0 && camp < kCampCount ? camp : 0]; }

void addName(Node* item, XmlRecord general, Vec at) {
  label(item, general.text("name"), at, 16, qualityColour(general.integer("qualityType")));
}

}  // namespace

void HandbookGeneralsView::onChosen(int generalId) {
  if (!CCHandBookDialog::pThis) return;
  CCHandBookDialog::pThis->listChoice = generalId;
  CCHandBookDialog::pThis->updateGeneralInfo(generalId);
}

// The dialog makes a new view when the list is refreshed, so the choice is kept there and not
// here.
void HandbookGeneralsView::chooseAgain() { choose(CCHandBookDialog::pThis ? CCHandBookDialog::pThis->listChoice : 0); }

// ---- A camp.

float CCHandBookView::getGeneralUserRate(int generalId) {
  // A general missing from the statistics counts as used by nobody.
  const auto* use = findBy(GlobelValue::s_allGeneralUsedInfo, &Protocol::GeneralUsedInfo::generalId, u32(generalId));
  return facts::shareOfUsers(use ? use->usedCount : 0);
}

// The shares of several stages can pass 1 together: 0.7 and 0.5 give 1. The cap keeps the text at
// 100% and the bar in addGeneral at its full length.
float CCHandBookView::rateOfAll(const XmlRecords& stages) {
  float sum = 0;
  for (XmlRecord stage : stages) sum += getGeneralUserRate(stage.ident());
  return std::min(sum, 1.f);
}

std::string CCHandBookView::addBili(float rate) {
  // Rounds to two decimals and reads the text back as a number, so 0.125 goes through "12.50" to
  // 12.5.
  return TextTools::floatTostr(std::strtof(strf("%.2f", rate * 100).c_str(), nullptr)) + "%";
}

Node* CCHandBookView::portrait(XmlRecord general, int side) {
  Node* head = generalHead(general, {.fit = side, .mark = 0, .name = false});
  CDialogButtonWidget::addGeneralTag(head, general.integer("qualityType"));
  return head;
}

std::vector<XmlRecord> CCHandBookView::getGeneralInfoByGeneralType(int camp) const {
  std::vector<XmlRecord> found;
  // Starts at the given camp and wraps round through 0: from 3 the order is 3, 4, 0, 1, 2. The
  // first camp with a match ends the loop; if none has one, the result is empty.
  for (int tried = 0; tried < kCampCount && found.empty(); ++tried) {
    found = facts::allGenerals().where("camp", (camp + tried) % kCampCount).whereIf([this](XmlRecord general) {
      return facts::matchesSearch(general, searchKey_);
    });
  }
  std::sort(found.begin(), found.end(), GlobelValue::generalXMLCmp);
  return found;
}

void CCHandBookView::OnInit(float& extent, bool&) {
  std::set<std::string> names;
  for (XmlRecord general : getGeneralInfoByGeneralType(camp_)) {
    // Stages share a name, so the first in sorted order stands for the general. The set has grown
    // by one at this point, hence the - 1 for his cell.
    if (names.insert(general.text("name")).second) addGeneral(general, kCampGrid.at(names.size() - 1));
  }
  extent += kCampGrid.height(names.size());
  chooseAgain();
}

void CCHandBookView::addGeneral(XmlRecord general, Vec at) {
  MenuItem* item = addChoice({"c346_1.png", "c346_2.png", "c346_3.png"}, at, general.ident());
  addName(item, general, {item->width() / 2, 125});
  item->add(portrait(general, 76), {70, 68}, 1);

  const float share = rateOfAll(CCHandBookDialog::getGeneralInfoByName(general.text("name")));
  Sprite* bar = picture(item, "b52_1.png", {item->width() / 2, 15});
  // Anchored near its left end, so the scale stretches the bar to the right.
  picture(bar, "b52_2.png", {5, 10}, {0.01f, 0.5f})->setScaleX(share);
  label(bar, gameText("general.handbook.text5") + " " + addBili(share), bar->contentSize().centre(), 16);
}

// ---- The hot line.

std::vector<XmlRecord> CCHotLineView::getGeneralInfoByGeneralType() {
  std::vector<XmlRecord> ranked;
  // The order of the statistics is taken as the ranking. Entries without a record are passed over
  // and do not count towards the twenty.
  for (const auto& use : GlobelValue::s_allGeneralUsedInfo) {
    if (XmlRecord general = StoreLookups::getGeneralInfo(use.generalId)) ranked.push_back(general);
    if (ranked.size() == kMostRanked) break;
  }
  return ranked;
}

std::string CCHotLineView::getCountryNameByType(int camp) {
  return campOf(camp).name ? gameText(campOf(camp).name) : "";
}

void CCHotLineView::OnInit(float& extent, bool&) {
  int rank = 0;
  for (XmlRecord general : getGeneralInfoByGeneralType()) {
    MenuItem* row = addChoice({"UI/a/a822_1.png", "UI/a/a822_2.png", "UI/a/a822_2.png"}, {220, 10 - kRankHeight * rank},
                              general.ident());
    const float y = row->height() / 2;
    const int camp = general.integer("camp");
    row->add(CCHandBookView::portrait(general, 30), {30, 15}, 1);
    // Raised after the row has been placed, so the row at y 10 is numbered 1. After the loop rank
    // is the number of rows, which gives the height.
    label(row, std::to_string(++rank), {95, y}, 20);
    addName(row, general, {180, y});
    label(row, CCHandBookView::getGeneralUserNum(general.ident()), {270, y}, 16);
    label(row, getCountryNameByType(camp), {360, y}, 16, campOf(camp).colour);
  }
  extent += kRankHeight * rank;
  chooseAgain();
}

}  // namespace generals
