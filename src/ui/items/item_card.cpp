/*
 * Builds and fills the rows of the item card. The constructor makes the groups of all families at
 * once and keeps pointers to the labels that change; later calls switch groups through showOnly
 * and write new texts. Nothing is rebuilt, so a filling has to overwrite or clear what the item
 * before it left. Equipment is filled in stages, with showEquipment arranging rows and name before
 * values, enchants and preview are added, while the other families take one call.
 */
#include "ui/items/item_card.h"

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "state/item_tools.h"
#include "ui/items/popup_parts.h"
#include "ui/kit/figures.h"

using popup::addRow;
using popup::addValue;
using popup::kRowStep;
using popup::kValueX;

namespace {

constexpr Colour kEffectOrange{241, 162, 14}, kFlagOrange = Colour::hex(0xFF6600), kFlagGreen = Colour::hex(0x33CC00);
constexpr int kSubValueRow = 5, kFirstAttributeRow = 6, kFirstEnchantRow = 9, kLastRow = 10;
constexpr int kLimitTag = 1234, kCountTag = 2222;
// Tells showPreview that an attribute has no new value. -100 is exact as a float, so comparing it
// with a double by == works.
constexpr float kNoNewValue = -100;
constexpr float kFlagRuleX = 93, kFlagNoteX = 15;

TextNode* addNumber(Node* row, float fromMiddle = kValueX) {
  auto* number = figureLabel(row, "", row->contentSize().centre() + Vec{fromMiddle, 0}, 1);
  number->setScale(0.8f);
  return number;
}

// The effect's name, and its value after it.
std::pair<TextNode*, TextNode*> addEffect(Node* row) {
  TextNode* value = addNumber(row, 28);
  value->setAnchor(kLeft);
  value->setColour(kEffectOrange);
  return {addValue(row, -4), value};
}

Label* addAt(Node* row, float x, Colour colour, Vec anchor = kCentre) {
  return label(row, {}, {x, row->height() / 2}, 14, colour, anchor);
}

void placeInRow(Node* part, float fromMiddle) { part->setX(part->parent()->width() / 2 + fromMiddle); }

std::string numbered(const char* key, int number) { return key + std::to_string(number); }

// The longest double has 309 digits in this format, which the buffer holds. The plus doesn't
// depend on the sign: whole(12.4, true) gives +12, and the attribute rows ask for it only where
// the value isn't negative.
std::string whole(double value, bool plus = false) {
  char text[400];
  std::snprintf(text, sizeof text, plus ? "+%1.0f" : "%1.0f", value);
  return text;
}

std::string levelText(int level) { return std::to_string(level) + gameText("eq.lvl"); }
std::string limitText(const char* key, XmlRecord kind) { return gameText(key) + levelText(kind.integer("needLevel")); }
XmlRecord effectOf(XmlRecord kind) { return TypeLookups::getEffectType(kind.integer("effectType")); }

void showName(TextNode* name, XmlRecord kind) {
  name->setText(kind.text("name"));
  name->setColour(qualityColour(kind.integer("qualityType")));
}

Colour flagColour(int effectType) {
  constexpr u32 kColours[] = {0xFF3333, 0xFF3333, 0x33CCFF, 0x33CCFF, 0xFFFF00, 0xFFFF00, 0x20e74c};
  // Types count from 1, so 3 takes the third entry, 0x33CCFF. Types below 1 or above 7 get white.
  return effectType >= 1 && effectType <= std::ssize(kColours) ? Colour::hex(kColours[effectType - 1]) : kWhite;
}

}  // namespace

ItemCard::ItemCard(Size card, TapCallback enchant) {
  addEquipment(popup::addRowGroup(this, card), enchant);
  addUtensil(popup::addRowGroup(this, card));
  addMaterial(popup::addRowGroup(this, card));
  addBox(popup::addRowGroup(this, card));
  addNamed(popup::addRowGroup(this, card));
  addFlag(popup::addRowGroup(this, card));
  showEmpty();
}

// Goes through all direct children, so the groups must be the card's only ones: anything else
// added to the card would be hidden by the next call.
void ItemCard::showOnly(Node* group) {
  for (Node* each : children()) each->setVisible(each == group);
}

// ---- Equipment

