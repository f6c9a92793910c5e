#pragma once

#include "state/military_office.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace army {

// What the player looks at a force for.
enum class CMSType { Office, Unlock, Command };

// The column of elite forces to choose from.
class CMilitarySoldier : public Node {
 public:
  CMilitarySoldier();

  void setData(CMilitaryMgr::Positions entries, CMSType mode);
  void setCallBack(Callback<> chosen) { chosen_ = std::move(chosen); }
  int getCurElite() const { return current_; }  // 0 for none
  void refresh();

  void ItemInstructCallback();
  void addCallback();

 private:
  void resCheck(bool ok, int);
  void soldierCallback(int soldierId);
  CMilitaryMgr::Positions shownEntries() const;
  MenuItem* cell(const MilitaryPosInfo& entry) const;
  void addList();
  void showFreeCount();

  CMilitaryMgr::Positions entries_, shown_;
  CMSType mode_ = CMSType::Office;
  int current_ = 0;
  Sprite* background_ = nullptr;
  ListView* list_ = nullptr;
  Label* freeCount_ = nullptr;
  Callback<> chosen_;
  ScreenName name_{"CMilitarySoldier", this};
};

}  // namespace army
