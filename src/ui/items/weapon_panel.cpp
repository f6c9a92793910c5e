/*
 * Shows a general's exclusive weapon in one of several modes: as seen in chat, beside a draw, or
 * managed by its owner. The interface is built when its base pictures have arrived. From then on
 * `refresh` settles general and step, fetches the weapon's own pictures, and the download's
 * callback fills in everything that depends on them. Outside chat the player's own weapon decides
 * the step, and the given one serves only if he has none. `background_` is null until the
 * interface exists, and most steps check it first.
 */
#include "ui/items/weapon_panel.h"

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/events.h"
#include "state/generals.h"
#include "ui/items/label_line.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr Colour kGainGreen{72, 255, 0};
constexpr Vec kActionAt{210, 60}, kNoteAt{210, 20};
constexpr const char* kFirstPicture = "Image/ExWeapon/SB000/SB00-1.png";
const std::string kMovieFolder = "Image/ExWeapon/PList/";

std::string frameName(const char* family, int number) { return family + std::to_string(number) + ".png"; }

// Returns the node that takes what stands under the heading.
Node* addBar(Node* parent, const char* key, float y) {
  // The returned node lies inside the bar, so its contents can be cleared without the heading, and
  // its parent is the bar itself.
  Sprite* bar = picture(parent, "d1129.png", {400, y});
  label(bar, key, bar->contentSize().centre(), 18, kPaleYellow);
  return bar->add(make<Node>(), {}, kLabelZ + 1);
}

void listEffects(Node* under, XmlRecord weapon, WeaponStep step) {
  under->removeAllChildren();
  // The first effect stands at y -16 and each further one 18 lower, so the second is at -34.
  float y = -16;
  for (const auto& [type, value] : EquipmentLookups::getExclusiveWeaponEffects(weapon.ident(), step.rank, step.stage)) {
    label(under, TypeLookups::getEffectType(type).text("name"), {5, y}, 16, kPaleYellow, kLeft);
    label(under, TextTools::floatTostr(value), {150, y}, 16, kGainGreen, kLeft);
    y -= 18;
  }
}

void addCost(Node* link, i64 owned, i64 needed) {
  labelAfter(link, " " + std::to_string(owned) + "/" + std::to_string(needed), 16, owned >= needed ? kGainGreen : kRed);
}

}  // namespace

CExWeaponDetail::CExWeaponDetail(tWeaponDetail mode) : mode_(mode) {
  setAnchor(kBottomLeft);
  claimTouches(0, false);
  notifications::observe(events::kWeaponUpgraded,
                         {this, [this](Object* posted) {
                            // Several of these panels may be listening at once. Only the one that
                            // the lookup by name finds reacts to the upgrade.
                            if (findNamed<CExWeaponDetail>("CExWeaponDetail") != this) return;
                            weaponUpgrade(events::payload<Protocol::Packet_S2C_ExclusvieWeaponUpgrade>(posted));
                          }});
  DownloadHelper::getInstance()->addMission({"UI/a/a966_1.png", "UI/a/a966_2.png", "UI/a/a1120.png", "UI/a/a1104.png",
                                             "UI/a/a956.png", "UI/a/a634.png", kFirstPicture},
                                            {this, &CExWeaponDetail::waitRes});
}

// The missions call back into this object, so they must not outlive it.
CExWeaponDetail::~CExWeaponDetail() { DownloadHelper::getInstance()->removeMission(this); }

void CExWeaponDetail::waitRes(bool ok, int) {
  // A background that is already there means the interface was built, and a second build would
  // double it.
  if (!ok || background_) return;
  initUI();
  // Catches up with a `refresh` that came before the interface and could only note the general and
  // the step.
  refresh(general_, step_.rank, step_.stage);
}

void CExWeaponDetail::initUI() {
  background_ = picture(this, "UI/a/a966_2.png", {}, kBottomLeft);
  plate_ = picture(background_, "d1131_1.png", {40, 320});
  badge_ = picture(background_, "d1132_1.png", {80, 380});
  picture_ = picture(background_, kFirstPicture, {220, 260});
  picture_->setScale(0.75f);
  effects_ = addBar(background_, "exWeapon.text14", 380);
  nextEffects_ = addBar(background_, "horse.info.text13", 260);
  // Hides the whole bar with its heading, since a weapon seen in chat shows no next step.
  nextEffects_->parent()->setVisible(mode_ != kWeaponOfChat);
  actions_ = background_->add(make<Node>(), {});
  menu_ = addMenuTo(background_);
  skills_ = addBar(background_, "exWeapon.text15", 140);
  switches_ = addMenuTo(skills_->parent());
}

bool CExWeaponDetail::hasGeneral(int general) { return roster::findListed(general); }

const Protocol::exclusiveWeaponInfo* CExWeaponDetail::getWeaponInfo(int general) const {
  // In chat the weapon is someone else's, so the player's own for the same general must not be
  // returned.
  return mode_ == kWeaponOfChat ? nullptr : weapon::owned(general);
}

