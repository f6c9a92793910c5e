#include "generals/decompose/returns.h"
#include "generals/soldiers/reinforced_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/bag.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/general.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/answers.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kAskedParts = 4, kHelpZ = 65, kQuestionZ = 70;
constexpr Colour kInk{255, 255, 176}, kWarning{255, 0, 0};

struct Terms {
  u32 gold = 0;
  int rate = 0;
};

Terms setDecomposeNeedRateAndGold(int generalId) {
  const Json::Value content = parseJson(GlobelValue::s_demoteInfoExt.content);
  for (const Json::Value& generals : jsonList(content, "generallist")) {
    const Json::Value& terms = jsonList(generals, std::to_string(generalId));
    if (!terms.empty()) return {u32(intIn(terms[0])), intIn(terms[1])};
  }
  return {};
}

XmlRecord itemRecord(u32 dbId) {
  const ItemData* item = bag::findItem(dbId);
  return item ? CCDataTools::getItemInfo(item->itemId) : XmlRecord();
}

// A picture that is still on its way is fitted to this size when it comes.
void addFitted(Node* parent, Sprite* sprite, Vec at, float side) {
  sprite->width() > 0 ? sprite->setScale(side / sprite->width()) : sprite->setContentSize({side, side});
  parent->add(sprite, at);
}

}  // namespace

// What the player gets back, in two columns.
class CCReturnInfoList : public ListView {
 public:
  CCReturnInfoList(const std::vector<decomposeReturnInfo>& lines, Vec at)
      : ListView({.pos = at,
                  .view = {450, 180},
                  .grid = {.cols = 2, .dx = 220, .dy = 60, .x0 = 30, .y0 = 30},
                  .cell = [lines](int i) { return createListItem(lines[i]); }}) {
    reload(lines.size());
  }

 private:
  static Node* createListItem(const decomposeReturnInfo& line) {
    Node* cell = make<Node>();
    addFitted(cell, resources().spriteWithFile(line.icon), {}, 56);
    textBlock(cell, line.text, {155, 0}, 13, kWhite, {250, 20, Align::Left});
    return cell;
  }
};

// Takes a general back to his beginnings and returns a share of what he has cost: for gold during an activity
// ("plain"), or for an item.
class CCDecomposeGeneralDialog : public ModalLayer {
 public:
  CCDecomposeGeneralDialog(const SGeneralInfo& general, CCDialogBase1* host, bool plain, u32 itemId);

  void getGeneralRewardInfo(float);
  void waitSoliderMaterialInfo(float);
  void loadGenerEpipInfo(float);
  void loadWeapons(float);
  void waitRebuildGeneralMsg(float);
  void waitRebuildGeneralByItemMsg(float);

 private:
  void addGeneral(int level);
  void addTerms();
  void askForParts();
  void partDone();
  void createReturnInfoList();
  void offerDecomposing();
  void showHelp() { openWindow("CCDecomposeExplain", {.z = kHelpZ}); }
  void payWithGold();
  void payWithItem();

  const u32 generalId_, itemId_;
  const bool plain_;
  const std::string generalName_;
  const Terms terms_;
  Weak<CCDialogBase1> host_;
  DecomposeReturns returns_{terms_.rate};
  std::string weaponSummary_;
  int partsLeft_ = kAskedParts;
};

static const Door kDoor = door(
    "CCDecomposeGeneralDialog",
    [](const Open& o) -> Node* {
      const SGeneralInfo* general = roster::findGeneral(jsonInt(o.p, "generalId"));
      if (!general || !CCDataTools::getGeneralInfo(general->generalId)) return nullptr;
      return make<CCDecomposeGeneralDialog>(*general, dynamic_cast<CCDialogBase1*>(o.opener), jsonBool(o.p, "plain"),
                                            jsonInt(o.p, "itemId"));
    },
    R"({"generalId": 4, "plain": true})");

