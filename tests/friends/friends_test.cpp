#include "net/web/game_http.h"
#include "state/user_data.h"
#include "support/robot.h"
#include "support/window_tour.h"

namespace {

using Texts = std::vector<std::string>;

void joinMessenger(Robot& r, const std::string& = "") {
  GameUserData::s_kakao_userid = "10";
  GameUserData::s_gift_message = "礼";
  GameUserData::s_firendsJson =
      R"({"friends_info": [{"user_id": "21", "nickname": "诸葛孔明"}, {"user_id": "22", "nickname": "士元"}]})";
  r.java().answer("getIsSendKakaoMsgSuc", std::string("true"));
}

Robot& afterWaiting(Robot& r) {
  EXPECT_TRUE(r.until([&] { return !r.waiting(); }, 5));
  return r.frame();
}

}  // namespace

TOUR_WINDOWS(
    "src/friends", .prepare = joinMessenger,
    .serve = [](Robot& r, const std::string&) { std::ignore = r.until([&] { return !r.waiting(); }, 5); });

TEST(Friends, GivesCollectsAndInvites) {
  Robot r;
  joinMessenger(r.logIn());
  afterWaiting(r.open("CCKakaoFriendDialog")).snapshot("friends");
  afterWaiting(r.tapAt({346, 325}).tap("comfirm"));
  EXPECT_EQ(r.java().lastTexts("sendGiftoFriend"), Texts{"11,礼"});
  EXPECT_FALSE(r.tapAt({346, 325}).asked());

  EXPECT_TRUE(afterWaiting(r.tap("ON").tap("comfirm")).sees("OFF"));
  EXPECT_TRUE(afterWaiting(r.tap("OFF")).sees("ON"));

  EXPECT_TRUE(afterWaiting(r.tap("kakao.dialog.text16")).sees("银币*5000"));
  EXPECT_FALSE(r.tap("comfirm").sees("送来一份礼物"));

  EXPECT_TRUE(afterWaiting(r.tap("kakao.dialog.text4")).snapshot("invite").sees("诸葛孔..."));
  EXPECT_TRUE(afterWaiting(r.tapAt({346, 325}).tap("comfirm")).tap("comfirm").sees("13/30"));
}

TEST(Friends, AMessageThatFailsGivesNoGift) {
  Robot r;
  joinMessenger(r.logIn());
  r.java().answer("getIsSendKakaoMsgSuc", std::string("false"));
  afterWaiting(r.open("CCKakaoFriendDialog")).tapAt({346, 325}).tap("comfirm");
  EXPECT_TRUE(afterWaiting(r).sees("상대방에게 선물을 보낼 수 없습니다"));
  EXPECT_EQ(CCGameHttp::sendGiftEnd, "");
}

TEST(Sharing, BindsTwoPlatformsAtOnceAndSharesOnBoth) {
  Robot r;
  afterWaiting(r.logIn().open("CCShareNodeLayer")).snapshot("share").tap("sharenode.sharefriend").tap("c257_3.png");
  EXPECT_EQ(r.java().lastTexts("qqShared"), Texts{"__"});

  r.java().answer("getQqWeiboAccessToken", std::string("a")).answer("isRenrenOk", std::string("b"));
  EXPECT_TRUE(r.until([&] { return r.toasts().size() == 2; }, 3)) << "one reward for each";
  r.snapshot("binding").tapAt({769, 449}).tap("sharenode.sharefriend");
  EXPECT_TRUE(r.until([&] { return r.toasted("黄金20"); }, 5));
  EXPECT_EQ(r.java().lastTexts("renrenSharedNode"), Texts{"我又招得一员良将！"});
  EXPECT_EQ(r.java().timesCalled("sinaSharedNode"), 0);
}