void ItemCard::addEquipment(Node* group, const TapCallback& enchant) {
  auto& eq = equipment_;
  eq.group = group;
  // Rows 1 to 8 take the captions eq1 to eq8, and rows 9 and 10 both take eq10. Index 0 stays
  // null, so that a row's index is also its number.
  for (int n = 1; n <= kLastRow; ++n)
    eq.rows[n] = addRow(group, n, numbered("eq", n < kFirstEnchantRow ? n : kLastRow));
  eq.name = addValue(eq.rows[1]);
  eq.level = addValue(eq.rows[2]);
  eq.limit = addValue(eq.rows[3], kValueX, kWhite);
  std::tie(eq.effect, eq.value) = addEffect(eq.rows[4]);
  eq.subValue = addNumber(eq.rows[kSubValueRow]);
  for (int i = 0; i < 3; ++i) {
    Node* row = eq.rows[kFirstAttributeRow + i];
    // Value and arrow start at the same spot, which works because the arrow stays hidden until
    // showPreview moves the value aside.
    eq.attributes[i] = {addNumber(row), addNumber(row, 43),
                        picture(row, "d748.png", row->contentSize().centre() + Vec{kValueX, 0})};
  }
  for (int i = 0; i < 2; ++i) {
    Node* row = eq.rows[kFirstEnchantRow + i];
    auto* slot = make<LabelItem>(labelOf("enchant.text10", 14, kFlagOrange), enchant);
    eq.enchants[i] = addMenuTo(row, 1)->add(slot, row->contentSize().centre() + Vec{kValueX, 0});
  }
  eq.rows[kLastRow]->setVisible(false);
}

void ItemCard::showEmpty() {
  showOnly(equipment_.group);
  emptyEquipment();
}

void ItemCard::emptyEquipment() {
  auto& eq = equipment_;
  for (TextNode* text : {eq.name, eq.level, eq.limit, eq.effect, eq.value, eq.subValue}) text->setText("");
  // The item before may have had a preview, which moved the values and showed the arrows; both are
  // undone here.
  for (const Attribute& attribute : eq.attributes) {
    attribute.value->setText("");
    placeInRow(attribute.value, kValueX);
    attribute.arrow->setVisible(false);
    attribute.next->setVisible(false);
  }
  showEnchants({}, false);
}

// The type with two enchants has no second value: the rows below close up and make room for the second enchant.
void ItemCard::showEquipment(XmlRecord kind) {
  showEmpty();
  const bool twoEnchants = kind.integer("type") == ItemType::kTwoEnchants;
  equipment_.rows[kSubValueRow]->setVisible(!twoEnchants);
  // `twoEnchants` counts as 1 when true: row 6 then stands 5 steps down, in the place of the
  // hidden row, and row 10 stands 9 down. For other types row n goes back to n steps, which is
  // needed as the card may have shown two enchants before.
  for (int n = kFirstAttributeRow; n <= kLastRow; ++n) equipment_.rows[n]->setY(-kRowStep * (n - twoEnchants));
  showEnchantRows(kind, true);
  showName(equipment_.name, kind);
}

void ItemCard::showEnchantRows(XmlRecord kind, bool shown) {
  equipment_.rows[kFirstEnchantRow]->setVisible(shown);
  equipment_.rows[kLastRow]->setVisible(shown && kind.integer("type") == ItemType::kTwoEnchants);
}

void ItemCard::showEnchants(const Protocol::Enchants& enchants, bool tappable) {
  for (int i = 0; i < 2; ++i) {
    // Type 0 is an empty slot: it shows the prompt and is the only one that can be tapped, and
    // that only if `tappable` allows it. A filled slot shows its enchant's name.
    const int type = int(i == 0 ? enchants.enchant1 : enchants.enchant2);
    equipment_.enchants[i]->setText(type ? EquipmentLookups::getEnchantNameByEffectType(type)
                                         : gameText("enchant.text10"));
    equipment_.enchants[i]->setEnabled(tappable && type == 0);
  }
}

// Leaves the name, the rows and the choice of group alone, so showEquipment has to come first;
// called afterwards, it would wipe these texts through showEmpty. A rolled 12 shows as +12 in
// green, 0 and -3 show without a plus in white.
void ItemCard::showValues(XmlRecord kind, const bag::Detail& values, const char* limitKey) {
  auto& eq = equipment_;
  eq.level->setText(levelText(i16(values.level)));
  eq.limit->setText(limitText(limitKey, kind));
  eq.effect->setText(effectOf(kind).text("name"));
  eq.value->setText(whole(values.mainValue, true));
  eq.subValue->setText(std::to_string(int(values.subValue)));
  const double rolled[] = {values.rebuildValue1, values.rebuildValue2, values.rebuildValue3};
  for (int i = 0; i < 3; ++i) {
    eq.attributes[i].value->setText(whole(rolled[i], rolled[i] > 0));
    eq.attributes[i].value->setColour(rolled[i] > 0 ? kGreen : kWhite);
  }
}