CCDecomposeGeneralDialog::CCDecomposeGeneralDialog(const SGeneralInfo& general, CCDialogBase1* host, bool plain,
                                                   u32 itemId)
    : ModalLayer({.close = nullptr}),
      generalId_(general.generalId),
      itemId_(itemId),
      plain_(plain),
      generalName_(GeneralTools::getGeneralName(generalId_)),
      terms_(plain ? setDecomposeNeedRateAndGold(generalId_)
                   : Terms{.rate = itemRecord(itemId).integer("effectValue")}),
      host_(host) {
  using Self = CCDecomposeGeneralDialog;
  static constexpr Piece kLayout[] = {
      picture("UI/a/a168.png", {90, 340}),
      picture("UI/a/a591.png", {315, 350}),
      button("c272", "", {525, 410}, calls<&ModalLayer::menuCloseCallback>),
      button("c47", "dialog.decompose.text27", {270, 30}, calls<&Self::offerDecomposing>).font(18, kInk),
      button("c48", "dialog.supercampaign.text3", {450, 30}, calls<&Self::showHelp>).font(18, kInk),
  };
  background = add(resources().spriteWithFile("UI/a/a589.png"), kScreenCentre);
  background->setContentSize({544, 429});
  addPieces(background, kLayout, {.owner = this});
  addGeneral(general.level);
  addTerms();
  returns_.getReturnExploitsById(general);
  returns_.getReturnAttInfoById(general);
  askForParts();
  // Watched, as what he has ordered may come after he has closed the window and opened it again.
  for (u32 id : {Packet_S2C_RebuildGeneral::kId, Packet_S2C_RebuildGeneralByItem::kId}) Answers::clear(id);
  watchAnswers<Packet_S2C_RebuildGeneral>(this, &Self::waitRebuildGeneralMsg);
  watchAnswers<Packet_S2C_RebuildGeneralByItem>(this, &Self::waitRebuildGeneralByItemMsg);
}

void CCDecomposeGeneralDialog::addGeneral(int level) {
  const std::string head = GeneralTools::getGeneralHeadIconPath(generalId_);
  addFitted(background, resources().spriteWithFile(head, CCReourceManager::kStandByPicture), {90, 340}, 75);
  const auto addColumn = [&](float x, Colour ink, int shownLevel) {
    textBlock(background, generalName_, {x, 360}, 20, ink, {200, 20, Align::Left});
    textBlock(background, gameText("dialog.decompose.text3", shownLevel), {x, 340}, 20, kWhite, {200, 20, Align::Left});
  };
  addColumn(330, qualityColour(CCDataTools::getGeneralQualityByGeneralId(generalId_)), level);
  addColumn(460, kWhite, 1);
}

void CCDecomposeGeneralDialog::addTerms() {
  constexpr TextBox kLine{400, 20, Align::Left};
  if (terms_.rate > 0) {
    textBlock(background, gameText("dialog.decompose.text33") + std::to_string(terms_.rate) + "%",
              {plain_ ? 600.f : 430.f, 310}, 15, {0, 255, 0}, kLine);
  }
  if (!plain_) return;
  textBlock(background, "dialog.decompose.text2", {110, 30}, 15, kWarning, {180, 0, Align::Left});
  countdown(
      textBlock(background, {}, {400, 310}, 15, {255, 255, 0}, kLine),
      [] { return GlobelValue::s_demoteExt.getLeftTime(); },
      [](i64 left) { return gameText("dialog.decompose.text24", clockText(left)); });
}

// ---- The parts that only the server knows. The panels below may have asked the same of another general.

void CCDecomposeGeneralDialog::askForParts() {
  using Self = CCDecomposeGeneralDialog;
  ask(this, Packet_C2S_GeneralEpiphanyInfo::of(generalId_), &Self::loadGenerEpipInfo);
  ask(this, Packet_C2S_LoadRewardGeneralInfo::of(generalId_), &Self::getGeneralRewardInfo);
  ask(this, Packet_C2S_ReinforcedSoldierInfo::of(generalId_), &Self::waitSoliderMaterialInfo);
  ask(this, Packet_C2S_ExWeaponList(), &Self::loadWeapons);
  if (plain_) Packet_C2S_RebuildGeneralInfo().send();  // he may have recharged since it was told
  CCProgress::openProgress();
}

void CCDecomposeGeneralDialog::getGeneralRewardInfo(float) {
  const auto& award = GlobelValue::g_RewardGeneralInfo;
  if (award.generalId != generalId_ || !take<Packet_S2C_LoadRewardGeneralInfo>(this)) return;
  returns_.addAward(award.level, award.exp);
  partDone();
}

