// Friends, regional rewards, the forum, shares and notices.

#include "engine/scheduler.h"
#include "net/my_thread.h"
#include "protocol/account.h"
#include "support/robot_link.h"
#include "web_fixture.h"

namespace {

// The ranking request in the fixture's constructor already sends this message once, so counts in
// the tests start from one.
constexpr u32 kAskFightingPower = 430;

// Loads a friends list and a two-row ranking before each test, which then changes or replaces
// those rows. The link is a member, so it is in place before the constructor's body starts the
// request.
class Friends : public Web {
 protected:
  Friends() {
    // The first id is above 2^53, where doubles are 16 apart, so it reaches its key unchanged only
    // if it is never held as a double. The raw string keeps both backslashes: JSON decoding leaves
    // a\/b, and the stored address has to be a/b.
    User::s_firendsJson = R"({"friends_info":[{"user_id":88000000000000001,"profile_image_url":"a\\/b","nickname":"A"},
                              {"user_id":2}],"app_friends_info":[{"user_id":3}]})";
    // The second row has no message_blocked, and gift x is listed twice; the tests on blocks and
    // gifts depend on both.
    answer(R"({"result":1000,"rank_count":2,"invite_count_today":4,"notice_url":"n\\/u",
               "rank_data":[{"rank":1,"loginname":"3","message_blocked":2},{"loginname":"me"}],
               "giftdata":[{"gift_sid":"x"},{"gift_sid":"y"},{"gift_sid":"x"}]})");
    finish(http.getKakaoRank());
  }

  RobotLink link;
};

}  // namespace

// The constructor has fetched the same ranking before, so rows that were appended instead of
// replaced would make four here.
TEST_F(Friends, TheRankingIsBuiltAnewEachTime) {
  finish(http.getKakaoRank());
  EXPECT_EQ(Http::getKakaoRankEnd, "true");
  EXPECT_EQ(link.timesSent(kAskFightingPower), 2);
  ASSERT_EQ(User::s_rank_data.size(), 2u);
  EXPECT_EQ(User::s_rank_data[0]["rank"] + User::s_rank_data[0]["message_blocked"] + User::s_notice_url, "12n/u");
  EXPECT_EQ(User::s_kakao_friends["88000000000000001"]["profile_image_url"], "a/b");
  EXPECT_EQ(User::s_kakao_app_friends.count("3"), 1u);

  // Any result but the expected 1000 must not leave old rows standing: ranking, friends and count
  // are all emptied.
  answer(R"({"result":999})");
  finish(http.getKakaoRank());
  EXPECT_EQ(web.last().target, "/player_info");
  EXPECT_EQ(User::s_rank_data.size() + User::s_kakao_friends.size() + User::s_rank_count, 0u);
}

TEST_F(Friends, InvitationsAreCountedAndMarked) {
  answer(R"({"result":1000,"resultdata":{"invite_count":9,"item_name":"gold"}})");
  finish(http.invitedFriend("2"));
  // The total of 9 comes from the answer, while today's count is the ranking's 4 raised by one.
  EXPECT_EQ(std::tie(Http::invitedEnd, User::s_invite_count, User::s_invited_count_today), std::tuple("gold", 9, 5));
  EXPECT_EQ(User::s_kakao_friends["2"]["hasinvited"], "true");
  // The list is taken as the whole truth: friend 2, marked a moment ago, loses the mark by being
  // absent, and an id that is no friend adds no entry.
  answer(R"([{"user_id":"88000000000000001"},{"user_id":"stranger"}])");
  finish(http.invitedFriendCheck());
  EXPECT_EQ(User::s_kakao_friends["2"]["hasinvited"], "false");
  EXPECT_EQ(User::s_kakao_friends["88000000000000001"]["hasinvited"], "true");
  EXPECT_EQ(User::s_kakao_friends.size(), 2u);
}

