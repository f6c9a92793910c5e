/*
 * Draws the page with the two lanterns and keeps it in step with the server. Opening it builds the
 * fixed parts, subscribes to four notifications and only then sends the request, so that the
 * answer finds its listeners in place. The lanterns appear with the first redraw, which such a
 * notification sets off. Counters and progress live in the static Data::wishInfo, which the
 * handlers update; a redraw empties both containers and builds their contents again from it.
 */
#include "activity/wish_lantern/wish_data.h"
#include "config/lookups/activity_lookups.h"
#include "engine/notifications.h"
#include "protocol/requests/activities.h"
#include "protocol/wishes.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

using namespace Protocol;
using Data = ActivityWishLanterData;

constexpr int kPopUpZ = 255, kFullProgress = 100, kProgressPerHelp = 20;
constexpr Colour kPale{255, 255, 176};

// One row per lantern. The offset is added to half the page's width: on a page 600 wide, -90 gives
// x 210 and 90 gives x 390.
struct LanternLook {
  WishKind kind;
  float offset;  // from the page's middle
  const char *sign, *name, *lit, *unlit;
  float lanternY;
};
constexpr LanternLook kLanterns[] = {
    {kOrdinaryWish, -90, "d1405.png", "wishlantern.text2", "d1402.png", "d1401.png", 175},
    {kSeniorWish, 90, "d1406.png", "wishlantern.text3", "d1404.png", "d1403.png", 182},
};

std::string getLeftTimeStr(i64 seconds) { return spanText("lucydial.seven.text2", seconds); }

// Gives the upper and the lower line under a lantern. A comparison such as ordinaryUsed == 0 turns
// into the number 1 or 0, so the free count falls from 1 to 0 with the first ordinary wish.
std::array<std::string, 2> countersOf(WishKind kind) {
  const auto& wish = Data::wishInfo;
  const auto line = [](const char* key, i64 count) {
    return ActivityLookups::getActivitiesText(key) + std::to_string(count);
  };
  if (kind == kSeniorWish)
    return {line("activities.txt.laternSpecialTimes", wish.seniorChances) + "/1",
            line("activities.txt.laternNormalTimes", wish.seniorUsed == 0)};
  // The limit is widened to i64 before the subtraction, so a used count above it gives a negative
  // number and not a huge unsigned one.
  return {line("activities.txt.laternFreeTimes", wish.ordinaryUsed == 0),
          line("activities.txt.laternNormalTimes", i64{Data::kOrdinaryPerDay} - wish.ordinaryUsed)};
}

}  // namespace

