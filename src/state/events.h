#pragma once

// What handlers tell the windows above them. A window observes a name through engine/notifications.h; that nobody
// listens is normal. The comment on each name says what it carries and who is to act on it.
//
//   handler:  events::post(events::kWeaponUpgraded, m);
//   window:   const auto& m = events::payload<Packet_S2C_ExclusvieWeaponUpgrade>(object);

#include "engine/notifications.h"

namespace events {

template <class T>
struct Payload : Object {
  explicit Payload(const T& carried) : value(carried) {}
  const T& value;  // lives only as long as the post
};

inline void post(std::string_view name) { notifications::post(name); }

template <class T>
void post(std::string_view name, const T& value) {
  Payload<T> payload(value);
  notifications::post(name, &payload);
}

template <class T>
const T& payload(Object* object) {
  return dynamic_cast<Payload<T>&>(*object).value;
}

// A toast in the middle of the screen. Colours are texts like "0x00ff00".
struct Toast {
  std::string text;
  std::string colour;
};
// A toast of three parts in a row: `lead`, then `name` in its own colour, then `tail`.
struct RowToast {
  std::string lead;
  std::string tail;
  std::string name;
  std::string colour;
  std::string nameColour;
};
struct PowerChange {
  int before;
  int after;
};

inline constexpr char kToast[] = "toast";                 // Toast: CCNoticeLayer::showMsgCont at (400, 240)
inline constexpr char kRowToast[] = "toast.row";          // RowToast: CCNoticeLayer::showRoundMsg2 at (400, 240)
inline constexpr char kPowerChanged[] = "power.changed";  // PowerChange: CCNoticeLayer::showFightForceIncrease

// Nothing. The city has come on screen: CBMsg sends its reconnect request, if that is still pending.
inline constexpr char kCityEntered[] = "city.entered";

inline constexpr char kRolePlayTime[] = "role.playTime";  // u32 seconds: GameTimeLimit::setRolePlayTime

// Nothing: CCGeneralsPanel::updateGenerals with the roster and false, FormationArrangement::refreshUI.
inline constexpr char kGeneralRenewed[] = "general.renewed";
inline constexpr char kTokenExchanged[] = "general.token";   // nothing: CCResStorageDialog::loadRes(1, 0)
inline constexpr char kSkinGained[] = "general.skinGained";  // u32 skin id: FirstGetLayer::showGeneralSkin, z 255
inline constexpr char kSkinListCame[] = "general.skinList";  // nothing: CollectedGeneralDialog::initData
inline constexpr char kSpecialGeneralsChanged[] = "tavern.special";  // nothing: CCTarvernDialog::createSpecialGenerals

// Nothing. The attack button of ChangeFormationDialog: CCArmyDialog::menuCallback with tag 1.
inline constexpr char kAttackHandedBack[] = "campaign.attack";

inline constexpr char kMedalObtained[] = "medal.obtained";  // nothing: a CCMedalGetNotice on the running scene, z 50

inline constexpr char kFlagIntensified[] = "bag.flagIntensified";  // nothing: IntensifyItemScroll::updateItem
// Nothing. A piece has been cast or enchanted: windows that list items show them anew.
inline constexpr char kPieceCast[] = "bag.pieceCast";
inline constexpr char kOutfitsExchanged[] = "bag.outfitsExchanged";  // nothing: ChangeFormationDialog::RefreshInfo
// Packet_S2C_ExclusvieWeaponUpgrade: CExWeaponDetail::weaponUpgrade.
inline constexpr char kWeaponUpgraded[] = "weapon.upgraded";
inline constexpr char kWeaponAppointed[] = "weapon.appointed";  // AppointExWeaponInfo: FinalAppointLogLayer::addMsg

}  // namespace events
