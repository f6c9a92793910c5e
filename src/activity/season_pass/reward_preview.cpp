#include "activity/season_pass/pass_data.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace activity {

// All that the levels of the season pass give, summed for each track.
class PassportPreviewLayer : public ModalLayer {
 public:
  PassportPreviewLayer() : ModalLayer({.back = "UI/a/a173.png", .close = "c272"}) {
    const Size size = background->contentSize();
    closeButton->setPosition(background->boundingBox().origin() + size.corner() - Vec{5, 2});
    label(background, "passport.text15", {size.width / 2, size.height - 3}, 16, kPaleYellow, kTop);

    const Size view{size.width - 10, size.height - 90};
    Node* grids = make<Node>();
    float height = addTrack(grids, PassportTZData::kOrdinary, "passport.text16", {view.width / 2, 0});
    height =
        std::max(view.height, addTrack(grids, PassportTZData::kSpecial, "passport.text17", {view.width / 2, -height}));
    ScrollViewControl::scrollLayerCreate(background, view, {view.width, height}, {5, 60}, ScrollView::kVertical)
        ->add(grids, {0, height});

    MenuItem* advance = button(addMenuTo(background), {.looks = "c47", .text = "passport.text5", .colour = kWhite},
                               {this, &PassportPreviewLayer::ItemAdvanceCallBack});
    advance->setPosition({size.width / 2, advance->height() / 2 + 5});
  }

 private:
  // Hangs it from `top`, the middle of its upper edge, and returns how far down it ends.
  static float addTrack(Node* grids, PassportTZData::Track track, const char* name, Vec top) {
    constexpr int kPerRow = 6, kPitch = 80, kHeading = 40;
    Sprite* heading = picture(grids, "UI/a/a928.png", top - Vec{0, kHeading / 2});
    label(heading, name, heading->contentSize().centre(), 18, kPaleYellow);
    int count = 0;
    for (const SingleReward& reward : PassportTZData::getAllRewards(track)) {
      grids->add(countedIcon(lookedUp(reward), 65, 14),
                 {kPitch * (count % kPerRow) + 65, top.y - kHeading - kPitch / 2 - kPitch * (count / kPerRow)});
      ++count;
    }
    return -top.y + kHeading + kPitch * ((count + kPerRow - 1) / kPerRow);
  }

  void ItemAdvanceCallBack() {
    openWindow("PassportAdvanceLayer", {.z = 255});
    removeFromParent();
  }
};

static const Door kDoor = door<PassportPreviewLayer>("PassportPreviewLayer");

}  // namespace activity
