/*
 * Lists the messenger friends who don't play yet and invites them one at a time. The dialog asks
 * the web service for the state of the invitations, and its poll then has the panel build the
 * list. An invitation runs from the question to the messenger's message, then to the web request,
 * and ends with a new list. The chosen friend's id is carried through these steps in target_.
 */
#include "friends/friend_rows.h"
#include "net/web/game_http.h"
#include "platform/utf8.h"
#include "ui/kit/list.h"
#include "ui/kit/web_asking.h"

namespace friends {
namespace {

using User = GameUserData;

// The friends who don't play yet.
class CCKakaoFriendsAddListView : public FriendRows, public OnOk {
 public:
  CCKakaoFriendsAddListView() {
    // The records move from a map into a vector so that a row's index can serve as the button's
    // tag and lead back to its record.
    for (const auto& [id, record] : User::s_kakao_friends) friends_.push_back(record);
    addRows(kFriendView, "UI/a/a488.png", friends_.size(), [this](int index, Sprite* row) {
      const Record& each = friends_[index];
      addAvatar(row, User::s_kakao_friends, fieldOf(each, "user_id"), 62);
      label(row, utf8::shortened(fieldOf(each, "nickname"), 9, 3), {100, row->height() / 2}, 18, kWhite, kLeft);
      // A friend already marked as invited keeps a row, but its button can't be tapped.
      button(listMenu(row),
             {{"c263_1.png", "c263_2.png", "c263_3.png"}, "kakao.dialog.text15", {304, row->height() / 2}, index, 16},
             {this, &CCKakaoFriendsAddListView::addFriend})
          ->setEnabled(fieldOf(each, "hasinvited") != "true");
    });
  }

  void addFriend(Object* sender) {
    const Record& chosen = friends_.at(static_cast<Node*>(sender)->tag());
    target_ = fieldOf(chosen, "user_id");
    question(this, {.text = "[" + fieldOf(chosen, "nickname") + "]님께 카카오톡으로 메시지를 보내겠습니까?",
                    .z = kQuestionZ,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override {
    // The waiting layer opened here stays until the message fails or the web request that follows
    // it has ended.
    sendMessage("invitedFriend", target_, User::s_invite_message);
    schedule(&CCKakaoFriendsAddListView::waitInvitedRes);
  }

  void waitInvitedRes(float) {
    const std::optional<bool> sent = messageWasSent();
    if (!sent) return;
    unschedule(&CCKakaoFriendsAddListView::waitInvitedRes);
    // The web service is told of the invitation only after the messenger reports the message as
    // sent.
    if (*sent) {
      askWeb(
          this, [this] { return CCGameHttp::sharedGameHttp()->invitedFriend(target_); },
          &CCKakaoFriendsAddListView::waitHttpInviteRes);
    } else {
      CCProgress::closeProgress();
      notice(std::string("이미 초대한 친구 입니다"), kResultZ);
    }
  }

  // Defined after CCKakaoFriendsAddList, whose updateInfos it calls.
  void waitHttpInviteRes(float);

 private:
  std::vector<Record> friends_;
  std::string target_;
};

class CCKakaoFriendsAddList : public InviteProgressPanel {
 public:
  explicit CCKakaoFriendsAddList(Vec origin)
      : InviteProgressPanel(origin, {"kakao.dialog.text8", {220, 377}, {190, 105}, {310, 105}, {220, 75}}) {
    // Shows the count that is already known, in place of the initial "0/30", while the dialog's
    // request is still running.
    updateInvitedNum();
  }

  void updateInfos() {
    if (User::s_kakao_friends.empty())
      label(this, std::string("초대 가능한 친구가 없습니다"), {220, 275}, 18, kPaleYellow);
    // With no friends this still runs and shows an empty list, which also brings the count of
    // invitations up to date.
    showView(make<CCKakaoFriendsAddListView>());
  }
};

void CCKakaoFriendsAddListView::waitHttpInviteRes(float) {
  const std::string& outcome = CCGameHttp::invitedEnd;
  if (!ended(outcome, &CCKakaoFriendsAddListView::waitHttpInviteRes)) return;
  // "false" ends the attempt and keeps the present list, so its buttons stay as they were. Any
  // other outcome is shown as the message itself.
  if (outcome == "false") return void(notice(std::string("Server not responding"), kResultZ));
  notice(outcome, kResultZ);
  // This must come last: it removes the list whose poll is running and makes a new one.
  ancestor<CCKakaoFriendsAddList>()->updateInfos();
}

// Invites messenger friends to the game, and tells what that brings.
class CCKakaoFriendAddDialog : public ModalLayer {
 public:
  CCKakaoFriendAddDialog() : ModalLayer({.back = "UI/a/a416_2.png"}) {
    static constexpr Piece kLayout[] = {
        label("kakao.dialog.text1", {400, 425}, 18, {255, 255, 99}),
        label("kakao.dialog.text9", {600, 380}, 18, kCream),
        picture("BW031hg.png", {430, 147}).scaled(0.4f),
        button("c47", "kakao.dialog.text5", {570, 50}, calls<&CCKakaoFriendAddDialog::menuOpenMyFriend>)
            .font(18, kCream),
    };
    friends_ = add(make<CCKakaoFriendsAddList>(kFriendListAt), {});
    addPieces(this, kLayout, {.menu = menu});
    // The five lines use texts 10 to 14 and go down in steps of 45, from y 325 to 145.
    for (int i = 0; i < 5; ++i) {
      picture(this, "d625.png", {470, 325 - 45 * i})->setScale(0.35f);
      label(this, gameText(strf("kakao.dialog.text%d", 10 + i)), {505, 325 - 45 * i}, 18, kCream, kLeft);
    }
    CCProgress::openProgress();
    askWeb(
        this, [] { return CCGameHttp::sharedGameHttp()->invitedFriendCheck(); }, &CCKakaoFriendAddDialog::waitInfo);
  }

  void waitInfo(float) {
    // Until there is an answer the panel has no list at all.
    if (CCGameHttp::invitedCheckEnd.empty()) return;
    unschedule(&CCKakaoFriendAddDialog::waitInfo);
    CCProgress::closeProgress();
    friends_->updateInfos();
  }

  void menuOpenMyFriend() {
    removeFromParent();
    openWindow("CCKakaoFriendDialog");
  }

 private:
  CCKakaoFriendsAddList* friends_;
};

const Door kDoor = door<CCKakaoFriendAddDialog>("CCKakaoFriendAddDialog");

}  // namespace
}  // namespace friends
