#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "protocol/account.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace lord {
namespace {

constexpr int kTopZ = 255, kColumns = 4;

// The numbers by which the Java side hides them.
enum Item {
  kAccounts = 0,
  kSettings = 1,
  kBugReport = 3,
  kAccountCentre = 4,
  kVip = 5,
  kSwitchAccount = 6,
  kAnnouncement = 9
};

struct Entry {
  Item item;
  const char* icon;
  Vec offCentre{0, 12};
  float scale = 1;
  const char* fixedCaption = nullptr;
};
constexpr Entry kEntries[] = {
    {kAccounts, "d655.png", {10, 15}},
    {kSettings, "f65.png"},
    {kBugReport, "d621.png", {0, 2}, 0.8f},
    {.item = kAccountCentre, .icon = "d809.png", .fixedCaption = "个人中心"},
    {kVip, "d810.png"},
    {.item = kSwitchAccount, .icon = "center.png", .fixedCaption = "切换账号"},
    {kAnnouncement, "d1159.png"},
};

bool isShown(Item item, const std::vector<std::string>& hidden) {
  if (item == kBugReport) return onChannel({"ZADvivo"});
  if (item == kAnnouncement)
    return GlobelValue::s_announcement.type == Protocol::ActivityKind::kAnnouncement &&
           GlobelValue::s_announcement.getLeftTime() > 0;
  return !std::count(hidden.begin(), hidden.end(), std::to_string(item));
}

// The system menu: the ways to the account, the settings and the announcements.
class CCSysDialog : public ModalLayer {
 public:
  CCSysDialog() : ModalLayer({.back = "UI/a/a416_2.png"}) {
    logDebug("-----GlobelValue::current_chanel_flag =%s", GlobelValue::current_chanel_flag.c_str());
    picture(this, "d670.png", {400, 424}, kCentre, 1);
    const std::vector<std::string> hidden = TextTools::mySplit(JavaTools::getInfo("getSysItemState"), ';');
    int place = 0;
    for (const Entry& entry : kEntries) {
      if (isShown(entry.item, hidden)) addEntry(entry, place++);
    }
    label(this, "V" + GlobelValue::gameVersionName, {100, 35}, 20, kPaleYellow);
    if (onChannel({"zadoppo", "ZADvivo"}))
      add(makeWindow("VornAgreement", {.p = jsonOf({{"showChoice", false}, {"showPrivacy", true}})}), {100, 35}, kTopZ);
    if (onChannel({"ZADjinli"}))
      add(make<Label>(gameText("sysdialog.tex01"), 18, Size{}, Align::Centre, "SimSun"), {500, 60})->setColour(kRed);
  }

  void menuItemCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag() - 1) {
      case kAccounts: return giveWayTo("CCAccountManagerDialog");
      case kSettings: return giveWayTo("CSysSettingDialog");
      case kBugReport:
        return giveWayTo("BugSubmit", {.p = jsonOf({{"roleName", player::name()},
                                                    {"serverId", std::string(GlobelValue::localServerId.serverId)}})});
      case kAccountCentre: return SdkCalls::openCenterSdk();
      case kVip: return giveWayTo("CVIPPay"_door);
      case kSwitchAccount: return SdkCalls::changeAccSdk();
      case kAnnouncement: return giveWayTo("NewGameAccouncementDialog"_door, {.z = kTopZ});
    }
  }

 private:
  void addEntry(const Entry& entry, int place) {
    const int tag = entry.item + 1;
    const std::string caption = entry.fixedCaption ? entry.fixedCaption : gameText(strf("dialog.sys.text%d", tag));
    const Vec at{150 + 163 * (place % kColumns), 335 - 120 * (place / kColumns)};
    MenuItem* item = button(menu, {.looks = "c55", .text = caption, .at = at, .tag = tag, .size = 16, .off = {0, -22}},
                            {this, &CCSysDialog::menuItemCallback});
    picture(item, entry.icon, item->contentSize().centre() + entry.offCentre)->setScale(entry.scale);
  }

  void giveWayTo(const char* window, const Open& how = {}) {
    removeFromParent();
    openWindow(window, how);
  }
};

const Door kDoor = door<CCSysDialog>("CCSysDialog");

}  // namespace
}  // namespace lord