void CCDecomposeGeneralDialog::waitSoliderMaterialInfo(float) {
  const auto& kinds = GlobelValue::allReinforcedSoliderInfo;
  if (kinds.generalId != generalId_ || !take<Packet_S2C_ReinforcedSoldierInfo>(this)) return;
  GlobelValue::reinforcedSoliderInfo = reinforcedKinds(kinds.soldiers);
  returns_.addSoldierMaterials(GlobelValue::reinforcedSoliderInfo);
  partDone();
}

void CCDecomposeGeneralDialog::loadGenerEpipInfo(float) {
  const auto& epiphany = GlobelValue::epiphanyInfo;
  if (epiphany.generalId != generalId_ || !take<Packet_S2C_GeneralEpiphanyInfo>(this)) return;
  returns_.addEpiphany(generalId_, epiphany.progress);
  partDone();
}

void CCDecomposeGeneralDialog::loadWeapons(float) {
  if (!take<Packet_S2C_ExclusvieWeaponInfo>(this)) return;
  if (const auto* weapon = findBy(GlobelValue::s_exWeaponInfo.weapons, &exclusiveWeaponInfo::generalId, generalId_)) {
    weaponSummary_ = returns_.addWeapon(*weapon);
    textBlock(background, weaponSummary_, {360, 280}, 14, kWarning, {370, 0, Align::Left});
  }
  partDone();
}

void CCDecomposeGeneralDialog::partDone() {
  if (--partsLeft_ == 0) createReturnInfoList();
}

void CCDecomposeGeneralDialog::createReturnInfoList() {
  addChild(make<CCReturnInfoList>(returns_.lines(), Vec{200, 90}), 1);
  CCProgress::closeProgress();
}

// ---- Decomposing.

void CCDecomposeGeneralDialog::offerDecomposing() {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return;
  if (general->appointmentMark != 0) return toast("generalAppoint.error.demote", kToastGreen);
  CCOKDialog* box;
  if (plain_) {
    box = question(this, {.text = gameText("dialog.decompose.text21", terms_.gold, generalName_),
                          .z = kQuestionZ,
                          .yes = [this](bool) { payWithGold(); }});
  } else {
    const XmlRecord item = itemRecord(itemId_);
    if (!item) return;
    box = question(this, {.text = gameText("dialog.decompose.text34", item.text("name"), generalName_),
                          .form = Question::CentredBlock,
                          .z = kQuestionZ,
                          .yes = [this](bool) { payWithItem(); }});
    textBlock(box, "dialog.decompose.text36", {400, 230}, 14, kWarning, {500});
  }
  textBlock(box, weaponSummary_, {410, 215}, 14, kWarning, {500});
}

void CCDecomposeGeneralDialog::payWithGold() {
  const auto& done = GlobelValue::s_rebuildGeneralInfo;
  const bool qualifies = i64(done.goldRecharged) >= GlobelValue::s_demoteNeedPayNum &&
                         i64(done.goldSpent) >= GlobelValue::s_demoteNeedCostNum;
  if (GlobelValue::s_demoteStateExt && !qualifies) return toast("dialog.decompose.text31");
  if (terms_.gold > player::gold()) return toast("horse.error.text01");
  Packet_C2S_RebuildGeneral::of(generalId_).send();
}

void CCDecomposeGeneralDialog::payWithItem() { Packet_C2S_RebuildGeneralByItem::of(itemId_, generalId_).send(); }

void CCDecomposeGeneralDialog::waitRebuildGeneralMsg(float) {
  if (!take<Packet_S2C_RebuildGeneral>(this) || GlobelValue::s_rebuildGeneral.general.generalId != generalId_) return;
  removeFromParent();
  if (host_) host_->reloadView();
}

void CCDecomposeGeneralDialog::waitRebuildGeneralByItemMsg(float) {
  if (!take<Packet_S2C_RebuildGeneralByItem>(this) || GlobelValue::s_rebuildGeneralByItem.oldGeneralId != generalId_)
    return;
  toast("general.demote.text14", kToastGreen);
  removeFromParent();
}

}  // namespace generals