TEST_F(Friends, GiftsAndBlocksChangeTheirRows) {
  // One answer serves all three requests, each taking the fields it needs.
  answer(R"({"result":1000,"message_blocked":"false","resultdata":{"gift_count":6,"item_name":"food"}})");
  // messageBlock is given no id, so the player's own row has to be found through this one.
  User::s_kakao_userid = "me";
  finish(http.sendGift("3"));
  finish(http.messageBlock(false));
  finish(http.reciveGift("x"));
  EXPECT_EQ(User::s_rank_data[0]["message_blocked"] + User::s_rank_data[1]["message_blocked"], "42");
  // Taking x removes both of its entries and leaves y.
  EXPECT_EQ(User::s_gift_data.size(), 1u);
  EXPECT_EQ(std::tie(Http::getGiftRevEnd, User::s_gift_count_today), std::tuple("food", 6));
}

TEST_F(Friends, OneReportGoesOutEveryTwoMinutes) {
  web.forgetRequests();
  http.hanguoRankInfo();
  http.hanguoRankInfo();
  // Reports fall due at 120 and 240 seconds, so 250 ticks give two; a second timer from the
  // repeated call would double them.
  for (int second = 0; second < 250; ++second) scheduler().tick(1);
  // The reports run on threads of their own, so the requests are counted after the last thread has
  // ended.
  pumpUntil([] { return threads::alive() == 0; });
  EXPECT_EQ(web.requests().size(), 2u);
  // Basic authorization joins name and password with a colon; here the password is empty.
  EXPECT_EQ(web.last().header("authorization"), "Basic " + Cipher::base64("login:"));
  EXPECT_EQ(link.timesSent(kAskFightingPower), 1 + 3);
}

TEST_F(Web, TheJapaneseRewardAsksUnderItsOwnServerId) {
  settings::set("web.awardServerId", "jp");
  GlobelValue::accinfo.roleName = "Liu";
  finish(http.getReward());
  EXPECT_EQ(std::tie(Http::s_getRewardEnd, Http::s_getRewardRequestStatus), std::tuple("true", -1));
  // The type comes first in the signed text but last in the address, and the server id is the
  // setting's jp, not the fixture's 7.
  EXPECT_EQ(web.last().target, "/restnew/payAwardsByJp?login_name=login&gameid=zad&server_id=jp&role_name=Liu&sign=" +
                                   md5("2loginzadjpLiu<award>") + "&type=2");
  EXPECT_EQ(web.last().header("signature"), "");
  answer(R"({"status":8})");
  finish(http.getRewardStatus());
  EXPECT_TRUE(web.last().target.ends_with("&type=1"));
  EXPECT_EQ(std::tie(Http::s_rewardStatus, MyThread::SERVER_ID), std::tuple(8, "jp"));
  // A failed request has to overwrite the 8 from before with -1, or an old status would pass for a
  // new one.
  web.answer("", {"", {}, 500});
  finish(http.getRewardStatus());
  EXPECT_EQ(Http::s_rewardStatus, -1) << "the last answer stands for this one";
}

TEST_F(Web, FacebookLoginsWaitTheirTurn) {
  confirm(R"({"loginname":"fb"})");
  http.taiwanFb_http("1");
  // Started while the first login is still running. The signature below ends in 21000, which is
  // login id 2 followed by the frozen second 1000, so the last request is the second login's.
  http.taiwanFb_http("2");
  finish();
  EXPECT_EQ(Http::s_http_gameCode, "regFrom=fbandroid,regFrom:fb");
  EXPECT_EQ(web.last().header("signature"), game_http_getHmacSha1("<app>", "GETloginId=21000"));
  EXPECT_TRUE(User::s_taiwanfaced);
  // Cleared so that the name can come from nowhere but the next answer.
  User::s_loginname.clear();
  http.facebook_http("", "");
  finish();
  EXPECT_EQ(User::s_loginname, "fb");
}

