/*
 * Lets the player vote for one tag on a general, from a grid of tags with their counts. The
 * dialog's m_json carries the state: generalId comes in when the window is opened, and the view
 * writes evaluateId there when a tag is chosen. The send button posts both. The answer to the vote
 * closes the dialog, while new counts rebuild it, and the choice survives this because it is not
 * kept in the view.
 */
#include "config/lookups/general_lookups.h"
#include "generals/old_handbook/choice_view.h"
#include "generals/old_handbook/old_handbook_window.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kCloseTag = 1, kSendTag = 2;
constexpr Grid kGrid{.cols = 3, .dx = 175, .dy = 40, .x0 = 205, .y0 = -110};

// The tags that a general can be given, with the votes for each.
class CCEvaluateHandBookView : public HandbookChoiceView {
 public:
  static u32 getTagNumById(int tagId) {
    // A tag that is not in the list of counts has no votes.
    const auto* tag = findBy(GlobelValue::s_generalEvaluateInfo.tags, &GeneralEvaluateInfo::tagId, u32(tagId));
    return tag ? tag->tagCount : 0;
  }

  void OnInit(float& extent, bool&) override {
    const XmlRecords tags = GeneralLookups::getGeneralDes();
    // Ten records give nine tags, read at i + 1. With no records the max keeps the number at 0
    // instead of -1.
    const int offered = std::max(tags.count() - 1, 0);  // the first is never offered
    for (int i = 0; i < offered; ++i) {
      const XmlRecord tag = tags[i + 1];
      MenuItem* item = addChoice({"UI/a/a820_4.png", "UI/a/a820_3.png", "UI/a/a820_3.png"}, kGrid.at(i), tag.ident());
      picture(item, "UI/a/a820_2.png", {10, item->height() / 2});
      label(item, strf("%s(%u)", tag.chars("name"), getTagNumById(tag.ident())), {20, item->height() / 2}, 16, kWhite,
            kLeft);
    }
    extent += kGrid.height(offered);
    chooseAgain();
  }

 private:
  void chooseAgain();
  void onChosen(int tagId) override;
};

// Where the player gives a general one tag, once.
class CCEvaluateHandBookDialog : public CCDialogUiExt<CCEvaluateHandBookDialog> {
 public:
  void OnInit() override {
    AddCmdIdObserver(kTagCountsAnswer, kTagVotedAnswer);
    Sprite* back = picture(this, "UI/a/a819.png", kScreenCentre);
    Menu* menu = addMenuTo(back, 50);
    // For a general already voted on, a line of text takes the place of the send button, so the
    // dialog offers no second vote.
    if (holds(GlobelValue::s_generalEvaluate.generalIds, u32(jsonInt(m_json, "generalId")))) {
      label(back, "general.handbook.text26", {back->width() / 2 - 100, 40}, 20);
    } else {
      button(menu, {"c207", "general.handbook.text24", {250, 40}, kSendTag, 20, kWhite}, getHandler());
    }
    button(menu, {"c207", "general.handbook.text25", {400, 40}, kCloseTag, 20, kWhite}, getHandler());
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {113, 167}, .size = {575, 211}, .pView = make<CCEvaluateHandBookView>()});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
    if (tag == kSendTag)
      Packet_C2S_GeneralEvaluateAdd::of(jsonInt(m_json, "generalId"), jsonInt(m_json, "evaluateId")).send();
  }

  bool OnCmdIdObserver(int cmdId) override {
    // The older handbook observes the same two answers and redraws its tags itself, so nothing is
    // handed back to it.
    if (cmdId == kTagVotedAnswer) Close();
    if (cmdId == kTagCountsAnswer) Refresh(true);
    return true;
  }
};

// The counts may come late, and a vote is final.
void CCEvaluateHandBookView::chooseAgain() {
  const auto* dialog = CCEvaluateHandBookDialog::pThis;
  const int chosen = dialog ? jsonInt(dialog->m_json, "evaluateId") : 0;
  chosen > 0 ? OnClick(chosen) : choose(0);
}

void CCEvaluateHandBookView::onChosen(int tagId) {
  if (auto* dialog = CCEvaluateHandBookDialog::pThis) dialog->m_json["evaluateId"] = tagId;
}

const Door kDoor = door<CCEvaluateHandBookDialog>("CCEvaluateHandBookDialog", R"({"generalId": 1})");

}  // namespace
}  // namespace generals
