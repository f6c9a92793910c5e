#include "items/smithy/intensify_panel.h"

#include "items/flags/cloth.h"
#include "items/intensify_curve.h"
#include "items/smithy/work_window.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/data_utils.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/kit/figures.h"

namespace items {
namespace {

constexpr int kTopFlagLevel = 10, kSilverStore = 1;

void placeAfter(Node* follower, const Node* leader) { follower->setX(leader->boundingBox().right()); }

}  // namespace

IntensifyPanel::IntensifyPanel(CCIntensifyDialog* dialog) : dialog_(dialog) {
  addNormalPage(picture(this, "UI/a/a199.png", {}, kBottomLeft)->width() / 2);
  addFlagPage();
  watchAnswers<Protocol::Packet_S2C_CrossBattle_AddPellet>(this, &IntensifyPanel::waitCloth);
}

void IntensifyPanel::addNormalPage(float middle) {
  normalPage_ = add(make<Node>(), {}, 1);
  const auto addRow = [&](const char* key, float y) {
    Sprite* row = picture(normalPage_, "UI/a/a202.png", {middle, y});
    label(row, key, {37, row->height() / 2}, 15);
    return figureLabel(row, "", {130, row->height() / 2});
  };
  costLabel_ = addRow("dialog.intensify.upcost", 315);
  jadeLabel_ = addRow("dialog.intensify.costJade", 270);
  downGetLabel_ = addRow("dialog.intensify.downget", 143);
  jadeLabel_->parent()->showWhile({this, [this] { return level() >= kJadeLevel; }});
  downGetLabel_->showWhile({this, [this] { return level() > 1; }});

  constexpr Looks kLooks{"c48_1.png", "c48_2.png", "c47_3.png"};
  Menu* menu = addMenuTo<MyMenu>(normalPage_, 1);
  intensifyButton =
      button(menu, {.looks = kLooks, .text = "dialog.intensify.qh", .at = {middle, 210}, .colour = kCream}, {});
  intensifyButton->enableWhile({this, [this] { return level() > 0; }});
  label(intensifyButton, "dialog.intensify.text01", {intensifyButton->width() / 2, -7}, 15, kCream);
  const auto addDown = [&](const char* key, float x, void (IntensifyPanel::*tap)()) {
    button(menu, {.looks = kLooks, .text = key, .at = {x, 93}, .colour = kCream}, {this, tap})
        ->enableWhile({this, [this] { return level() > 1; }});
  };
  addDown("dialog.intensify.yjjj", 70, &IntensifyPanel::fastDownCallback);
  addDown("dialog.intensify.jj", 190, &IntensifyPanel::downLvlCallback);
}

void IntensifyPanel::addFlagPage() {
  static constexpr Piece kAnyFlag[] = {
      picture("UI/a/a1005.png", {130, 60}),
      label("dialog.intensify.text26", {58, 60}, 16, kPaleYellow),
      label("dialog.intensify.text27", {130, 15}, 16, {45, 187, 158}),
  };
  static constexpr Piece kRisingFlag[] = {
      button("c47", "dialog.intensify.strength", {130, 170}, calls<&IntensifyPanel::flagIntensifyCallback>),
      picture("UI/a/a202.png", {130, 110}),
      label("dialog.intensify.text25", {70, 110}, 18, kPaleYellow),
      picture("d1154_1.png", {115, 110}),
  };
  flagPage_ = add(make<Node>(), {}, 1);
  flagPage_->setVisible(false);
  addPieces(flagPage_, kAnyFlag);
  effectNameLabel_ = label(flagPage_, {}, {150, 60}, 16);
  effectValueLabel_ = label(flagPage_, {}, {0, 60}, 16, {255, 102, 0}, kLeft);
  flagAtTop_ = picture(flagPage_, "d1154_2.png", {130, 215});

  flagCanRise_ = flagPage_->add(make<Node>(), {});
  addPieces(flagCanRise_, kRisingFlag, {.owner = this});
  clothLabel_ = label(flagCanRise_, {}, {160, 110}, 16, kPaleYellow);
  clothCostLabel_ = label(flagCanRise_, {}, {0, 110}, 16, {102, 255, 0}, kLeft);
  const auto addChance = [this](const char* groove, const char* filling, float y) {
    Sprite* track = picture(flagCanRise_, groove, {130, y});
    auto* bar = track->add(make<ProgressTimer>(spriteOf(filling)), {2, track->height() / 2});
    bar->setAnchor(kLeft);
    return Chance{label(flagCanRise_, {}, {130, y - 30}, 21, kPaleYellow), bar};
  };
  success_ = addChance("b11.png", "UI/b12.png", 330);
  injure_ = addChance("UI/b11_1.png", "UI/b12_1.png", 260);
}

int IntensifyPanel::level() const {
  const bag::Detail* piece = bag::findDetail(selectedUid);
  return piece ? piece->level : 0;
}

void IntensifyPanel::updateCost(u32 uid) {
  const bag::Detail* piece = bag::findDetail(uid);
  selectedUid = piece ? uid : 0;
  if (!piece) {
    for (TextNode* figure : {costLabel_, jadeLabel_, downGetLabel_}) figure->setText("");
    return;
  }
  const bool flag = kindOfItem(uid).integer("type") == ItemType::kBattleFlag;
  flagPage_->setVisible(flag);
  normalPage_->setVisible(!flag);
  flag ? updateFlagCost() : showCost(*piece);
}

void IntensifyPanel::showCost(const bag::Detail& piece) {
  const XmlRecord kind = kindOfItem(selectedUid);
  const int level = piece.level;
  silverCost = wholeSilver(levelCost(kind, level, player::cityLevel()));
  downGet = refundOf(kind, level, player::cityLevel());

  costLabel_->setText(std::to_string(silverCost));
  downGetLabel_->setText(std::to_string(downGet));
  jadeLabel_->setText(std::to_string(level + 1));
}

void IntensifyPanel::updateFlagCost() {
  const bag::Detail* flag = bag::findDetail(selectedUid);
  if (!flag) return;
  const bool atTop = flag->level >= kTopFlagLevel;
  flagAtTop_->setVisible(atTop);
  flagCanRise_->setVisible(!atTop);
  effectNameLabel_->setText("-");
  effectValueLabel_->setText("");
  if (atTop) return;

  const XmlRecord kind = kindOfItem(selectedUid), next = EquipmentLookups::getBattleFlagUpgrade(flag->level + 1);
  const auto showChance = [next](const Chance& chance, const char* key, const char* rate) {
    chance.label->setText(gameText(key) + next.text(rate) + "%");
    chance.bar->setPercent(next.real(rate));
  };
  showChance(success_, "dialog.intensify.text23", "successRate");
  showChance(injure_, "dialog.intensify.text24", "injureRate");
  clothLabel_->setText(std::to_string(clothHeld()));
  clothCostLabel_->setText("/" + std::to_string(EquipmentLookups::getBattleFlagUpgradeCost(selectedUid)));
  placeAfter(clothCostLabel_, clothLabel_);
  effectNameLabel_->setText(TypeLookups::getEffectType(kind.integer("effectType")).text("name"));
  effectValueLabel_->setText(strf("+%1.0f", kind.number("effectValue") * next.number("upgradeEffect") / 100));
  placeAfter(effectValueLabel_, effectNameLabel_);
}

void IntensifyPanel::waitCloth(float) {
  if (take<Protocol::Packet_S2C_CrossBattle_AddPellet>(this) && flagPage_->visible()) updateFlagCost();
}

// Tells the player why not.
bool IntensifyPanel::mayDegrade() {
  const bag::Detail* piece = bag::findDetail(selectedUid);
  if (!piece) return false;
  const i64 cap = CCDataUitls::getMaxCoin(player::buildingLevel(kSilverStore));
  if (player::silver() > cap - downGet) return dialog_->refuse("dialog.intensify.error3");
  if (piece->level <= 1) return dialog_->refuse("dialog.intensify.error7");
  if (piece->getLeavetime() != 0) return dialog_->refuse("eq.locking.error1");
  if (!dialog_->mayAct()) return false;
  const bool locked = bench::hasAdvancedLock(selectedUid);
  if (locked) toast("eq.locking.advancelock.downlevel");
  return !locked;
}

void IntensifyPanel::downLvlCallback() {
  if (mayDegrade()) dialog_->sendAction(CCIntensifyDialog::kDegrade, selectedUid);
}

void IntensifyPanel::fastDownCallback() {
  if (!mayDegrade()) return;
  question(this, {.text = "dialog.intensify.text19", .yes = [this, uid = selectedUid](bool) {
                    dialog_->sendAction(CCIntensifyDialog::kFastDegrade, uid);
                  }});
}

void IntensifyPanel::flagIntensifyCallback() {
  const bag::Detail* flag = bag::findDetail(selectedUid);
  if (!flag || flag->level >= kTopFlagLevel || !dialog_->mayAct()) return;
  if (EquipmentLookups::getBattleFlagUpgradeCost(selectedUid) > clothHeld()) return toast("dialog.intensify.text28");
  Protocol::Packet_C2S_LevelUpFlag::of(selectedUid).send();
}

}  // namespace items
