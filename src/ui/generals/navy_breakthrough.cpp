#include "ui/generals/navy_breakthrough.h"

#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/data_utils.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/count_field.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/text_input.h"

namespace {

constexpr int kOneLevelTag = 2, kSeveralTag = 4, kSeveralZ = 100;
constexpr int kExperiencePerMerit = 12;
constexpr u32 kHighestLevel = 65535;  // of the main building, which a navy level never passes

i64 missingExperience(const Protocol::SGeneralInfo& general) {
  return std::max<i64>(0, navyExperienceOf(general.navyLevel) - general.navyExp);
}

Protocol::Packet_C2S_SuddenFlight breakthrough(u32 generalId, u32 levels) {
  constexpr u8 kNavy = 1, kWithMerit = 0;
  return Protocol::Packet_C2S_SuddenFlight::of(generalId, kNavy, kWithMerit, levels);
}

}  // namespace

i64 navyExperienceOf(u32 level) { return 5 * CCDataUitls::getGeneralLvlUpExp(std::min(level, kHighestLevel)); }

i64 navyMeritNeeded(const Protocol::SGeneralInfo& general) { return missingExperience(general) / kExperiencePerMerit; }

// The player types the navy level that his general is to reach, and pays for all levels at once.
class SeaOneSuddenFightPanel : public ModalLayer {
 public:
  SeaOneSuddenFightPanel(int generalId, CCGeneralsPanel* panel)
      : ModalLayer({.back = "UI/a/a893.png", .close = nullptr}), generalId(generalId), generalsPanel(panel) {
    initUI();
  }

  void initUI();
  static float getSum(int level) { return float(navyExperienceOf(level)) / kExperiencePerMerit; }
  i64 getExpCost(int target) const;
  void updateInfo();
  void menuCallBack(Object* sender);
  void updateCmd(float);

 private:
  enum Tag { kConfirmTag = 1, kCloseTag = 2 };

  int navyLevel() const;
  Sprite* addBox(const char* file, Vec at, const char* caption, float captionX);

  u32 generalId;
  Weak<CCGeneralsPanel> generalsPanel;
  Label* costLabel = nullptr;
  CountField* targetLevel = nullptr;
  i64 totalCost = 0;
};

static const Door kDoor = door(
    "SeaOneSuddenFightPanel",
    [](const Open& o) -> Node* {
      return make<SeaOneSuddenFightPanel>(jsonInt(o.p, "generalId"), dynamic_cast<CCGeneralsPanel*>(o.opener));
    },
    R"({"generalId": 1})");

void SeaOneSuddenFightPanel::initUI() {
  const Vec top{background->width() / 2, background->height()};
  const TapCallback tap{this, &SeaOneSuddenFightPanel::menuCallBack};
  Menu* buttonMenu = addMenuTo<MyMenu>(background, 1);
  button(buttonMenu, {"c48", "train.onetufei.text07", {450, 55}, kCloseTag, 20}, tap);
  label(background, "train.onetufei.text01", top - Vec{0, 13}, 18, kPaleYellow);
  if (!roster::findGeneral(generalId)) return;

  picture(background, "d1084.png", top - Vec{0, 60});
  label(background, "train.onetufei.text09", top - Vec{0, 60}, 20, {255, 255, 179});
  picture(background, "d1099.png", {top.x, 247});
  Sprite* current = addBox("UI/a/a914.png", {165, 245}, "train.onetufei.text03", 50);
  label(current, std::to_string(navyLevel()), {180, current->height() / 2}, 18, kPaleYellow);
  addBox("UI/a/a915.png", {552, 245}, "train.onetufei.text04", -66);

  targetLevel = countField(
      background, {.start = player::cityLevel(), .least = navyLevel() + 1, .most = [] { return player::cityLevel(); }},
      2);
  targetLevel->addInput({535, 245}, {470, 215, 170, 70}, 24, kCentre)->field()->setColour({198, 195, 117});

  Sprite* cost = addBox("UI/a/a914.png", {top.x, 140}, "train.onetufei.text08", 50);
  costLabel = label(cost, {}, {180, cost->height() / 2}, 18);
  button(buttonMenu, {"c47", "train.onetufei.text06", {250, 55}, kConfirmTag, 20}, tap);
  targetLevel->onChange({this, &SeaOneSuddenFightPanel::updateInfo});
}

Sprite* SeaOneSuddenFightPanel::addBox(const char* file, Vec at, const char* caption, float captionX) {
  Sprite* box = picture(background, file, at);
  label(box, caption, {captionX, box->height() / 2}, 18);
  return box;
}

int SeaOneSuddenFightPanel::navyLevel() const {
  const auto* general = roster::findGeneral(generalId);
  return general ? std::min(general->navyLevel, kHighestLevel) : 0;
}

i64 SeaOneSuddenFightPanel::getExpCost(int target) const {
  const auto* general = roster::findGeneral(generalId);
  return general ? navyMeritNeeded(*general, target) : 0;
}

