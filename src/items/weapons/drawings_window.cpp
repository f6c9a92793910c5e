#include "items/weapons/drawings_window.h"

#include "config/lookups/equipment_lookups.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/items/label_line.h"
#include "ui/items/weapon_rules.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kComposeStones = 500;
constexpr int kUniversalPieces = 9;  // their group, and the first of them
constexpr int kWeaponTab = 78, kPopUpZ = 10000;
constexpr int kListTag = 765, kGroupCountTag = 123, kSlotCountTag = 321;
constexpr float kIconScale = 0.6f;
constexpr Colour kPresentGreen{4, 255, 128}, kMissingOrange{250, 157, 47};
constexpr Looks kActionLooks{"c281_1.png", "c281_2.png", "c281_3.png"};
constexpr Vec kActionAt{450, 33};
constexpr Vec kPiecePlaces[] = {{85, 252}, {265, 252}, {85, 85}, {265, 85}};

XmlRecord drawingOf(int id) { return EquipmentLookups::getExclusiveWeaponInfo(id); }
bool isWhole(XmlRecord drawing) { return !drawing.text("needDrawing").empty(); }
std::string pictureOf(XmlRecord drawing, const char* which) { return "Image/ExWeapon/" + drawing.text(which); }

int substituteFor(XmlRecord piece) {
  return piece.integer("type") + (piece.integer("belong") == kUniversalPieces ? 1 : 5);
}

std::string slotFrame(int slot) {
  return "Image/ExWeapon/ExclusiveWeaponIcon/ZW000_0" + std::to_string(slot + 1) + ".png";
}

// Part 0 is the whole. The first weapons have their number in the file's name too.
std::string partPicture(int composite, int part) {
  constexpr int kFirstShortNamed = 5;
  const int number =
      composite == weapon::kUniversalDrawing ? 0 : EquipmentLookups::getExclusiveWeaponByDrawingID(composite).ident();
  const std::string folder = weapon::folderOf(number);
  if (number >= kFirstShortNamed) return folder + std::to_string(part) + ".png";
  return folder + "SB0" + weapon::twoDigits(number) + (part == 0 ? "" : "-" + std::to_string(part)) + ".png";
}

}  // namespace

CExWeaponResDlg::CExWeaponResDlg() {
  withFiles(this, {{"UI/a/a402.png", "UI/a/a968.png", "UI/a/a1088.png"}}, &CExWeaponResDlg::waitRes);
}

void CExWeaponResDlg::waitRes(bool ok, int) {
  if (ok) reload();
}

void CExWeaponResDlg::reload() { ask(this, Packet_C2S_ExWeaponMeterial(), &CExWeaponResDlg::loadMaterial); }

void CExWeaponResDlg::loadMaterial(float) {
  if (!take<Packet_S2C_ExclusvieWeaponResourseNew>(this)) return;
  if (!left_) initUI();
  updateScroll();
}

void CExWeaponResDlg::initUI() {
  left_ = picture(this, "UI/a/a402.png", {12, 11}, kBottomLeft);
  label(left_, "exWeapon.text1", {left_->width() / 2, left_->height() - 11}, 14, kPaleYellow);
  Sprite* panel = picture(this, "UI/a/a968.png", {left_->boundingBox().right() + 4, 11}, kBottomLeft);
  right_ = panel->add(make<Node>(), {});
  right_->setContentSize(panel->contentSize());
  menu_ = addMenuTo(panel, 1);
  cells_ = list(left_, {.pos = {18, 19},
                        .view = {225, 385},
                        .grid = {3, 75, 70, 37, 35},
                        .markScale = 0.7f / kIconScale,
                        .id = [this](int i) { return groupAt(i); },
                        .cell = [this](int i) { return groupCell(groupAt(i)); },
                        .picked = [this](int i) { materialOnClick(groupAt(i)); },
                        .nonePicked = [this] { clearDisplay(); }});
  cells_->setTag(kListTag);
}

void CExWeaponResDlg::clearDisplay() {
  right_->removeAllChildren();
  menu_->removeAllChildren();
}

// ---- The groups

int CExWeaponResDlg::groupAt(int index) const { return std::next(groups_.begin(), index)->first; }

i64 CExWeaponResDlg::countOf(int group) const {
  i64 sum = 0;
  for (int id : groups_.at(group)) sum += weapon::drawingsOwned(id);
  return sum;
}

XmlRecord CExWeaponResDlg::chosenDrawing() const {
  return groups_.contains(group_) ? drawingOf(groups_.at(group_).front()) : nullptr;
}