TEST_F(Web, ForumPostsAreUnpackedAsFarAsTheyParse) {
  // JSON in three layers: data is a string that holds an object, whose playformation is again a
  // string that holds an object. Each layer has to be parsed by itself.
  answer(R"([{"id":"4","tid":"5","data":"{\"sword\":\"s\",\"swordscore\":\"250\",\"playformation\":)"
         R"(\"{\\\"headImgId\\\":3,\\\"generalInfo\\\":[{\\\"generalId\\\":11,\\\"pos\\\":2}]}\"}"},)"
         R"({"id":"6","data":"broken"}])");
  finish(http.getReportData("1", "1"));
  EXPECT_TRUE(Http::getReportDataEnd);
  // The failure lowers the flag but leaves the two reports of the earlier answer in place.
  web.answer("", {.status = 500});
  finish(http.getReportData("1", "1"));
  EXPECT_FALSE(Http::getReportDataEnd);
  ASSERT_EQ(User::s_report_data.size(), 2u);
  User::Record& report = User::s_report_data[0];
  EXPECT_EQ((Texts{report["tid"], report["sword"], report["score"], report["headImgId"]}),
            (Texts{"5", "s", "250", "3"}));
  EXPECT_EQ(User::s_report_gen.at(4).at(0).at("generalId"), 11);
  // A post whose data does not parse still gets its row, with an empty list of generals under its
  // id.
  EXPECT_TRUE(User::s_report_gen.at(6).empty());
}

TEST_F(Web, SharesBringTheirStatus) {
  GlobelValue::shareNodeMap = {{20, 2}, {21, 2}};
  answer(R"({"status":0,"data":[{"share_ident":"3","status":"1"}]})");
  finish(http.shareNode(0));
  auto& nodes = GlobelValue::shareNodeMap;
  // Share 3 comes from the answer, 20 drops from 2 to 0 and 21 keeps its 2. Indexing also yields 0
  // for an absent key, so this does not tell a reset entry from an erased one.
  EXPECT_EQ(std::tie(Http::s_isShardEnd, nodes[3], nodes[20], nodes[21]), std::tuple("true", 1, 0, 2));
  finish(http.bindWeiboReward("qq"));
  EXPECT_EQ(Http::bindRewardRes, "true");
  answer(R"({"status":2,"info":"taken"})");
  finish(http.bindWeiboReward("qq"));
  EXPECT_EQ(Http::bindRewardRes, "taken");
}

TEST_F(Web, BulletinsAreSortedByTheirClass) {
  // The cases share the globals and depend on their order. The second, with code 3, must leave the
  // texts of the first standing; the third has no code, which counts as 0, and its notice loses
  // all white space while the activity text keeps its blank. Data may be a list or a single
  // object.
  for (const auto& [body, activity, notice, over] :
       {std::tuple{R"({"code":0,"data":[{"classid":"1","content":"a a"},{"classid":"2","content":"n"}]})", "a a", "n",
                   0},
        {R"({"code":3,"data":{"classid":"2","content":"x"}})", "a a", "n", 3},
        {R"({"data":{"classid":"2","content":"m m\r\n"}})", "a a", "mm", 0}}) {
    answer(body);
    finish(http.getGameActivityNoticeContent(0));
    EXPECT_EQ(GlobelValue::s_getGameActivityContent, activity);
    EXPECT_EQ(GlobelValue::s_getGameNoticeContent, notice);
    EXPECT_EQ(GlobelValue::s_isGetGameNoticeOver, over);
  }
}

TEST_F(Web, NewsKeepThreeLinesAndTheQuestionnaireOpensOnZero) {
  answer(R"([{"subject":"1"},{"subject":"2"},{"subject":"3","link":"l"},{"subject":"4"}])");
  finish(http.getTopInfo());
  ASSERT_EQ(User::s_topnewsInfo.size(), 3u);
  EXPECT_EQ(User::s_topnewsInfo[2]["link"], "l");
  // The answer is compared as text, not as a number, so 00 does not open it.
  for (const std::string body : {"0", "00", "1"}) {
    answer(body);
    finish(http.getPelmar_Questionnare("u"));
    EXPECT_EQ(GlobelValue::s_isQuestionnareOpen, body == "0");
  }
}
