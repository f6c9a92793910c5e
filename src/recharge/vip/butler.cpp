/*
 * Shows the picture that belongs to the player's butler tier. The activity's JSON content becomes
 * a map from a tier's gold to a picture name, a server packet reports the player's own tier, and
 * showVipButlerPic looks the one up in the other. A tier without an entry opens nothing. The
 * dialog asks for its picture as a download before it draws it.
 */
#include "recharge/vip/butler.h"

#include "state/activity_hooks.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/dialog/top_overlay.h"
#include "ui/kit/kit.h"

namespace recharge {
namespace {

constexpr float kWidestPicture = 700;

// The butler's picture, until the player taps beside it.
class ActivityVipButlerDialog : public PBDialogBase {
 public:
  static ActivityVipButlerDialog* create(const std::string& id) {
    auto* dialog = make<ActivityVipButlerDialog>();
    dialog->setPic(id);
    return dialog;
  }

  void setPic(const std::string& id) {
    // The path has to be set first, because addDownloadFiles reads it to name the file it wants.
    path_ = "UI/" + id;
    addDownloadFiles();
  }

  void addDownloadFiles() override { withFiles(this, {{path_}}, &PBDialogBase::resCheck); }

  void initUI() override {
    addDim(this, 120);
    addBackGround(path_, false, false);
    // Wide pictures shrink to fit and small ones are not enlarged: a width of 1400 gives a scale
    // of 0.5, a width of 600 stays as it is.
    if (m_pBackground && m_pBackground->width() > kWidestPicture)
      m_pBackground->setScale(kWidestPicture / m_pBackground->width());
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!visible()) return false;
    if (!m_pBackground || !m_pBackground->containsWorldPoint(touch.location)) removeFromParent();
    return true;
  }

 private:
  std::string path_;
};

// The name comes from the server and decides where a download is stored.
bool staysInItsFolder(const std::string& id) { return id.find("..") == std::string::npos; }

[[maybe_unused]] const bool offered = ActivityData::offer<ActivityVipButlerData>(ActivityData::kVipButler);
[[maybe_unused]] const bool hooked =
    ActivityHooks::butlerInfo.fill([](const Protocol::Packet_S2C_ActivityVipButler& butler) {
      ActivityVipButlerData::getInstance()->setInfo(butler);
    });

const Door kDoor = door(
    "ActivityVipButlerDialog",
    [](const Open& open) -> Node* { return ActivityVipButlerDialog::create(jsonText(open.p, "picture")); },
    R"({"picture": "butler1.png"})");

}  // namespace

void ActivityVipButlerData::initData() {
  // Starts from an empty map, so a tier that the new content no longer lists does not keep its old
  // picture.
  pictures_.clear();
  const Json::Value tiers = parseJson(info.content);
  for (const Json::Value& tier : listIn(tiers)) {
    const std::string id = jsonText(tier, "androidImgId");
    // An entry with no gold, no picture name or a name containing ".." is left out. If two entries
    // have the same gold, the later one replaces the earlier.
    if (jsonInt(tier, "gold") != 0 && !id.empty() && staysInItsFolder(id)) pictures_[jsonInt(tier, "gold")] = id;
  }
}

void ActivityVipButlerData::showVipButlerPic() const {
  if (const auto found = pictures_.find(tier_); found != pictures_.end())
    CTopShowLayer::getInstance()->addLayer(ActivityVipButlerDialog::create(found->second));
}

}  // namespace recharge
