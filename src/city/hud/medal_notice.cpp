#include "city/hud/medal_notice.h"

#include "city/hud/parts.h"
#include "protocol/medals.h"
#include "state/events.h"
#include "ui/data_tools.h"
#include "ui/kit/with_files.h"

namespace city {

using namespace hud;

namespace {

constexpr int kMedalMenuId = 17, kMedalPageTag = 12181433;
constexpr const char* kSheets[] = {"Image/Medal.plist", "Image/Medal2.plist", "Image/Medal3.plist"};

const Door kDoor = door<CCMedalGetNotice>("CCMedalGetNotice");
constexpr HudTab kMedalPage{kMedalMenuId};

[[maybe_unused]] const bool kOpensForEachMedal = [] {
  notifications::observe(events::kMedalObtained, Callback<Object*>::unowned([](Object*) { openWindow(kDoor.name); }));
  return true;
}();

bool medalPageIsOpen() { return runningScene() && runningScene()->childByTag(kMedalPageTag); }

bool isRate(int effect) { return effect >= 11 && effect <= 23 && effect != 17; }

// The record names a file, "Image/xxxxx.png"; the picture is the frame of that name.
std::string frameOf(XmlRecord medal) {
  const std::string icon = medal.text("icon");
  return icon.substr(std::min<size_t>(6, icon.size()), 9);
}

}  // namespace

CCMedalGetNotice::CCMedalGetNotice() : medalId_(G::s_getMedal.medalId) {
  withFiles(this, {{"Image/Medal*", "Image/Medal2*", "Image/Medal3*"}}, &CCMedalGetNotice::resCheck);
}

CCMedalGetNotice::~CCMedalGetNotice() {
  if (!sheetsLoaded_ || MedalDialogStatics::s_isInMedalDialog) return;
  for (const char* sheet : kSheets) frames::unloadSheet(sheet);
}

void CCMedalGetNotice::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  sheetsLoaded_ = true;
  for (const char* sheet : kSheets) frames::loadSheet(sheet);
  if (const XmlRecord medal = CCDataTools::getMedalInfo(medalId_)) return showMedal(medal);
  // It may have no parent yet.
  setVisible(false);
  scheduleOnce("leave", 0, [this] { removeFromParent(); });
}

void CCMedalGetNotice::showMedal(XmlRecord medal) {
  addFrame({.back = "UI/a/a141.png", .title = "dialog.medal.title3", .closeInset = 10, .menuZ = 1});
  closeButton->setCallback({this, &CCMedalGetNotice::menuCloseCallBack});
  const char* caption = medalPageIsOpen() ? "cities.battle.text28" : "dialog.medal.text19";
  button(menu, {.looks = "c57", .text = caption, .at = {400, 170}, .tag = 1, .z = 1},
         {this, &CCMedalGetNotice::menuOkCallBack});
  if (const std::string frame = frameOf(medal); !frame.empty()) picture(this, frame, {300, 270})->setScale(1.2f);
  label(this, medal.text("name"), {365, 290}, 18, {247, 149, 0}, kLeft);

  const XmlRecord effect = medal.section("Effects", "Effect").first();
  if (!effect) return;
  const int type = effect.integer("effectType"), tech = effect.integer("techId");
  std::string text = CCDataTools::getEffectType(type).text(isRate(type) ? "display" : "name");
  if (tech != 0) text = "(" + CCDataTools::getGameTech(tech).text("name") + ")" + text;
  const double value = effect.number("value");
  const Label* words = label(this, text, {365, 260}, 18, kWhite, kLeft);
  BitmapLabel* number = digits(this, isRate(type) ? strf("+%1.0f%%", value * 100) : strf("+%1.0f", value), kSmallDigits,
                               1.1f, {365 + words->width(), 260});
  number->setAnchor(kLeft);
  number->setColour({255, 102, 0});
}

void CCMedalGetNotice::menuOkCallBack(Object*) {
  Scene* scene = runningScene();
  if (!scene || medalPageIsOpen()) return removeFromParent();
  if (scene->child<Hud>(Hud::kTag)) {
    kMedalPage.open();
    return removeFromParent();
  }
  auto* box = make<CCOKDialog>(this, false);
  box->setStr1(gameText("dialog.medal.enter.notice"));
  box->setOnCancel(this);
  scene->addChild(box, 255);
  setVisible(false);
}

void CCMedalGetNotice::menuCloseCallBack(Object*) { removeFromParent(); }

void CCMedalGetNotice::onOk(bool) {
  changeToMaincityMedal();
  removeFromParent();
}

void CCMedalGetNotice::onCancel() { removeFromParent(); }

void CCMedalGetNotice::changeToMaincityMedal() { go(kCityScene, {.open = {.p = jsonOf({{"dialog", kMedalMenuId}})}}); }

}  // namespace city
