#include "generals/handbook/evaluations.h"

#include "generals/handbook/formation_list.h"
#include "generals/handbook/handbook_window.h"
#include "protocol/requests/generals.h"
#include "state/player.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace generals {
namespace {

using Page = CCNewHandBookFormationEvaluateLayer;

enum Tag { kClose, kWrite, kMore };
constexpr int kWritingLevel = 100;

void addHeading(Node* parent, const char* key, float y) {
  Sprite* plate = picture(parent, "UI/a/a952.png", {1, y}, kLeft);
  label(plate, key, plate->contentSize().centre(), 18);
}

const Door kDoor = door(
    "CCNewHandBookFormationEvaluateLayer",
    [](const Open& o) -> Node* { return make<Page>(jsonInt(o.p, "formationId")); }, R"({"formationId": 1})");

}  // namespace

void togglePraise(FormationComment& comment) {
  comment.praised = !comment.praised;
  if (comment.praised) {
    ++comment.praiseCount;
  } else if (comment.praiseCount > 0) {
    --comment.praiseCount;
  }
}

PraiseMarks::PraiseMarks(Node* button, float markX, Label* count)
    : praised_(picture(button, "d1120_2.png", {markX, button->height() / 2}, kCentre, 1)),
      notPraised_(picture(button, "d1120_1.png", {markX, button->height() / 2}, kCentre, 1)),
      count_(count) {}

void PraiseMarks::show(const FormationComment& comment) const {
  praised_->setVisible(comment.praised);
  notPraised_->setVisible(!comment.praised);
  count_->setText(std::to_string(comment.praiseCount));
}

Page::CCNewHandBookFormationEvaluateLayer(int formationId)
    : ModalLayer({.back = "UI/a/a951.png", .close = nullptr}), formationId_(formationId) {
  const Vec corner = background->contentSize().corner();
  label(background, "newhandbook.evaluate1", {corner.x / 2, corner.y - 2}, 18, kWhite, kTop);

  const XmlRecord formation = CCNewHandBookFormationLayer::GetFormations().children("Formation").byIdent(formationId);
  Sprite* row = picture(background, "UI/a/a954.png", {corner.x / 2, corner.y - 30}, kTop);
  addFormationHeads(row, formation, row->height() / 2 + 5);
  addFormationLevel(row, formation, {490, 60});

  Menu* buttons = addMenuTo(background, 255);
  const TapCallback byTag{this, &Page::MenuItemCallBack};
  button(buttons, {.looks = "c52", .at = corner - Vec{10, 10}, .tag = kClose}, byTag);
  button(buttons, {"c47", "newhandbook.evaluate2", {660, 340}, kWrite}, byTag);
  buttons->add(make<LabelItem>(labelOf("newhandbook.evaluate3", 18, kHandbookGreen), byTag), {670, 65}, 1, kMore);

  addHeading(background, "newhandbook.evaluate1", 250);
  for (size_t i = 0; i < kHotSlots; ++i) addSlot(buttons, 200 - 50 * i, 205 - 50 * i);
  addHeading(background, "newhandbook.evaluate4", 60);
  addSlot(buttons, 20, 30);
  RequestInfo();
}

void Page::addSlot(Menu* buttons, float textY, float buttonY) {
  MenuItem* praise = button(buttons, {.looks = "d1122.png", .at = {670, buttonY}}, {this, &Page::CommentCallBack});
  praise->setVisible(false);
  slots_.push_back({textBlock(background, {}, {105, textY}, 18, kHandbookGreen, {200}),
                    textBlock(background, {}, {395, textY}, 16, kCream, {420, 0, Align::Left}), praise,
                    PraiseMarks(praise, 25, label(praise, {}, {70, praise->height() / 2}, 18))});
}

void Page::RequestInfo() {
  const auto show = [this](const Packet_S2C_FormationEvaluateRequestBack& answer) {
    evaluations_ = answer.comments;
    hotCount_ = answer.hotCount;
    evaluated_ = answer.evaluated == 1;
    SetCommentsInfo();
  };
  askFor(this, Packet_C2S_RequestFormationEvaluate::of(formationId_, 0), show, {.busy = &answerOut_});
}

const FormationComment* Page::commentIn(size_t slot) const {
  if (slot < kHotSlots && slot >= hotCount_) return nullptr;
  const size_t index = slot < kHotSlots ? slot : hotCount_;
  return index < evaluations_.size() ? &evaluations_[index] : nullptr;
}

void Page::SetCommentsInfo() {
  for (size_t i = 0; i < slots_.size(); ++i) {
    const FormationComment* comment = commentIn(i);
    const Slot& slot = slots_[i];
    slot.name->setText(comment ? std::string(comment->writerName) : "");
    slot.text->setText(comment ? std::string(comment->text) : "");
    slot.praise->setVisible(comment);
    if (comment) slot.marks.show(*comment);
  }
}

void Page::CommentCallBack(Object* sender) {
  const auto slot = std::find_if(slots_.begin(), slots_.end(), [&](const Slot& each) { return each.praise == sender; });
  const FormationComment* tapped = commentIn(slot - slots_.begin());
  if (!tapped) return;
  const i64 id = tapped->commentId;
  for (FormationComment& comment : evaluations_) {
    if (comment.commentId == id) togglePraise(comment);  // the newest may be a hot one too
  }
  SetCommentsInfo();
  Packet_C2S_PraiseFormationEvaluate::of(formationId_, id).send();
  logDebug("praise formation id=%d index=%d", formationId_, int(id));
}

void Page::MenuItemCallBack(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kClose) return removeFromParent();
  if (tag == kWrite) return write();
  // The full list would take the page's answer for its own.
  if (tag == kMore && !answerOut_) {
    openWindow("CCNewHandBookFormationMoreEvaluateLayer",
               {.z = kHandbookPageZ + 1, .p = jsonOf({{"formationId", formationId_}}), .opener = this});
  }
}

void Page::write() {
  if (evaluated_) return toast("newhandbook.evaluate10");
  if (player::cityLevel() < kWritingLevel) return toast("newhandbook.evaluate11");
  openWindow("CCNewHandBookMakeEvaluateLayer",
             {.z = kHandbookPageZ, .p = jsonOf({{"formationId", formationId_}}), .opener = this});
}

}  // namespace generals
