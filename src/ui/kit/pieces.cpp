#include "ui/kit/pieces.h"

#include "platform/log.h"
#include "state/store/device.h"

Vec screenScale() { return {DeviceStore::scaleX, DeviceStore::scaleY}; }

Vec inDesignPoints(Vec onScreen) { return {onScreen.x / screenScale().x, onScreen.y / screenScale().y}; }

void fitToScreen(Node* node) {
  node->setAnchor(kBottomLeft);
  node->setScaleXY(DeviceStore::scaleX, DeviceStore::scaleY);
}

Sprite* spriteOf(std::string_view name) {
  Sprite* sprite = nullptr;
  if (!name.empty() && name.find('/') == name.npos) sprite = Sprite::fromFrame(name);
  if (!name.empty() && !sprite) sprite = Sprite::fromFile(name);
  return sprite ? sprite : make<Sprite>();
}

template <class T>
static T* place(Node* parent, T* node, Vec at, Vec anchor, int z) {
  node->setAnchor(anchor);
  return parent->add(node, at, z);
}

Sprite* picture(Node* parent, std::string_view name, Vec at, Vec anchor, int z) {
  return place(parent, spriteOf(name), at, anchor, z);
}

Label* labelOf(const Text& text, float size, Colour colour, TextBox box) {
  auto* made = make<Label>(text.str(), size, Size{box.width, box.height}, box.align);
  made->setColour(colour);
  return made;
}

Label* label(Node* parent, const Text& text, Vec at, float size, Colour colour, Vec anchor, int z) {
  return place(parent, labelOf(text, size, colour), at, anchor, z);
}

Label* textBlock(Node* parent, const Text& text, Vec at, float size, Colour colour, TextBox box, Vec anchor, int z) {
  return place(parent, labelOf(text, size, colour, box), at, anchor, z);
}

float layOutRow(std::span<Node* const> parts, Vec centre, Round round) {
  auto widthOf = [&](Node* part) { return round == Round::Each ? std::trunc(part->width()) : part->width(); };
  auto running = [&](float value) { return round == Round::Running ? std::trunc(value) : value; };

  float total = 0;
  for (Node* part : parts) total = running(total + widthOf(part));
  float x = running(centre.x - (round == Round::Exact ? total / 2 : int(total) / 2));
  for (Node* part : parts) {
    part->setAnchor(kLeft);
    part->setPosition({x, centre.y});
    x = running(x) + widthOf(part);
  }
  return total;
}

std::vector<Node*> labelRow(Node* parent, const std::vector<Run>& runs, Vec centre, float size, Round round, int z) {
  std::vector<Node*> labels;
  for (const Run& run : runs) labels.push_back(label(parent, run.text, {}, size, run.colour, kLeft, z));
  layOutRow(labels, centre, round);
  return labels;
}

MultiColourLabel::MultiColourLabel(const std::vector<Run>& runs, float size, std::string_view font) {
  Size whole;
  for (const Run& run : runs) {
    auto* part = make<Label>(run.text.str(), size, Size{}, Align::Left, font);
    part->setColour(run.colour);
    addChild(part);
    whole = {whole.width + part->width(), std::max(whole.height, part->height())};
  }
  setAnchor(kCentre);
  setContentSize(whole);
  layOutRow(children(), whole.centre());
}

MultiColourLabel* MultiColourLabel::create(const std::vector<std::string>& texts,
                                           const std::vector<std::string>& colours, std::string_view font, float size) {
  std::vector<Run> runs;
  for (size_t i = 0; i < texts.size(); ++i)
    runs.push_back({texts[i], i < colours.size() ? colourOf(colours[i]) : kWhite});
  return make<MultiColourLabel>(runs, size, font);
}

static void dress(SpriteItem* item, const Looks& looks) {
  if (looks.pressed.empty() && !looks.normal.empty() && looks.normal.find('.') == looks.normal.npos) {
    const std::string stem(looks.normal);
    return dress(item, {stem + "_1.png", stem + "_2.png"});
  }
  item->setNormalImage(spriteOf(looks.normal));
  if (looks.normal.empty()) item->setContentSize({});  // no picture was meant: the caller gives it its size
  if (!looks.pressed.empty()) item->setSelectedImage(spriteOf(looks.pressed));
  if (!looks.disabled.empty()) item->setDisabledImage(spriteOf(looks.disabled));
}

SpriteItem* button(Menu* menu, const Button& button, TapCallback callback) {
  auto* item = make<SpriteItem>(nullptr, nullptr, nullptr, std::move(callback));
  dress(item, button.looks);
  if (!button.text.empty()) {
    item->add(labelOf(button.text, button.size, button.colour), item->contentSize().centre() + button.off, 1,
              button.captionTag);
  }
  item->setPosition(button.at);
  item->setTag(button.tag);
  if (menu) menu->addChild(item, button.z);
  return item;
}

Label* captionOf(const Node* item) { return item ? item->child<Label>() : nullptr; }

TickBox::TickBox(bool ticked, TapCallback changed) : SpriteItem(nullptr, nullptr, nullptr, std::move(changed)) {
  dress(this, "c206");
  mark_ = picture(this, "d603.png", contentSize().centre(), kCentre, 1);
  setTicked(ticked);
}

void TickBox::activate() {
  if (enabled()) setTicked(!ticked());
  SpriteItem::activate();
}

static TapCallback tapOf(const Piece& piece, const Taps& taps) {
  if (!piece.tap) return taps.byTag;
  return {taps.owner, [owner = taps.owner, tap = piece.tap](Object* sender) {
            if (!tap(owner, sender)) logError("A table's button calls a member of another class than its owner's");
          }};
}

static Node* addPiece(Node* parent, const Piece& piece, Taps& taps) {
  switch (piece.kind) {
    case Piece::Kind::Picture: {
      Sprite* sprite = picture(parent, piece.looks.normal, piece.at, piece.anchor, piece.z);
      sprite->setFlipX(piece.flipX);
      sprite->setFlipY(piece.flipY);
      sprite->setColour(piece.colour);
      return sprite;
    }
    case Piece::Kind::Label:
      return textBlock(parent, piece.key, piece.at, piece.size, piece.colour, piece.box, piece.anchor, piece.z);
    case Piece::Kind::Button: break;
  }
  if (!taps.menu) taps.menu = addMenuTo(parent, 10);
  SpriteItem* item = button(taps.menu, {piece.looks, piece.key, piece.at, piece.tag, piece.size, piece.colour, piece.z},
                            tapOf(piece, taps));
  item->setAnchor(piece.anchor);
  if (piece.alive) item->enableWhile({taps.owner, [owner = taps.owner, ask = piece.alive] { return ask(owner); }});
  for (Node* child : item->children()) {
    if (auto* look = dynamic_cast<Sprite*>(child)) look->setFlipX(piece.flipX), look->setFlipY(piece.flipY);
  }
  return item;
}

Menu* addPieces(Node* parent, std::span<const Piece> pieces, Taps taps) {
  if (!taps.owner) taps.owner = parent;
  for (const Piece& piece : pieces) {
    Node* node = addPiece(parent, piece, taps);
    node->setTag(piece.tag);
    node->setScaleXY(piece.scale.x, piece.scale.y);
    node->setVisible(piece.visible);
    if (piece.shown) node->showWhile({taps.owner, [owner = taps.owner, ask = piece.shown] { return ask(owner); }});
  }
  return taps.menu;
}
