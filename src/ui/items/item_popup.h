#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "engine/sprite.h"

class ItemCard;
class TickBox;
namespace Protocol {
struct Packet_S2C_LoadSingleEquipmentInfo;
}

// Offers the chat channels in which the player can show an item.
class CCItemShowArea : public Layer {
 public:
  CCItemShowArea();
  void showItem(int uid);

  u32 itemId = 0;

 private:
  void send(u8 channel);
};

// Tells of one item, the player's own or one from the tables. A window makes its own and places it by its lower left
// corner, or borrows the scene's. `uid` is the key of an item in the bag, `configId` a kind of item.
class ItemInfoPanel : public Layer {
 public:
  static constexpr int kSharedTag = 19891007, kLockTag = 20082012, kFirstAttributeLockTag = 20130830;

  ItemInfoPanel();
  static ItemInfoPanel* sharedItemInfoPanel();  // in shop mode

  void setIsShopUse(bool shop) { isShopUse = shop; }  // in a shop it can be neither shown nor cast
  void close();
  Size cardSize() const { return size_; }

  // ---- An item of the bag.
  void updateInfos(u32 uid, bool rebuildPreview = false, bool showAttributeLocks = false);
  // `appendDialog` is told before the cast button opens its window.
  void updateInfosExt(Callback<> appendDialog, u32 uid, bool rebuildPreview, bool showAttributeLocks);
  // Asks for the detail if need be, moves to the point times the screen's scale, and shows itself.
  void showItem(u32 uid, Vec at);
  void checkItemStatus(int generalId);  // the level limit turns red if he is too low for it
  void runRebuildAction();
  void hideAttributeLocks() { hasAttributeLocks_ = false; }

  // ---- Anything else. Only the form with a point moves and shows the pop-up.
  void showItem(int configId, int level, double value1, double value2, double value3, int etch29, int etch30,
                int etch31, int uid);
  void showItem(int configId, int level, double value1, double value2, double value3, int etch29, int etch30,
                int etch31, Vec at);
  void showItem(const std::string& picture, const std::string& name, i64 count, int useExtCaption);
  void showKind(int configId) { showItem(configId, 1, 0, 0, 0, 0, 0, 0, 0); }
  void updateLocalInfos(int configId);  // equipment whose further values are still to be rolled
  // The record's `dbId` is the flag's kind.
  void showFlagItem(const Protocol::Packet_S2C_LoadSingleEquipmentInfo& flag, bool preview);

  // ---- Its buttons. They ask the item on the card, so that they follow whatever becomes of it.
  enum class Lock { None, Open, Locked, Unlocking };  // none while its detail is still to come, too
  Lock lock() const;
  void itemCastCallback();
  void onLeave() override;

  bool isShopUse = false;
  u32 itemId = ~u32{0};
  int quality = 0;
  CCItemShowArea* showArea;
  Callback<> append;

 private:
  void addLockButton(Menu* menu);
  void addSlotsAndToggles(Menu* menu);
  void onShow();
  void onLock();
  void onToggle(int index);
  void openEnchanting(Object* opener);

  bool offersLock() const;
  bool offersCast() const;
  void showNothing();
  void showIcon(const std::string& file);
  void showEtches(XmlRecord kind, std::array<int, 3> ids);
  void showOwnedEquipment(XmlRecord kind, bool rebuildPreview);

  Size size_;
  Sprite* icon_;
  ItemCard* card_;
  std::array<MenuItem*, 3> etchButtons_;
  std::array<TickBox*, 3> toggles_;
  bool isOwn_ = false;  // the card tells of the item `itemId` in the bag
  bool hasAttributeLocks_ = false;
};
