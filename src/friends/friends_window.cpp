/*
 * Shows the messenger friends who play, ranked, beside the gifts that wait for the player. The
 * dialog first adds two empty panels and asks the web for the ranking; when the answer is in, each
 * panel builds a list from the data in GameUserData. A tap on a row starts a request whose poll,
 * on success, has the panel replace the whole list. Polls and panels reach each other through
 * ancestor, so a list must already hang in its panel, and the panel in the dialog, when that
 * happens.
 */
#include "config/lookups/store_lookups.h"
#include "friends/friend_rows.h"
#include "net/sdk_calls.h"
#include "net/web/game_http.h"
#include "platform/java_tools.h"
#include "platform/utf8.h"
#include "ui/kit/list.h"
#include "ui/kit/web_asking.h"
#include "ui/kit/with_files.h"

namespace friends {
namespace {

using User = GameUserData;

constexpr int kWindowTag = 744355998, kGiftsADay = 40;
constexpr Colour kTitleColour{255, 255, 99};

// The values of "message_blocked" in a row of the ranking.
enum RowState { kMessagesOn = 1, kMessagesOff = 2, kGiftOpen = 3, kGiftSent = 4 };

// The friends who play, by rank. The player's own row switches gift messages; the others send a gift.
class CCKakaoFriendsListView : public FriendRows, public OnOk {
 public:
  // The list keeps its own copy of the records. Button tags are indexes into it, and they stay
  // right even if the shared data is replaced while the list is on show.
  CCKakaoFriendsListView() : ranking_(User::s_rank_data) {
    // The stated count is held to the records that are there: a count of 12 with 10 records gives
    // 10 rows, and a negative one gives none.
    addRows(kFriendView, "UI/a/a488.png", std::clamp<int>(User::s_rank_count, 0, ranking_.size()),
            [this](int index, Sprite* row) { fillRow(index, row); });
  }

