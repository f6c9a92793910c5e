#include "items/smithy/append_panel.h"

#include "config/fight_power.h"
#include "config/lookups/equipment_lookups.h"
#include "items/smithy/stone_synthesis.h"
#include "protocol/ranking.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/wearer.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kSynthesisZ = 100;
constexpr const char* kTabKeys[] = {"dialog.intensify.bjshi", "dialog.intensify.fjshi", "dialog.intensify.jsshi"};

}  // namespace

CCEquipAppend::CCEquipAppend(ItemInfoPanel* popup) : popup_(popup) {
  const Vec centre = picture(this, "UI/a/a199.png", {}, kBottomLeft)->contentSize().centre();
  picture(this, "d733.png", centre + Vec{0, 70});
  Menu* menu = addMenuTo(this, 1);
  for (int i = 0; i < bench::kAttributes; ++i) {
    const Button tab{.looks = {"c77_1_1.png", "c77_1_2.png", "c77_1_2.png"},
                     .text = kTabKeys[i],
                     .at = {centre.x, 220 - 50 * i},
                     .size = 16,
                     .colour = kCream};
    tabs_.push_back(button(menu, tab, {this, [this, i] { menuChoosCallback(i); }}));
  }
  tabMarker_ = picture(this, "d725.png", {}, kCentre, 2);
  menuChoosCallback(0);

  button(menu, {.looks = "c47", .text = "dialog.attStone.text3", .at = {centre.x + 50, 315}, .colour = {255, 255, 176}},
         {this, &CCEquipAppend::synthesisCallback});
  button(menu, {.looks = "c47", .text = "dialog.intensify.text14", .at = {centre.x, 50}, .colour = kCream},
         {this, &CCEquipAppend::rebuildEQCallback})
      ->showWhile({this, [this] { return !pointPending_; }});
  button(menu, {.looks = "c47", .text = "dialog.intensify.text16", .at = {centre.x, 50}, .colour = kCream},
         {this, &CCEquipAppend::updateCallback})
      ->showWhile({this, &CCEquipAppend::pointPending});
  mainButton_ = button(addMenuTo<MyMenu>(this, 1), {.looks = "d745.png", .at = {centre.x - 50, 315}},
                       {this, &CCEquipAppend::updateItem});
  picture(mainButton_, "d473.png", mainButton_->contentSize().centre(), kCentre, 2)->setScale(0.88f);
}

// The window round it is already gone, so only the numbers change.
CCEquipAppend::~CCEquipAppend() {
  if (!pointPending_) return;
  auto& total = GlobelValue::rankPowerAtriInfo.power;
  total = i32(i64{total} + takePointIn());
}

void CCEquipAppend::updateInfo() {
  bench::showPiece(mainButton_, bench::pieceIn(bench::kMain), 0.75f);
  updateItem();
}

void CCEquipAppend::updateItem() {
  withDetail(this, bench::pieceIn(bench::kMain), [this](const bag::Detail& piece) {
    if (visible()) popup_->updateInfosExt({this, &CCEquipAppend::updateCallback}, piece.dbId, true, false);
    updateStoneInfo();
  });
}

void CCEquipAppend::updateStoneInfo() {
  const bag::Detail* piece = bag::findDetail(bench::pieceIn(bench::kMain));
  if (!piece) return;
  const auto values = bench::attributesOf(*piece);
  for (int i = 0; i < bench::kAttributes; ++i) {
    const XmlRecord stone = EquipmentLookups::getAttStoneInfoByTypeAndNum(bench::kFirstAttributeCode + i, values[i]);
    if (!stone) continue;
    stones_[i] = stone;
    captionOf(tabs_[i])->setText(stone.text("name") + "  " + std::to_string(bench::stonesHeld(stone.ident())));
  }
}

void CCEquipAppend::menuChoosCallback(int attribute) {
  chosen_ = chooseOne(tabs_, chosen_, attribute);
  const Rect tab = tabs_[chosen_]->boundingBox();
  tabMarker_->setPosition({tab.origin().x + 20, tab.centre().y});
}

void CCEquipAppend::synthesisCallback() {
  showOnScene(make<CCAttStoneSynthesisDialog>(Callback<>(this, &CCEquipAppend::updateStoneInfo)), kSynthesisZ);
}

void CCEquipAppend::rebuildEQCallback() {
  const u32 uid = bench::pieceIn(bench::kMain);
  if (uid == 0) return toast("dialog.intensify.appendError");
  const bag::Detail* piece = bag::findDetail(uid);
  if (!piece) return;
  const XmlRecord stone = stones_[chosen_];
  const std::string name = stone.text("name");
  if (bench::attributesOf(*piece)[chosen_] >= bench::attributeCap())
    return toast(gameText("dialog.intensify.error17", name));
  if (!stone || bench::stonesHeld(stone.ident()) == 0) return toast(gameText("dialog.intensify.appendError1", name));
  ask(this, Packet_C2S_RebuildEqAttStone::of(stone.ident()), &CCEquipAppend::waitUpdateRes, {.layer = true});
}

void CCEquipAppend::waitUpdateRes(float) {
  if (!take<Packet_S2C_RebuildEqAttStone>(this)) return;
  const auto& answer = GlobelValue::s_rebuildEqAttStone;
  const int attribute =
      EquipmentLookups::getAttStoneInfoById(answer.stoneId).integer("effectType") - bench::kFirstAttributeCode;
  if (answer.dbId != bench::pieceIn(bench::kMain) || attribute < 0 || attribute >= bench::kAttributes) return;

  *bench::pendingChanges()[attribute] = 1;
  pointPending_ = true;
  AttStone* stone = findBy(GlobelValue::s_attStone.stones, &AttStone::stoneId, answer.stoneId);
  if (stone && stone->count > 0) --stone->count;
  popup_->runRebuildAction();
  audio::playEffect(soundFile("Sound/20-Reincarnation.mp3"));
  updateInfo();
}

void CCEquipAppend::updateCallback() {
  if (!pointPending_) return;
  const int change = takePointIn();
  updateInfo();
  addPower(change);
}

int CCEquipAppend::takePointIn() {
  pointPending_ = false;
  const u32 uid = GlobelValue::s_rebuildEqAttStone.dbId;
  const auto changes = bench::pendingChanges();
  if (bag::Detail* piece = bag::findDetail(uid)) {
    f64* values[] = {&piece->rebuildValue1, &piece->rebuildValue2, &piece->rebuildValue3};
    std::array<f64, bench::kAttributes> points{};
    for (int i = 0; i < bench::kAttributes; ++i) *values[i] += points[i] = *changes[i] > 0 ? 1 : 0;
    changeRebuiltAttributes(uid, points);
  }
  for (f64* change : changes) *change = kNothingPending;
  const ItemData* piece = bag::findItem(uid);
  return piece ? FightPower::resetGeneralEquipExtAttr(piece->generalId) : 0;
}

}  // namespace items
