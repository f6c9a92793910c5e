#include "support/dress_check.h"

#include <gtest/gtest-spi.h>

#include "protocol/wire.h"
#include "ui/kit/kit.h"

namespace {

BARE(Unsampled, 9003);

void lackText(Node* window) { label(window, "no.such.text", kScreenCentre, 18, kWhite); }
void lackPicture(Node* window) { picture(window, "unheard_of.png", kScreenCentre); }
void lackSample(Node*) { Unsampled().send(); }

struct Dress : testing::Test {
  Robot r;
  const Door door{.name = "Bare", .file = "src/army/drill/bare.cpp"};

  void judge(void (*afterTap)(Node*)) {
    DressCheck check(r, door);
    check.beforeOpening();
    Node* window = make<Layer>();
    r.show(window);
    check.opened(window);
    afterTap(window);
    check.look();
    check.report();
    window->removeFromParent();
  }
};

TEST_F(Dress, NamesWhatIsMissingAndWhereItBelongs) {
  r.logIn();
  EXPECT_NONFATAL_FAILURE(judge(lackText), "sample/texts/army_drill.txt: no.such.text");
  EXPECT_NONFATAL_FAILURE(judge(lackPicture), "sample/stand_ins/army_drill.txt: unheard_of.png");
  EXPECT_NONFATAL_FAILURE(judge(lackSample), "host/server/samples/army_drill.cpp: 9003");
}

TEST_F(Dress, LeavesAnotherWindowToItsOwnTour) {
  r.logIn();
  judge([](Node*) {
    Node* other = openWindow("MainToolsBarBottom");
    for (auto lack : {lackText, lackPicture, lackSample}) lack(other);
  });
}

}  // namespace