// In single precision, as the price has always been shown.
i64 navyMeritNeeded(const Protocol::SGeneralInfo& general, int targetLevel) {
  float sum = 0;
  for (int level = std::min(general.navyLevel, kHighestLevel); level < targetLevel; ++level)
    sum += SeaOneSuddenFightPanel::getSum(level);
  return std::clamp(sum - general.navyExp / kExperiencePerMerit, 0.f, 1e18f);
}

void SeaOneSuddenFightPanel::updateInfo() {
  totalCost = getExpCost(int(targetLevel->value()));
  costLabel->setText(std::to_string(totalCost));
  costLabel->setColour(player::merit() < totalCost ? Colour{255, 36, 36} : kPaleYellow);
}

void SeaOneSuddenFightPanel::menuCallBack(Object* sender) {
  const auto* item = dynamic_cast<MenuItem*>(sender);
  if (!item) return;
  if (item->tag() == kCloseTag) return removeFromParent();
  updateInfo();  // he goes on training while the window is open
  if (player::merit() < totalCost) return toast("error.train.error5");
  const int levels = int(targetLevel->value()) - navyLevel();
  if (levels <= 0) return;
  ask<Protocol::Packet_S2C_SuddlenRes>(this, breakthrough(generalId, levels), &SeaOneSuddenFightPanel::updateCmd,
                                       {.every = 1});
}

void SeaOneSuddenFightPanel::updateCmd(float) {
  if (!take<Protocol::Packet_S2C_SuddlenRes>(this, {.keep = true})) return;
  if (generalsPanel) generalsPanel->updateGeneralInfo();
  removeFromParent();
}

CSeaSuddenFightPanel::CSeaSuddenFightPanel(CCGeneralsPanel* panel, Callback<float> trainTimer)
    : generalsPanel(panel), trainDialog(std::move(trainTimer)) {
  Sprite* back = add(resources().spriteWithFile("UI/a/a447.png"), {});
  back->setAnchor(kBottomLeft);
  label(back, "train.tufei.titlelabel", {back->width() / 2, back->height() - 12}, 14, kPaleYellow);
  schedule(&CSeaSuddenFightPanel::loadWidget);
}

void CSeaSuddenFightPanel::loadWidget(float) {
  unschedule(&CSeaSuddenFightPanel::loadWidget);
  if (meritCostLabel) return;
  auto line = [this](const char* caption, float y, i64 value) {
    picture(this, "UI/a/a223.png", {125, y});
    label(this, caption, {60, y}, 14, kCream);
    auto* figure = figureLabel(this, std::to_string(value), {160, y});
    figure->setColour({51, 204, 0});
    return figure;
  };
  const int ground = player::buildingLevel(player::kTrainingGround);
  meritCostLabel = line("train.tufei.zgcost", 220, CCDataUitls::StrideNeedExploit(ground));
  expGainLabel = line("train.tufei.tufeiexp", 170, CCDataUitls::StrideGainExperience(ground) / 10);

  static constexpr Piece kButtons[] = {
      button("c47", "train.tufei.labeltufei", {80, 50}).tagged(kOneLevelTag),
      button("c47", "train.onetufei.labeltufei", {200, 50}).tagged(kSeveralTag),
  };
  addPieces(this, kButtons,
            {.menu = addMenuTo<MyMenu>(this, 10000), .byTag = {this, &CSeaSuddenFightPanel::menuCallBack}});
  updateInfo(shownGeneralId);
}

void CSeaSuddenFightPanel::updateInfo(int id) {
  const auto* general = roster::findGeneral(id);
  shownGeneralId = general ? id : 0;
  if (!general || !meritCostLabel) return;
  meritCostLabel->setText(std::to_string(navyMeritNeeded(*general)));
  expGainLabel->setText(std::to_string(missingExperience(*general)));
}

void CSeaSuddenFightPanel::menuCallBack(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  const auto* general = generalsPanel ? roster::findGeneral(generalsPanel->selectGeneralId) : nullptr;
  if (!item || !general) return;
  if (general->getTrainNavyLeftTime() <= 0) return showError("error.train.error4");
  if (i64{general->navyLevel} >= player::cityLevel()) return showError("error.seatrain.error1");
  if (item->tag() == kSeveralTag) {
    return withFiles(this, {{"UI/a/a893.png", "UI/a/a914.png", "UI/a/a915.png"}},
                     &CSeaSuddenFightPanel::oneSuddenFightloadRes);
  }
  if (player::merit() < navyMeritNeeded(*general)) return showError("error.train.error5");
  ask<Protocol::Packet_S2C_SuddlenRes>(this, breakthrough(general->generalId, 1), &CSeaSuddenFightPanel::waitRes);
}

void CSeaSuddenFightPanel::waitRes(float) {
  if (!take<Protocol::Packet_S2C_SuddlenRes>(this)) return;
  if (generalsPanel) updateInfo(generalsPanel->selectGeneralId);
  trainDialog(0);
}

void CSeaSuddenFightPanel::oneSuddenFightloadRes(bool ok, int) {
  if (!ok) return;
  openWindow("SeaOneSuddenFightPanel",
             {.z = kSeveralZ, .p = jsonOf({{"generalId", shownGeneralId}}), .opener = generalsPanel});
}

void CSeaSuddenFightPanel::showError(std::string key) { toast(key.c_str()); }
