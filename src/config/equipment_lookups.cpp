/*
 * Answers questions about intensify steps, attribute stones, etches and weapon drawings from their
 * tables. Most look-ups read a table and return a record or one of its texts. Drawings are
 * different: attributes are first written into the parsed tree, once for each new tree, and later
 * look-ups find them there.
 */
#include "config/equipment_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"

namespace {

// Writes into the tree itself, so every holder of the record sees it. The drawing must not be
// none, since get() is dereferenced.
void assign(XmlRecord drawing, XmlRecord head, XmlRecord target) {
  drawing.get()->setAttribute("belong", head.text("ident"));
  drawing.get()->setAttribute("iconInList", head.text("icon"));
  drawing.get()->setAttribute("targetObject", target.text("ident"));
}

// The table only says which drawings a weapon needs; screens ask the other way round.
void completeDrawings(const XmlRecords& drawings) {
  const auto drawingOf = [&](int ident) { return drawings.where("ident", ident).last(); };
  const XmlRecords targets = drawings.whereIf([](XmlRecord each) { return !each.text("needDrawing").empty(); });
  // A pass of its own, before the parts are assigned: a target may also be a part of a set, and in
  // a single loop its own turn could overwrite what that set had written.
  for (XmlRecord target : targets) assign(target, target, target);
  for (XmlRecord target : targets) {
    std::set<int> ids;
    // The set sorts the idents and drops repeats, so the head is the lowest: "503,501,502" has
    // head 501.
    for (const std::string& id : TextTools::mySplitStr(target.text("needDrawing"), ",")) ids.insert(config::toInt(id));
    const XmlRecord head = drawingOf(*ids.begin());
    std::string grey = head.text("icon");
    // An icon "sword_01.png" becomes "sword_05.png"; all parts share the head's grey icon.
    TextTools::replaceStr(grey, "_01", "_05");
    for (int id : ids) {
      const XmlRecord part = drawingOf(id);
      if (!part) continue;
      part.get()->setAttribute("iconGray", grey);
      assign(part, head, target);
    }
  }
}

}  // namespace

float EquipmentLookups::getIntensifyIncreace(int quality, int itemKind) {
  // The two highest qualities have their rows further down, in whole numbers.
  constexpr int kFirstWholeQuality = 7;
  const XmlRecords rows = config::table(XML_NAME::Intensify).children("Type");
  // These are row positions, so inserting rows higher up in the table would shift them. Quality 7
  // starts at row 42, anything above at row 49, counted from 0.
  const int first = quality < kFirstWholeQuality ? 0 : quality == kFirstWholeQuality ? 42 : 49;
  for (int i = first; i < rows.count(); ++i) {
    if (rows[i].integer("qualityType") != quality || rows[i].integer("itemType") != itemKind) continue;
    return quality < kFirstWholeQuality ? rows[i].real("increase") : static_cast<float>(rows[i].integer("increase"));
  }
  return 0;
}

XmlRecord EquipmentLookups::getAttStoneInfoById(int ident) {
  return config::table(XML_NAME::AttStone).children("AttStone").byIdent(ident);
}

XmlRecord EquipmentLookups::getEtchXmlInfo(int type, int ident) {
  return config::table(XML_NAME::Etcheds).children("Etched").where("type", type).children("Level").byIdent(ident);
}

std::string EquipmentLookups::getEtchIcon(int type, int ident) {
  return ident != 0 ? getEtchXmlInfo(type, ident).text("icon") : "";
}

std::string EquipmentLookups::getEtchName(int type, int ident) {
  constexpr const char* kPlain[] = {"etched.text6", "etched.text7", "etched.text8"};
  constexpr const char* kHigh[] = {"etched.text9", "etched.text10", "etched.text11"};
  const XmlRecord etch = ident != 0 ? getEtchXmlInfo(type, ident) : nullptr;
  if (!etch) return "";
  std::string kind;
  // Type 30 with quality "2" takes kHigh[1], "etched.text10", as type 54 does below at any
  // quality. Other types get the level alone.
  if (type >= 29 && type <= 31) kind = gameText((etch.text("quality") == "2" ? kHigh : kPlain)[type - 29]);
  if (type >= 53 && type <= 55) kind = gameText(kHigh[type - 53]);
  return etch.text("level") + kind;
}

XmlRecord EquipmentLookups::getExclusiveWeaponInfo(int drawing) {
  static XmlRecord completed;
  const XmlRecord root = config::table(XML_NAME::ExclusiveWeaponDrawing);
  // A newly parsed tree lacks the added attributes, so a changed root is completed again.
  if (std::exchange(completed, root) != root) completeDrawings(root.children("Drawing"));
  return root.children("Drawing").byIdent(drawing);
}
