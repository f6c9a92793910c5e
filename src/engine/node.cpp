#include "engine/node.h"

#include "engine/painter.h"
#include "engine/quick_taps.h"
#include "platform/log.h"

namespace {

constexpr double kTolerance = 1e-5;
// Long lists keep one box for each block of children, so that rows out of sight cost next to nothing.
constexpr size_t kBlock = 32;

int liveNodes = 0;
auto& acting = *new std::vector<Weak<Node>>;
auto& backKeyReceivers = *new std::vector<Weak<Node>>;

// For walks during which the tree may change.
std::vector<Weak<Node>> weakCopy(const std::vector<Node*>& nodes) { return {nodes.begin(), nodes.end()}; }

}  // namespace

struct Node::RunningAction {
  Action action;
  int tag;
  Action::Playing playing;
  Action::Step step;
  double elapsed = 0;
};

struct Node::Extras {
  struct Claim {
    int priority;
    bool swallow;
  };
  std::vector<std::shared_ptr<RunningAction>> actions;
  bool listedAsActing = false;
  std::optional<Claim> touchClaim;
  std::optional<int> multiTouchPriority;
  bool wantsBackKey = false;
  std::vector<Rect> blockBoxes;
  Condition shownWhile;
};

Node::Node() { ++liveNodes; }

Node::~Node() {
  --liveNodes;
  stopAllActions();
  for (Node* child : children_) child->parent_ = nullptr;
  for (Node* child : std::exchange(children_, {})) child->release();
  if (parent_) std::erase(parent_->children_, this), parent_->drawnAreaChanged();
}

int Node::liveCount() { return liveNodes; }

Node::Extras& Node::extras() {
  if (!extras_) extras_ = std::make_unique<Extras>();
  return *extras_;
}

// ---- The tree

void Node::addChild(Node* child) { addChild(child, child ? child->z_ : 0); }
void Node::addChild(Node* child, int z) { addChild(child, z, child ? child->tag_ : kNoTag); }

void Node::addChild(Node* child, int z, int tag) {
  if (!child) return logError("a null child was added");
  if (child->parent_ || child == this) return logError("a child was added that has a parent already");
  child->z_ = z;
  child->tag_ = tag;
  attachChild(child);
}

void Node::attachChild(Node* child) {
  child->retain();
  child->parent_ = this;
  insertSorted(child);
  if (!onStage_) return;
  child->onEnter();
  if (entranceFinished_ && child->onStage_ && !child->entranceFinished_) child->onEntranceFinished();
}

void Node::insertSorted(Node* child) {
  auto above =
      std::upper_bound(children_.begin(), children_.end(), child->z_, [](int z, Node* n) { return z < n->z_; });
  children_.insert(above, child);
  drawnAreaChanged();
}

void Node::setZ(int z) {
  z_ = z;
  if (!parent_) return;
  std::erase(parent_->children_, this);
  parent_->insertSorted(this);
}

void Node::removeChild(Node* child, bool cleanup) {
  if (child && child->parent_ == this) detach(child, cleanup);
}

void Node::detach(Node* child, bool cleanup) {
  // The flag falls first: a leave hook that removes its own node must not leave a second time.
  if (std::exchange(child->onStage_, false)) child->onLeave();
  if (cleanup) child->cleanup();
  if (child->parent_ != this) return;
  child->parent_ = nullptr;
  children_.erase(std::find(children_.rbegin(), children_.rend(), child).base() - 1);
  child->autorelease();
  drawnAreaChanged();
}

void Node::removeChildByTag(int tag, bool cleanup) {
  if (Node* child = childByTag(tag)) removeChild(child, cleanup);
}

void Node::removeAllChildren(bool cleanup) {
  std::vector<Node*> leaving = children_;
  for (Node* child : leaving) {
    if (child->parent_ == this && std::exchange(child->onStage_, false)) child->onLeave();
  }
  // From the back, where erasing is cheap.
  for (auto child = leaving.rbegin(); child != leaving.rend(); ++child) Node::removeChild(*child, cleanup);
}

void Node::removeFromParent(bool cleanup) {
  if (parent_) parent_->removeChild(this, cleanup);
}

void Node::cleanup() {
  stopAllActions();
  unscheduleAll();
  for (Node* child : children_) child->cleanup();
}

Node* Node::childByTag(int tag) const {
  if (tag == kNoTag) return nullptr;
  for (Node* child : children_) {
    if (child->tag_ == tag) return child;
  }
  return nullptr;
}

// ---- Place

void Node::setPosition(Vec position) { position_ = position, transformChanged(); }
void Node::setScale(float scale) { setScaleXY(scale, scale); }
void Node::setScaleXY(float x, float y) { scale_ = {x, y}, transformChanged(); }
void Node::setRotation(float degrees) { rotation_ = degrees, transformChanged(); }
void Node::setTurn(float degrees) { turnFactor_ = std::cos(degrees * M_PI / 180), transformChanged(); }
void Node::setAnchor(Vec anchor) { anchor_ = anchor, transformChanged(); }
void Node::setPositionIsCorner(bool corner) { positionIsCorner_ = corner, transformChanged(); }
void Node::setContentSize(Size size) { contentSize_ = size, transformChanged(); }

