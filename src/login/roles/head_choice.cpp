/*
 * Three screens for creating a role by choosing a head, whose id ends up in choice_. One screen
 * offers a man and a woman beside the name. The other two are steps of one way: the first reserves
 * a name and hands it to the second, which offers nine heads. Both steps rely on kCreationSheet,
 * loaded by the first and normally unloaded by the second's destructor. The second step can also
 * run a roulette that moves through the heads and then creates the role.
 */
#include "login/roles/head_choice.h"

#include <random>

#include "login/roles/role_names.h"
#include "ui/kit/kit.h"
#include "ui/widgets/animation_maker.h"
#include "ui/widgets/button_factories.h"

namespace login {
namespace {

using Nine = CCreateCharacterLayer1;

struct Sex {
  u32 headId;
  const char* word;  // in the keys of its texts
};
// Indexed by ButtonTag, so the order must match the enum.
constexpr Sex kSexes[] = {{1728, "man"}, {519, "woman"}};

struct Head {
  int id;
  const char* greeting;
};
// From left to right; the texts of a head are numbered by its place here, from 1.
constexpr Head kHeadRows[Nine::kHeads] = {
    {518, "全力でサポートいたします！"},
    {516, "が、がんばります･･･！"},
    {514, "射怜姫です！よろしくね！"},
    {512, "貴殿が我が君主か！"},
    {511, "この疾飛、あなたの為に尽くしましょう！"},
    {513, "良い目をしておられるな！"},
    {515, "よろしく･･･"},
    {517, "貴方に出会えて光栄ですわ"},
    {519, "よろしくお願いします！"},
};
// Picture files are numbered by head id minus 510: 518 takes gtxx_08.png and gtxd_08.png.
constexpr int kMiddleHead = 4, kHeadIdBase = 510;

struct HeadText {
  const char* key;
  Vec at;
  float size;
  int z;
};
// Each key is a stem to which menuItemCallBack adds the place, counted from 1, so the middle head
// reads createAccount.name5. texts_ holds the labels in this same order.
constexpr HeadText kHeadTexts[] = {
    {"createAccount.name", {290, 155}, 25, 5},    {"createAccount.tongshuai", {340, 115}, 22, 11},
    {"createAccount.wuli", {340, 81}, 22, 12},    {"createAccount.zhili", {340, 48}, 22, 13},
    {"createAccount.skill", {510, 117}, 22, 14},  {"createAccount.position", {510, 83}, 22, 15},
    {"createAccount.soldier", {510, 50}, 22, 16},
};

constexpr float kRouletteDelay = 0.04f, kRouletteSlowdown = 0.03f;
constexpr int kRouletteRounds = 3;

MenuItem* addNextButton(Menu* buttons, Vec at, TapCallback tap) {
  MenuItem* item =
      CDialogButtonWidget::getButtonItem("c72_1.png", "c72_2.png", "c72_3.png", gameText("button.next"), 0, 0, 22);
  item->setCallback(std::move(tap));
  return buttons->add(item, at);
}

const Door kSexDoor = sceneDoor("CCCreateCharacterNewLayer", [](const Open&) -> Node* {
  auto* scene = make<Scene>();
  scene->addChild(make<CCCreateCharacterNewLayer>(scene));
  return scene;
});
const Door kNameDoor =
    sceneDoor("CCreateCharacterLayer", [](const Open&) -> Node* { return make<CCreateCharacterLayer>(); });
const Door kHeadDoor = sceneDoor(
    "CCreateCharacterLayer1",
    [](const Open& open) -> Node* {
      // This screen has no field for the name, so whoever opens it has to pass one.
      Nine* layer = Nine::node();
      layer->setName(jsonText(open.p, "name"));
      return layer;
    },
    R"({"name": "赵子龙"})");

}  // namespace

// Only starts the file check; the figures and labels stay null until resCheckRes builds the
// screen.
CCCreateCharacterNewLayer::CCCreateCharacterNewLayer(Scene* scene) {
  auto* check = CCResourceDownload::sharedResourceDownload(scene);
  for (const std::string& path : Files{{"Image/createCharacter_new*"}}.paths()) check->addCheckFile(path, true);
  check->beginCheck({this, &CCCreateCharacterNewLayer::resCheckRes});
}

void CCCreateCharacterNewLayer::resCheckRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/createCharacter_new.plist");
  Sprite* stage = picture(this, "g3_01.png", {}, kBottomLeft);
  Sprite* banner = picture(stage, "g3_04.png", {stage->width() / 2, stage->height()}, kTop);
  picture(banner, "g3_10.png", banner->contentSize().centre());
  // Both figures stand on the same spot, and choose shows one of them.
  for (int tag : {kMaleTag, kFemaleTag})
    figures_[tag] = picture(stage, strf("g3_02_%d.png", tag + 1), {stage->width() / 2 + 95, 0}, kBottom);
  addDescription(stage);
  addNameRow();

