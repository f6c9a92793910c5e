#include "host/player/sight.h"

#include "config/texts.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/sprite.h"

namespace sight {
namespace {

void collect(Node* node, std::vector<Node*>& nodes) {
  auto& children = node->children();
  auto front = std::find_if(children.begin(), children.end(), [](Node* child) { return child->z() >= 0; });
  for (auto child = children.begin(); child != front; ++child) collect(*child, nodes);
  nodes.push_back(node);
  for (auto child = front; child != children.end(); ++child) collect(*child, nodes);
}

// A word as it was said, and the text that it stands for if it is a key.
class Word {
 public:
  explicit Word(std::string_view word) : word_(word) { text_ = TextTools::getGameString(word); }

  bool names(const Node* node, bool alsoAsPart) const {
    if (auto* label = dynamic_cast<const TextNode*>(node)) {
      return is(label->text(), word_, alsoAsPart) || is(label->text(), text_, alsoAsPart);
    }
    std::string picture = pictureOf(node), base = picture.substr(picture.rfind('/') + 1);
    return !picture.empty() &&
           (picture == word_ || base == word_ || base.starts_with(word_ + ".") || base.starts_with(word_ + "_"));
  }

  bool isOn(const Node* node, bool alsoAsPart) const {
    return node->visible() && (names(node, alsoAsPart) || std::any_of(node->children().begin(), node->children().end(),
                                                                      [&](Node* c) { return isOn(c, alsoAsPart); }));
  }

 private:
  static bool is(const std::string& text, const std::string& wanted, bool alsoAsPart) {
    return !wanted.empty() && (alsoAsPart ? text.find(wanted) != text.npos : text == wanted);
  }

  std::string word_, text_;
};

Node* topmost(const Word& word, bool alsoAsPart) {
  const std::vector<Node*> all = everyNode();
  auto found = std::find_if(all.rbegin(), all.rend(), [&](Node* n) { return word.names(n, alsoAsPart) && shown(n); });
  return found == all.rend() ? nullptr : *found;
}

MenuItem* firstButton(const Word& word, bool alsoAsPart) {
  for (MenuItem* item : buttons()) {
    if (word.isOn(item, alsoAsPart)) return item;
  }
  return nullptr;
}

}  // namespace

Rect shownPart(const Node* node) {
  auto* label = dynamic_cast<const Label*>(node);
  Rect part = label ? node->toWorldTransform()(label->drawnArea()) : node->worldBox();
  for (Node* above = node->parent(); above; above = above->parent()) {
    if (auto clip = above->clipRect()) part = part.cutWith(*clip);
  }
  return part.cutWith({{}, winSize()});
}

bool shown(const Node* node) { return node->visibleWithAncestors() && !shownPart(node).empty(); }

std::string pictureOf(const Node* node) {
  if (auto* sprite = dynamic_cast<const Sprite*>(node)) return sprite->pictureName();
  auto* slice = dynamic_cast<const NineSlice*>(node);
  return slice ? slice->pictureName() : "";
}

std::vector<Node*> everyNode() {
  std::vector<Node*> nodes;
  if (Scene* root = director().shownScene()) collect(root, nodes);
  return nodes;
}

std::vector<MenuItem*> buttons() {
  std::vector<MenuItem*> items;
  for (auto [owner, swallows] : touches().order()) {
    auto* menu = dynamic_cast<Menu*>(owner);
    if (!menu || !menu->enabled()) continue;
    for (Node* child : menu->children()) {
      if (auto* item = dynamic_cast<MenuItem*>(child); item && item->enabled() && shown(item)) items.push_back(item);
    }
  }
  return items;
}

Node* find(std::string_view word) { return topmost(Word(word), true); }

MenuItem* button(std::string_view word) { return firstButton(Word(word), false); }

Node* toTap(std::string_view text) {
  const Word word(text);
  for (bool alsoAsPart : {false, true}) {
    if (MenuItem* item = firstButton(word, alsoAsPart)) return item;
    if (Node* place = topmost(word, alsoAsPart)) return place;
  }
  return nullptr;
}

}  // namespace sight