void Node::stretchTo(Size size) {
  if (width() > 0 && height() > 0) setScaleXY(size.width / width(), size.height / height());
}

void Node::transformChanged() {
  transformStale_ = true;
  drawnAreaChanged();
}

void Node::drawnAreaChanged() {
  subtreeBoxStale_ = true;
  for (Node* above = parent_; above && !above->subtreeBoxStale_; above = above->parent_) above->subtreeBoxStale_ = true;
}

void Node::showWhile(Condition condition) { extras().shownWhile = std::move(condition); }

bool Node::meetsCondition() const { return !extras_->shownWhile || extras_->shownWhile.holds(); }

bool Node::visibleWithAncestors() const { return visible() && (!parent_ || parent_->visibleWithAncestors()); }

const Transform& Node::toParentTransform() const {
  if (!transformStale_) return toParent_;
  transformStale_ = false;
  float radians = -rotation_ * float(M_PI / 180);
  float cos = rotation_ == 0 ? 1 : std::cos(radians), sin = rotation_ == 0 ? 0 : std::sin(radians);
  float scaleX = scale_.x * turnFactor_;
  toParent_ = {cos * scaleX, sin * scaleX, -sin * scale_.y, cos * scale_.y};
  Vec anchor = anchorInPoints();
  Vec origin = position_ + (positionIsCorner_ ? anchor : Vec{}) - toParent_(anchor);
  toParent_.tx = origin.x;
  toParent_.ty = origin.y;
  return toParent_;
}

Transform Node::toWorldTransform() const {
  return parent_ ? parent_->toWorldTransform() * toParentTransform() : toParentTransform();
}

Rect Node::boundingBox() const { return toParentTransform()(Rect({}, contentSize_)); }
Rect Node::worldBox() const { return toWorldTransform()(Rect({}, contentSize_)); }

bool Node::containsWorldPoint(Vec point) const {
  Rect own({}, contentSize_);
  return !own.empty() && own.contains(fromWorld(point));
}

// ---- The stage

void Node::onEnter() {
  onStage_ = true;
  quickTaps::entered(*this);
  registerInput();
  for (auto& child : weakCopy(children_)) {
    if (onStage_ && child && child->parent_ == this && !child->onStage_) child->onEnter();
  }
  if (onStage_) resume();
}

void Node::onEntranceFinished() {
  entranceFinished_ = true;
  for (auto& child : weakCopy(children_)) {
    if (child && child->onStage_ && !child->entranceFinished_) child->onEntranceFinished();
  }
}

void Node::onLeave() {
  onStage_ = entranceFinished_ = false;
  if (extras_ && (extras_->touchClaim || extras_->multiTouchPriority)) touches().remove(this);
  if (extras_ && extras_->wantsBackKey) std::erase(backKeyReceivers, this);
  pause();
  for (auto& child : weakCopy(children_)) {
    if (child && child->parent_ == this && std::exchange(child->onStage_, false)) child->onLeave();
  }
}

// ---- Timers

void Node::schedule(TimerId id, float interval, std::function<void(float)> function) {
  scheduler().schedule(this, std::move(id), interval, std::move(function));
  scheduler().setPaused(this, paused_);
}

void Node::scheduleOnce(const std::string& name, float delay, std::function<void()> function) {
  unschedule(name);
  schedule(name, delay, [this, name, function](float) {
    unschedule(name);
    function();
  });
}

void Node::scheduleUpdate(int priority) {
  scheduler().scheduleUpdate(this, priority, [this](float seconds) { update(seconds); });
  scheduler().setPaused(this, paused_);
}

void Node::unschedule(const TimerId& id) { scheduler().unschedule(this, id); }
bool Node::isScheduled(const TimerId& id) const { return scheduler().isScheduled(this, id); }
void Node::unscheduleUpdate() { scheduler().unscheduleUpdate(this); }
void Node::unscheduleAll() { scheduler().unscheduleAll(this); }
void Node::resume() { scheduler().setPaused(this, paused_ = false); }
void Node::pause() { scheduler().setPaused(this, paused_ = true); }

// ---- Actions

void Node::runAction(Action action, int tag) {
  if (!action.begin) return logError("an empty action was run");
  extras().actions.push_back(std::make_shared<RunningAction>(RunningAction{std::move(action), tag, {*this}}));
  if (!std::exchange(extras_->listedAsActing, true)) acting.emplace_back(this);
}

bool Node::hasAction(int tag) const {
  return extras_ &&
         std::any_of(extras_->actions.begin(), extras_->actions.end(), [&](auto& a) { return a->tag == tag; });
}

