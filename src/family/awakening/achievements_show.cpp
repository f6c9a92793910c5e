#include "family/school/school_looks.h"
#include "state/red_child_data.h"
#include "ui/kit/animations.h"
#include "ui/kit/with_files.h"

namespace family {
namespace {

constexpr int kIconZ = 4095;
constexpr float kStepSeconds = 0.5f;

// The achievements that a child has just earned, one after the other. Then a touch ends it.
class RedChildAchivementGetAnimLayer : public ModalLayer {
 public:
  explicit RedChildAchivementGetAnimLayer(std::vector<int> achievementIds) : ids_(std::move(achievementIds)) {
    sheets_.load("Image/RedChild/ChildAchivementGet.plist");
    Sprite* plate = picture(this, "UI/a/a918.png", {400, 220}, kCentre, kIconZ);
    plate->setScale(0.8f);
    plate->runAction(act::scaleTo(kStepSeconds, 1));
    playOnce(this, {"QT188_00%02d.png", 25, 1.25f}, {400, 300}, kIconZ + 1, {this, [this] { AnimCallBack(0); }});
  }

  void onTouchEnded(const Touch&) override {
    if (allShown_) removeFromParent();
  }

 private:
  void AnimCallBack(int next) {
    const int count = ids_.size();
    allShown_ = next == count;
    if (allShown_) return;
    Sprite* icon =
        schoolIcon(this, RedChildData::getAchivementIcon(ids_[next]), {100 * next - 50 * count + 450, 220}, 2, kIconZ);
    label(icon, RedChildData::getIncidentDataById(ids_[next]).text("name"), {icon->width() / 2, 0}, 18, kSchoolInk,
          kTop);
    icon->runAction(act::sequence({act::together({act::scaleTo(kStepSeconds, 0.78f), act::rotateBy(kStepSeconds, 720)}),
                                   act::call({this, [this, next] { AnimCallBack(next + 1); }})}));
  }

  const std::vector<int> ids_;
  Sheets sheets_;
  bool allShown_ = false;
};

const Door kDoor = door(
    "RedChildAchivementGetAnimLayer",
    [](const Open& open) -> Node* {
      std::vector<int> ids;
      for (const Json::Value& id : open.p["ids"]) ids.push_back(id.asInt());
      return make<RedChildAchivementGetAnimLayer>(ids);
    },
    R"({"ids": [54, 55]})");

}  // namespace
}  // namespace family