// Two lanterns to wish on; other players' help makes the wish come true.
class ActivityWishLanternLayer : public NewActivityDialogBaseEx<ActivityWishLanternLayer> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a{1338..1340}.png"}}, &NewActivityDialogBase::resCheck); }

  void initUI() override {
    background_ = picture(this, "UI/a/a1338.png", {});
    menu_ = addMenuTo(background_, 1);
    content_ = background_->add(make<Node>(), {});
    registMsgHandle();
    Packet_C2S_WishInfo().send();
  }

 private:
  void registMsgHandle() {
    const auto onState = [this](Object* message) {
      // A message that is no buffer leaves the stored state as it was; the page is redrawn all the
      // same.
      if (auto* buffer = dynamic_cast<Dedude::Buffer*>(message))
        Data::wishInfo = Protocol::read<Packet_S2C_WishInfo>(*buffer);
      refresh();
    };
    // The request may be another player's, hence the comparison of roles. No redraw follows, since
    // helpTime is read only when the help button is pressed.
    const auto onHelpAsked = [] {
      const auto& asked = GlobelValue::s_WishRequestHelp;
      if (asked.roleId == player::myId()) Data::wishInfo.helpTime = asked.helpTime;
    };
    const auto onHelped = [this] {
      Data::wishInfo.progress += kProgressPerHelp;
      refresh();
    };
    notifications::observe("4418", {this, onState});
    notifications::observe("4419", {this, onHelpAsked});
    notifications::observe("4420", {this, &ActivityWishLanternLayer::refresh});
    notifications::observe("4421", {this, onHelped});
  }

  // The menu stays: a new one would be asked for touches before a window that lies over the page.
  void refresh() {
    content_->removeAllChildren();
    menu_->removeAllChildren();
    const auto [width, height] = background_->contentSize();
    countdown(
        label(content_, "", {width / 2, height - 20}, 14, {0, 255, 48}),
        [] { return Data::getInstance()->info.getLeftTime(); }, getLeftTimeStr);
    picture(content_, "d1397.png", {width / 2, height - 80});
    label(content_, ActivityLookups::getActivitiesText("activities.tips.laternTip"), {width / 2, 15}, 12, {255, 0, 0});
    for (const LanternLook& lantern : kLanterns) addLantern(lantern);

    MenuItem* help = button(menu_, {.looks = "c526", .at = {506, 63}}, {this, &ActivityWishLanternLayer::askForHelp});
    picture(help, "d1400.png", help->contentSize().centre());
    help->setEnabled(Data::wishInfo.wishKind != kNoWish);
    button(menu_, {.looks = "c520", .at = {598, 368}}, {this, [] { openWindow("WishLanterCommand", {.z = kPopUpZ}); }});
  }

  // With no wish under way, both lanterns get a button to choose one. Otherwise the current
  // lantern is lit and shows the progress bar, and the other has neither button nor bar.
  void addLantern(const LanternLook& look) {
    const auto& wish = Data::wishInfo;
    const bool current = wish.wishKind == look.kind;
    const float x = background_->width() / 2 + look.offset;
    Sprite* sign = picture(content_, look.sign, {x, background_->height() - 125});
    label(sign, look.name, sign->contentSize().centre(), 18, kPale);
    picture(content_, current ? look.lit : look.unlit, {x, look.lanternY});
    picture(content_, "d1407.png", {x, 50});
    const auto [upper, lower] = countersOf(look.kind);
    label(content_, upper, {x, 58}, 12);
    label(content_, lower, {x, 42}, 12);

    if (wish.wishKind == kNoWish) {
      button(menu_, {"c527", ActivityLookups::getActivitiesText("activities.btn.laternBtn"), {x, 90}, look.kind, 16},
             {this, [kind = int(look.kind)] {
                openWindow("WishLanterChoose", {.z = kPopUpZ, .p = jsonOf({{"kind", kind}})});
              }});
    } else if (current) {
      // The bar's anchor lies at the same fraction of its own width as its position in the groove,
      // so that point stays put while the bar is scaled. A progress of 40 gives a scale of 0.4.
      constexpr float kBarStart = 0.0763f;
      Sprite* groove = picture(content_, "b65_1.png", {x, 90});
      picture(groove, "b65_2.png", {groove->width() * kBarStart, groove->height() / 2}, {kBarStart, 0.5f})
          ->setScaleX(float(wish.progress) / kFullProgress);
      label(groove, strf("%u/%d", wish.progress, kFullProgress), groove->contentSize().centre(), 16);
    }
  }

  // helpTime is the server time from which help may be asked for again. With helpTime 1000 and the
  // clock at 940, a toast shows 60 seconds; from 1000 on, the request is sent.
  void askForHelp() {
    const i64 left = Data::wishInfo.helpTime - now(Clock::Server);
    if (left < 1) return void(Packet_C2S_WishRequestHelp().send());
    const auto part = [](int n) {
      return ActivityLookups::getActivitiesHyperTextStr("activities.latern.seekHelpCd", n);
    };
    toast(part(0) + std::to_string(left) + part(1));
  }

  Node *background_ = nullptr, *content_ = nullptr;
  Menu* menu_ = nullptr;
};

static const Door kDoor = activityPage<ActivityWishLanternLayer>("ActivityWishLanternLayer");

}  // namespace activity
