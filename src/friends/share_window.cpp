/*
 * Offers a reward in gold for posting an achievement to the bound microblogs. The window begins
 * without a frame and polls until the guide is gone; resCheck then builds all that is visible. A
 * tap stores the text and either starts the polls that share it or, with no platform bound, opens
 * the binding window. The web service is asked first, the platforms post once it has taken the
 * request, and its answer decides which message is shown.
 */
#include "config/lookups/city_lookups.h"
#include "config/lookups/store_lookups.h"
#include "engine/director.h"
#include "friends/platforms.h"
#include "net/web/game_http.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

namespace friends {
namespace {

constexpr int kJoinedCountry = 1;  // the share whose text and picture go by the country
constexpr int kWindowTag = 12345, kKeepsWindowTag = 12346, kBindingZ = 2200;
constexpr Vec kToastAt{400, 350};

// Offers gold for telling the microblogs of something that the player has achieved.
class CCShareNodeLayer : public ModalLayer {
 public:
  CCShareNodeLayer(int id, int sub) : id_(id), sub_(sub), record_(CityLookups::getShareNodeProperty(id)) {
    // The binding window reads this flag when it closes: while it is set, that window clears it
    // and does not open CCSysDialog.
    GlobelValue::isShareNodeWeibo = true;
    CCProgress::openProgress();
    schedule(&CCShareNodeLayer::waitNewBieGuide, 0.6f);
  }

  // While it waits unseen for the guide, the guide needs the touches.
  bool onTouchBegan(const Touch& touch) override { return background && ModalLayer::onTouchBegan(touch); }

  void waitNewBieGuide(float) {
    CCProgress::closeProgress();
    // As long as the guide is in the scene the poll goes on, looking again every 0.6 seconds.
    if (runningScene()->childByTag(GuideWaitingForLoad::kGuideTag)) return;
    unschedule(&CCShareNodeLayer::waitNewBieGuide);
    resCheck(true, 0);
  }

  void resCheck(bool ok, int) {
    if (!ok) return;
    addFrame({.back = "UI/a/a158.png", .title = "sharenode.titlename", .titleSize = 21, .closeAt = {700, 430}});
    picture_ = add(iconOf(pictureFile()), {260, 300});
    if (id_ == 2 || id_ == 3) picture_->setScale(0.6f);
    label(this, record_.text("tip"), {335, 310}, 18, kCream, kBottomLeft);
    label(this, record_.text("tip1"), {335, 285}, 18, kCream, kBottomLeft);
    addRewardBar();
    // With three platforms, none bound picks notice 1, one or two pick notice 2, and all three
    // pick notice 3.
    const int bound = boundPlatforms(), note = bound == 0 ? 1 : bound < kPlatformCount ? 2 : 3;
    label(this, gameText(strf("sharenode.bindnotice%d", note)), {400, 60}, 18, kGreen);
    button(menu, {"c222", "sharenode.sharefriend", {400, 100}, kNoTag, 21},
           {this, &CCShareNodeLayer::shareFriendCallback});

    // A window with the first tag gives way to this one, unless a node with the second tag is in
    // the scene too.
    auto* window = runningScene()->child<CCDialogBase1>(kWindowTag);
    if (window && !runningScene()->childByTag(kKeepsWindowTag)) window->removeFromParent();
  }

  void setIconFrame(SpriteFrame* frame) {
    // The picture doesn't exist before resCheck has run, so a frame that comes earlier is dropped.
    if (!frame || !picture_) return;
    picture_->setFrame(frame);
    picture_->setVisible(true);
  }

  void shareFriendCallback() {
    if (id_ != kJoinedCountry) return shareNodeMethod(record_.text("content"));
    // For this share sub_ picks one of the texts 1 to 3; another value gives an empty text.
    shareNodeMethod(among(sub_, {1, 2, 3}) ? gameText(strf("sharenode.join%d", sub_)) : "");
  }

