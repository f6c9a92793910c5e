#include "family/school/children_list.h"
#include "family/school/school_looks.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "ui/kit/door_names.h"
#include "ui/kit/with_files.h"

namespace family {
namespace {

constexpr int kRoomTag = 909, kTalkTag = 19999, kTalkZ = 10;
constexpr int kUnresettableIconType = 3;

// A way to marry the wife out.
struct Parting {
  u32 mode;
  const char* question;
  int gold, levelsLost;
};
constexpr Parting kPlainParting{0, "wifeandson.outmarriedNew", 200, 5};
constexpr Parting kGenerousParting{1, "wifeandson.outmarriedNewExt", 700, 0};

u32 wifeId() { return GlobelValue::bosomFriendSysInfo.wifeId; }
XmlRecord wifeRecord() { return CCDataTools::getGirlProperty(std::to_string(wifeId())); }

// Says why, if there is no wife to do anything with.
bool wifeIsAtHome() {
  const bool away = i32(GlobelValue::bosomFriendPersonalInfo.tie) == -1;
  if (away || !wifeId()) toast(away ? "wifeandson.saybyebye.error3" : "wifeandson.nowifecannot");
  return !away && wifeId();
}

// The room of the player's wife, with their children.
class CellaDialog : public ModalLayer {
 public:
  CellaDialog() : ModalLayer({.back = "UI/a/a107_1.png", .closeInset = 20, .menuZ = 10}) {
    setTag(kRoomTag);
    picture(this, "UI/a/a477.png", {400, 440}, kCentre, 2);
    label(this, "wifeandson.header", {400, 455}, 20);
    askThen(this, Protocol::Packet_C2S_BosomFriendInfo(), [this] { waitInfo(); }, {.layer = true});
  }

 private:
  void waitInfo() {
    if (!wifeId()) return addDownloadFiles();
    askThen(this, Protocol::Packet_C2S_BosomFriendPersonalInfo::of(wifeId()), [this] { addDownloadFiles(); },
            {.layer = true});
  }

  void addDownloadFiles() { withFiles(this, {{"UI/a/a1243.png"}}, &CellaDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    watchAnswers<Protocol::Packet_S2C_BosomFriendWifeReset>(this, &CellaDialog::wifeWasReset);
    schoolButton(menu, "c47", "wifeandson.goschool", {100, 35}, {this, &CellaDialog::talkCallback});
    schoolButton(menu, "c48", "wifeandson.goback", {700, 35}, {this, &ModalLayer::menuCloseCallback});
    addSidePanel(schoolButton(menu, "c47", "wifeandson.swap", {264, 35}, {this, &CellaDialog::DivorceCallback}));
    make<SonsList>()->addTo(this);
    if (GlobelValue::isHasNewChild == 1) return addChild(makeWindow("NewChildBornLayer"), kTalkZ);
    showWife(false);
  }

  void addSidePanel(const Node* opener) {
    sidePanel_ = picture(this, "UI/a/a1243.png", {opener->position().x, opener->boundingBox().top() + 5}, kBottom, 111);
    sidePanel_->setVisible(false);
    Menu* choices = addMenuTo<MyMenuHighProperty>(sidePanel_);
    const auto choice = [&](const char* key, float y, TapCallback tap) {
      button(choices, {.looks = "c47", .text = key, .at = {sidePanel_->width() / 2, y}, .size = 16, .colour = kWhite},
             tap);
    };
    choice("wifeandson.swap", 140, {this, [this] { outMarriedCallback(kPlainParting); }});
    choice("wifeandson.swapExt", 90, {this, [this] { outMarriedCallback(kGenerousParting); }});
    choice("wifeandson.reset", 40, {this, &CellaDialog::ItemResetCallback});
  }

  void showWife(bool justLeft) {
    removeChildByTag(kTalkTag);
    const auto& wife = GlobelValue::bosomFriendPersonalInfo;
    Json::Value how =
        jsonOf({{"showActions", true}, {"wifeMode", true}, {"farewellToSearch", justLeft}, {"repeatTalk", justLeft}});
    if (wifeId()) how["id"] = wife.npcId, how["level"] = wife.level, how["points"] = wife.points;
    if (Node* talk = makeWindow("BeatyTalkLayer"_door, {.p = how, .opener = this})) addChild(talk, kTalkZ, kTalkTag);
  }

  void DivorceCallback() { sidePanel_->setVisible(!sidePanel_->visible()); }

  void talkCallback() {
    if (bornChildren() == 0 && !childAt(1)) return toast("wifeandson.nochildcannotgoschool");
    removeFromParent();
    openWindow("SchoolDialog", {.z = kSchoolZ});
  }

  void outMarriedCallback(const Parting& parting) {
    sidePanel_->setVisible(false);
    if (!wifeIsAtHome()) return;
    if (childAt(bornChildren()) || GlobelValue::isPregnancy == 1) return toast("wifeandson.nooutmerry");
    const std::string name = wifeRecord().text("name");
    question(this,
             {.text = gameText(parting.question, name, name), .yes = [this, parting](bool) { marryOut(parting); }});
  }

  void marryOut(const Parting& parting) {
    if (!wifeIsAtHome()) return;  // she may have left under the question in the other way
    if (player::gold() < parting.gold) return toast("cities.battle.text120");
    // The scene waits, for she has lost her levels also if he closes the room before the answer.
    askThen(runningScene(), Protocol::Packet_C2S_BosomFriendDivorce::of(parting.mode),
            [self = Weak<CellaDialog>(this), parting, wife = std::to_string(wifeId())] {
              outMarriedSchedule(wife, parting);
              if (self && self->childByTag(kTalkTag)) self->showWife(true);
            });
  }

  static void outMarriedSchedule(const std::string& wife, const Parting& parting) {
    Protocol::Packet_C2S_BosomFriendInfo().send();
    i32& level = GlobelValue::g_idAndLel[wife];
    level = std::max<i64>(i64{level} - parting.levelsLost, 0);
    toast("wifeandson.outmarriedSuccess");
  }

  void wifeWasReset(float) {
    if (take<Protocol::Packet_S2C_BosomFriendWifeReset>(this)) removeFromParent();
  }

  void ItemResetCallback() {
    if (!wifeIsAtHome()) return;
    if (wifeRecord().integer("iconType") == kUnresettableIconType)
      return toast("wifeandson.reset.notice1", kToastGreen);
    sidePanel_->setVisible(false);
    openWindow("BeautyResetDialog"_door, {.z = z() + 1, .p = jsonOf({{"id", wifeId()}})});
  }

  ScreenName name_{"CellaDialog", this};
  Sprite* sidePanel_ = nullptr;
};

const Door kDoor = door<CellaDialog>("CellaDialog");

}  // namespace
}  // namespace family