  Menu* buttons = addMenuTo(this);
  button(buttons, {.looks = "g3_06", .at = {400, 60}}, {this, &RoleCreationLayer::menuRandomCallBack});
  button(buttons, {.looks = "g3_09", .at = {550, 60}}, {this, &RoleCreationLayer::enterGameCallBack});
  button(buttons, {.looks = "g3_07", .at = {730, 200}, .tag = kMaleTag}, {this, [this] { choose(kMaleTag); }});
  button(buttons, {.looks = "g3_08", .at = {730, 90}, .tag = kFemaleTag}, {this, [this] { choose(kFemaleTag); }});
  // choose has to come after the figures and labels are made, because it writes into them. It also
  // gives choice_ its first value.
  choose(kMaleTag);
  menuRandomCallBack();
}

void CCCreateCharacterNewLayer::addDescription(Node* stage) {
  Sprite* scroll = picture(stage, "g3_03.png", {145, stage->height()}, kTop);
  picture(scroll, "g3_11.png", {scroll->width() / 2, 220});
  headName_ = label(scroll, {}, {25, 190}, 14, kWhite, kTopLeft);
  firstLine_ = label(scroll, {}, {53, 173}, 14, kWhite, kTopLeft);
  secondLine_ = textBlock(scroll, {}, {25, 156}, 14, kWhite, {185, 0, Align::Left}, kTopLeft);
}

void CCCreateCharacterNewLayer::addNameRow() {
  Sprite* panel = picture(this, "g3_05.png", {300, 60});
  nameField_ =
      addField(panel, make<InputField>(18),
               {.textAt = {8, 15}, .touch = {{8, 15}, {175, 25}}, .limit = kRoleNameLimit, .anchor = kBottomLeft});
  label(panel, "player.role.create.text1", {panel->width() / 2, -13}, 16, {102, 255, 0});
}

// The tag selects both the head id and the text keys: kFemaleTag gives 519 and
// player.role.woman.name.text.
void CCCreateCharacterNewLayer::choose(ButtonTag tag) {
  choice_ = kSexes[tag].headId;
  for (int each : {kMaleTag, kFemaleTag}) figures_[each]->setVisible(each == tag);
  const std::string stem = strf("player.role.%s.", kSexes[tag].word);
  headName_->setText(gameText(stem + "name.text"));
  firstLine_->setText(gameText(stem + "text1"));
  secondLine_->setText(gameText(stem + "text2"));
}

CCreateCharacterLayer::CCreateCharacterLayer() {
  frames::loadSheet(kCreationSheet);  // the second step unloads it
  setBackKeyEnabled(true);
  picture(this, "g_01.png", {}, kBottomLeft, 1);
  label(this, "createAccount.notice.namelength", {378, 140}, 18, {255, 0, 0}, kCentre, 2);
  Menu* buttons = addMenuTo(this, 10);
  nextButton_ = addNextButton(buttons, {330, 130}, {this, &RoleCreationLayer::enterGameCallBack});
  button(buttons, {.looks = "c211", .at = {547, 179}}, {this, &RoleCreationLayer::menuRandomCallBack});
  nameField_ =
      addField(this, make<InputField>(),
               {.textAt = {378, 178}, .touch = {{230, 157}, {281, 46}}, .limit = kRoleNameLimit, .anchor = kCentre}, 5);
  nameField_->setTag(10);
  menuRandomCallBack();
}

void CCreateCharacterLayer::nameReserved() {
  CCProgress::closeProgress();
  removeFromParent();
  Nine* next = Nine::node();
  next->setName(name_);
  runningScene()->addChild(next);
}

