#pragma once

// To embed it, in a window that counts in design points:
//
//   generals_ = add(make<CCGeneralsPanel>(Vec{12, 11}, 0, em_GeneralType::Training, true, true), {12, 11});
//   generals_->showTrainNums = true;                     // a count line, if any, before the first fill
//   generals_->setInfoPanel(add(make<CCGeneralInfoPanelNew>(false, this), {143, 11}, 5));
//   generals_->updateGenerals(GlobelValue::generalList, false);      // chooses a row, so the side panels fill
//   generals_->updateExWeaponStar();
//
// The window owns the side panels. One of its own inherits GeneralSidePanel; null detaches it.

#include "engine/label.h"
#include "engine/layer.h"
#include "state/window_statics.h"
#include "ui/generals/side_panel.h"
#include "ui/kit/kept.h"
#include "ui/kit/screen_name.h"

class GeneralList;
namespace Protocol {
struct Packet_S2C_BosomFriendInfo;
struct SGeneralInfo;
}  // namespace Protocol

// By the window that hosts the list.
enum class em_GeneralType {
  General,
  Training,
  Equipment,
  Formation,
  BeautyColumn,  // the formation window's second list
  Recruit,
  SeaTraining,
  Award,
  Soul,
};

// The column of the player's generals or beauties, from which he picks the one to work on.
class CCGeneralsPanel : public Layer, public GeneralsPanelStatics {
 public:
  static inline CCGeneralsPanel* pThis = nullptr;  // the newest living one that was made current

  // While both are set, a new panel gets a confirm button that reports the chosen general.
  static inline Weak<Object> m_target;
  static inline Callback<Node*, u32> m_handle;

  // The first row chosen is `index_shared`, whatever the second argument.
  CCGeneralsPanel(Vec pos, int, em_GeneralType kind, bool makeCurrent, bool rememberOffset);
  ~CCGeneralsPanel() override;

  // ---- The side panels.
  void setInfoPanel(GeneralSidePanel* card);  // a CCGeneralInfoPanel or a CCGeneralInfoPanelNew; both may be attached
  void setSeaGenInfoPanel(GeneralSidePanel* panel) { sides_[kSeaCard] = panel; }
  void setTrainInfoPanel(GeneralSidePanel* panel) { sides_[kTraining] = panel; }
  void setSeaTrainInfoPanel(GeneralSidePanel* panel) { sides_[kSeaTraining] = panel; }
  void setEqPanel(GeneralSidePanel* panel) { sides_[kEquipment] = panel; }
  void setSoldierPanel(GeneralSidePanel* panel) { sides_[kSoldiers] = panel; }
  void setRestructionPanel(GeneralSidePanel* panel) { sides_[kRestruction] = panel; }
  void setGeneralSoul(GeneralSidePanel* panel) { sides_[kSoul] = panel; }
  void setReinforcedSoliderPanel(GeneralSidePanel* panel) { sides_[kReinforcement] = panel; }
  void setGeneralAwardPanel(GeneralSidePanel* panel) { sides_[kAward] = panel; }
  void setGeneralNewAwardPanel(GeneralSidePanel* panel) { sides_[kNewAward] = panel; }
  void setBosomFriendInfoPanel(GeneralSidePanel* panel) { sides_[kBeautyCard] = panel; }
  void showChosen();         // turns them all to the chosen general
  void updateGeneralInfo();  // refreshes them all; a card that shows somebody else goes on doing so

  // ---- The rows, in the order given. No record is kept. The chosen general stays chosen when they are given again.
  void updateGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool keepOffset);
  void updateBosomFriend(const Protocol::Packet_S2C_BosomFriendInfo& info);
  void follow(u32 oldId, u32 newId);  // a general has become another; the rows are given again after it
  void RememberGeneralListOffset();

  // ---- Marks on the rows. An id that is not listed changes nothing.
  void setGeneralStatus(unsigned id, bool shown);
  void setGeneralEqNumIconStatus(unsigned id);
  void setGeneralInFormation();
  void setMainGeneral(unsigned id);
  void updateExWeaponStar();
  void loadWeapons(float);

  // ---- The count line.
  static int generalLimit();  // how many the player may have in his service
  void updateGeneralNums();
  void updateTrainNums();
  void updateSeaTrainNums();

  // ---- For windows that let the player drag a row away.
  u32 getFingerOnGeneral() const;  // 0 for none
  void setIsInRect(bool inside);   // false: lifting the finger chooses nothing

  void showConfirmBtn(Node* parent);
  void selectGeneralCallBack(Object* sender);

  void onEnter() override;
  void onLeave() override;

  u32 selectGeneralId = 0;  // 0 for none
  Choice choice;            // whom he has chosen, also if that one is not listed at the moment
  int selectIndex = index_shared;
  bool showTrainNums = false, showGeneralNums = false;
  bool rememberOffset;
  const em_GeneralType listType;
  const Vec panelPos;
  GeneralList* generalList;

 private:
  // In the order in which they are refreshed.
  enum Side {
    kCard,
    kNewCard,
    kSeaCard,
    kTraining,
    kSeaTraining,
    kEquipment,
    kSoldiers,
    kRestruction,
    kSoul,
    kReinforcement,
    kAward,
    kNewAward,
    kBeautyCard,
    kSides
  };

  void scrollAfterFill(std::optional<Vec> former, bool keepOffset, int generals);
  void onGeneralRenewed();
  void renew(const std::function<void()>& refresh);
  void showWeaponStars();

  std::array<Weak<GeneralSidePanel>, kSides> sides_;
  Weak<CCGeneralsPanel> formerCurrent_;
  bool weaponsKnown_ = false;
  Label* numsLabel;
};
