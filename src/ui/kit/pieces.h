#pragma once

#include "engine/label.h"
#include "engine/sprite.h"
#include "ui/kit/text.h"
#include "ui/widgets/menus.h"

// Pictures, labels and buttons. None of these makers returns null. Each comes as a call that takes the parent first,
// and as a row of a constexpr table for what stands still on a screen.

inline constexpr Size kDesignSize{800, 480};
inline constexpr Vec kScreenCentre{400, 240};

Vec screenScale();  // window size over design size
Vec inDesignPoints(Vec onScreen);
void fitToScreen(Node* node);  // anchor (0,0) and the screen scale: its children stand in design points

// ---- Pictures. A name with a "/" is a file; any other is a frame, or else a file. A missing one is 0 x 0.

Sprite* spriteOf(std::string_view name);
Sprite* picture(Node* parent, std::string_view name, Vec at, Vec anchor = kCentre, int z = 0);

// ---- Labels.

// Where a text wraps. A height of 0 means as needed.
struct TextBox {
  float width = 0, height = 0;
  Align align = Align::Centre;
};

inline constexpr int kLabelZ = 5;

Label* labelOf(const Text& text, float size, Colour colour = kWhite, TextBox box = {});
Label* label(Node* parent, const Text& text, Vec at, float size, Colour colour = kWhite, Vec anchor = kCentre,
             int z = kLabelZ);
Label* textBlock(Node* parent, const Text& text, Vec at, float size, Colour colour, TextBox box, Vec anchor = kCentre,
                 int z = kLabelZ);

// One stretch of a line in several colours.
struct Run {
  Text text;
  Colour colour = kWhite;
};

// How the start of a centred row is rounded.
enum class Round {
  Exact,
  Sum,      // the sum of the widths is cut to a whole number and halved as one
  Each,     // every width is cut first
  Running,  // the sum is cut after each addition, and so is each start
};

// Puts nodes side by side, anchored at their left middle, and centres the whole. Returns its width.
float layOutRow(std::span<Node* const> parts, Vec centre, Round round = Round::Exact);
// The labels become direct children of `parent`.
std::vector<Node*> labelRow(Node* parent, const std::vector<Run>& runs, Vec centre, float size,
                            Round round = Round::Exact, int z = kLabelZ);

// A line in several colours as one node, placed by its centre.
class MultiColourLabel : public Node {
 public:
  MultiColourLabel(const std::vector<Run>& runs, float size, std::string_view font = kBoldFont);
  // Colours are texts such as "255,204,0".
  static MultiColourLabel* create(const std::vector<std::string>& texts, const std::vector<std::string>& colours,
                                  std::string_view font, float size);
};

// ---- Buttons.

// The pictures of a button: "c47" means "c47_1.png" and "c47_2.png", "d1.png" that one picture for all states, and
// {normal, pressed, disabled} names each.
struct Looks {
  constexpr Looks() = default;
  constexpr Looks(const char* name) : normal(name) {}
  Looks(const std::string& name) : normal(name) {}
  constexpr Looks(std::string_view normal, std::string_view pressed, std::string_view disabled = {})
      : normal(normal), pressed(pressed), disabled(disabled) {}

  std::string_view normal, pressed, disabled;
};

inline constexpr int kCaptionTag = 11;

struct Button {
  Looks looks;
  Text text{};
  Vec at{};
  int tag = Node::kNoTag;
  float size = 18;
  Colour colour = kPaleYellow;
  int z = 0;
  Vec off{};  // of the caption from the centre
  int captionTag = kCaptionTag;
};

//   button(menu, {"c47", "comfirm", {300, 100}}, {this, &Shop::onBuy});
// With a null menu the item is only made. Without a text it gets no caption.
SpriteItem* button(Menu* menu, const Button& button, TapCallback callback);
Label* captionOf(const Node* item);  // its first label, or null

// A new menu at (0,0).
template <class Kind = MyMenuNotPass>
Kind* addMenuTo(Node* parent, int z = 0) {
  return parent->add(make<Kind>(), {}, z);
}

// A box to tick. A tap turns the tick over and then calls back.
class TickBox : public SpriteItem {
 public:
  explicit TickBox(bool ticked = false, TapCallback changed = {});

  bool ticked() const { return mark_->visible(); }
  void setTicked(bool ticked) { mark_->setVisible(ticked); }
  void activate() override;

 private:
  Sprite* mark_;
};

