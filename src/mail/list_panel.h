#pragma once

#include "mail/mailbox.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace mail {

class CCMailInfoPanel;
class CCMailReplyPanel;

// A page of mails to choose from, tick and delete. Choice and ticks belong to mails, since new mail shifts the rows.
class CCMailListPanel : public Layer, public OnOk {
 public:
  CCMailListPanel(int listType, CCMailInfoPanel* info);

  void setInfoPanel(CCMailInfoPanel* info) { info_ = info; }
  void setReplyPanel(CCMailReplyPanel* reply) { reply_ = reply; }
  void openMailTo(const std::string& recipient);
  void deleteAfterClaim(u64 claimed);

  void loadMailInfos();
  void updatePageInfo();
  void waitRes(float);
  void myListener(float);

  void menuCallback(Object* row);
  void menuStatusCallback(Object* tickBox);
  void menuPageCallback(Object* button);
  void menuItemCallback(Object* button);
  void onOk(bool) override;

 private:
  static constexpr int kRows = 5;

  struct Row {
    MenuItem* item;
    Sprite *icon, *marker;
    Label *state, *title, *date, *preview;
    TickBox* tick;
  };

  void addRow(Menu* menu, int index);
  void showRows();
  void fillRow(const Row& row, const Protocol::MailInfo& letter);
  std::vector<u64> idsOfPage();
  void select(int row);
  void unselect();
  std::vector<u64> tickedOr(std::optional<u64> otherwise) const;
  void sendDeletions(const std::vector<u64>& ids);

  const int listType_;
  const u64 newestBefore_;  // of the letters that had come when he opened the page
  CCMailInfoPanel* info_;
  CCMailReplyPanel* reply_ = nullptr;
  std::array<Row, kRows> rows_;
  TextNode* pageLabel_;
  Label* emptyLabel_;
  Pager pager_{.per = kRows};
  std::vector<u64> shown_;       // by row
  std::optional<u64> selected_;  // new mail may push it off the page while it is read
  bool begins_ = true;           // a page of which none has been chosen yet
  std::set<u64> ticked_;
  int pendingAction_ = 0;
  std::vector<u64> doomed_;  // as they were tested when the box opened
  bool loading_ = false, loadAgain_ = false;
};

}  // namespace mail