void ItemCard::showPreview(std::array<double, 3> next) {
  for (int i = 0; i < 3; ++i) {
    if (next[i] == kNoNewValue) continue;
    const Attribute& attribute = equipment_.attributes[i];
    // The old value is mirrored to the other side of the row's middle, which frees the arrow's
    // spot. Unlike in showValues, 0 counts as a gain for the new value: it shows as +0 in green,
    // while -4 is red.
    placeInRow(attribute.value, -kValueX);
    attribute.arrow->setVisible(true);
    attribute.next->setVisible(true);
    attribute.next->setText(whole(next[i], next[i] >= 0));
    attribute.next->setColour(next[i] >= 0 ? kGreen : kRed);
  }
}

void ItemCard::showUnrolled(XmlRecord kind) {
  auto& eq = equipment_;
  showEmpty();
  showName(eq.name, kind);
  eq.level->setText(levelText(1));
  eq.limit->setText(limitText("eq.limit", kind));
  eq.effect->setText(effectOf(kind).text("name"));
  eq.value->setText("+" + kind.text("effectValue"));
  eq.subValue->setText("??");
  for (const Attribute& attribute : eq.attributes) attribute.value->setText("??");
}

// ---- The lord's utensils

void ItemCard::addUtensil(Node* group) {
  utensil_.group = group;
  utensil_.name = addValue(addRow(group, 1, "jq1"));
  utensil_.level = addNumber(addRow(group, 2, "jq2"));
  std::tie(utensil_.effect, utensil_.value) = addEffect(addRow(group, 3, "jq3"));
  addValue(addRow(group, 4, "jq4"), kValueX, kRed)->setText(gameText("jq.limit"));
}

void ItemCard::showUtensil(XmlRecord kind, std::optional<double> value) {
  showOnly(utensil_.group);
  showName(utensil_.name, kind);
  utensil_.level->setText(std::to_string(kind.integer("level")));
  utensil_.effect->setText(effectOf(kind).text("name"));
  // Without a value the effect's name stands alone; a value of 0 still shows, as +0.
  utensil_.value->setText(value ? whole(*value, true) : "");
}

// ---- Materials, boxes, and what has only a picture and a name

void ItemCard::addMaterial(Node* group) {
  material_.group = group;
  material_.name = addValue(addRow(group, 1, "cailiao.text1"));
  material_.level = addNumber(addRow(group, 2, "cailiao.text2"));
  material_.limit = addValue(addRow(group, 3, "cailiao.text3"), kValueX, kRed);
  material_.limit->setText(gameText("cailiao.limit"));
  material_.limit->setTag(kLimitTag);
  material_.count = addValue(addRow(group, 4, "cailiao1.text2"));
  material_.count->setTag(kCountTag);
  material_.about = textBlock(group, {}, {0, -197}, 16, kPaleYellow, {150});
}

void ItemCard::showMaterial(XmlRecord kind, u32 count) {
  showOnly(material_.group);
  showName(material_.name, kind);
  material_.level->setText(std::to_string(kind.integer("level")));
  material_.limit->setVisible(kind.integer("type") == ItemType::kMaterial);
  material_.count->setText(std::to_string(count));
  material_.about->setText(kind.child("Content").content());
}

void ItemCard::addBox(Node* group) {
  box_.group = group;
  box_.name = addValue(addRow(group, 1, "baoxiang.text1"));
  Node* levelRow = addRow(group, 2, "baoxiang.text2");
  box_.levelCaption = levelRow->child<Label>(2);
  box_.level = addNumber(levelRow);
  // The level row carries two values, a figure and a text; showBox fills one and empties the
  // other.
  box_.giftLevel = addValue(levelRow);
  box_.count = addValue(addRow(group, 3, "baoxiang.text3"));
  box_.about = popup::addParagraph(group, 4, 14);
}

void ItemCard::showBox(XmlRecord kind, std::optional<u32> owned) {
  // Only an owned box of boxType 1 tells the level it needs. Without a count the same box shows
  // its plain level under the usual caption, and the count stays blank, while an owned 0 is
  // written as 0.
  const bool levelGift = owned && kind.integer("boxType") == 1;
  showOnly(box_.group);
  showName(box_.name, kind);
  if (box_.levelCaption) popup::showKey(box_.levelCaption, levelGift ? "baoxiang.text5" : "baoxiang.text2");
  box_.level->setText(levelGift ? "" : std::to_string(kind.integer("level")));
  box_.giftLevel->setText(levelGift ? gameText("lvl.gift.text8", kind.integer("needLevel")) : "");
  box_.count->setText(owned ? std::to_string(*owned) : "");
  box_.about->setText(kind.child("Content").content());
}