XmlRecord CExWeaponDetail::record() const { return EquipmentLookups::getExclusiveWeaponByGeneral(general_); }

std::optional<WeaponStep> CExWeaponDetail::reached() const {
  // Empty when the player has no weapon for this general. In chat it is the step that `refresh`
  // was given.
  return mode_ == kWeaponOfChat ? step_ : weapon::stepOf(general_);
}

void CExWeaponDetail::refresh(int general, int rank, int stage) {
  // A general without an exclusive weapon changes nothing, and the panel keeps what it shows.
  if (!EquipmentLookups::getExclusiveWeaponByGeneral(general)) return;
  turnTo(general);
  step_ = {rank, stage};
  // The order matters: `reached` looks up `general_`, which `turnTo` has just set, and in chat it
  // returns `step_` itself. For an owned weapon the player's real step replaces the given one.
  step_ = reached().value_or(step_);
  if (background_) downLoadRes(general);
}

// The buttons on show are those of the weapon before, and its pictures may stay for as long as the new ones take.
void CExWeaponDetail::turnTo(int general) {
  // The general is exchanged even when nothing else is done, so it is also noted before the
  // interface exists. The same general again keeps its buttons.
  if (std::exchange(general_, general) == general || !background_) return;
  menu_->removeAllChildren();
  switches_->removeAllChildren();
}

// ---- Pictures

std::string CExWeaponDetail::stillPicture() const {
  const int number = record().ident();
  return weapon::folderOf(number) + "SB" + std::to_string(number) + "-1.png";
}

// Empty for a weapon without one. It grows finer with every second rank.
std::string CExWeaponDetail::movieName() const {
  constexpr size_t kNumberAt = 23;
  const std::string movie = record().text("uiMovie");
  // The weapon's number is the two characters at positions 23 and 24, so a shorter text has none
  // and counts as no movie.
  if (movie.size() < kNumberAt + 2) return "";
  const int number = std::atoi(movie.substr(kNumberAt, 2).c_str());
  // Ranks 1 and 2 give 1, ranks 3 and 4 give 2. The sum is made in 64 bits, so adding 1 can't
  // overflow an int.
  return "QT2" + weapon::twoDigits(number) + "_qlyyd_0" + std::to_string((i64{step_.rank} + 1) / 2);
}

void CExWeaponDetail::downLoadRes(int general) {
  std::vector<std::string> files{stillPicture()};
  for (WeaponSkill& skill : weapon::skillsOf(EquipmentLookups::getExclusiveWeaponByGeneral(general))) {
    files.push_back(skill.icon);
    // Each skill needs two pictures, "name.png" and "name_1.png". The path is changed in the
    // skill's own entry of this list after the first one has been stored.
    TextTools::replaceStr(skill.icon, ".png", "_1.png");
    files.push_back(skill.icon);
  }
  // What was still being fetched for the weapon shown before must not be drawn over this one.
  DownloadHelper::getInstance()->removeMission(this);
  DownloadHelper::getInstance()->addMission(files, {this, &CExWeaponDetail::refreshAfterDownload});
}

void CExWeaponDetail::refreshAfterDownload(bool ok, int) {
  if (!ok || !background_) return;
  plate_->setFrameNamed(frameName("d1131_", record().ident()));
  // In chat the badge needs a rank of at least 1, in the managed mode a weapon the player owns. In
  // the other modes it is hidden, and its frame is left alone.
  badge_->setVisible(mode_ == kWeaponOfChat ? step_.rank >= 1 : mode_ == kWeaponManaged && reached());
  if (badge_->visible()) badge_->setFrameNamed(frameName("d1132_", step_.rank));
  showPicture();
  showSkills();
  showEffects();
  // Cleared before each filling, because a `refresh` of the same general would otherwise put new
  // buttons and texts over the old ones.
  actions_->removeAllChildren();
  menu_->removeAllChildren();
  if (mode_ == kWeaponOfDraw) showOwnership();
  if (mode_ == kWeaponManaged) showAction();
}

void CExWeaponDetail::showPicture() {
  // A movie of the weapon before may still be running at its larger scale. It is stopped first, or
  // it would go on replacing the still picture.
  picture_->stopAllActions();
  picture_->setScale(0.75f);
  resources().spriteChangeFile(picture_, stillPicture());
  if (!isAnimated()) return;
  // A rank below 0 is shown as a grey still without a movie. For the others the still picture
  // stays until the movie's files have come.
  if (step_.rank < 0) {
    if (Sprite* grey = picture_->frame() ? picture_->greyCopy() : nullptr) picture_->setFrame(grey->frame());
  } else if (const std::string movie = movieName(); !movie.empty()) {
    DownloadHelper::getInstance()->addMission(Files{{kMovieFolder + movie + "_0*"}}.paths(),
                                              {this, &CExWeaponDetail::waitWeaponPlist});
  }
}

