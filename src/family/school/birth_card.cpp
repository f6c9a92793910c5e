#include "family/school/school_looks.h"
#include "family/school/school_window.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

constexpr int kCardTag = 911, kBeautiesTag = 44, kRoomTag = 909;

// Congratulates on a birth, and leads to the school.
class showChildLayer : public ModalLayer {
 public:
  showChildLayer() : ModalLayer({.back = "UI/a/a326.png"}) {
    setTag(kCardTag);
    closeButton->setPosition(kScreenCentre + background->contentSize().centre() - Vec{0, 10});
    Sprite* frame = picture(background, "UI/a/a113.png", {80, 90});
    frame->setScale(1.1f);
    schoolIcon(frame, "Image/General/SJ012.jpg", frame->contentSize().centre(), 0.8f);
    textBlock(background, "wifeandson.congratuation", {150, 140}, 16, kWhite, {310, 0, Align::Left}, kTopLeft, 100);
  }

  void menuCloseCallback(Object*) override {
    if (std::exchange(GlobelValue::isHasNewChild, 0) == 1) Protocol::Packet_C2S_GeneralSchoolChildrenInfo().send();
    GlobelValue::isPregnancy = 0;
    removeFromParent();
    for (int tag : {kCardTag, kBeautiesTag, kRoomTag, SchoolDialog::kTag}) runningScene()->removeChildByTag(tag);
    openWindow("SchoolDialog", {.z = kSchoolZ});
  }
};

// The baby's picture, in the window that tells of the birth.
class NewChildBornLayer : public Layer {
 public:
  NewChildBornLayer() {
    schoolIcon(this, "UI/a/SJ012.png", {520, 240}, 1, 3)->setScaleXY(0.84f, 0.82f);
    // By then that window is on the scene, so the card comes to lie over it.
    scheduleOnce("card", 0, [] {
      if (!runningScene()->child<showChildLayer>()) showOnScene(make<showChildLayer>(), kSchoolZ);
    });
  }
};

const Door kDoor = door<NewChildBornLayer>("NewChildBornLayer");

}  // namespace
}  // namespace family
