#pragma once

#include "protocol/guild.h"
#include "ui/kit/pieces.h"
#include "ui/kit/rules.h"

// The pieces that several tabs of the hall show.
namespace guild {

inline constexpr Colour kFigureGreen{51, 204, 0}, kInputSand{198, 195, 117}, kTitleYellow{241, 242, 146};
inline constexpr Looks kPlainButton{"c47_1.png", "c47_2.png", "c47_3.png"},
    kRedButton{"c48_1.png", "c48_2.png", "c47_3.png"};

void offer(MenuItem* item, bool shown, bool enabled = true);
void narrow(MenuItem* item, float scaleX);  // its caption keeps its width

// A background with its lower left corner at the origin, and a title along its top. A size stretches it.
Size addTitledBack(Node* panel, const char* back, const Text& title, Size size = {});

// The first character of a guild's name in a frame that tells its level. It covers 0,0 to its size.
Sprite* emblemOf(const Protocol::CropsInfo& guild);

// Previous, "1/3" and next.
struct PageButtons {
  enum Tag { kPrevious = 1, kNext = 2 };

  PageButtons() = default;
  PageButtons(Menu* menu, Vec previousAt, Vec nextAt, TapCallback turned);
  static int stepOf(Object* sender);  // 0 for anything but the two buttons
  void setEnabled(bool enabled) const;

  MenuItem *previous = nullptr, *next = nullptr;
  Label* text = nullptr;
};

// The pages of a list whose page number, counted from 1, outlives the window. It is brought into range.
Pager pagesOf(size_t count, int perPage, int& page);

// A titled panel of captions with their values, one a row.
class FactPanel : public Layer {
 protected:
  // The captions' keys are the prefix and the row's number.
  FactPanel(const char* title, const std::string& captionPrefix, int rows, float height);
  void showValues(const std::vector<std::string>& values);  // rows beyond them are emptied

  std::vector<Label*> values_;
};

// One member, in the hall and among the applicants for a team battle.
class CropInfoPanel : public FactPanel {
 public:
  CropInfoPanel();
  void updateMemberInfo(const Protocol::CropsMemberInfo* member);
};

}  // namespace guild
