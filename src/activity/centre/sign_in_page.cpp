#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/sign_in.h"
#include "ui/dialog/activity_page.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

constexpr int kInRow = 5, kRowHeight = 100, kMostDays = 32, kHighestBadge = 10;
constexpr Size kView{580, 280};

// The month's sign-in rewards, with a tick on the signed days. It is only to be looked at.
class NewActivitySignIn : public NewActivityDialogBaseEx<NewActivitySignIn> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a554.png", "UI/a/a554_1.png", "UI/a/a1207.png"}}, &NewActivitySignIn::resCheck);
  }

  void resCheck(bool ok, int) override {
    if (loaded(this, ok, Fail::Remove))
      ask(this, Protocol::Packet_C2S_LoadActivitySignInfo(), &NewActivitySignIn::waitSignInInfo);
  }

  void waitSignInInfo(float) {
    if (take<Protocol::Packet_S2C_LoadActivitySignInfo>(this)) initUI();
  }

  void initUI() override {
    Sprite* back = picture(this, "UI/a/a1207.png", {});
    label(back, gameText("sign.in.activity.text2", SignInMonth::getHaveSignInDays()),
          {back->width() / 2, back->height() - 15}, 20);

    const auto days = SignInMonth::getCurMonthSignInfo();
    const int count = std::min<int>(days.size(), kMostDays);
    const float height = std::max<float>(count / kInRow * kRowHeight, kView.height);
    auto* view = back->add(CCScrollViewFix::create(kView), {10, 70});
    view->setDirection(ScrollView::kVertical);
    Menu* cells = listMenu(view);
    for (int i = 0; i < count; ++i)
      cells->add(dayCell(days[i], i), {i % kInRow * 110 + 70, height - 55 - i / kInRow * kRowHeight}, 1, i);
    view->setContentSize({kView.width, height});
    view->scrollToStart();
  }

 private:
  static MenuItem* dayCell(const SignInMonth::Day& day, int index) {
    MenuItem* cell = button(nullptr, {{"UI/a/a554_2.png", "UI/a/a554_1.png"}}, {});
    const RewardRow reward = rewardRow({day.type, 0, day.value});
    fittedIcon(cell, reward.picture, 70);
    label(cell, reward.count, {cell->width() - 20, 30}, 20, {255, 254, 179}, kRight);
    if (day.doubledFromVip >= 1 && day.doubledFromVip <= kHighestBadge)
      picture(cell, strf("d919_%d.png", day.doubledFromVip), {7, cell->height() - 7}, kTopLeft);
    if (GlobelValue::g_loadActivitySignInfo.signedDays >> index & 1)
      picture(cell, "d892.png", cell->contentSize().centre(), kCentre, 10);
    return cell;
  }
};

const Door kDoor = activityPage<NewActivitySignIn>("NewActivitySignIn");

}  // namespace
}  // namespace activity
