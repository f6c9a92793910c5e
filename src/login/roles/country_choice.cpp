/*
 * Draws the creation map with its four buttons and, over it, the panel for the tapped choice. A
 * button's tag is its index into the tables here, and the same index finds its button and its
 * marker in the map layer. Until the first tap a timer moves a marker from country to country; a
 * tap stops it, records the choice and replaces the panel. The panel makes the name field and
 * hands it to the map layer, whose methods its buttons call for a random name and for entering.
 */
#include "login/roles/country_choice.h"

#include "config/lookups/store_lookups.h"
#include "login/login_tools.h"
#include "login/roles/role_names.h"
#include "platform/java_tools.h"
#include "state/channel.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/animation_maker.h"

namespace login {
namespace {

using Map = CCCreateCharacterNewLayer184;
using User = GameUserData;

constexpr int kMarkerZ = 30, kLoopFrames = 12;

struct Choice {
  Looks looks;
  Vec at;
  const char* marker;
  int markerFrames;
  Vec markerAt, glowAt;
};
// The row number is the button's tag. Rows 0 to 2 are countries 1 to 3; row 3 is kAnyCountryTag,
// whose glowAt stays empty because Anim_Begin takes the glow away for it.
constexpr Choice kChoiceRows[Map::kChoices] = {
    {"g6_6", {283, 182}, "QT181_03_", kLoopFrames, {283, 192}, {278, 189}},
    {"g6_7", {518, 145}, "QT181_05_", kLoopFrames, {518, 155}, {518, 165}},
    {"g6_8", {370, 330}, "QT181_04_", kLoopFrames, {370, 330}, {437, 305}},
    {"g6_5_1.png", {730, 60}, "QT181_08_", 20, {730, 60}, {}},
};

constexpr int kGeneralsShown[][5] = {
    {1597, 1488, 285, 267, 1028}, {1050, 1965, 1458, 1467, 999}, {369, 957, 1447, 2125, 1448}};

// Until the first tap the countries light up in turn.
constexpr int kAttractOrder[] = {2, 0, 1};
constexpr int kTicksPerCountry = 20;
int attractTick = 0;  // a later visit goes on where the last one stopped

Sprite* addLoop(Node* parent, const std::string& prefix, Vec at, int z, int frameCount = kLoopFrames) {
  Sprite* sprite = picture(parent, prefix + "0000.png", at, kCentre, z);
  Animation* animation = AnimationMaker::getAnimationByFrame4(prefix, prefix, frameCount, 0.2f);
  sprite->runAction(act::forever(act::animateOver(1, animation)));
  return sprite;
}

// addLoop centres the sprite, so half its height as y puts its lower edge on that of the map. The
// height is known only once the sprite exists, hence the move afterwards.
Sprite* addFigure(Node* map, const char* prefix, float x) {
  Sprite* figure = addLoop(map, prefix, {}, 1);
  figure->setPosition({x, figure->height() / 2});
  return figure;
}

void showAnyCountry(Node* generalsPanel) {
  static constexpr Piece kExplanation[] = {
      picture("g6_13.png", {400, 120}),
      label("createAccount.notice.randomcountry1", {350, 70}, 16, {255, 246, 205}),
      label("createAccount.notice.randomcountry2", {540, 70}, 16, {255, 225, 0}),
      label("createAccount.notice.randomcountry3", {600, 70}, 16, {255, 246, 205}),
  };
  addPieces(generalsPanel, kExplanation);
  addLoop(generalsPanel, "QT181_09_", {400, 230}, kMarkerZ);
}

// Makes one label for each UTF-8 character, so a character of several bytes stays whole. Each
// label hangs from its top edge, and its height moves the next one down: with labels 18 high, a
// text from 123 goes on at 105 and 87.
void writeDownwards(Node* parent, const std::string& text, Vec top) {
  for (const std::string& character : TextTools::parseUTF8String(text))
    top.y -= label(parent, character, top, 16, {237, 237, 128}, kTop)->height();
}

}  // namespace

CCCreateCharacterNewLayer184::CCCreateCharacterNewLayer184(Scene* scene) : scene_(scene) {
  for (const std::string& sheet :
       Files{{"Image/createCharacter_new184_203.plist", "UI/d_2.plist", "Image/Anim/QT181_0{1..9}.plist"}}.paths())
    sheets_.load(sheet);

  Sprite* map = picture(this, "g6_1.png", {}, kBottomLeft, 1);
  picture(map, "g6_1_1.png", {}, kBottomLeft, 1);
  picture(map, "g6_9.png", {map->width() / 2, map->height()}, kTop);
  Menu* choices = addMenuTo<MyMenu>(map, 2);
  for (int tag = 0; tag < kChoices; ++tag) {
    const Choice& row = kChoiceRows[tag];
    items_[tag] =
        button(choices, {.looks = row.looks, .at = row.at, .tag = tag, .z = 1}, {this, &Map::menuCallbackExt});
  }
  addFigure(map, "QT181_06_", 200);
  addFigure(map, "QT181_07_", 400);
  addFigure(map, "QT181_06_", 600)->setFlipX(true);
  schedule(&Map::ShowAnimBeforeChoose, 0.1f);
}

// Does nothing for a choice that is already lit: a second marker would overwrite the pointer to
// the first, which could then no longer be removed. The countries share one glow, which is made
// when needed and then moved.
void CCCreateCharacterNewLayer184::Anim_Begin(int tag) {
  if (markers_[tag]) return;
  const Choice& row = kChoiceRows[tag];
  items_[tag]->selected();
  if (tag == kAnyCountryTag) {
    if (glow_) std::exchange(glow_, nullptr)->removeFromParent();
  } else {
    if (!glow_) glow_ = addLoop(this, "QT181_01_", {}, kMarkerZ);
    glow_->setPosition(row.glowAt);
  }
  markers_[tag] = addLoop(this, row.marker, row.markerAt, kMarkerZ, row.markerFrames);
}

// Leaves the glow where it is; the next Anim_Begin moves or removes it.
void CCCreateCharacterNewLayer184::Anim_End(int tag) {
  if (!markers_[tag]) return;
  items_[tag]->unselected();
  std::exchange(markers_[tag], nullptr)->removeFromParent();
}

// Acts on ticks 0, 20, 40 and 60. Tick 0 lights the any-country button and tag 2; tick 20 puts out
// 2 and lights 0; tick 40 puts out 0 and lights 1; tick 60 puts out 1 and starts the count again.
// The any-country marker stays lit through later rounds, as nothing here ends it.
void CCCreateCharacterNewLayer184::ShowAnimBeforeChoose(float) {
  const int tick = attractTick++;
  if (tick % kTicksPerCountry != 0) return;
  const size_t turn = tick / kTicksPerCountry;
  turn == 0 ? Anim_Begin(kAnyCountryTag) : Anim_End(kAttractOrder[turn - 1]);
  if (turn < std::size(kAttractOrder)) return Anim_Begin(kAttractOrder[turn]);
  attractTick = 0;
}

void CCCreateCharacterNewLayer184::menuCallbackExt(Object* item) {
  const int tag = senderTag(item);
  if (tag < 0 || tag >= kChoices) return;
  // The timer has to stop, or it would go on lighting countries beside the chosen one.
  unschedule(&Map::ShowAnimBeforeChoose);
  for (int each = 0; each < kChoices; ++each) Anim_End(each);
  Anim_Begin(tag);
  if (tag == kAnyCountryTag) {
    choice_ = 0;
  } else {
    // Countries count from 1, since 0 stands for any country: tag 2 gives country 3.
    resetCountry(items_[tag], tag + 1);
  }
  // The former panel goes before the new one comes, so the tag stays unique. The name field
  // belongs to the panel and has to be fetched anew each time.
  scene_->removeChildByTag(CCChooseCountryLayer::kTag);
  nameField_ = scene_->add(make<CCChooseCountryLayer>(tag, this), {}, 2, CCChooseCountryLayer::kTag)->nameField();
}

// Unselects before it selects, so that tapping the same country twice leaves its button selected.
void CCCreateCharacterNewLayer184::resetCountry(MenuItem* item, int country) {
  if (selectedItem_) selectedItem_->unselected();
  selectedItem_ = item;
  item->selected();
  choice_ = country;
}

void CCCreateCharacterNewLayer184::beforeChannelReport() {
  if (!onChannel({"zad3x"})) return;
  logDebug("samsung bindrole");
  loginManager().registBindGame(User::s_vornId, User::s_vornPw, User::s_loginname, User::s_serverInfo);
}

void CCCreateCharacterNewLayer184::beforeWebReport() {
  if (User::s_vornId.empty()) {
    logDebug("GameUserData::s_vornId=GameUserData::s_loginname");
    User::s_vornId = User::s_loginname;
  }
  // Runs last, so on this channel the name from Java replaces the fallback above as well.
  if (onChannel({"ZADvivo"})) User::s_vornId = JavaTools::getInfo("getVivoUserName");
}

CCChooseCountryLayer::CCChooseCountryLayer(int choiceTag, Map* owner) : owner_(owner) {
  picture(this, "g6_10.png", {380, 350});
  Sprite* generalsPanel = picture(this, "g6_14.png", {400, 210}, kCentre, 1);
  Menu* buttons = addMenuTo(this, 2);
  addNameRow(buttons);
  button(buttons, {.looks = "g6_4_1.png", .at = {400, 30}, .z = 2}, {this, &CCChooseCountryLayer::enterGameCallBack});
  button(buttons, {.looks = "g6_11", .at = {700, 300}, .z = 2}, {this, &CCChooseCountryLayer::MenuBack});
  choiceTag == Map::kAnyCountryTag ? showAnyCountry(generalsPanel) : showCountry(choiceTag, generalsPanel);
  owner->menuRandomCallBack();
}

void CCChooseCountryLayer::addNameRow(Menu* buttons) {
  const Vec at = onChannel({"zadTV"}) ? Vec{650, 400} : Vec{400, 100};
  nameField_ =
      addField(picture(this, "g6_2.png", at, kCentre, 1), make<InputField>(14),
               {.textAt = {98, 15}, .touch = {{8, 12}, {190, 50}}, .limit = kRoleNameLimit, .anchor = kCentre});
  // The button keeps its distance from the field in both layouts: it lies at {490, 100} or {740,
  // 400}.
  button(buttons, {.looks = "g6_3.png", .at = at + Vec{90, 0}, .z = 2}, {owner_.get(), &Map::menuRandomCallBack});
}

void CCChooseCountryLayer::showCountry(int choiceTag, Node* generalsPanel) {
  picture(this, strf("g6_16_%d_1.png", choiceTag + 1), {400, 374}, kCentre, 1);
  picture(this, strf("g6_12_%d.png", choiceTag + 1), {300, 370}, kCentre, 1);
  int position = 0;
  for (int generalId : kGeneralsShown[choiceTag]) createWJIcon(position++, choiceTag, generalId);
  label(generalsPanel, "createAccount.notice.tip", {400, 33}, 12, {255, 244, 70});
  writeDownwards(picture(generalsPanel, "g6_17.png", {115, 120}), gameText("createAccount.notice.desc"), {18, 123});
}

// The cast makes a negative tag huge, so one comparison refuses it as well as a tag without a row
// of generals. The frame is drawn before the lookup: an unknown general leaves an empty frame, and
// the others keep their places.
void CCChooseCountryLayer::createWJIcon(int position, int choiceTag, int generalId) {
  constexpr int kBestBadge = 4;
  if (size_t(choiceTag) >= std::size(kGeneralsShown)) return;
  Sprite* frame = picture(this, strf("g6_15_%d.png", choiceTag + 1), {200 + 100 * position, 215}, kCentre, 5);
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  if (!general) return;

  const float middle = frame->width() / 2;
  Sprite* portrait = resources().spriteWithFile("Image/" + general.text("icon"), CCReourceManager::kStandByPicture);
  frame->add(portrait, {middle, frame->height() * 2 / 3})->setScale(0.8f);
  const int quality = general.integer("qualityType");
  // Quality 5 shares the badge of quality 4, d1008_4.png.
  picture(portrait, strf("d1008_%d.png", quality == 5 ? kBestBadge : quality), portrait->contentSize().centre());
  label(frame, general.text("name"), {middle, frame->height() / 3}, 12, {255, 249, 183});
  label(frame, "general.demote.text12", {30, 28}, 12, {255, 245, 134});
  label(frame, StoreLookups::getSkillInfo(general.integer("skillId")).text("name"), {65, 28}, 12, {21, 255, 54});
}

void CCChooseCountryLayer::enterGameCallBack(Object* sender) {
  if (owner_) owner_->enterGameCallBack(sender);
}

// Closes the panel alone; the map keeps its marker and choice_.
void CCChooseCountryLayer::MenuBack(Object*) { removeFromParent(); }

}  // namespace login
