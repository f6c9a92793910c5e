/*
 * Runs the older handbook's window: tabs and a search field around a list, with the chosen general
 * beside it. The constructor asks for the usage statistics, and page_ stays at 0, with no list,
 * until they arrive. After that the tabs and the search go through showPage, which forgets the
 * choice and has OnInitScrollView supply a new list. Answers about votes redraw just the tags.
 */
#include "generals/old_handbook/old_handbook_window.h"

#include "engine/text_field.h"
#include "generals/handbook/general_facts.h"
#include "generals/old_handbook/general_lists.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

constexpr int kListTag = 0, kHotLinePage = 5, kSearchLength = 10;

// Shows nothing itself: it hands over to the handbook.
class CCHandBookDialogExt : public CCDialogUiExt<CCHandBookDialogExt> {
 public:
  void OnInit() override { OnInitUI(); }
  void OnInitUI() {
    CCHandBookDialog::addDialogToScene();
    Close();
  }
};

const Door kDoor = door<CCHandBookDialog>("CCHandBookDialog");
// Returns the handbook and not the opener, which closes itself in OnInitUI.
const Door kOpenerDoor = door("CCHandBookDialogExt", [](const Open&) -> Node* {
  CCHandBookDialogExt::addDialogToScene();
  return CCHandBookDialog::pThis;
});

}  // namespace

CCHandBookDialog::CCHandBookDialog() { Protocol::Packet_C2S_GeneralUsedInfo().send(); }

void CCHandBookDialog::OnInit() {
  constexpr Looks kCamp = "c200";
  static constexpr Piece kLayout[] = {
      button(kCamp, "general.handbook.text2", {60, 418}).font(20, kWhite).tagged(kFirstCamp),
      button(kCamp, "general.handbook.text3", {170, 418}).font(20, kWhite).tagged(kFirstCamp + 1),
      button(kCamp, "general.handbook.text4", {280, 418}).font(20, kWhite).tagged(kFirstCamp + 2),
      button(kCamp, "general.handbook.text27", {390, 418}).font(20, kWhite).tagged(kFirstCamp + 3),
      button("c345", "general.handbook.text28", {500, 420}).font(20, kWhite).tagged(kHotLine),
      picture("UI/a/a846.png", {177, 25}),
      button("c333", "general.handbook.text33", {380, 25}).font(20, kWhite).tagged(kSearch),
      button("c355", "", {310, 25}).tagged(kClearSearch),
  };
  AddCmdIdObserver(facts::kUsageAnswer, facts::kUserNumAnswer, kTagVotedAnswer, kTagCountsAnswer);
  Sprite* back = picture(this, "UI/a/a814_1.png", kScreenCentre);
  Menu* menu = addPieces(back, kLayout, {.menu = addMenuTo(back, 50), .byTag = getHandler()});
  button(menu, {.looks = "c52", .at = back->contentSize().corner() - Vec{11, 18}, .tag = kClose}, getHandler());
  searchField_ = addTextField(back, "", {23, 20}, {{20, 10}, {270, 30}}, kBottomLeft, false, 18,
                              {this, &CCHandBookDialog::TextFieldSearchCallback}, "", kSearchLength);
  // The field is made anew and empty, so the remembered text is emptied with it. Otherwise typing
  // the old text again would pass for no change.
  lastSearch_.clear();
  addDetail(back);
}

// Picks the list for the current page; a camp's list also waits until there are statistics to
// show. The scroll offset is restored when a general is chosen, so fresh statistics do not move
// the list, while a turned page does not take over the offset of the last one.
void CCHandBookDialog::OnInitScrollView(std::vector<InitViewStu>& views) {
  // Declared even without a list, so that a later page can take the place.
  InitViewStu& entry = views.emplace_back(
      InitViewStu{.bRestoreOffset = listChoice != 0, .pos = {33, 67}, .size = {421, 344}, .nTag = kListTag});
  if (page_ == kHotLinePage) {
    entry.pView = make<CCHotLineView>();
  } else if (page_ > 0 && !GlobelValue::s_allGeneralUsedInfo.empty()) {
    entry.pView = make<CCHandBookView>(page_, searchField_->text());
  }
}

void CCHandBookDialog::OnClick(int tag) {
  if (tag >= kFirstCamp && tag <= kHotLine) return showPage(tag - kFirstCamp + 1);
  switch (tag) {
    case kClose: return Close();
    // The hot line takes no search text, so a search from there goes to the first camp.
    case kSearch: return showPage(page_ == kHotLinePage ? 1 : page_);
    case kClearSearch: return searchField_->setText("");
    case kEvaluate: openWindow("CCEvaluateHandBookDialog", {.p = jsonOf({{"generalId", generalId_}})}); return;
    case kSkill: openWindow("CCSkillInfoDialog", {.z = 100, .p = jsonOf({{"generalId", generalId_}})}); return;
  }
}

void CCHandBookDialog::showPage(int page) {
  page_ = page;
  // Cleared before the refresh, because the new list reads it to decide on its offset and on whom
  // to choose.
  listChoice = 0;
  RefreshView(kListTag);
}

bool CCHandBookDialog::OnCmdIdObserver(int cmdId) {
  if (cmdId == facts::kUsageAnswer && page_ == 0) {
    // Set before the rebuild, since page 0 has no list. Later usage answers take the next branch
    // and renew the list alone.
    page_ = 1;
    Refresh(true);
  } else if (among(cmdId, {facts::kUsageAnswer, facts::kUserNumAnswer})) {
    RefreshView(kListTag);  // its shares come from both
  } else {
    createTag();
  }
  return true;
}

void CCHandBookDialog::TextFieldSearchCallback(int) {
  // Leaving the field without a change must not search, because showPage would drop the player's
  // choice. The search button does not pass through this test.
  if (searchField_->text() == lastSearch_) return;
  lastSearch_ = searchField_->text();
  OnClick(kSearch);
}

}  // namespace generals
