/*
 * Shows an item by rewriting labels that were built once, not by making new nodes. The structs at
 * the end keep the pointers to them, which are null until the constructor has built the groups.
 * For equipment the order of calls matters: showEquipment clears the group, so values, enchants
 * and preview come after it.
 */
#pragma once

#include "config/xml_data.h"
#include "protocol/bag.h"
#include "state/bag.h"
#include "ui/kit/pieces.h"

// The rows of the item pop-up: one group for each family of items, of which one shows.
class ItemCard : public Node {
 public:
  ItemCard(Size card, TapCallback enchant);

  void showEmpty();
  void emptyEquipment();
  void showEquipment(XmlRecord kind);  // its name and the rows of its type, still without values
  // `limitKey` names the text put before the level that the type needs.
  void showValues(XmlRecord kind, const bag::Detail& values, const char* limitKey);
  // One entry for each attribute row; -100 leaves its row as it is.
  void showPreview(std::array<double, 3> next);
  void showEnchantRows(XmlRecord kind, bool shown);
  void showEnchants(const Protocol::Enchants& enchants, bool tappable);
  void showUnrolled(XmlRecord kind);
  // emptyEquipment doesn't reset this colour, so it stays until the next call.
  void warnOfLevel(bool tooLow) { equipment_.limit->setColour(tooLow ? kRed : kWhite); }

  void showUtensil(XmlRecord kind, std::optional<double> value);
  void showMaterial(XmlRecord kind, u32 count);
  void showBox(XmlRecord kind, std::optional<u32> owned);
  void showNamed(const std::string& name, i64 count, bool otherCaption);
  // A null `flag` leaves just the name; `preview` shows one extra effect at most.
  void showFlag(XmlRecord kind, const bag::Detail* flag, bool preview);

 private:
  struct Attribute {
    TextNode *value, *next;
    Node* arrow;
  };
  struct FlagEffect {
    Label *name, *rule;
  };

  void addEquipment(Node* group, const TapCallback& enchant);
  void addUtensil(Node* group);
  void addMaterial(Node* group);
  void addBox(Node* group);
  void addNamed(Node* group);
  void addFlag(Node* group);
  void showOnly(Node* group);

  struct {
    Node* group;
    std::array<Node*, 11> rows;  // from 1
    TextNode *name, *level, *limit, *effect, *value, *subValue;
    std::array<Attribute, 3> attributes;
    std::array<LabelItem*, 2> enchants;
  } equipment_{};
  struct {
    Node* group;
    TextNode *name, *level, *effect, *value;
  } utensil_{};
  struct {
    Node* group;
    TextNode *name, *level, *limit, *count, *about;
  } material_{};
  struct {
    Node* group;
    TextNode *name, *level, *giftLevel, *count, *about;
    Label* levelCaption;
  } box_{};
  struct {
    Node* group;
    TextNode *name, *count;
    Label* countCaption;
  } named_{};
  struct {
    Node* group;
    TextNode *header, *name, *level, *limit, *effect, *value;
    // The first lies in the fourth row, the others in the box below.
    std::array<FlagEffect, 4> effects;
  } flag_{};
};
