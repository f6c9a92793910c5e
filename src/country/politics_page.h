#pragma once

#include "protocol/country.h"
#include "ui/kit/kit.h"

namespace country {

enum Page { kAffairsPage, kWarPage, kOfficersPage, kTreasuryPage };
inline constexpr Page kPagesWithButton[] = {kAffairsPage, kOfficersPage, kTreasuryPage};

// The bits of a position's "right".
enum Right { kIssueOrder = 1, kLargess = 3, kJoinWar, kLeaveWar, kDismiss, kStartWar, kDrawSalary, kInjectGold };

inline constexpr u32 kLargessAnswer = Protocol::Packet_S2C_LargessPlayers::kId;
inline constexpr int kBoxZ = 50, kToastsZ = 50;
inline constexpr const char* kToastPale = "0xffff99";
inline constexpr Looks kWideButton{"c68_1.png", "c68_2.png", "c68_3.png"};

int ownPosition();  // 0 for none
bool getHasRight(Right right);
Colour positionColour(int position);
Label* positionLabel(Node* parent, int position, Vec at);

void openPage(int page);
std::string pageName(Page page);
bool tellLargess(CCNoticeLayer* toasts);  // by the answer that has just come; true if it was handed out
MenuItem* iconButton(Menu* menu, Looks looks, const char* icon, Vec at, int tag, TapCallback tap);

// The frame of the pages that cover the court, with a tab for each.
class CCPoliticsDialog : public ModalLayer {
 protected:
  explicit CCPoliticsDialog(Page shown);

  void say(const Text& text, const char* colour = kToastRed, Vec at = kScreenCentre) {
    toast(text, colour, at, toasts);
  }
  void addPageTurners(TapCallback tap, int previousTag, int nextTag);

  CCNoticeLayer* toasts;

 private:
  void menuCallback(Object* tab);
};

}  // namespace country
