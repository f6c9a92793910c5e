#include "chat/line_list.h"

#include "chat/line_composer.h"
#include "chat/medal_card.h"
#include "engine/quick_taps.h"
#include "platform/clock.h"
#include "state/globel_value.h"

namespace chat {
namespace {

constexpr float kLineGap = 5;
constexpr int kMedalZ = 60;
constexpr Vec kBarAt{750, 240};

bool showsAt(const Node& node, Vec place) {
  if (!node.visible()) return false;
  if (dynamic_cast<const Sprite*>(&node) && node.containsWorldPoint(place)) return true;
  return std::ranges::any_of(node.children(), [place](const Node* each) { return showsAt(*each, place); });
}

// Cards hang over the lines, on the panel and on the window, and take no touches themselves.
bool isUnderACard(const Node* lines, Vec place) {
  return std::ranges::any_of(std::array{lines, static_cast<const Node*>(lines->parent())}, [place](const Node* node) {
    return std::ranges::any_of(node->parent()->children(),
                               [=](const Node* each) { return each->z() > node->z() && showsAt(*each, place); });
  });
}

// Lines that are scrolled out of the view can't be tapped, nor those under a card. If they have just moved up, he gets
// the line at which he has aimed.
class LineMenu : public MyMenu {
 public:
  bool onTouchBegan(const Touch& touch) override {
    const auto* lines = ancestor<ContentList>();
    shift_ = lines->movedSinceAim();
    const Rect view = *lines->clipRect();
    return view.contains(touch.location) && shift_.y < view.height && !isUnderACard(lines, touch.location) &&
           MyMenu::onTouchBegan(shifted(touch));
  }
  void onTouchMoved(const Touch& touch) override { MyMenu::onTouchMoved(shifted(touch)); }

 private:
  Touch shifted(Touch touch) const {
    touch.location += shift_;
    return touch;
  }

  Vec shift_;
};

}  // namespace

CotentPanel::CotentPanel(ContentList* owner) : contentList(owner), itemMenu_(addMenuTo<LineMenu>(this)) {}

void CotentPanel::addLabels(std::span<Label* const> labels) {
  if (labels.empty()) return;
  totalHeight_ += labels.front()->height() + kLineGap;
  int x = 0;
  for (Label* each : labels) {
    GlobelValue::createChatEmoji(each);
    Node* part = addPart(each);
    part->setAnchor(kBottomLeft);
    part->setPosition({x, ContentList::kView.height - totalHeight_});
    parts_.push_back({part, totalHeight_});
    x += int(each->width() * each->scale());
  }
  setY(std::max(0.f, totalHeight_ - ContentList::kView.height));

  // Nobody can scroll back to these, and an evening of chat would weigh on every frame.
  while (parts_.front().lineBottom <= totalHeight_ - ContentList::kMostKept) {
    parts_.front().node->removeFromParent();
    parts_.pop_front();
  }
}

Node* CotentPanel::addPart(Label* label) {
  auto* hidden = label->child<Label>();
  if (!hidden) return add(label, {});
  const bool link = hidden->tag() == kLinkTag;
  auto* item =
      make<LabelItem>(label, TapCallback(this, link ? &CotentPanel::menuLinkCallback : &CotentPanel::menuNameCallback));
  item->setGrowsWhenPressed(link);
  hidden->removeFromParent();
  item->addChild(hidden);
  return itemMenu_->add(item, {});
}

ContentList::ContentList(Vec origin, ChatScrollPanel* owner) : origin_(origin), owner_(owner) {
  setPosition(origin);
  content = add(make<CotentPanel>(this), {});
  claimTouches(0, false);
}

void ContentList::addContents(std::span<Label* const> labels) {
  const float before = content->position().y;
  content->addLabels(labels);
  const float moved = content->position().y - before;
  // Who has scrolled back goes on reading the same lines.
  if (scrolledBack() > 0) return scrollBack(scrolledBack() + moved);
  moves_.erase(moves_.begin(), moves_.lower_bound(clocks::steady() - quickTaps::kRest));
  moves_[clocks::steady()] += moved;
  owner_->showThumb();
}

void ContentList::addShowMedal(CCShowMadalInfo* card) {
  if (card) owner_->addChild(card, kMedalZ);
}

float ContentList::range() const { return std::clamp(content->totalHeight(), kView.height, kMostKept) - kView.height; }

Vec ContentList::movedSinceAim() const {
  float moved = 0;
  for (auto move = moves_.upper_bound(quickTaps::aimedAt()); move != moves_.end(); ++move) moved += move->second;
  return toWorld({0, moved}) - toWorld({});
}

void ContentList::scrollBack(float points) {
  setY(origin_.y - std::clamp(points, 0.f, range()));
  owner_->showThumb();
}

std::optional<Rect> ContentList::clipRect() const { return owner_->toWorldTransform()(kView); }

bool ContentList::onTouchBegan(const Touch& touch) { return range() > 0 && clipRect()->contains(touch.location); }

void ContentList::onTouchMoved(const Touch& touch) { scrollBack(scrolledBack() - inDesignPoints(touch.delta()).y); }

ChatScrollPanel::ChatScrollPanel() {
  contentList = make<ContentList>(ContentList::kView.origin(), this);
  addChild(contentList);
  bar_ = picture(this, "UI/scroll_bar.jpg", kBarAt);
  thumb_ = picture(this, "c56_1.png", kBarAt, kCentre, 1);
  showThumb();
  claimTouches(0, false);
}

void ChatScrollPanel::showThumb() {
  const float range = contentList->range(), share = range > 0 ? contentList->scrolledBack() / range : 0;
  bar_->setVisible(range > 0);
  thumb_->setVisible(range > 0);
  thumb_->setY(kBarAt.y + (share - 0.5f) * bar_->height());
}

bool ChatScrollPanel::onTouchBegan(const Touch& touch) {
  if (!thumb_->visible() || bar_->height() <= 0 || !thumb_->containsWorldPoint(touch.location)) return false;
  thumb_->setFrameNamed("c56_2.png");
  return true;
}

void ChatScrollPanel::onTouchMoved(const Touch& touch) {
  const float share = inDesignPoints(touch.delta()).y / bar_->height();
  contentList->scrollBack(contentList->scrolledBack() + share * contentList->range());
}

void ChatScrollPanel::onTouchEnded(const Touch&) { thumb_->setFrameNamed("c56_1.png"); }

}  // namespace chat