void CExWeaponResDlg::updateScroll() {
  groups_.clear();
  for (const auto& [id, count] : GlobelValue::s_exWeaponMaterial.materials) {
    if (const XmlRecord drawing = drawingOf(int(id)); drawing && count > 0)
      groups_[drawing.integer("belong")].push_back(int(id));
  }
  cells_->reload(int(groups_.size()));
  if (!groups_.empty()) return;
  clearDisplay();
  button(menu_, {kActionLooks, "exWeapon.text2", right_->contentSize().centre()},
         {this, &CExWeaponResDlg::toAppointCallback});
}

Node* CExWeaponResDlg::groupCell(int group) {
  auto* cell = make<SpriteItem>(iconOf(pictureOf(drawingOf(groups_.at(group).front()), "iconInList")));
  cell->setScale(kIconScale);
  cell->setTag(group);
  label(cell, std::to_string(countOf(group)), {82, 14}, 20, kWhite, kRight)->setTag(kGroupCountTag);
  return cell;
}

void CExWeaponResDlg::materialOnClick(int group) {
  group_ = group;
  replaced_ = {};
  refresh();
}

// ---- The chosen group

void CExWeaponResDlg::refresh() {
  const XmlRecord drawing = chosenDrawing();
  if (!drawing) return;
  const int composite = drawing.integer("targetObject");
  std::vector<std::string> files{partPicture(composite, 0)};
  for (int slot = 0; slot < kPieces; ++slot) {
    files.insert(files.end(), {slotFrame(slot), partPicture(composite, slot + 1)});
    const XmlRecord piece = drawingOf(group_ + slot);
    if (isWhole(drawing) || !piece) continue;
    files.push_back(pictureOf(piece, "icon"));
    if (slot == 0) files.push_back(pictureOf(piece, "iconGray"));
  }
  DownloadHelper::getInstance()->addMission(files, {this, &CExWeaponResDlg::refreshAfterDownload});
}

// Also without its pictures: the buttons act on the chosen group, so no other may stay on show.
void CExWeaponResDlg::refreshAfterDownload(bool, int) {
  const XmlRecord drawing = chosenDrawing();
  if (!drawing) return;
  const int composite = drawing.integer("targetObject");
  clearDisplay();

  Node* title = label(right_, weapon::drawingName(composite), {20, right_->height() - 25}, 16, kPaleYellow, kLeft);
  if (const XmlRecord made = EquipmentLookups::getExclusiveWeaponByDrawingID(composite))
    title = labelAfter(title, "(" + GeneralTools::getGeneralName(made.integer("generalId")) + ")", 16, kWhite);
  Sprite* whole = picture(right_, partPicture(composite, 0), {185, 205});
  picture(right_, "d1136.png", whole->position(), kCentre, 1);
  isWhole(drawing) ? showWhole(drawing) : showPieces(title, whole, composite);

  if (Node* cell = cells_->cell(cells_->chosen()))
    cell->child<Label>(kGroupCountTag)->setText(std::to_string(countOf(group_)));
}

void CExWeaponResDlg::showWhole(XmlRecord drawing) {
  if (drawing.ident() == weapon::kUniversalDrawing) {
    Node* activate = button(menu_, {.looks = "c441", .at = {440, 205}}, {this, &CExWeaponResDlg::activeCallback});
    picture(activate, "d1248.png", activate->contentSize().centre(), kCentre, 1);
    return;
  }
  button(menu_, {kActionLooks, "exWeapon.text26", kActionAt}, {this, &CExWeaponResDlg::deComposeCallback});
  textBlock(right_, "exWeapon.text27", {440, 90}, 14, kCream, {130});
}

void CExWeaponResDlg::showPieces(Node* title, Node* whole, int composite) {
  int present = 0;
  for (int slot = 0; slot < kPieces; ++slot) {
    if (addSlot(slot)) {
      ++present;
    } else {
      picture(whole, partPicture(composite, slot + 1), kPiecePlaces[slot]);
    }
  }
  labelAfter(title, strf(" %d/%d", present, kPieces), 16, kPresentGreen);

  const bool enoughStones = weapon::stonesOwned() >= kComposeStones;
  const std::vector<Run> price{{"dialog.intensify.text25"},
                               {"exWeapon.text24", kDrawingGold},
                               {std::to_string(weapon::stonesOwned()) + "/", enoughStones ? kPresentGreen : kRed},
                               {std::to_string(kComposeStones)}};
  for (Node* part : labelLine(price, {380, 72})) right_->addChild(part, kLabelZ);

  const bool possible = enoughStones && present == kPieces;
  button(menu_, {kActionLooks, "exWeapon.text25", kActionAt}, {this, &CExWeaponResDlg::composeCallback})
      ->setEnabled(possible);
  if (!possible) return;
  for (const Rect& area : {Rect{366, 92, 142, 292}, Rect{366, 60, 142, 24}})
    right_->add(make<ColourLayer>(kBlack, 200, area.size()), area.origin());
}