void CExWeaponDetail::waitWeaponPlist(bool ok, int) {
  if (!ok || !background_) return;
  const std::string movie = movieName();
  // The sheet has to be loaded before its frames can be found by name.
  sheets_.load(kMovieFolder + movie + "_0.plist");
  picture_->stopAllActions();
  // Without the first frame the still picture stays at its own scale and nothing is animated.
  if (!picture_->setFrameNamed(movie + "_0000.png")) return;
  picture_->setScale(1.25f);
  picture_->runAction(act::forever(Frames{movie + "_00%02d.png", 10, 1}.action()));
}

// ---- Words and buttons

void CExWeaponDetail::showEffects() {
  // Without a weapon the effects are those of rank 1, stage 0: {-1, -1} becomes {1, 0}, while a
  // reached {3, 2} stays as it is. The next effects are counted from the same step.
  const WeaponStep given = reached().value_or(WeaponStep{-1, -1});
  const WeaponStep step{given.rank >= 0 ? given.rank : 1, std::max(given.stage, 0)};
  listEffects(effects_, record(), step);
  if (mode_ != kWeaponOfChat) listEffects(nextEffects_, record(), step.next());
}

void CExWeaponDetail::showOwnership() {
  const bool has = hasGeneral(general_);
  // The line is joined from two labels so that the general's name can have the colour of its
  // quality.
  Label* line = label(actions_, has ? "exWeapon.text20" : "exWeapon.text19", kActionAt, 18, has ? kPaleYellow : kRed);
  const int quality = StoreLookups::getGeneralInfo(general_).integer("qualityType");
  labelAfter(line, GeneralTools::getGeneralName(general_), 18, qualityColour(quality));
  label(actions_, "exWeapon.text18", kNoteAt, 14, kPaleYellow);
}

void CExWeaponDetail::showAction() {
  // Without the general there is nothing to press, only a sentence in three pieces with the name
  // in its quality's colour.
  if (!hasGeneral(general_)) {
    const XmlRecord general = StoreLookups::getGeneralInfo(general_);
    Label* line = label(actions_, "exWeapon.text21", {120, 60}, 18, kRed);
    Label* name = labelAfter(line, general.text("name"), 18, qualityColour(general.integer("qualityType")));
    labelAfter(name, "exWeapon.text22", 18, kRed);
    return;
  }
  const std::optional<WeaponStep> step = reached();
  if (step && step->isHighest()) {
    Sprite* mark = picture(actions_, "UI/a/a1104.png", {210, 40});
    picture(mark, "d1231.png", mark->contentSize().centre() - Vec{0, 10});
    return;
  }
  // There are three cases under one button: a weapon that can be quenched, one that needs a break
  // first, and none yet. The last two both show the drawings as their cost.
  const bool quenches = step && !step->needsBreak();
  const char* caption = quenches ? "exWeapon.text8" : step ? "exWeapon.text23" : "exWeapon.text7";
  Node* action = button(menu_, {{"c235_1.png", "c235_2.png", "c235_3.png"}, caption, kActionAt},
                        {this, &CExWeaponDetail::quenchCallback});
  // The stage is read only when `quenches` is true, which implies that there is a step.
  quenches ? showQuenchRow(action, step->stage) : showDrawingRow();
}

Node* CExWeaponDetail::addLink(const Text& text, Vec at, Vec anchor) {
  auto* link = make<LabelItem>(labelOf(text, 16, kPaleYellow), TapCallback(this, &CExWeaponDetail::materialCallback));
  link->setAnchor(anchor);
  // Links live in the button menu, so they disappear with the buttons at the next filling or
  // change of general.
  return menu_->add(link, at);
}

void CExWeaponDetail::showQuenchRow(Node* quench, int stage) {
  // One empty star for each stage, 35 apart from x -80, with a filled one over each stage reached:
  // stage 2 fills those at -80 and -45. They hang on the button and go with it.
  for (int i = 0; i < WeaponStep::kLastStage; ++i) {
    picture(quench, "d1134_1.png", {-80 + 35 * i, 80});
    if (i < stage) picture(quench, "d1134_2.png", {-80 + 35 * i, 80});
  }
  Node* link = addLink("exWeapon.text24", kNoteAt, kRight);
  // If the cost is not known, the link stands without numbers.
  if (const Cost cost = nextCost(); cost.known) addCost(link, cost.own, cost.needed);
}

void CExWeaponDetail::showDrawingRow() {
  const std::string name = weapon::drawingName(record().integer("drawingId"));
  if (name.empty()) return;
  Node* own = addLink(name, {120, 20}, kCentre);
  const Cost cost = nextCost();
  if (!cost.known) return;
  addCost(own, cost.own, cost.needed);
  // Both kinds of drawing are measured against the same need. With 10 needed, 4 own and 12
  // universal, the first reads "4/10" in red and the second "12/10" in green.
  addCost(addLink(weapon::drawingName(weapon::kUniversalDrawing), {300, 20}, kCentre), cost.universal, cost.needed);
}

void CExWeaponDetail::materialCallback() { openWindow("CExWeaponAccessDlg", {.z = 10000}); }