void ItemCard::addNamed(Node* group) {
  constexpr float kStep = 40;
  named_.group = group;
  named_.name = addValue(addRow(group, 1, "cailiao1.text1", kStep));
  Node* countRow = addRow(group, 2, "cailiao1.text2", kStep);
  named_.countCaption = countRow->child<Label>(2);
  named_.count = addNumber(countRow);
}

void ItemCard::showNamed(const std::string& name, i64 count, bool otherCaption) {
  showOnly(named_.group);
  if (named_.countCaption) popup::showKey(named_.countCaption, otherCaption ? "cailiao1.textExt" : "cailiao1.text2");
  named_.name->setText(name);
  named_.count->setText(std::to_string(count));
}

// ---- Battle flags

void ItemCard::addFlag(Node* group) {
  flag_.group = group;
  Sprite* header = picture(group, "UI/a/a1008.png", {8, 16});
  flag_.header = addAt(header, header->width() - 5, kWhite, kRight);
  Node* rows[4];
  for (int i = 0; i < 4; ++i) rows[i] = addRow(group, i + 1, numbered("battleFlag.text", i + 1));
  flag_.name = addAt(rows[0], 80, kFlagOrange);
  flag_.level = addAt(rows[0], 110, kFlagGreen, kLeft);
  flag_.limit = addAt(rows[1], 100, kPaleYellow);
  flag_.effect = addAt(rows[2], 80, kPaleYellow);
  flag_.value = addAt(rows[2], 110, kFlagOrange, kLeft);
  // The first extra effect goes into the fourth row, the other three into the box below, at 26, 52
  // and 78 under its title.
  flag_.effects[0] = {addAt(rows[3], 80, kPaleYellow), addAt(rows[3], 110, kFlagGreen, kLeft)};

  Sprite* more = picture(group, "UI/a/a1004.png", {0, -190});
  const float middle = more->width() / 2, titleY = more->height() - 12;
  popup::showKey(label(more, {}, {middle, titleY}, 14), "battleFlag.text5");
  for (int line = 1; line <= 3; ++line) {
    const float y = titleY - 26 * line;
    flag_.effects[line] = {label(more, {}, {middle - 20, y}, 14, kPaleYellow),
                           label(more, {}, {middle + 20, y}, 14, kFlagGreen, kLeft)};
  }
}

void ItemCard::showFlag(XmlRecord kind, const bag::Detail* flag, bool preview) {
  showOnly(flag_.group);
  flag_.name->setText(kind.text("name"));
  // Cleared before the check on `flag`, so that without one just the name is left, and so that a
  // flag with fewer effects than the last keeps no old lines.
  for (TextNode* text : {flag_.header, flag_.level, flag_.limit, flag_.effect, flag_.value}) text->setText("");
  for (const FlagEffect& line : flag_.effects) {
    line.name->setText("");
    line.rule->setText("");
  }
  if (!flag) return;

  const int level = i16(flag->level);
  // upgradeEffect is a percentage: 150 turns an effectValue of 20 into +30. Below level 1 no
  // upgrade is looked up and the value stays as it is.
  const double factor = level < 1 ? 1 : EquipmentLookups::getBattleFlagUpgrade(level).number("upgradeEffect") / 100;
  flag_.level->setText("+" + std::to_string(level));
  // Comes after the name's new text, as the right edge depends on it.
  flag_.level->setX(flag_.name->boundingBox().right());
  flag_.limit->setText(limitText("eq.limit", kind));
  flag_.effect->setText(effectOf(kind).text("name"));
  flag_.value->setText(whole(kind.number("effectValue") * factor, true));
  flag_.header->setText(effectOf(kind).text("display"));
  flag_.header->setColour(flagColour(kind.integer("effectType")));

  // Four effects fit at most, and further ones are left out; a preview shows just the first.
  const size_t shown = std::min(flag->extraAttrs.size(), preview ? 1 : flag_.effects.size());
  for (size_t i = 0; i < shown; ++i) {
    const auto& [typeId, value] = flag->extraAttrs[i];
    const XmlRecord type = TypeLookups::getBattleFlagType(int(typeId));
    flag_.effects[i].name->setText(type.text("name"));
    // The value is a fraction, so 0.05 is told as 5%.
    flag_.effects[i].rule->setText(type.text("regulation") + TextTools::doubleToString(value * 100) + "%");
  }
  // In a preview the second line has no effect, so its rule label carries the note, moved from 93
  // to 15. The position is set in both cases because the card is reused. A flag without extra
  // effects gets no note.
  Label* note = flag_.effects[1].rule;
  note->setX(preview ? kFlagNoteX : kFlagRuleX);
  if (preview && shown > 0) note->setText(gameText("battleFlag.text6"));
}
