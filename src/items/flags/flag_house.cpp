#include "items/flags/flag_house.h"

#include "config/fixed_rules.h"
#include "config/lookups/state_lookups.h"
#include "items/flags/cloth.h"
#include "items/flags/flag_list.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kEquipTab = 82, kDrawTag = 3, kComposeZ = 51;
constexpr Colour kFigures{233, 234, 187};

bool isTimed(u32 uid) {
  const ItemData* flag = bag::findItem(uid);
  return flag && flag->getExpireTime() > 0;
}

// The window with tabs round the storehouse.
class CBattleFlagBase : public CCDialogBase1 {
 public:
  CBattleFlagBase() { add(make<CBattleFlag>(), {}); }
};

const Door kDoor = door<CBattleFlagBase>("CBattleFlagBase");

}  // namespace

CBattleFlag::CBattleFlag() {
  setAnchor(kBottomLeft);
  withFiles(this, {{"UI/a/a634.png", "UI/a/a542_01.png"}}, &CBattleFlag::resCheck);
}

void CBattleFlag::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  initUI();
  refresh();
}

void CBattleFlag::initUI() {
  static constexpr Piece kButtons[] = {
      button("c47", "etch.synthesis.text5", {350, 30}, calls<&CBattleFlag::synthesisCallback>).font(16),
      button("c47", "lk.mc", {470, 30}, calls<&CBattleFlag::sellCallback>).font(16),
      button("c48", "dialog.achievement.oneKeyGet", {590, 30}, calls<&CBattleFlag::drawCallback>)
          .font(16)
          .tagged(kDrawTag),
      button("c48", "dialog.intensify.toeq", {710, 30}, calls<&CBattleFlag::equipCallback>).font(16),
  };
  const auto addBar = [this](const char* key, float y) {
    Sprite* bar = picture(this, "UI/a/a542_01.png", {130, y});
    label(bar, key, {50, bar->height() / 2}, 14);
    return label(bar, {}, {157, bar->height() / 2}, 14, kFigures);
  };
  clothLabel_ = addBar("battleFlagHouse.text1", 47);
  capacityLabel_ = addBar("battleFlagHouse.text2", 20);
  drawLabel_ = captionOf(addPieces(this, kButtons)->childByTag(kDrawTag));
  list_ = add(make<CFlagList>(), {12, 60});
  list_->setFlagCallBack({this, &CBattleFlag::flagSelectCallback});
  popup_ = add(make<ItemInfoPanel>(), {632, 60});
  watchAnswers<Packet_S2C_CrossBattle_AddPellet>(this, &CBattleFlag::waitCloth);
}

void CBattleFlag::refresh() {
  if (!list_) return;
  showCloth();
  capacityLabel_->setText(strf("%d/%d", player::battleFlags(), FixedRules::maxFlagNum()));
  list_->updateList();
  flagSelectCallback();
}

void CBattleFlag::showCloth() { clothLabel_->setText(std::to_string(clothHeld())); }

void CBattleFlag::waitCloth(float) {
  if (take<Packet_S2C_CrossBattle_AddPellet>(this)) showCloth();
}

void CBattleFlag::flagSelectCallback() {
  const u32 uid = list_->getSelectFlag();
  popup_->updateInfos(uid);
  drawLabel_->setText(gameText(isTimed(uid) ? "dialog.achievement.get" : "dialog.achievement.oneKeyGet"));
}

// ---- Taking flags out

bool CBattleFlag::hasRoom() {
  const bool room = StateLookups::canIncreaseFlagWareHouse();
  if (!room) toast("dialog.storage.error3", "0xdc0000");
  return room;
}

void CBattleFlag::drawCallback() {
  const u32 uid = list_->getSelectFlag();
  if (drawing_) return;
  if (!isTimed(uid)) return onekeyDraw();
  oneKeyDrawing_ = false;
  if (hasRoom()) drawFlag(uid);
}

void CBattleFlag::onekeyDraw() {
  oneKeyDrawing_ = false;
  if (!hasRoom()) return;
  for (const ItemData* flag : GlobelValue::getBattleFlags()) {
    if (!isTimed(flag->dbId)) continue;
    oneKeyDrawing_ = true;
    return drawFlag(flag->dbId);
  }
}

void CBattleFlag::drawFlag(u32 uid) {
  drawnUid_ = uid;
  ask(this, Packet_C2S_DrawEquipment::of(uid), &CBattleFlag::waitDrawFlag, {.busy = &drawing_});
}

void CBattleFlag::waitDrawFlag(float) {
  if (!take<Packet_S2C_DrawEquipment>(this)) return;
  const bool drawn = GlobelValue::drawItemRet == 1;
  toast(drawn ? "dialog.storage.text2" : "dialog.storage.error4", "0x33cc00");
  refresh();
  // A flag that is still timed would be asked for again and again.
  if (drawn && oneKeyDrawing_ && !isTimed(drawnUid_)) onekeyDraw();
}

// ---- The other buttons

void CBattleFlag::sellCallback() {
  const u32 uid = list_->getSelectFlag();
  const ItemData* flag = bag::findItem(uid);
  const bag::Detail* detail = bag::findDetail(uid);
  if (!flag || !detail) return;
  if (detail->getLeavetime() != 0) return toast("eq.locking.error1", kToastRed, {490, 200});

  const auto sell = [this, uid](bool) { ask(this, Packet_C2S_SellFlag::of(uid), &CBattleFlag::waitSellFlag); };
  const auto offer = [uid, id = flag->itemId](CCOKDialog& box) {
    const bag::Detail* sold = bag::findDetail(uid);
    const i64 price = sold ? i64{kindOfItem(uid).integer("sell")} * (sold->level + 1) : 0;
    box.setItemOp("lk.appiont.text1", id, "lk.appiont.text2");
    box.OkNoticeExt2(gameText("lk.appiont.text10") + std::to_string(price));
  };
  question(this, {.yes = sell, .fill = offer});
}

void CBattleFlag::waitSellFlag(float) {
  if (take<Packet_S2C_SellItem_Ack>(this)) refresh();
}

void CBattleFlag::equipCallback() {
  if (openTab(kEquipTab)) parent()->removeFromParent();
}

void CBattleFlag::synthesisCallback() { openWindow("SynthesisFlag", {.z = std::max(kComposeZ, parent()->z())}); }

}  // namespace items