  // The row's state decides what a tap does. Messages that are off are switched on at once; an
  // open gift asks whether to send it; the remaining case, messages that are on, asks whether to
  // switch them off.
  void messageBlocked(Object* sender) {
    const Record& row = ranking_.at(static_cast<Node*>(sender)->tag());
    if (stateOf(row) == kMessagesOff) return switchMessages(true);
    givingGift_ = stateOf(row) == kGiftOpen;
    // The id is kept in a member because it is needed twice more after the question: for the
    // message and then for the web request.
    target_ = fieldOf(row, "loginname");
    question(this, {.text = givingGift_ ? "[" + fieldOf(row, "kakao_nick") +
                                              "]님께 선물을 보내고, 카카오톡으로 메시지를 보내겠습니까?"
                                        : std::string("친구로부터 선물을 받지 않도록 설정하시겠습니까?"),
                    .form = givingGift_ ? Question::LeftBlock : Question::Line,
                    .z = kQuestionZ,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override {
    // A gift takes two steps. The messenger's message goes out first, and the web service hears of
    // the gift only when that has succeeded.
    if (!givingGift_) return switchMessages(false);
    sendMessage("sendGiftoFriend", target_, User::s_gift_message);
    schedule(&CCKakaoFriendsListView::waitSendGiftMsg);
  }

  void waitSendGiftMsg(float) {
    const std::optional<bool> sent = messageWasSent();
    if (!sent) return;
    unschedule(&CCKakaoFriendsListView::waitSendGiftMsg);
    // The waiting layer from sendMessage stays open across the web request, and ended closes it
    // there. On failure no further poll follows, so it has to be closed here.
    if (*sent) {
      askWeb(
          this, [this] { return CCGameHttp::sharedGameHttp()->sendGift(target_); },
          &CCKakaoFriendsListView::waitSendGift);
    } else {
      CCProgress::closeProgress();
      notice(std::string("상대방에게 선물을 보낼 수 없습니다"), kResultZ);
    }
  }

  void waitSendGift(float) { rebuildAfter(CCGameHttp::sendGiftEnd, &CCKakaoFriendsListView::waitSendGift); }
  void waitMessageBlock(float) { rebuildAfter(CCGameHttp::getMsgBlockEnd, &CCKakaoFriendsListView::waitMessageBlock); }

 private:
  static int stateOf(const Record& row) { return config::toInt(fieldOf(row, "message_blocked")); }

  void fillRow(int index, Sprite* row) {
    const Record& player = ranking_[index];
    const float middle = row->height() / 2;
    label(row, fieldOf(player, "rank"), {20, middle}, 22, kCream);
    addAvatar(row, User::s_kakao_app_friends, fieldOf(player, "loginname"), 62);
    label(row, utf8::shortened(fieldOf(player, "nickname"), 17, 6), {180, middle}, 15, kWhite, kLeft);
    label(row, utf8::shortened(fieldOf(player, "kakao_nick"), 9, 3), {100, middle + 5}, 18, kWhite, kLeft);
    label(row, fieldOf(player, "fighting_power"), {100, middle - 15}, 14, kWhite, kLeft);

    const int state = stateOf(player);
    // Lit means that a tap can do something on this row whoever it belongs to. A row with messages
    // off is the exception below: it is enabled for the player alone, who may switch them on
    // again.
    const bool lit = state == kMessagesOn || state == kGiftOpen;
    MenuItem* item =
        button(listMenu(row), {"c263", {}, {304, middle}, index}, {this, &CCKakaoFriendsListView::messageBlocked});
    item->setEnabled(lit || (state == kMessagesOff && fieldOf(player, "loginname") == User::s_kakao_userid));
    // A state outside 1 to 4 leaves the button disabled and without a gift picture.
    if (state < kMessagesOn || state > kGiftSent) return;
    Sprite* gift = picture(item, lit ? "d858.png" : "d858_1.png", item->contentSize().centre(), kCentre, 1);
    // After the check above only states 1 and 2 get here as message switches; the two gift states
    // carry no ON or OFF.
    if (state <= kMessagesOff) label(gift, std::string(lit ? "ON" : "OFF"), {35, 5}, 15, kYellow);
  }

  void switchMessages(bool on) {
    CCProgress::openProgress();
    askWeb(
        this, [on] { return CCGameHttp::sharedGameHttp()->messageBlock(on); },
        &CCKakaoFriendsListView::waitMessageBlock);
  }

  // Defined further down, because it needs the complete CCKakaoFriendsList.
  void rebuildAfter(const std::string& result, const TimerId& poll);

  const std::vector<Record> ranking_;
  std::string target_;
  bool givingGift_ = false;
};

class CCKakaoFriendsList : public InviteProgressPanel {
 public:
  explicit CCKakaoFriendsList(Vec origin)
      : InviteProgressPanel(origin, {"kakao.dialog.text6", {220, 378}, {150, 100}, {260, 100}, {168, 70}}) {}

  void updateInfos() { showView(make<CCKakaoFriendsListView>()); }
};

// The gifts that wait to be collected.
class CCKakaoGiftsListView : public FriendRows, public OnComfirm {
 public:
  // Copied for the same reason as the ranking: the tags of the buttons index this very list.
  CCKakaoGiftsListView() : gifts_(User::s_gift_data) {
    addRows({348, 160}, "UI/a/a489.png", gifts_.size(), [this](int index, Sprite* row) {
      const float middle = row->height() / 2;
      addAvatar(row, User::s_kakao_app_friends, fieldOf(gifts_[index], "user_id"), 36);
      textBlock(row, fieldOf(gifts_[index], "gift_title"), {73, middle}, 16, kWhite, {180, 60, Align::Left}, kLeft);
      button(listMenu(row), {"c63", "kakao.dialog.text16", {290, middle}, index},
             {this, &CCKakaoGiftsListView::reciveGift});
    });
  }

  void reciveGift(Object* sender) {
    CCProgress::openProgress();
    // The id is captured by value, so the request does not depend on the local variable still
    // being there.
    const std::string id = fieldOf(gifts_.at(static_cast<Node*>(sender)->tag()), "gift_sid");
    askWeb(
        this, [id] { return CCGameHttp::sharedGameHttp()->reciveGift(id); }, &CCKakaoGiftsListView::waitReciveRes);
  }

  void waitReciveRes(float) {
    const std::string& item = CCGameHttp::getGiftRevEnd;
    // An answer of "false" just ends the waiting. Other answers are shown as they are, and the
    // notice is given this list, whose onComfirm then rebuilds the gifts.
    if (ended(item, &CCKakaoGiftsListView::waitReciveRes) && item != "false") notice(item, kResultZ, this);
  }

  void onComfirm() override;

 private:
  const std::vector<Record> gifts_;
};

class CCKakaoGiftsList : public Layer {
 public:
  explicit CCKakaoGiftsList(Vec origin) : origin_(origin) {
    picture(this, "UI/a/a487.png", origin, kBottomLeft);
    label(this, "kakao.dialog.text7", origin + Vec{170, 187}, 16, kTitleColour);
  }

  void updateInfos();

 private:
  Vec origin_;
  Node* view_ = nullptr;
};

// The messenger friends who play, and their gifts.
class CCKakaoFriendDialog : public ModalLayer {
 public:
  explicit CCKakaoFriendDialog(Node* scene = nullptr) : ModalLayer({.back = "UI/a/a416_2.png"}) {
    using Self = CCKakaoFriendDialog;
    static constexpr Piece kLayout[] = {
        label("kakao.dialog.text1", {400, 425}, 18, kTitleColour),
        button("btn_test.png", "", {655, 421}, calls<&Self::storyFunc>),
        button("c47", "kakao.dialog.text2", {590, 50}, calls<&Self::menuCloseCallback>).font(18, kCream),
        button("c47", "kakao.dialog.text4", {347, 90}, calls<&Self::menuOpenFriend>).font(18, kCream),
    };
    addPieces(this, kLayout, {.menu = menu});
    // Both panels have no list yet; waitGetRankRes fills them, since the lists read their data
    // when they are made.
    friends_ = add(make<CCKakaoFriendsList>(kFriendListAt), {});
    gifts_ = add(make<CCKakaoGiftsList>(Vec{410, 157}), {});
    addGiftBar();
    setTag(kWindowTag);

    CCProgress::openProgress(scene);
    askWeb(
        this, [] { return CCGameHttp::sharedGameHttp()->getKakaoRank(); }, &Self::waitGetRankRes);
  }

  void waitGetRankRes(float) {
    if (CCGameHttp::getKakaoRankEnd.empty()) return;
    CCProgress::closeProgress();
    unschedule(&CCKakaoFriendDialog::waitGetRankRes);
    friends_->updateInfos();
    gifts_->updateInfos();
    // The link is made only now, so its text is read after the request has been answered.
    menu->add(
        make<LabelItem>(labelOf(User::s_notice_text, 16, kYellow), TapCallback(this, &CCKakaoFriendDialog::openUrl)),
        {590, 380}, 100);
  }

  // The float keeps fractions: 13 gifts of 40 fill 32.5 percent.
  void updateGiftCount() { fillBar(giftBar_, User::s_gift_count_today * 100.f / kGiftsADay); }
  void openUrl() { SdkCalls::toPay(User::s_notice_url); }

  void menuOpenFriend() {
    removeFromParent();
    openWindow("CCKakaoFriendAddDialog");
  }

  void storyFunc() {
    // The last three digits of the login name pick the general, so 123456 gives 456. A remainder
    // of 0 is replaced by 1.
    int id = config::toInt(User::s_loginname) % 1000;
    if (id == 0) id = 1;
    storyGeneral_ = StoreLookups::getGeneralInfo(id);
    if (!storyGeneral_) return void(notice(strf("general %d not found", id), kResultZ));
    // The record is held in a member because resCheck reads it later, once the picture's file is
    // there.
    withFiles(this, {{"Image/" + storyGeneral_.text("icon")}}, &CCKakaoFriendDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!ok) return void(notice("download.texttext1", kResultZ));
    // The Java side gets one string with commas between the values: name, picture path, leader,
    // strength and intellect, in that order.
    std::string story = storyGeneral_.text("name") + ",Image/" + storyGeneral_.text("icon");
    for (const char* attribute : {"leader", "strength", "intellect"}) story += "," + storyGeneral_.text(attribute);
    JavaTools::setInfo("kakaoStory", story);
  }

 private:
  void addGiftBar() {
    Sprite* groove = picture(this, "b33.png", {585, 120});
    giftBar_ = addBar(groove, "b34.png", 5);
    // Four marks stand at x 75, 160, 245 and 330, numbered 10, 20, 30 and 40, with texts 17 to 20
    // above them.
    for (int i = 0; i < 4; ++i) {
      const float x = 75 + 85 * i;
      picture(groove, "d859.png", {x + 15, groove->height() / 2});
      label(picture(groove, "d860.png", {x + 10, -15}), std::to_string(10 * (i + 1)), {20, 13}, 16, kCream);
      label(groove, gameText(strf("kakao.dialog.text%d", 17 + i)), {x, 30}, 16, kCream);
    }
  }

  CCKakaoFriendsList* friends_;
  CCKakaoGiftsList* gifts_;
  ProgressTimer* giftBar_;
  XmlRecord storyGeneral_;
};

// On "true" the panel takes this list off and puts a new one in its place, so nothing may use the
// members after the call. Another answer leaves the list as it was.
void CCKakaoFriendsListView::rebuildAfter(const std::string& result, const TimerId& poll) {
  if (ended(result, poll) && result == "true") ancestor<CCKakaoFriendsList>()->updateInfos();
}

// If the list no longer hangs under a gifts panel, there is nothing to rebuild.
void CCKakaoGiftsListView::onComfirm() {
  if (auto* gifts = ancestor<CCKakaoGiftsList>()) gifts->updateInfos();
}

void CCKakaoGiftsList::updateInfos() {
  if (view_) view_->removeFromParent();
  view_ = add(make<CCKakaoGiftsListView>(), origin_ + Vec{0, 10});
  // The gift bar belongs to the dialog, so this panel must be its descendant by now; calling this
  // from the panel's constructor would find no dialog.
  ancestor<CCKakaoFriendDialog>()->updateGiftCount();
}

const Door kDoor = door<CCKakaoFriendDialog>("CCKakaoFriendDialog");

}  // namespace
}  // namespace friends