// The roulette stops after 27 to 35 steps: three full rounds and a random rest of 0 to 8. As 27 is
// a multiple of nine, that rest is the place where it ends.
CCreateCharacterLayer1::CCreateCharacterLayer1()
    : rouletteDelay_(kRouletteDelay), rouletteStop_(kRouletteRounds * kHeads + std::random_device()() % kHeads) {
  setBackKeyEnabled(true);
  picture(this, "g_02.png", {}, kBottomLeft, 1);
  Menu* buttons = addMenuTo<MyMenu>(this, 2);
  for (int place = 0; place < kHeads; ++place) {
    const int id = kHeadRows[place].id;
    // The heads form a shallow arc, lowest in the middle: place 0 lies at {16, 270}, place 4 at
    // {364, 210} and place 8 at {712, 270}.
    const Vec at{16 + 87 * place, 210 + 15 * std::abs(place - kMiddleHead)};
    heads_[place] =
        button(buttons, {.looks = strf("gtxx_%02d.png", id - kHeadIdBase), .at = at, .tag = id, .z = 10 + place},
               {this, &Nine::menuItemCallBack});
    heads_[place]->setAnchor(kBottomLeft);
  }
  addStepButtons(buttons);
  for (const HeadText& text : kHeadTexts)
    texts_.push_back(label(this, {}, text.at, text.size, kPaleYellow, kCentre, text.z));
  // Needs heads_ and texts_ filled. It makes the middle head the first choice, so choice_ has a
  // value even if no head is tapped.
  menuItemCallBack(heads_[kMiddleHead]);
}

CCreateCharacterLayer1::~CCreateCharacterLayer1() {
  if (unloadsSheet_) frames::unloadSheet(kCreationSheet);
}

void CCreateCharacterLayer1::addStepButtons(Menu* buttons) {
  nextButton_ = addNextButton(buttons, {620, 125}, {this, &Nine::actionCallback});
  MenuItem* previous =
      CDialogButtonWidget::getButtonItem("c210_1.png", "c210_2.png", "c210_1.png", gameText("button.pre1"), 0, -10, 18);
  previous->setCallback({this, &Nine::goToPrevious});
  picture(previous, "d675.png", previous->contentSize().centre() + Vec{-5, 10}, kCentre, 1);
  buttons->add(previous, {-2, 125});
}

// Serves taps and the roulette alike. It finds the place by the button's address, not by its tag,
// and ignores an object that is none of the heads.
void CCreateCharacterLayer1::menuItemCallBack(Object* headButton) {
  const size_t place = std::find(heads_.begin(), heads_.end(), headButton) - heads_.begin();
  if (place == heads_.size()) return;
  choice_ = kHeadRows[place].id;
  // The former pictures go first, since the pointers to them are overwritten below.
  for (Sprite* former : {portrait_, selection_}) {
    if (former) former->removeFromParent();
  }
  selection_ = picture(this, "WJXQ_01.png", heads_[place]->position() + Vec{-8, -32}, kBottomLeft, 3);
  Animation* shine = AnimationMaker::getAnimationByFrame("WJXQ_", kCreationSheet, 8, 0.125f);
  selection_->runAction(act::forever(act::animateOver(1, shine, true)));
  portrait_ = picture(this, strf("gtxd_%02d.png", int(choice_) - kHeadIdBase), {67, 34}, kBottomLeft, 4);
  for (size_t i = 0; i < texts_.size(); ++i)
    texts_[i]->setText(gameText(kHeadTexts[i].key + std::to_string(place + 1)));
}

void CCreateCharacterLayer1::goToPrevious() {
  // If the door does not open, the flag stays set and the destructor will still unload the sheet.
  if (!go("CCreateCharacterScene", {.fade = 0})) return;
  unloadsSheet_ = false;
  logDebug("Back To Create Name");
}

// Each step plans the next, so the delay can change. With rouletteStop_ at 30, the delay stays
// 0.04 s up to step 20, grows by 0.03 s with each step from 21 on and reaches 0.31 s at step 29.
// Step 30 lands on place 3 and plans no more.
void CCreateCharacterLayer1::updateChoose(float) {
  unschedule(&Nine::updateChoose);
  const int place = ++rouletteStep_ % kHeads;
  menuItemCallBack(heads_[place]);
  if (rouletteStep_ < rouletteStop_) {
    if (rouletteStop_ - rouletteStep_ <= kHeads) rouletteDelay_ += kRouletteSlowdown;
    return schedule(&Nine::updateChoose, rouletteDelay_);
  }
  Sprite* bubble = picture(this, "UI/a/a326.png", kScreenCentre, kCentre, 5);
  label(bubble, std::string(kHeadRows[place].greeting), bubble->contentSize().centre(), 18, kPaleYellow);
  // The call waits for the scaling to end, so the greeting is seen before the role is created.
  bubble->runAction(act::sequence({act::scaleTo(2, 1), act::call({this, &Nine::actionCallback})}));
}

// Both the next button and the end of the roulette arrive here, with choice_ set by the last
// menuItemCallBack.
void CCreateCharacterLayer1::actionCallback() {
  CCProgress::openProgress();
  createCharacter();
}

}  // namespace login
