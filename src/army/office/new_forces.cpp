#include "army/office/force_card.h"
#include "state/military_office.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"

namespace army {
namespace {

constexpr int kTouchPriority = -64, kCardPitch = 120;

// Presents the elite forces that the player has just gained, once.
class CMilitaryFirstGetLayer : public PBDialogBaseEX<CMilitaryFirstGetLayer> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a956_1.png", "UI/a/a935.png"}}, &PBDialogBase::resCheck); }

  void initUI() override {
    addBlackBg();
    Sprite* stage = picture(this, "UI/a/a956_1.png", kScreenCentre);
    picture(this, "d1356.png", {400, 400});
    const Rect bar = picture(this, "d1105.png", {400, 100})->boundingBox();
    picture(this, "UI/a/a935.png", {bar.x, 100}, kRight);
    picture(this, "UI/a/a935.png", {bar.right(), 100}, kRight)->setRotation(180);

    std::vector<Sprite*> cards;
    for (const auto& force : std::exchange(military().newlyGot, {})) {
      if (Sprite* card = createSoldier(force.id)) cards.push_back(card);
    }
    Vec at = stage->contentSize().centre() - Vec{(int(cards.size()) - 1) * kCardPitch / 2, 0};
    for (Sprite* card : cards) {
      stage->add(card, at);
      at.x += kCardPitch;
    }
  }

  void registerTouches() override { claimTouches(kTouchPriority, true); }
  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return true;
  }
};

const Door kDoor = door<CMilitaryFirstGetLayer>("CMilitaryFirstGetLayer");

[[maybe_unused]] const bool kPresents = [] {
  notifications::observe(events::kEliteForcesGained,
                         Callback<Object*>::unowned([](Object*) { CMilitaryFirstGetLayer::addToScene(); }));
  return true;
}();

}  // namespace
}  // namespace army
