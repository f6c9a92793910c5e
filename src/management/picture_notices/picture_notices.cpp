#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "protocol/activity_schedule.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace management {
namespace {

constexpr Size kPictureSize{700, 400};

struct PatFaceData {
  std::string picture, link;
  i64 start, end;  // seconds since 1970
};

bool leavesFolder(std::string name) {
  std::replace(name.begin(), name.end(), '\\', '/');
  return name.starts_with('/') || ("/" + name + "/").find("/../") != std::string::npos;
}

// The day's picture notices, one after the other. A tap on a picture follows its link.
class PatFaceDialog : public ModalLayer {
 public:
  void onEntranceFinished() override {
    ModalLayer::onEntranceFinished();
    if (notices_.empty()) initData();
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!shown_ || !visibleWithAncestors()) return false;
    const std::string& link = notices_[index_].link;
    if (!link.empty() && shown_->containsWorldPoint(touch.location)) SdkCalls::toPay(link);
    return true;
  }

 private:
  void initData() {
    const std::string& content = GlobelValue::s_activityPatFaceInfo.content;
    logDebug("patFaceInfo;%s", content.c_str());
    const Json::Value all = parseJson(content);
    Files files;
    for (const Json::Value& entry : listIn(all)) {
      const std::string name = jsonText(entry, "imgId");
      if (name.empty() || leavesFolder(name)) continue;
      files.list.push_back("UI/" + name + (name.find(".png") == std::string::npos ? ".png" : ""));
      notices_.push_back({files.list.back(), jsonText(entry, "url"), jsonInt64(entry, "starttime") / 1000,
                          jsonInt64(entry, "endtime") / 1000});
    }
    notices_.empty() ? removeFromParent() : withFiles(this, files, &PatFaceDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.dim = 180, .close = nullptr});
    Menu* buttons = addMenuTo<MyMenuHighProperty>(this, 3);
    button(buttons, {.looks = "UI/patClose.png", .at = {640, 370}}, {this, [this] { showPatFace(index_ + 1); }});
    notToday_ = buttons->add(make<TickBox>(), {600, 30});
    label(notToday_, "notice.not.show.today", {notToday_->width() + 5, notToday_->height() / 2}, 14, kWhite, kLeft);
    showPatFace(0);
  }

  // Shows the first notice from there on that is valid now.
  void showPatFace(size_t from) {
    if (shown_) std::exchange(shown_, nullptr)->removeFromParent();
    const i64 now = player::serverNow();
    for (index_ = from; index_ < notices_.size(); ++index_) {
      if (now < notices_[index_].start || now > notices_[index_].end) continue;
      shown_ = picture(this, notices_[index_].picture, kScreenCentre, kCentre, 2);
      return shown_->stretchTo(kPictureSize);
    }
    if (notToday_->ticked()) JavaTools::jniSetValue("patFace1", int(now));
    removeFromParent();
  }

  std::vector<PatFaceData> notices_;
  size_t index_ = 0;
  Sprite* shown_ = nullptr;
  TickBox* notToday_ = nullptr;
};

const Door kDoor = door<PatFaceDialog>("PatFaceDialog");

}  // namespace
}  // namespace management
