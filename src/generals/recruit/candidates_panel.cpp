/*
 * Shows the generals on offer as pages of buttons, with filters for skill type and quality and a
 * search by name. updateRecruitePanel filters the global list into shownGeneralList, moves the
 * recommended to the front and has updateInfos write the current page into the cells. A tap, a
 * search hit and a requested jump all end in menuCallback, which marks the general and shows his
 * card, after asking the server if need be. The page number is global and counts from 1, while
 * Pager counts from 0. selectGeneralId is 0 while nobody is chosen.
 */
#include "generals/recruit/candidates_panel.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/info_column.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/widgets/general_tools.h"
#include "ui/widgets/text_input.h"

namespace generals {
namespace {

constexpr int kRecommendedTag = 22, kLongestSearch = 9;
// The filter value of each box. They skip 4, so the fourth box filters for 5.
constexpr int kQualityOfBox[] = {1, 2, 3, 5, 6};
// Indexed by the player's country, this names the element from which sortTempGeneralInfo reads the
// advice. Numbers outside 1 to 3 use entry 0.
constexpr const char* kCountries[] = {"", "Shu", "Wu", "Wei"};

constexpr Piece kLayout[] = {
    label("dialog.recruit.skillType", {233, 357}, 19, kCream).boxed(430, 20, Align::Left),
    label("dialog.recruit.quality", {233, 307}, 19, kCream).boxed(430, 20, Align::Left),
    picture("d758.png", {194, 270}),
    picture("UI/a/a655.png", {238, 235}),
    label("dialog.recruit.title1", {238, 235}, 14, kPaleYellow),
};

bool isRecommended(int generalId) { return holds(NewRecruitePanel::s_vec_generals, generalId); }

// Two generals who are both recommended, or both not, count as equal, so the stable sort keeps
// their order.
bool compare_tempGeneral(int first, int second) { return isRecommended(first) && !isRecommended(second); }

// Finds the text anywhere in the name or in its spelling; upper and lower case are told apart.
bool isCalled(u32 generalId, const std::string& text) {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  return general.text("name").find(text) != std::string::npos ||
         general.text("nameSpell").find(text) != std::string::npos;
}

}  // namespace

NewRecruitePanel::NewRecruitePanel() {
  const Sprite* back = picture(this, "UI/a/a665.png", {}, kBottomLeft);
  label(this, "dialog.recruit.generalSearch", {back->width() / 2, back->height() - 11}, 14, kPaleYellow);
  addPieces(this, kLayout);
  addFilters();
  Menu* menu = addMenuTo(this, 1);
  addSearch(menu);
  addGrid(menu);

  Sprite* cost = picture(this, "UI/a/a130.png", {95, 40});
  label(cost, "dialog.recruit.cost", {43, cost->height() / 2}, 15);
  costLabel_ = figureLabel(cost, "", {119, cost->height() / 2});
}

void NewRecruitePanel::setInfoPanel(CCGeneralInfoPanelNew* card) { card_ = card; }

void NewRecruitePanel::addFilters() {
  // Boxes stand 80 apart: index 2 is at x 90 + 160 = 250.
  auto placeOf = [](int index, float y) { return Vec{90 + 80 * index, y}; };
  Menu* skills = addMenuTo<MyRadioMenu>(this, 1);
  int index = 0;
  for (XmlRecord type : SkillLookups::getSkillType().children("Type"))
    createSelectItem(skills, skillType_, type.text("name"), type.ident(), placeOf(index++, 360));

  Menu* qualities = addMenuTo<MyRadioMenu>(this, 1);
  for (int i = 0; i < std::ssize(kQualityOfBox); ++i) {
    createSelectItem(qualities, quality_, gameText(strf("dialog.recruit.quality%d", i + 1)), kQualityOfBox[i],
                     placeOf(i, 310));
  }
}

// The callback holds the filter by reference, so it has to be a member that lives as long as the
// panel. The tick is added with the box's value as its tag.
void NewRecruitePanel::createSelectItem(Menu* menu, Filter& filter, const std::string& text, int value, Vec at) {
  auto toggle = [this, &filter](Object* sender) {
    auto* box = static_cast<Node*>(sender);
    // Asked before the marker goes. A tap on the ticked box leaves the filter without a marker,
    // which lets everyone through again.
    const bool wasTicked = filter.value() == box->tag();
    if (filter.marker) filter.marker->removeFromParent();
    places_.clear();
    filter.marker = wasTicked ? nullptr : box->add(spriteOf("d603.png"), box->contentSize().centre(), 1, box->tag());
    updateRecruitePanel();
  };
  MenuItem* box = button(menu, {.looks = "c206", .at = at, .tag = value, .z = 10}, {this, toggle});
  textBlock(box, text, {255, 30}, 20, kWhite, {410, 20, Align::Left});
  box->setScale(0.8f);
}

void NewRecruitePanel::addSearch(Menu* menu) {
  searchField_ = add(make<TextFieldTTFDefaultTest>(18), {}, 2);
  searchField_->setTextCount(kLongestSearch);
  searchField_->place({170, 262}, kBottomLeft, {{90, 255}, {205, 25}});
  searchField_->field()->setColour({217, 217, 179});
  auto searchIfNew = [this](int) {
    // exchange stores the new text and returns the former one, so leaving the field searches when
    // the text has changed. The button searches regardless.
    if (std::exchange(lastSearch_, searchField_->text()) != searchField_->text()) search();
  };
  searchField_->setTextFieldDetachCallback({this, searchIfNew});
  button(menu, {.looks = "c208", .text = "dialog.cg.search", .at = {355, 270}, .size = 15},
         {this, &NewRecruitePanel::search});
}

void NewRecruitePanel::addGrid(Menu* menu) {
  // Cells run row by row in three columns: i = 4 gives x 75 + 132 = 207 and y 194 - 55 = 139.
  for (int i = 0; i < kCells; ++i) {
    cells_[i] = button(
        menu, {.looks = {"c203_1.png", "c203_2.png", "c203_2.png"}, .at = {75 + 132 * (i % 3), 194 - 55 * (i / 3)}},
        {this, &NewRecruitePanel::menuCallback});
    // Not disabled: the card may show one of his own by now, and a tap brings the candidate back.
    const auto isChosen = [this, cell = cells_[i]] { return selectGeneralId == u32(cell->tag()); };
    // The overlay follows selectGeneralId by itself, so mark and forgetChoice need not touch the
    // cells. The cell's tag is read at the time of asking, because updateInfos changes it with the
    // page.
    picture(cells_[i], "c203_2.png", cells_[i]->contentSize().centre())->showWhile({this, isChosen});
    label(cells_[i], {}, cells_[i]->contentSize().centre(), 17, kPaleYellow);
    cells_[i]->setVisible(false);
  }
  auto arrow = [&](const char* sign, float y, int by) {
    // The inner callback copies the step, since it is called long after this function has
    // returned.
    MenuItem* item = button(menu, {.looks = "c56", .at = {440, y}}, {this, [this, by] { turnPage(by); }});
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
  };
  arrow("d358.png", 180, -1);
  arrow("d359.png", 100, 1);
  pageLabel_ = figureLabel(this, "", {440, 138});
}

void NewRecruitePanel::updateRecruitePanel() {
  // Saved first, because updateInfos clears selectGeneralId on the way to showPageOf's mark.
  const u32 chosen = selectGeneralId;
  const int quality = quality_.value(), skillType = skillType_.value();
  shownGeneralList.clear();
  for (u32 id : GlobelValue::recruitGeneralList) {
    if (!StoreLookups::getGeneralInfo(id)) continue;
    // A filter at 0 has no box ticked and is skipped.
    if (quality && GeneralLookups::getGeneralQualityByGeneralId(id) != quality) continue;
    if (skillType && SkillLookups::getGeneralSkillDamageTypeByGeneralId(id) != skillType) continue;
    shownGeneralList.push_back(id);
  }
  // The sort moves generals about, so it must come before showPageOf works out the page from an
  // index.
  sortTempGeneralInfo();
  showPageOf(chosen);
  // The request is zeroed as it is taken, so it is tried once, even if the general turns out not
  // to be in the list.
  if (generalToSelect && GlobelValue::isloadRecruitGenerals) jumpToGeneralId(std::exchange(generalToSelect, 0));
}

// Reads the recommendations for the player's level and country and moves those generals to the
// front. Without a fitting band, the order and the former recommendations stay as they are.
void NewRecruitePanel::sortTempGeneralInfo() {
  const int level = player::cityLevel(), country = player::country();
  // Both ends belong to the band. At level 30 the bands 20 to 30 and 30 to 40 both fit, and the
  // later one in the table is used.
  auto fits = [level](XmlRecord band) { return band.integer("minLvl") <= level && level <= band.integer("maxLvl"); };
  const XmlRecord band = config::table(XML_NAME::RecommendGeneral).children("Recommend").whereIf(fits).last();
  if (!band) return;
  s_vec_generals.clear();
  const XmlRecord advice = band.child(kCountries[country > 0 && country < std::ssize(kCountries) ? country : 0]);
  for (const std::string& id : TextTools::mySplit(advice.text("general"), ','))
    s_vec_generals.push_back(config::toInt(id));
  std::stable_sort(shownGeneralList.begin(), shownGeneralList.end(), compare_tempGeneral);
}

Pager NewRecruitePanel::pager() const {
  return {.count = int(shownGeneralList.size()), .per = kCells, .page = GlobelValue::curRecruitPage - 1};
}

// Writes the current page into the cells and leaves nobody chosen, so a caller who wants a choice
// has to mark it afterwards.
void NewRecruitePanel::updateInfos() {
  forgetChoice();
  // A narrower filter may leave the number past the end, such as page 4 of a list that now has 2;
  // it then goes back to 1.
  if (GlobelValue::curRecruitPage > pager().pages()) GlobelValue::curRecruitPage = 1;
  // Taken after the reset above, because a Pager holds the page number it was made with.
  const Pager page = pager();
  pageLabel_->setText(shownGeneralList.empty() ? "1/0" : page.text());
  int index = page.first();
  for (MenuItem* cell : cells_) {
    // Cells are reused from page to page, so the former general's badge has to go first.
    cell->removeChildByTag(kRecommendedTag);
    cell->setVisible(index < page.end());
    if (!cell->visible()) continue;
    const int id = shownGeneralList[index++];
    // index has already moved on, so places count from 1.
    places_.put(index - page.first(), id);
    cell->setTag(id);
    captionOf(cell)->setText(GeneralTools::getGeneralName(id));
    captionOf(cell)->setColour(qualityColour(GeneralLookups::getGeneralQualityByGeneralId(id)));
    if (isRecommended(id)) cell->add(spriteOf("d1369.png"), {20, 30}, 1, kRecommendedTag);
  }
}

// And he is chosen there. Without him the page stays.
void NewRecruitePanel::showPageOf(u32 chosen) {
  const auto found = std::ranges::find(shownGeneralList, chosen);
  const size_t index = found - shownGeneralList.begin();
  const bool isThere = found != shownGeneralList.end();
  // The first kCells indices give page 1, the next kCells page 2.
  if (isThere) GlobelValue::curRecruitPage = index / kCells + 1;
  updateInfos();
  if (isThere) mark(chosen);
}

void NewRecruitePanel::turnPage(int by) {
  forgetChoice();
  if (!pager().turn(by)) return;
  GlobelValue::curRecruitPage += by;
  places_.clear();
  updateInfos();
}

void NewRecruitePanel::forgetChoice() {
  selectGeneralId = 0;
  costLabel_->setText("");
}

void NewRecruitePanel::mark(u32 id) {
  selectGeneralId = id;
  costLabel_->setText(StoreLookups::getGeneralInfo(selectGeneralId).text("cost"));
}

void NewRecruitePanel::menuCallback(Object* cell) {
  auto* tapped = static_cast<MenuItem*>(cell);
  if (places_.rests(tapped->tag())) return;
  mark(tapped->tag());
  // A general whose details are already in the roster is shown without asking the server.
  if (roster::findGeneral(selectGeneralId)) return showChosen();
  ask(this, Protocol::Packet_C2S_GeneralInfos::of(selectGeneralId), &NewRecruitePanel::waitInfo);
}

// After two quick taps, the first answer is about the general who is no longer chosen.
void NewRecruitePanel::waitInfo(float) {
  // Goes on waiting until the roster holds the general chosen now. With nobody chosen the answer
  // is still taken, and showChosen does nothing.
  if (selectGeneralId && !roster::findGeneral(selectGeneralId)) return;
  if (take<Protocol::Packet_S2C_GeneralInfo>(this)) showChosen();
}

void NewRecruitePanel::showChosen() {
  if (card_ && selectGeneralId) card_->updateGeneralInfo(selectGeneralId, false, nullptr);
}

// Looks through shownGeneralList, so the filters narrow the search too, and the first match in its
// order is chosen.
void NewRecruitePanel::search() {
  const std::string text = searchField_->text();
  if (text.empty()) return;
  const auto hit =
      std::find_if(shownGeneralList.begin(), shownGeneralList.end(), [&](u32 id) { return isCalled(id, text); });
  if (hit == shownGeneralList.end()) return toast("dialog.recruit.error111");
  choose(hit - shownGeneralList.begin());
}

void NewRecruitePanel::jumpToGeneralId(int generalId) {
  const auto found = std::find(shownGeneralList.begin(), shownGeneralList.end(), u32(generalId));
  // A general whom the filters hide is not found, and the panel stays as it is.
  if (found != shownGeneralList.end()) choose(found - shownGeneralList.begin());
}

// Turns to the page with this index and acts as if its cell had been tapped. updateInfos has to
// run before menuCallback, which reads the id from the cell's tag. The quotient gives the page and
// the remainder the cell.
void NewRecruitePanel::choose(size_t index) {
  places_.clear();
  GlobelValue::curRecruitPage = index / kCells + 1;
  updateInfos();
  menuCallback(cells_[index % kCells]);
}

}  // namespace generals
