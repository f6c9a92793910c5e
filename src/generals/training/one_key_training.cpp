#include "config/cost_types.h"
#include "config/lookups/type_lookups.h"
#include "protocol/general.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/training_panels.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

constexpr int kTrainingDiscount = 9, kBoxZ = 100;
constexpr Colour kYellowInk{255, 255, 0}, kButtonInk{255, 255, 176};

// What the two buttons that go round the kinds of training differ in.
struct ChoiceKind {
  XmlRecord (*record)(int ident);
  int fallback;  // follows the last that the player may use
  const char* caption;
  float rowY, buttonY;
};
constexpr ChoiceKind kTimeType{TypeLookups::getTrainTimeTypeInfo, 3, "train.timetype", 380, 400};
constexpr ChoiceKind kIntensity{TypeLookups::getTrainTypeInfo, 1, "train.traintype", 340, 355};

bool mayTrain(const Protocol::SGeneralInfo& general, bool navy) {
  const int secondsLeft = navy ? general.getTrainNavyLeftTime() : general.getTrainLeftTime();
  return secondsLeft < 1 && i64{navy ? general.navyLevel : general.level} < player::cityLevel();
}

// The player ticks several idle generals, and says how long and how hard they are all to train.
class CCAKeyTrainDialog : public ModalLayer, public OnOk {
 public:
  CCAKeyTrainDialog(bool navy, OneKeyTraining train);

  void menuTimeTypeCallBack() { timeType_.next(); }
  void menuTrainTypeCallBack() { intensity_.next(); }
  void onOk(bool) override;

 private:
  struct Choice {
    const ChoiceKind& kind;
    int ident = 0;
    Label *name = nullptr, *costCaption = nullptr;
    TextNode* cost = nullptr;

    void next();
  };

  void addChoice(Choice& choice, TapCallback tap);
  void addGenerals(bool navy);
  static TickBox* createSelectIcon(const Text& caption, int tag, TapCallback changed = {});
  void selectHeroCallBack(Object* allBox);
  void confirm();

  OneKeyTraining train_;
  Choice timeType_{kTimeType}, intensity_{kIntensity};
  std::vector<TickBox*> icons_;
  std::vector<int> chosenIds_;
};

const Door kDoor = door("CCAKeyTrainDialog", [](const Open& o) -> Node* {
  const auto* train = o.carried<OneKeyTraining>();
  return make<CCAKeyTrainDialog>(jsonBool(o.p, "navy"), train ? *train : OneKeyTraining());
});

CCAKeyTrainDialog::CCAKeyTrainDialog(bool navy, OneKeyTraining train)
    : ModalLayer({.back = "UI/a/a136.png", .close = nullptr}), train_(std::move(train)) {
  static constexpr Piece kButtons[] = {
      button("c47", "wifeandson.onekeysendgift.text4", {300, 310}, calls<&CCAKeyTrainDialog::confirm>)
          .font(18, kButtonInk),
      button("c47", "wifeandson.onekeysendgift.text5", {500, 310}, calls<&ModalLayer::menuCloseCallback>)
          .font(18, kButtonInk),
  };
  const float width = background->width();
  label(background, "train.auto.train.text1", {width / 2, 420}, 16, kCream);
  Sprite* divider = picture(background, "UI/a/a520.png", {width / 2, 290}, kCentre, 1);
  divider->stretchTo({width - 20, divider->height()});
  addChoice(timeType_, {this, &CCAKeyTrainDialog::menuTimeTypeCallBack});
  addChoice(intensity_, {this, &CCAKeyTrainDialog::menuTrainTypeCallBack});
  menu->add(createSelectIcon("train.auto.train.allHero", 0, {this, &CCAKeyTrainDialog::selectHeroCallBack}),
            {120, 309});
  addGenerals(navy);
  addPieces(this, kButtons, {.menu = menu});
}

void CCAKeyTrainDialog::addChoice(Choice& choice, TapCallback tap) {
  const float y = choice.kind.rowY;
  picture(background, "UI/a/a222.png", {140, y - 1});
  label(background, choice.kind.caption, {140, y - 1}, 14, kCream);
  picture(background, "UI/a/a223.png", {505, y});
  choice.costCaption = label(background, {}, {441, y}, 14, kCream);
  choice.cost = figureLabel(background, "", {540, y});

  MenuItem* item = button(menu, {.looks = "c204", .at = {303, choice.kind.buttonY}}, std::move(tap));
  choice.name = label(item, {}, item->contentSize().centre() - Vec{10, 0}, 14, {51, 204, 0});
  picture(item, "d379.png", {item->width() - 20, item->height() / 2}, kCentre, 1);
  choice.next();
}

void CCAKeyTrainDialog::Choice::next() {
  const XmlRecord following = kind.record(ident + 1);
  ident = following && following.integer("vip") <= player::vip() ? ident + 1 : kind.fallback;
  const XmlRecord type = kind.record(ident);
  const bool inSilver = type.integer("costType") == cost_type::kSilver;
  name->setText(type.text("name"));
  costCaption->setText(gameText(inSilver ? "train.moneycost" : "train.goldcost"));
  cost->setText(type ? std::to_string(GlobelValue::s_getDiscountedValue(kTrainingDiscount, type.integer("cost"))) : "");
  cost->setColour(inSilver ? kWhite : kYellowInk);
}

void CCAKeyTrainDialog::addGenerals(bool navy) {
  for (const auto* general : GlobelValue::generalList) {
    if (mayTrain(*general, navy))
      icons_.push_back(createSelectIcon(GeneralTools::getGeneralName(general->generalId), general->generalId));
  }
  list(background, {.pos = {15, 55},
                    .view = {690, 250},
                    .grid = {.cols = 6, .dx = 100, .dy = 50, .x0 = 15, .y0 = 80},
                    .count = int(icons_.size()),
                    .cell = [this](int i) { return icons_[i]; }});
}

TickBox* CCAKeyTrainDialog::createSelectIcon(const Text& caption, int tag, TapCallback changed) {
  auto* box = make<TickBox>(false, std::move(changed));
  box->setTag(tag);
  label(box, caption, {box->width() + 30, box->height() / 2}, 14, kYellowInk);
  return box;
}

void CCAKeyTrainDialog::selectHeroCallBack(Object* allBox) {
  for (TickBox* icon : icons_) icon->setTicked(static_cast<TickBox*>(allBox)->ticked());
}

void CCAKeyTrainDialog::confirm() {
  chosenIds_.clear();
  for (const TickBox* icon : icons_) {
    if (icon->ticked()) chosenIds_.push_back(icon->tag());
  }
  if (chosenIds_.empty()) return toast("train.auto.train.plaseSelectHero");
  question(this, {.text = gameText("train.auto.train.text2", timeType_.name->text(), intensity_.name->text()),
                  .z = kBoxZ,
                  .yes = [this](bool ticked) { onOk(ticked); }});
}

void CCAKeyTrainDialog::onOk(bool) {
  removeFromParent();
  train_(chosenIds_, timeType_.ident, intensity_.ident);
}

}  // namespace
}  // namespace generals
