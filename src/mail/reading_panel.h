#pragma once

#include "mail/mailbox.h"
#include "ui/kit/kit.h"

namespace mail {

class CCMailListPanel;
class CCMailReplyPanel;

// The pictures that reading and writing share, added to a panel.
struct LetterPaper {
  explicit LetterPaper(Node* panel);
  float middle() const { return back->width() / 2; }

  Sprite *back, *header, *frame;
};

// The chosen mail with its rewards. A touch brings up its links.
class CCMailInfoPanel : public Layer {
 public:
  CCMailInfoPanel();

  void setReplyPanel(CCMailReplyPanel* reply) { reply_ = reply; }
  void setMailListPanle(CCMailListPanel* mails) { mails_ = mails; }

  void updateInfo(u64 mailId);  // one that is not loaded changes nothing
  void clearInfos();
  void updateRewardPanel(const Protocol::MailInfo* letter);  // its rewards as a list of their own

  void menuGetReward();
  void waitRewardReply(float);
  void menuCopyCallback();
  void menuCallback();  // answers the mail

  bool onTouchBegan(const Touch& touch) override;
  void menuInfoCallback(Object* item);
  void actionCallback();  // ends the pop-up
  void waitBattle(float);

 private:
  bool isClaimable() const { return holdsReward(rewardMailId_); }
  void addLinkPopUp();
  void attack(const std::string& name);

  LetterPaper paper_{this};
  Label *senderLabel_, *titleLabel_;
  Weak<Node> page_, rewardList_, popUp_;
  CCMailReplyPanel* reply_ = nullptr;
  CCMailListPanel* mails_ = nullptr;
  Protocol::MailInfo letter_;
  u64 rewardMailId_ = 0;
};

}  // namespace mail