  void shareNodeMethod(std::string text) {
    // The text is kept in a member because shareRes runs later, and perhaps several times, before
    // it is used.
    text_ = std::move(text);
    if (boundPlatforms() > 0) {
      schedule(&CCShareNodeLayer::shareRes, 0.2f);
    } else if (JavaTools::getInfo("getChanelPlatForm") != "telqyidong") {
      openWindow("CCSharedWeiBoDialog", {.z = kBindingZ});
    }
  }

  void shareRes(float) {
    // While the request isn't accepted the poll stays scheduled and tries again after 0.2 seconds.
    // The platforms post only after this line, so a retry doesn't post twice.
    if (!CCGameHttp::sharedGameHttp()->shareNode(id_)) return;
    unschedule(&CCShareNodeLayer::shareRes);
    CCProgress::openProgress();
    schedule(&CCShareNodeLayer::waitShareRes);
    for (const Platform& platform : kPlatforms) {
      if (platform.bound()) platform.share(text_);
    }
  }

  void waitShareRes(float) {
    if (CCGameHttp::s_isShardEnd.empty()) return;
    CCProgress::closeProgress();
    if (CCGameHttp::s_isShardEnd == "true") {
      CCNoticeLayer::sharedNoticeLayer()->showRoundMsg("sharenode.join4", "sharenode.join5", goldText(), kToastGreen,
                                                       kToastYellow, kToastAt.x, kToastAt.y);
    } else {
      toast("sharenode.join6", kToastRed, kToastAt);
    }
    // The window closes after either answer; the message doesn't depend on it.
    removeFromParent();
  }

  // A poll for sharing as soon as a platform's login is through.
  void bindRes(float) {
    for (const Platform& platform : kPlatforms) {
      if (!platform.loggedIn() || !CCGameHttp::sharedGameHttp()->shareNode(id_)) continue;
      platform.share(text_);
      return removeFromParent();
    }
  }

 private:
  std::string goldText() const { return gameText("sharenode.gold") + std::to_string(record_.integer("gold")); }

  // The meaning of sub_ changes with the id. Id 5 with sub 2 gives "Image/shared5_2.jpg", ids 2
  // and 3 share one picture and ignore sub_, and for 11, 12, 13 and 15 it is the id of an item
  // whose icon is used.
  std::string pictureFile() const {
    if (id_ == kJoinedCountry) return strf("Image/shared%d_%d.png", id_, sub_);
    if (among(id_, {2, 3})) return "Image/shared2.png";
    if (among(id_, {5, 6})) return strf("Image/shared%d_%d.jpg", id_, sub_);
    if (among(id_, {11, 12, 13, 15})) return "Image/" + StoreLookups::getItemInfo(sub_).text("icon");
    return record_.text("icon");
  }

  void addRewardBar() {
    constexpr Size kBar{517, 42};
    Sprite* bar = picture(this, "UI/a/a406_1.png", {400, 150});
    // The new size is set before the children are placed; they are centred on its height, at y 21.
    bar->setContentSize(kBar);
    label(bar, "sharenode.sharegetmoney", {80, kBar.height / 2}, 18, kCream, kLeft);
    picture(bar, "d625_1.png", {245, kBar.height / 2});
    label(bar, goldText(), {275, kBar.height / 2}, 18, kPaleYellow, kLeft);
  }

  const int id_, sub_;
  const XmlRecord record_;
  std::string text_;
  Sprite* picture_ = nullptr;
};

// The constructor needs two numbers, so this door has its own function that reads them from the
// JSON it is opened with.
const Door kDoor = door(
    "CCShareNodeLayer",
    [](const Open& open) -> Node* { return make<CCShareNodeLayer>(jsonInt(open.p, "id"), jsonInt(open.p, "sub")); },
    R"({"id": 2, "sub": 0})");

}  // namespace
}  // namespace friends
