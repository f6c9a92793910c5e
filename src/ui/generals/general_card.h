#pragma once

// The epiphany windows are opened with a card as their opener:
//
//   Weak<GeneralCard> card = dynamic_cast<GeneralCard*>(open.opener);     // null from any other opener
//   if (card && card->generalsPanel) card->generalsPanel->updateGenerals(GlobelValue::generalList, false);
//   if (card) card->closeDialog();                                        // before a replay

#include "config/xml_data.h"
#include "engine/sprite.h"
#include "platform/types.h"

class CCDialogBase1;
class CCGeneralShowArea;
class CCGeneralsPanel;
class Menu;
class MenuItem;

// What the older and the newer information card share: the general shown, and where his buttons lead.
class GeneralCard : public virtual Alive {
 public:
  void closeDialog();  // closes the window that hosts the card, if it has one
  void showCallback();
  void decompositionCallback();

  u32 generalId = 0;  // 0 for none
  Weak<CCGeneralsPanel> generalsPanel;
  Weak<CCDialogBase1> hostDialog;

 protected:
  static constexpr Colour kLeadershipInk{55, 240, 0}, kAttributeInk{51, 204, 0}, kSkillInk{19, 135, 221};

  explicit GeneralCard(CCDialogBase1* host);
  ~GeneralCard() = default;

  void turnTo(u32 id);                    // the channels offered for the one before go
  MenuItem* addHead(Menu* menu, Vec at);  // the frame, with `headPicture` on it
  void showHead(const std::string& file, int quality, int highestMark);
  // Which of his buttons show.
  bool isListed() const;
  bool offersEpiphany() const;
  bool offersDecomposing() const;
  bool mayAskForEpiphany() const;  // tells the player if his city is too small, or the general appointed
  void openEpiphany(Object* self);

  bool editable = false;  // the list of the player's own generals has asked for this one
  Sprite* headPicture = nullptr;
  CCGeneralShowArea* showArea = nullptr;
};

// How much leadership, strength and intellect grow; shown while the finger rests on a head.
class GrowthTip : public Sprite {
 public:
  GrowthTip(Colour captions, Colour values);
  void setValue(int attribute, std::string text);  // 0 to 2, in that order

 private:
  std::array<class TextNode*, 3> values_;
};

// The attributes in the order in which cards show them, by their names in the table of generals.
inline constexpr const char* kAttributeNames[] = {"leader", "strength", "intellect"};
inline constexpr const char* kGrowthNames[] = {"leaderIncrease", "strengthIncrease", "intellectIncrease"};

namespace Protocol {
struct SGeneralInfo;
}
u32 tavernPoints(const Protocol::SGeneralInfo& general, int attribute);
std::string nameWithLevel(const std::string& name, int level);
Sprite* addCardBack(Node* card, const char* file);  // with the title of the information cards