bool CExWeaponResDlg::addSlot(int slot) {
  const XmlRecord piece = drawingOf(group_ + slot);
  const bool owned = weapon::drawingsOwned(group_ + slot) > 0;
  const bool present = owned || replaced_[slot];
  const int shown = owned || !present ? group_ + slot : substituteFor(piece);
  const float y = 346 - 72 * slot;
  const TapCallback tap{this, [this, slot] { patchCallback(slot); }};

  auto* frame = menu_->add(make<SpriteItem>(iconOf(slotFrame(slot)), nullptr, nullptr, tap), {400, y}, 0, slot);
  frame->setScale(kIconScale);
  frame->add(iconOf(pictureOf(drawingOf(shown), present ? "icon" : "iconGray")), frame->contentSize().centre(), 1);
  const Text count = present ? Text(std::to_string(weapon::drawingsOwned(shown)) + "/1") : Text("exWeapon.text3");
  label(frame, count, {frame->width() / 2, 14}, 22, present ? kPresentGreen : kMissingOrange)->setTag(kSlotCountTag);
  auto* action = button(menu_, {"c350", owned ? "exWeapon.text26" : "exWeapon.text51", {469, y}, slot, 20}, tap);
  action->setScale(0.7f);
  for (SpriteItem* item : {frame, action}) item->setEnabled(!replaced_[slot]);
  return present;
}

// ---- Actions

void CExWeaponResDlg::composeCallback() {
  const int composite = chosenDrawing().integer("targetObject");
  auto compose = [this, composite](bool) {
    ask(this, Packet_C2S_ExWeaponCompose::of(composite), &CExWeaponResDlg::composeTimer);
  };
  question(this, {.yes = compose})
      ->setLabels(labelLine({{"exWeapon.text36"},
                             {"exWeapon.text37", kWeaponPurple},
                             {"exWeapon.text38"},
                             {weapon::drawingName(composite), kDrawingGold},
                             {"exWeapon.text39"}},
                            {230, 275}));
}

void CExWeaponResDlg::deComposeCallback() {
  const XmlRecord drawing = chosenDrawing();
  auto decompose = [this, drawing](bool) {
    ask(this, Packet_C2S_ExWeaponDecompose::of(drawing.integer("targetObject")), &CExWeaponResDlg::deComposeTimer);
  };
  question(this, {.yes = decompose})
      ->setLabels(labelLine({{"exWeapon.text31"},
                             {drawing.text("name"), kMissingOrange},
                             {"exWeapon.text32"},
                             {"exWeapon.text33", kWeaponPurple},
                             {std::string("*1 ?")}},
                            {230, 275}));
}

void CExWeaponResDlg::composeTimer(float) {
  if (take<Packet_S2C_ExclusvieWeaponCompose>(this)) reload();
}

void CExWeaponResDlg::deComposeTimer(float) {
  if (take<Packet_S2C_ExclusvieWeaponDecompose>(this)) reload();
}

void CExWeaponResDlg::patchCallback(int slot) {
  const int id = group_ + slot;
  if (weapon::drawingsOwned(id) == 0) return offerSubstitute(slot, drawingOf(id));
  if (id >= kUniversalPieces && id < kUniversalPieces + kPieces) return toast("exWeapon.text54");
  openWindow("CPatchSellDlg", {.z = kPopUpZ, .p = jsonOf({{"drawingId", id}})});
}

void CExWeaponResDlg::offerSubstitute(int slot, XmlRecord piece) {
  if (!piece) return;
  const int substitute = substituteFor(piece);
  if (weapon::drawingsOwned(substitute) == 0) return toAppointCallback();

  std::vector<Node*> labels = labelLine(
      {{"exWeapon.text28"}, {weapon::drawingName(substitute), kWeaponPurple}, {"exWeapon.text29"}}, {250, 275});
  labels.push_back(centredLabel("exWeapon.text30", kScreenCentre, kPresentGreen));
  auto replace = [this, slot, group = group_](bool) {
    if (group != group_) return;
    replaced_[slot] = true;
    refresh();
  };
  question(this, {.yes = replace})->setLabels(labels);
}

void CExWeaponResDlg::activeCallback() {
  removeFromParent();
  openTab(kWeaponTab);
}

void CExWeaponResDlg::toAppointCallback() { openWindow("CExWeaponAccessDlg", {.z = kPopUpZ}); }

static const Door kDoor = door<CExWeaponResDlg>("CExWeaponResDlg");

}  // namespace items
