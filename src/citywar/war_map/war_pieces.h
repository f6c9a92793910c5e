#pragma once
// What the screens of the world city war are built with, beside the kit.
#include "citywar/war_map/war_state.h"
#include "platform/json_values.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kept.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace citywar {

inline namespace world_war {

inline constexpr int kWarWindowZ = 50, kWarPageTag = 6;
inline constexpr const char *kWhiteDigits = "fonts/Arial_Money.fnt", *kYellowDigits = "fonts/Arial_Yellow.fnt";
inline constexpr Colour kPaleGreen{204, 255, 153};
inline constexpr char kArmyArrivedEvent[] = "WarFightArmyArrived";
enum WarTab { kBasesTab = 55, kBattlesTab, kArmiesTab, kReservesTab, kPlotsTab, kCreateArmyTab, kDisastersTab = 62 };

std::string numberedText(i64 number);  // of a run of captions
std::string armyStateText(const WorldCityArmyInfo& army);
std::string clockOrNothing(i64 seconds);
inline std::string figure(i64 number) { return std::to_string(number); }
inline Vec middleOf(const Node* node) { return node->contentSize().centre(); }

// A picture that may still be on its way, and has its size meanwhile.
Sprite* plateOf(const char* file, Size size);
Sprite* plate(Node* parent, const char* file, Vec at, Size size, Vec anchor = kCentre);
Sprite* portrait(Node* parent, const std::string& icon, Vec at, float scale = 1);
Label* labelOn(Node* parent, const Text& text, float size, Colour colour = kWhite);  // in its middle
BitmapLabel* digits(Node* parent, std::string text, const char* font, float scale, Vec at, Vec anchor = kCentre);
void addCaptions(Node* bar, int first, int last, Vec at, float step, float size);
SpriteItem* overlaid(SpriteItem* item, const char* sign, std::optional<Vec> at = {});
void addScrollingText(Node* parent, Rect view, const std::string& text);
TickBox* addGoldSwitch(Node* parent, Menu* menu, Vec at, TapCallback changed);

// ---- Cities.

std::string frameBase(XmlRecord record, size_t folderLength);  // of its "icon"
std::string cityFrame(i64 cityId);
SpriteItem* cityButton(i64 cityId, TapCallback tap);  // with its name
Sprite* addOwnerFlag(Node* city, int side);
std::string sideEmblem(i64 side);
std::string firstCharacter(const std::string& name);
Run defenceRun(i64 defence, i64 cityId);
Run situationRun(bool battle);

// ---- Boxes and windows.

void tell(const Text& text);
void confirm(Object* owner, Saying text, std::function<void()> yes, int z = kWarWindowZ);
void openWarWindow(const char* door, Json::Value parameters = {}, Callback<> done = {});
Callback<> whenDone(const Open& open);  // what `openWarWindow` was given
// For a scene that is not running yet: on the one that it covers the download would stand still. If the sheets
// cannot be had, the player is told and led back.
void withSheetsOn(Scene* scene, const std::vector<std::string>& sheets, Callback<> then);
void openCityWindow(int cityId);
void openWarTab(WarTab tab);
void openCreateArmy(int cityId, bool reserve, Callback<> done);
void openArmyWindow(u32 generalId, bool reserve);
void toastArrival(const WorldCityArmyInfo& army, u32 cityId);
void toastFallenSide();
void toastWarError();  // the last thing that the war has refused

// The rows of a page, in two alternating pictures. Its menus outlast a reload, so that they never come before a
// window that lies over the page.
class WarRowList : public CCScrollViewFix {
 public:
  struct Look {
    Rect view;
    Size row;
    Vec first;  // the first row's middle, from the left and down from the top
    const char *even, *odd;
    const char* mark = nullptr;  // over the chosen row
    Size markSize{761, 56};
    float markScale = 1;
  };

  explicit WarRowList(const Look& look);
  void reset(int rows);   // empties it and makes room; the player stays where he had scrolled to
  void growTo(int rows);  // newer rows will stand above, and what he reads stays in sight
  // Rows of a list with a mark can be tapped; they have `id` as their tag.
  Node* addRow(int id = kNoTag);
  Node* addRowAbove(int number);  // of a list that grows, counted from the lowest row
  void addColumns(Node* row, float x, float step, float size, const std::vector<Run>& columns);
  template <class Item>
  Item* addButton(Node* row, float x, Item* item) {
    return buttons_->add(item, row->boundingBox().origin() + Vec{x, row->height() / 2});
  }
  void choose(int id);
  void chooseAgain();                     // after the rows were made anew: the same one, or the first at the start
  int chosen() const { return chosen_; }  // 0 for none

  Callback<int> onTap;  // by default a tap chooses
  Callback<int> onChosen;

 private:
  Sprite* rowPicture(bool marked) const;

  Look look_;
  Menu *rows_, *buttons_;
  Node* plain_;
  int count_ = 0, chosen_ = 0;
  Choice choice_;
};

}  // namespace world_war

}  // namespace citywar
