#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "engine/sprite.h"
#include "ui/generals/heads.h"

class TextNode;

// The icons of items, placed by their centre. None is null: an unknown item, and a picture that is still on its way,
// show the stand-by. `itemId` is a kind of item in the table, `uid` the key of one in the bag.

XmlRecord kindOfItem(u32 uid);  // the table's record; none when it is not in the bag
std::string itemPicture(XmlRecord kind);
Sprite* iconOf(const std::string& file);                 // over the stand-by
void changeIcon(Sprite* icon, const std::string& file);  // likewise

// Items carry no quality mark unless `look` is given and asks for one.
Node* itemHead(int itemId, Head look = {.mark = 0});

// What the cell of a bag item shows besides its icon.
struct ItemMarks {
  static constexpr int kWearerTag = 1101, kLevelTag = 1102, kCountTag = 1103, kTimedTag = 1104, kNewTag = 1105;

  float scale = 0.75f;
  bool wearer = false;  // the general's name, below
  bool level = false;   // "+12"
  bool count = false;   // of a stack
  bool timed = false;   // while its lifetime runs
  bool fresh = false;   // until the player has looked at it
};

// Tagged with the uid. For a `list` leave the tap out.
MenuItem* itemCell(u32 uid, ItemMarks marks = {}, TapCallback tap = {});
void refreshItemCell(Node* cell, ItemMarks marks);  // after its item has changed
void markItemSeen(Node* cell);                      // takes the "new" mark off, and tells the server

// The time that the chosen item has left, under its caption; hidden for an item without a limit. Placed by the caption.
class ItemTimeLeft : public Node {
 public:
  ItemTimeLeft();
  void showFor(u32 uid) { uid_ = uid; }

 private:
  int left() const;

  u32 uid_ = 0;
};