// ---- Tables.
//
//   static constexpr Piece kLayout[] = {
//       picture("UI/a/a648.png", {15, 425}, kTopLeft),
//       label("arena.rank", {50, 125}, 18, kGold).anchored(kLeft).tagged(kRankTag),
//       button("c47", "comfirm", {300, 100}, calls<&Arena::onFight>).atZ(2).enabledWhile(asks<&Arena::mayFight>),
//   };
//   addPieces(this, kLayout);

struct [[nodiscard]] Piece {
  enum class Kind { Picture, Label, Button };
  using Tap = bool (*)(Object* owner, Object* sender);  // false if the owner is of another class
  using Ask = bool (*)(Object* owner);

  Kind kind;
  Looks looks{};
  const char* key = "";
  Vec at{};
  float size = 18;
  Colour colour = kWhite;
  Vec anchor = kCentre;
  int z = 0;
  Tap tap = nullptr;
  int tag = Node::kNoTag;
  Vec scale{1, 1};
  TextBox box{};
  bool flipX = false, flipY = false, visible = true;
  Ask alive = nullptr, shown = nullptr;

  // clang-format off
  constexpr Piece atZ(int value) const { Piece p = *this; p.z = value; return p; }
  constexpr Piece tagged(int value) const { Piece p = *this; p.tag = value; return p; }
  constexpr Piece anchored(Vec value) const { Piece p = *this; p.anchor = value; return p; }
  constexpr Piece scaled(float x, float y) const { Piece p = *this; p.scale = {x, y}; return p; }
  constexpr Piece scaled(float both) const { return scaled(both, both); }
  constexpr Piece flipped(bool x = true, bool y = false) const { Piece p = *this; p.flipX = x; p.flipY = y; return p; }
  constexpr Piece hidden() const { Piece p = *this; p.visible = false; return p; }
  // Asked whenever it is drawn or tapped. Nothing else needs to switch it.
  constexpr Piece enabledWhile(Ask ask) const { Piece p = *this; p.alive = ask; return p; }
  constexpr Piece shownWhile(Ask ask) const { Piece p = *this; p.shown = ask; return p; }
  constexpr Piece boxed(float width, float height = 0, Align align = Align::Centre) const {
    Piece p = *this; p.box = {width, height, align}; return p;
  }
  // Of a button's caption.
  constexpr Piece font(float points, Colour ink = kPaleYellow) const {
    Piece p = *this; p.size = points; p.colour = ink; return p;
  }
  // clang-format on
};

template <class Owner, class Result, class... Sender>
bool callOnOwner(Result (Owner::*member)(Sender...), Object* owner, [[maybe_unused]] Object* sender) {
  auto* self = dynamic_cast<Owner*>(owner);
  if (self) (self->*member)(static_cast<Sender>(sender)...);
  return self != nullptr;
}

// The tap of a table's button: a member of the owner that takes the sender or nothing.
template <auto Member>
bool calls(Object* owner, Object* sender) {
  return callOnOwner(Member, owner, sender);
}

template <class Owner>
bool askOwner(bool (Owner::*member)() const, Object* owner) {
  auto* self = dynamic_cast<Owner*>(owner);
  return self && (self->*member)();
}

// What a table's piece asks of the owner.
template <auto Member>
bool asks(Object* owner) {
  return askOwner(Member, owner);
}

constexpr Piece picture(const char* name, Vec at, Vec anchor = kCentre, int z = 0) {
  return {.kind = Piece::Kind::Picture, .looks = name, .at = at, .anchor = anchor, .z = z};
}
constexpr Piece label(const char* key, Vec at, float size, Colour colour = kWhite, Vec anchor = kCentre,
                      int z = kLabelZ) {
  return {Piece::Kind::Label, {}, key, at, size, colour, anchor, z};
}
constexpr Piece button(Looks looks, std::string_view key, Vec at, Piece::Tap tap = nullptr) {
  return {Piece::Kind::Button, looks, key.data(), at, 18, kPaleYellow, kCentre, 0, tap};
}

// Whom the buttons of a table serve.
struct Taps {
  Object* owner = nullptr;  // of the `calls<…>` and `asks<…>` members; the parent if null
  Menu* menu = nullptr;     // if null, a new MyMenuNotPass on the parent at z 10
  TapCallback byTag{};      // for buttons without `calls<…>`
};

// Returns the menu that holds the buttons, if any.
Menu* addPieces(Node* parent, std::span<const Piece> pieces, Taps taps = {});
