#pragma once

#include "state/user_data.h"
#include "ui/kit/kit.h"

// What the lists of the messenger's two windows share.
namespace friends {

using Record = GameUserData::Record;

inline constexpr int kQuestionZ = 50, kResultZ = 55;
inline constexpr Vec kFriendListAt{38, 42};
inline constexpr Size kFriendView{368, 230};

std::string fieldOf(const Record& record, const char* name);  // empty if it has none
void addAvatar(Node* row, const std::map<std::string, Record>& friends, const std::string& userId, float x);

// A bar that starts empty, `inset` from its groove's left end.
ProgressTimer* addBar(Node* groove, const char* picture, float inset);
void fillBar(ProgressTimer* bar, float percent);

// Has the messenger send a message to a friend, behind the waiting layer.
void sendMessage(const char* method, const std::string& userId, const std::string& text);
std::optional<bool> messageWasSent();  // none while it is under way

// A list of the web service's records. It is never changed, only made anew.
class FriendRows : public Layer {
 protected:
  void addRows(Size view, const char* plate, int count, std::function<void(int index, Sprite* row)> fill);

  // The first line of a poll for the web: true once the request has ended, and then the waiting is over.
  bool ended(const std::string& result, const TimerId& poll);
};

// The left half of either window: a list of friends over the count of today's invitations.
class InviteProgressPanel : public Layer {
 public:
  void updateInvitedNum();

 protected:
  struct Layout {
    const char* title;
    Vec titleAt, barAt, countAt, hintAt;
  };

  InviteProgressPanel(Vec origin, const Layout& layout);
  void showView(Node* view);

 private:
  Vec origin_;
  ProgressTimer* bar_;
  TextNode* count_;
  Node* view_ = nullptr;
};

}  // namespace friends