int Node::runningActions() const { return extras_ ? extras_->actions.size() : 0; }

void Node::stopAction(int tag) {
  if (extras_)
    std::erase_if(extras_->actions, [&](auto& action) { return action->playing.stopped = action->tag == tag; });
}

void Node::stopAllActions() {
  if (!extras_) return;
  for (auto& action : std::exchange(extras_->actions, {})) action->playing.stopped = true;
}

void Node::stepAllActions(double seconds) {
  for (size_t i = 0, count = acting.size(); i < count; ++i) {
    if (Node* node = acting[i]; node && !node->paused_ && !node->actionsPaused_) node->stepActions(seconds);
  }
  std::erase_if(acting, [](auto& node) { return !node || !(node->extras_->listedAsActing = node->runningActions()); });
}

void Node::stepActions(double seconds) {
  KeepAlive alive(this);
  auto actions = extras_->actions;
  // Endless ones first, so that a single animation shows over an endless one.
  for (bool endless : {true, false}) {
    for (auto& running : actions) {
      if (running->playing.stopped || running->action.endless() != endless) continue;
      if (!running->step) running->step = running->action.begin(running->playing);
      running->elapsed += seconds;
      bool over = running->elapsed >= running->action.duration - kTolerance;
      running->step(over ? running->action.duration : running->elapsed);
      if (over && !running->playing.stopped) std::erase(extras_->actions, running);
    }
  }
}

// ---- Input

void Node::registerInput() {
  if (!extras_) return;
  if (auto claim = extras_->touchClaim) touches().add(this, this, claim->priority, claim->swallow);
  if (auto priority = extras_->multiTouchPriority) touches().addMulti(this, this, *priority);
  if (extras_->wantsBackKey) setBackKeyEnabled(true);
}

void Node::claimTouches(int priority, bool swallow) {
  extras().touchClaim = {priority, swallow};
  if (onStage_) touches().add(this, this, priority, swallow);
}

void Node::claimMultiTouches(int priority) {
  extras().multiTouchPriority = priority;
  if (onStage_) touches().addMulti(this, this, priority);
}

void Node::stopTouches() {
  extras().touchClaim.reset();
  extras_->multiTouchPriority.reset();
  touches().remove(this);
}

void Node::setBackKeyEnabled(bool enabled) {
  extras().wantsBackKey = enabled;
  std::erase_if(backKeyReceivers, [this](auto& node) { return !node || node == this; });
  if (enabled && onStage_) backKeyReceivers.emplace_back(this);
}

void Node::deliverBackKey() {
  std::erase_if(backKeyReceivers, [](auto& node) { return !node; });
  if (backKeyReceivers.empty()) return;
  Node* newest = backKeyReceivers.back();
  KeepAlive alive(newest);
  newest->onBackKey();
}

// ---- Drawing

void Node::visit(Painter& painter) {
  if (!visible()) return;
  Transform outer = painter.transform;
  painter.transform = outer * toParentTransform();
  if (children_.empty()) {
    draw(painter);
  } else {
    std::optional<Rect> clip = clipRect();
    if (clip) painter.pushClip(*clip);
    size_t behind = 0;
    while (behind < children_.size() && children_[behind]->z_ < 0) ++behind;
    visitChildren(painter, 0, behind);
    draw(painter);
    visitChildren(painter, behind, children_.size());
    if (clip) painter.popClip();
  }
  painter.transform = outer;
}

void Node::visitChildren(Painter& painter, size_t from, size_t to) {
  if (from == to) return;
  if (!painter.clip()) {
    for (size_t i = from; i < to && i < children_.size(); ++i) children_[i]->visit(painter);
    return;
  }
  Rect shown = painter.transform.inverse()(*painter.clip());
  bool inBlocks = children_.size() > kBlock;
  if (inBlocks) subtreeBox();
  for (size_t i = from; i < to && i < children_.size(); ++i) {
    if (inBlocks && i % kBlock == 0 && !subtreeBoxStale_ && !extras_->blockBoxes[i / kBlock].intersects(shown)) {
      i += kBlock - 1;
    } else if (children_[i]->subtreeBox().intersects(shown)) {
      children_[i]->visit(painter);
    }
  }
}

// What the node and all below it cover, in the parent's points.
const Rect& Node::subtreeBox() {
  if (!subtreeBoxStale_) return subtreeBox_;
  subtreeBoxStale_ = false;
  Rect own = drawnArea();
  bool inBlocks = children_.size() > kBlock;
  if (inBlocks) extras().blockBoxes.assign((children_.size() + kBlock - 1) / kBlock, {});
  for (size_t i = 0; i < children_.size(); ++i) {
    const Rect& box = children_[i]->subtreeBox();
    own = own.joinedWith(box);
    if (inBlocks) extras_->blockBoxes[i / kBlock] = extras_->blockBoxes[i / kBlock].joinedWith(box);
  }
  return subtreeBox_ = toParentTransform()(own);
}
