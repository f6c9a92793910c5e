#pragma once

#include "activity/draws/draw_rules.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/scroll_views.h"

// What the screens of the dials are put together from.
namespace activity {

// The pointer of a wheel. It lights the sector that it passes.
class DialPointer : public Node {
 public:
  struct Look {
    const char* pointer;
    const char* light;              // a format of the sector's number and 1 for dark, 2 for lit
    int firstLight;                 // the number of slot 0
    std::optional<Vec> lightsAt{};  // on the disc; by default its centre
    float lightScale = 1;
    int z = 4;
  };

  static DialPointer* addTo(Node* disc, const Look& look);
  void spinTo(int slot, Callback<> arrived);
  void getLight(float);

 private:
  void showLight(int slot, bool lit);

  Look look_{};
  std::array<Sprite*, kDrawSlots> lights_{};
};

// The box that springs open for a draw.
class DialTreasureBox : public Sprite {
 public:
  static constexpr const char* kSheets[] = {"Image/Activity/QT080_1", "Image/Activity/QT080_2",
                                            "Image/Activity/QT080_3"};

  DialTreasureBox();
  void playBoxCommonAni();
  void playBoxOpenAni(Callback<> opened);
  void playBoxAfterOpenAni();
};

// The bar with the bonus chests, and the line that tells how far off the next one is.
class DialChestTrack : public Node {
 public:
  struct Look {
    Vec frameAt;
    std::optional<Vec> barCorner{};  // else the bar lies in its frame, `barInset` from the left
    float barInset = 0;
    float firstChestX;
    float chestScale = 1;
    int firstTag = 100;
    Vec hintAt;
    float hintSize = 16;
    Vec hintAnchor = kBottomLeft;
    bool alwaysFive = false;      // chests, however many the content has
    bool firstOpensEarly = true;  // before any is reached the first can be tapped, and the server decides
  };

  DialChestTrack(const Look& look, Callback<int> open);
  void show(const DrawContent& content, const DrawState& state);

 private:
  void addChest(int chest, Vec at, const ChestProgress& progress);
  void showHint(bool byRecharge, i64 missing);

  Look look_;
  Callback<int> open_;
  Sprite* bar_;
  Node *marks_, *hint_;
  Menu* menu_;
};

// What the draws of this login have brought, under a dial.
class TalkList : public CCScrollViewFix {
 public:
  explicit TalkList(Vec base = {430, 150}, int visibleLines = 6);
  void addText(const std::string& caption, const std::string& text);

 private:
  Node* addLine(const std::string& caption, const std::string& text);
  Vec placeOf(int line) const;
  void fitLines();

  std::vector<Node*> lines_;
};

// The log of a page of the centre. Its lines are kept in `stored`, which outlives it.
class DrawPageLog : public PBScrollView {
 public:
  DrawPageLog(Size size, std::vector<std::string>& stored, float gap);
  void addLine(const std::string& line);

 private:
  void show(const std::string& line);

  std::vector<std::string>& stored_;
  float gap_;
};

}  // namespace activity
