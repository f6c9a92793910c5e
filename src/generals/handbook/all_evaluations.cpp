#include "generals/handbook/evaluations.h"
#include "generals/handbook/formation_list.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kCloseTag = 0, kListTag = 0;
constexpr u32 kPerAnswer = 5;
constexpr float kRowHeight = 100;

// The evaluations one below the other, each with its praise button.
class CCNewHandBookEvaluateList : public CCDialogViewUiExt {
 public:
  CCNewHandBookEvaluateList(int formationId, std::vector<FormationComment> evaluations)
      : formationId_(formationId), evaluations_(std::move(evaluations)) {}

  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode);
    for (const FormationComment& comment : evaluations_) {
      const int row = marks_.size();
      Node* item = button(menu, {.looks = "d1122.png", .at = {600, -25 - kRowHeight * row}, .tag = row}, getHandler());
      textBlock(item, std::string(comment.writerName), {-300, 15}, 18, kHandbookGreen, {300, 0, Align::Left});
      textBlock(item, std::string(comment.text), {-200, -10}, 18, kCream, {500, 0, Align::Left}, kTop);
      Label* count = textBlock(item, {}, {200, item->height() / 2}, 18, kWhite, {300, 0, Align::Left});
      marks_.emplace_back(item, 30, count).show(comment);
      extent += kRowHeight;
    }
  }

  void OnClick(int row) override {
    FormationComment& comment = evaluations_[row];
    togglePraise(comment);
    marks_[row].show(comment);
    Packet_C2S_PraiseFormationEvaluate::of(formationId_, comment.commentId).send();
  }

 private:
  int formationId_;
  std::vector<FormationComment> evaluations_;
  std::vector<PraiseMarks> marks_;
};

// All that players have written on a formation; it shows them once the last has come.
class CCNewHandBookFormationMoreEvaluateLayer : public CCDialogUiExt<CCNewHandBookFormationMoreEvaluateLayer> {
 public:
  void RequestAllEvaluateInfo(int formationId) {
    formationId_ = formationId;
    evaluations_.clear();
    askFrom(1);
  }

  void waitEvaluateInfo(float) {
    if (!take<Packet_S2C_FormationEvaluateRequestBack>(this)) return;
    const auto& page = GlobelValue::s_formationEvaluateRequestBack;
    evaluations_.insert(evaluations_.end(), page.comments.begin(), page.comments.end());
    if (!page.comments.empty() && start_ + kPerAnswer < page.total) return askFrom(start_ + kPerAnswer);
    RefreshView(kListTag);
  }

  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a958.png", kScreenCentre);
    const Vec corner = back->contentSize().corner();
    label(back, "newhandbook.evaluate5", {corner.x / 2, corner.y - 15}, 16, kPaleYellow);
    Sprite* plate = picture(back, "UI/a/a952.png", {101, 370});
    label(plate, "newhandbook.evaluate4", plate->contentSize().centre(), 16, kCream);
    button(addMenuTo(back), {.looks = "c52", .at = corner - Vec{10, 10}, .tag = kCloseTag}, getHandler());
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {80, 40},
                     .size = {630, 350},
                     .pView = make<CCNewHandBookEvaluateList>(formationId_, evaluations_),
                     .nTag = kListTag});
  }

  void OnClick(int tag) override {
    if (tag != kCloseTag) return;
    if (page) page->RequestInfo();  // it shows some of those that were praised here
    Close();
  }

  Weak<CCNewHandBookFormationEvaluateLayer> page;

 private:
  void askFrom(u32 start) {
    start_ = start;
    ask(this, Packet_C2S_RequestFormationEvaluate::of(formationId_, start),
        &CCNewHandBookFormationMoreEvaluateLayer::waitEvaluateInfo);
  }

  std::vector<FormationComment> evaluations_;
  int formationId_ = 0;
  u32 start_ = 1;
};

const Door kDoor = door(
    "CCNewHandBookFormationMoreEvaluateLayer",
    [](const Open& o) -> Node* {
      auto* dialog = CCNewHandBookFormationMoreEvaluateLayer::addDialogToScene(nullptr, {}, o.z);
      dialog->page = dynamic_cast<CCNewHandBookFormationEvaluateLayer*>(o.opener);
      dialog->RequestAllEvaluateInfo(jsonInt(o.p, "formationId"));
      return dialog;
    },
    R"({"formationId": 1})");

}  // namespace
}  // namespace generals
