#include "family/child_city/city_choice.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

// What a city is like and what its seasons cost, before the child goes there.
class ChildTravelCityInfoLayer : public ModalLayer {
 public:
  ChildTravelCityInfoLayer(int childIndex, int cityId, RedChildChooseCityLayer* chooser)
      : ModalLayer({.back = "UI/a/a893.png", .close = "c272", .closeInset = 0}),
        childIndex_(childIndex),
        cityId_(cityId),
        chooser_(chooser) {
    const Vec middle = background->contentSize().centre();
    label(background, "wifeandson.advance.text13", {middle.x, background->height() - 12}, 17, kPaleYellow);
    picture(background, "UI/a/a898.png", middle + Vec{0, 80});
    textBlock(background, "    " + RedChildData::getRedchildCityInfo(cityId).text("desc"), middle + Vec{0, 80}, 16,
              kSchoolInk, {500, 0, Align::Left});
    picture(background, "d1084.png", middle - Vec{0, 20});
    addCardLines(
        background,
        {{"wifeandson.advance.text14", middle - Vec{0, 20}, kPaleYellow}, {"wifeandson.advance.text15", {100, 120}}},
        18);
    if (const ChildCityGrade* grade = RedChildData::gradeOfCity(cityId)) addCosts(*grade);
    schoolButton(addMenuTo(background), "c47", "wifeandson.advance.text12", {middle.x, 50},
                 {this, &ChildTravelCityInfoLayer::choose});
  }

 private:
  void addCosts(const ChildCityGrade& grade) {
    constexpr Colour kInks[] = {{255, 139, 47}, {21, 139, 47}, {130, 239, 109}};
    for (int i = 0; i < std::ssize(kInks); ++i) {
      picture(background, kChildCityResources[i].icon, {200 + 130 * i, 120});
      label(background, std::to_string(grade.seasonCosts[i]), {230 + 130 * i, 120}, 16, kInks[i], kLeft);
    }
  }

  void choose() {
    // Where the city's state was lost, the child is there already.
    if (childOrBlank(childIndex_).stage == ChildStage::kInCity) return waitEnterCityInfo();
    askThen(this, Protocol::Packet_C2S_RedChildCityChoose::of(childIndex_, cityId_), [this] { waitEnterCityInfo(); },
            {.layer = true});
  }

  void waitEnterCityInfo() {
    const auto enter = [this] {
      removeFromParent();
      if (chooser_) chooser_->EnterRedChildCity();
    };
    askThen<Protocol::Packet_S2C_RedChildInfoReturn>(this, Protocol::Packet_C2S_RedChildCityChildInfo::of(childIndex_),
                                                     enter, {.layer = true});
  }

  const int childIndex_, cityId_;
  Weak<RedChildChooseCityLayer> chooser_;
};

const Door kDoor = door(
    "ChildTravelCityInfoLayer",
    [](const Open& open) -> Node* {
      return make<ChildTravelCityInfoLayer>(childIndexOf(open), jsonInt(open.p, "city"),
                                            dynamic_cast<RedChildChooseCityLayer*>(open.opener));
    },
    R"({"child": 2, "city": 2})");

}  // namespace
}  // namespace family
