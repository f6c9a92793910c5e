#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/requests/formations.h"
#include "pvp/arena/arena.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/list.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/general_tools.h"

namespace pvp {
namespace {

enum Mode { kForArena = 0, kForHunting = 1, kForCup = 2 };
constexpr u32 kNobody = 0;
constexpr int kPerPage = 16;
constexpr Grid kCells{4, 142, 60, 80, -300};
constexpr Colour kCaption{254, 254, 254}, kChosenTint{156, 136, 38};
constexpr char kCellPicture[] = "UI/a/a505.png";

std::string nameOf(u32 id) {
  return id == kNobody ? gameText("athletics.choose.text5") : GeneralTools::getGeneralName(id);
}

Colour inkOf(u32 id) {
  return id == kNobody ? kWhite : qualityColour(CCDataTools::getGeneralInfo(id).integer("qualityType"));
}

// Picks one of the player's generals, or nobody (0). By name it takes {"mode"}, and carries the Callback<int> that
// gets the choice:
//
//   Boxed<Callback<int>> chosen({this, &Hunt::ChooseHunter});
//   openWindow("CCAthleticsChooseDialog", {.z = 100, .p = jsonOf({{"mode", 1}}), .with = &chosen});
class CCAthleticsChooseDialog : public ModalLayer {
 public:
  CCAthleticsChooseDialog(Callback<int> chosen, int mode) : chosen_(std::move(chosen)), mode_(mode) {
    withFiles(this, {{"UI/a/a654.png", "UI/a/a653.png", "UI/a/a660.png", kCellPicture}},
              &CCAthleticsChooseDialog::resCheckRes);
  }

  void resCheckRes(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) InitUi();
  }

  void InitUi() {
    addFrame({.back = "UI/a/a654.png", .dim = kDim, .close = "c272", .closeInset = 10});
    label(background, "athletics.choose.text1", {background->width() / 2, background->height() - 13}, 18, kSand);
    picture(background, "UI/a/a653.png", {15, 75}, kBottomLeft);
    Menu* buttons = addMenuTo(background, 1);
    addArrow(buttons, "d724.png", 160, -1);
    addArrow(buttons, "d725.png", 425, 1);
    button(buttons, {.looks = "c235", .text = "athletics.choose.text4", .at = {653, 105}, .size = 20, .colour = kSand},
           {this, &CCAthleticsChooseDialog::confirm});
    Sprite* plate = picture(background, "d938.png", {295, 42});
    pageLabel_ = label(plate, {}, middleOf(plate), 18);
    cells_ = addMenuTo(background, 1);
    addDetails();

    for (const Protocol::SGeneralInfo* general : GlobelValue::generalList) ids_.push_back(general->generalId);
    pager_.setCount(ids_.size());
    refreshPage();
  }

  void refreshPage() {
    cells_->removeAllChildren();
    pageLabel_->setText(pager_.text());
    for (int i = pager_.first(); i < pager_.end(); ++i) {
      const u32 id = ids_[i];
      MenuItem* cell = button(cells_, {kCellPicture, nameOf(id), kCells.at(i - pager_.first()), int(id), 14, inkOf(id)},
                              {this, &CCAthleticsChooseDialog::itemCallBack});
      if (const int worn = id == kNobody ? 0 : CCDataTools::getEquipmenNumByGeneralId(id); worn > 0) {
        picture(cell, strf("d1061_%d.png", std::min(worn / 3 + 1, 3)), {cell->width() - 15, cell->height() / 2},
                kCentre, 11);
      }
    }
    itemCallBack(cells_->children().front());
  }

  void itemCallBack(Object* sender) {
    if (chosenCell_) chosenCell_->setColour(kWhite);
    chosenCell_ = static_cast<Node*>(sender);
    chosenCell_->setColour(kChosenTint);
    selected_ = chosenCell_->tag();

    const Protocol::SGeneralInfo* general = roster::findGeneral(selected_);
    name_->setText(nameOf(selected_));
    name_->setColour(inkOf(selected_));
    level_->setText(general ? gameText("athletics.rank.text3", general->level) : "");
    strength_->setText(general ? std::to_string(arena::duelStrength(selected_, arena::equipmentBonus())) : "");
    portrait_->removeAllChildren();
    if (general) portrait_->add(generalHead(selected_, {.fit = 90, .mark = 5, .name = false}), {});
  }

 private:
  void addArrow(Menu* buttons, const char* arrow, float x, int by) {
    MenuItem* item = button(buttons, {.looks = "c209", .at = {x, 42}}, {this, [this, by] {
                                                                          if (pager_.turn(by)) refreshPage();
                                                                        }});
    picture(item, arrow, {35, 35}, kCentre, 1);
  }

  void addDetails() {
    static constexpr Piece kRows[] = {
        picture("UI/a/a660.png", {50, -25}),
        picture("UI/a/a660.png", {50, -65}),
        label("athletics.choose.text2", {0, -25}, 14, kCaption),
        label("athletics.choose.text3", {0, -65}, 14, kCaption),
    };
    Sprite* frame = picture(background, "d783.png", {655, 280});
    addPieces(frame, kRows);
    portrait_ = frame->add(make<Node>(), middleOf(frame));
    name_ = label(frame, {}, {75, -25}, 14, kWhite, kRight);
    level_ = label(frame, {}, {80, -25}, 14, kCaption, kLeft);
    strength_ = label(frame, {}, {75, -65}, 14, kLime);
  }

  void confirm() {
    if (mode_ == kForHunting || mode_ == kForCup) {
      chosen_(selected_);
      return removeFromParent();
    }
    if (mode_ != kForArena) return;
    if (selected_ == kNobody || !CCDataTools::isGeneralIdOnFormation(selected_)) return chosen_(selected_);
    question(
        this,
        {.text = "athletics.choose.text6", .yes = [this, id = selected_](bool) {
           Answers::clear(Protocol::Packet_S2C_FormationGenaralChangeRes::kId);
           Protocol::Packet_C2S_FormationRemoveGenaral::of(GlobelValue::allFormationInfo.defaultFormationId, id).send();
           chosen_(id);
         }});
  }

  Callback<int> chosen_;
  int mode_;
  std::vector<u32> ids_{kNobody};
  Pager pager_{.per = kPerPage};
  u32 selected_ = kNobody;
  Weak<Node> chosenCell_;
  Node* portrait_ = nullptr;
  Menu* cells_ = nullptr;
  Label *pageLabel_ = nullptr, *name_ = nullptr, *level_ = nullptr, *strength_ = nullptr;
};

const Door kDoor = door("CCAthleticsChooseDialog", [](const Open& open) -> Node* {
  const auto* chosen = open.carried<Callback<int>>();
  return make<CCAthleticsChooseDialog>(chosen ? *chosen : Callback<int>(), jsonInt(open.p, "mode"));
});

}  // namespace
}  // namespace pvp
