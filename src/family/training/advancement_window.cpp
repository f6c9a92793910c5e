#include "family/school/school_window.h"
#include "family/training/training_panel.h"
#include "protocol/children_city.h"
#include "protocol/requests/family.h"
#include "state/red_child_data.h"
#include "ui/kit/with_files.h"

namespace family {
namespace {

constexpr u32 kLimitAnswer = Protocol::Packet_S2C_RedChildAdvanceLimit::kId,
              kCityOfferAnswer = Protocol::Packet_S2C_RedChildCityInfo::kId,
              kCityStateAnswer = Protocol::Packet_S2C_RedChildInfoReturn::kId;
// The server may answer with this child's record alone.
constexpr std::initializer_list<u32> kOfferNews{kLimitAnswer, kCityOfferAnswer, kCityStateAnswer, kChildrenAnswer},
    kRecordNews{kLimitAnswer, kChildrenAnswer, kOneChildAnswer};
constexpr u32 kTravelAgain = 5;
constexpr int kAwakeningCityLevel = 150, kBoxZ = 255, kOtherWordingBit = 2;
constexpr Looks kButton{"c47_1.png", "c47_2.png", "c47_3.png"};

// A graduate's ways onward: to study anew, to awaken, to govern a city.
class ChildAdvancedLayer : public ModalLayer {
 public:
  ChildAdvancedLayer(int childIndex, ChooseTeacherBefore* owner) : childIndex_(childIndex), owner_(owner) {
    withFiles(this,
              {{"UI/a/a893.png", "UI/a/a894_{1..3}.png", "UI/a/a895.png", "UI/a/a896_{1..6}.png", "UI/a/a897.png",
                "UI/a/a898.png"}},
              &ChildAdvancedLayer::resCheckRes);
  }

 private:
  using Owner = ChooseTeacherBefore;

  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a893.png", .close = "c272", .closeInset = 0});
    for (int column = 1; column <= 3; ++column) {
      Sprite* plate = picture(this, strf("UI/a/a894_%d.png", column), placeIn(column, 0));
      label(plate, gameText(strf("wifeandson.advance.text%d", column)), {plate->width() / 2, plate->height() - 20}, 17);
    }
    addWay("wifeandson.advance.text4", placeIn(1, 0), &Owner::reStudyAttr);
    addWay("wifeandson.advance.text5", placeIn(1, -50), &Owner::reStudySkill);
    addWay("wifeandson.advance.text6", placeIn(1, -100), &Owner::reStudyBack);

    const u32 stage = childOrBlank(childIndex_).stage;
    const bool awakened = stage > ChildStage::kAwakened;
    const Text firstTime = stage == ChildStage::kGraduated ? "wifeandson.awaken" : Text();
    MenuItem* awaken = addWay(awakened ? "wifeandson.reawaken" : firstTime, placeIn(2, -100), &Owner::awakenCallBack);
    if (player::cityLevel() < kAwakeningCityLevel)
      bar(awaken, gameText("wifeandson.advance.text7", kAwakeningCityLevel));

    MenuItem* city = schoolButton(menu, kButton, {}, placeIn(3, -100), {this, &ChildAdvancedLayer::travel});
    const Text again = stage == ChildStage::kBackFromCity ? "wifeandson.advance.text17" : Text();
    cityCaption_ = label(city, stage < ChildStage::kCityOffered ? "wifeandson.advance.text8" : again,
                         city->contentSize().centre(), 20);
    if (!awakened) bar(city, "wifeandson.advance.text18");
  }

  Vec placeIn(int column, float y) const { return kScreenCentre + Vec{(column - 2) * background->width() / 3, y}; }

  MenuItem* addWay(const Text& caption, Vec at, void (Owner::*action)()) {
    return schoolButton(menu, kButton, caption, at, {this, [this, action] { StudyCallBack(action); }});
  }

  void StudyCallBack(void (Owner::*action)()) {
    removeFromParent();
    if (owner_) (owner_.get()->*action)();
  }

  static void bar(MenuItem* item, const Text& reason) {
    item->setEnabled(false);
    label(item, reason, {item->width() / 2, 60}, 17, kRed);
  }

  void travel() {
    const Child child = childOrBlank(childIndex_);
    const auto askOffer = [this](bool) {
      ask(this, Protocol::Packet_C2S_RedChildCityRefresh::of(childIndex_), kOfferNews,
          &ChildAdvancedLayer::waitRedChildCityInfo);
    };
    if (child.lockFlag) return toast("wifeandson.saybyebye.error2");
    if (child.stage < ChildStage::kCityOffered) RedChildData::ClearRedChildData(childIndex_);  // its former city's
    if (child.stage > ChildStage::kBackFromCity) return askOffer(true);
    if (child.stage < ChildStage::kBackFromCity)
      return void(question(this, {.text = "wifeandson.advance.text28", .z = kBoxZ, .yes = askOffer}));
    question(this,
             {.text = child.cityFlags & kOtherWordingBit ? "wifeandson.advance.text24_1" : "wifeandson.advance.text24",
              .form = Question::CentredBlock,
              .z = kBoxZ,
              .yes = [this](bool) { travelAgain(); }});
  }

  void travelAgain() {
    ask(this, Protocol::Packet_C2S_GeneralSchoolChildRebuild::of(childIndex_, kTravelAgain), kRecordNews,
        &ChildAdvancedLayer::waitRecord);
  }

  void waitRecord(float) {
    if (const u32 answer = take(this, kRecordNews, {.any = true})) tellRecord(answer);
  }

  void tellRecord(u32 answer) {
    if (answer == kLimitAnswer) return toast("wifeandson.advance.text20");
    cityCaption_->setText(gameText("wifeandson.advance.text8"));
  }

  void waitRedChildCityInfo(float) {
    const u32 answer = take(this, kOfferNews, {.any = true});
    if (!answer) return;
    if (answer == kLimitAnswer || answer == kChildrenAnswer) return tellRecord(answer);
    removeFromParent();
    auto* school = owner_ ? owner_->ancestor<SchoolDialog>() : nullptr;
    if (!school) return;
    const Json::Value how = jsonOf({{"child", childIndex_}, {"inCity", int(answer == kCityStateAnswer)}});
    school->showPanel(makeWindow("RedChildChooseCityLayer", {.p = how}));
  }

  const int childIndex_;
  Weak<Owner> owner_;
  Label* cityCaption_ = nullptr;
};

const Door kDoor = door(
    "ChildAdvancedLayer",
    [](const Open& open) -> Node* {
      return make<ChildAdvancedLayer>(childIndexOf(open), dynamic_cast<ChooseTeacherBefore*>(open.opener));
    },
    R"({"child": 2})");

}  // namespace
}  // namespace family
