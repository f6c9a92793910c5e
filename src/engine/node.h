#pragma once

#include "engine/action.h"
#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/scheduler.h"
#include "engine/touch.h"

class Painter;

// A part of what is on the screen. Made with `make<T>(…)` and held by its parent.
// Opacity and colour never pass to children; visibility does.
class Node : public Object, public TouchHandler {
 public:
  static constexpr int kNoTag = -1;

  Node();
  Node(const Node&) = delete;
  ~Node() override;

  // ---- The tree. Children are sorted by z, then by order of adding.
  // Without z or tag the child keeps its own. Adding null is an error in the log and no more.
  void addChild(Node* child);
  void addChild(Node* child, int z);
  void addChild(Node* child, int z, int tag);
  // Places and adds a child and hands it back: `auto* icon = add(Sprite::fromFrame("d1.png"), {40, 30});`
  template <class T>
  T* add(T* child, Vec at, int z = 0, int tag = kNoTag) {
    if (child) child->setPosition(at);
    addChild(child, z, child && tag == kNoTag ? child->tag() : tag);
    return child;
  }

  // A removed node stays valid to the end of the frame, so code may remove its own window and go on.
  // Clean-up ends the timers and actions of the subtree; without it they go on when the node is added again.
  virtual void removeChild(Node* child, bool cleanup = true);
  void removeChildByTag(int tag, bool cleanup = true);
  void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);
  void cleanup();

  Node* parent() const { return parent_; }
  const std::vector<Node*>& children() const { return children_; }  // copy it if the loop adds or removes
  Node* childByTag(int tag) const;
  // The first child of this class with this tag, or with any tag.
  template <class T>
  T* child(int tag = kNoTag) const {
    for (Node* each : children_) {
      if (T* found = tag == kNoTag || each->tag_ == tag ? dynamic_cast<T*>(each) : nullptr) return found;
    }
    return nullptr;
  }
  template <class T>
  T* ancestor() const {
    Node* above = parent_;
    while (above && !dynamic_cast<T*>(above)) above = above->parent_;
    return dynamic_cast<T*>(above);
  }

  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  int z() const { return z_; }
  void setZ(int z);  // last among its new equals
  i64 userData() const { return userData_; }
  void setUserData(i64 number) { userData_ = number; }
  Object* userObject() const { return userObject_; }
  void setUserObject(Object* object) { userObject_ = object; }

  // ---- Place and look.
  Vec position() const { return position_; }
  virtual void setPosition(Vec position);
  void setX(float x) { setPosition({x, position_.y}); }
  void setY(float y) { setPosition({position_.x, y}); }
  float scale() const { return scale_.x; }
  float scaleX() const { return scale_.x; }
  float scaleY() const { return scale_.y; }
  virtual void setScale(float scale);
  void setScaleXY(float x, float y);
  void setScaleX(float x) { setScaleXY(x, scale_.y); }
  void setScaleY(float y) { setScaleXY(scale_.x, y); }
  void stretchTo(Size size);  // by scale; nothing for an empty node
  float rotation() const { return rotation_; }
  void setRotation(float degreesClockwise);
  void setTurn(float degrees);  // about the vertical axis
  Vec anchor() const { return anchor_; }
  void setAnchor(Vec anchor);
  Vec anchorInPoints() const { return anchor_ * contentSize_.corner(); }
  // For layers the position means the lower left corner, whatever the anchor.
  void setPositionIsCorner(bool corner);
  Size contentSize() const { return contentSize_; }
  float width() const { return contentSize_.width; }
  float height() const { return contentSize_.height; }
  virtual void setContentSize(Size size);  // moves anchor and centre; never stretches a picture

  bool visible() const {
    return visible_ && (!extras_ || meetsCondition()) && (!parent_ || parent_->showsChild(*this));
  }
  void setVisible(bool visible) { visible_ = visible; }
  // Asked whenever it matters; whoever switches this node by hand, too, shows it only while both agree.
  void showWhile(Condition condition);
  bool visibleWithAncestors() const;
  u8 opacity() const { return opacity_; }
  virtual void setOpacity(u8 opacity) { opacity_ = opacity; }
  Colour colour() const { return colour_; }
  virtual void setColour(Colour colour) { colour_ = colour; }

  const Transform& toParentTransform() const;
  Transform toWorldTransform() const;
  Vec toWorld(Vec ownPoint) const { return toWorldTransform()(ownPoint); }
  Vec fromWorld(Vec screenPoint) const { return toWorldTransform().inverse()(screenPoint); }
  Rect boundingBox() const;  // in the parent's points
  Rect worldBox() const;
  bool containsWorldPoint(Vec screenPoint) const;

  // ---- The stage. Overrides call the base, before or after their own steps.
  virtual void onEnter();
  virtual void onEntranceFinished();
  virtual void onLeave();
  bool onStage() const { return onStage_; }

  // ---- Timers run only on stage. See Scheduler for the rules.
  template <class T>
  void schedule(void (T::*member)(float), float interval = 0) {
    schedule(TimerId(member), interval, {});
  }
  void schedule(TimerId id, float interval, std::function<void(float)> function);
  void scheduleOnce(const std::string& name, float delay, std::function<void()> function);  // restarts a running one
  void unschedule(const TimerId& id);
  bool isScheduled(const TimerId& id) const;
  void scheduleUpdate(int priority = 0);  // `update` every frame
  void unscheduleUpdate();
  void unscheduleAll();
  virtual void update(float seconds) {}
  // Timers and actions. A node that is never added resumes by hand.
  void resume();
  void pause();

  // ---- Actions run only on stage.
  void runAction(Action action, int tag = kNoTag);
  bool hasAction(int tag) const;
  int runningActions() const;
  void stopAction(int tag);
  void stopAllActions();
  void setActionsPaused(bool paused) { actionsPaused_ = paused; }
  static void stepAllActions(double seconds);

  // ---- Touches and the back key. May be asked for at any time, also in a constructor: the node takes its place each
  // time it enters, before its children, and gives it up when it leaves. Asked on stage, it becomes the newest.
  void claimTouches(int priority, bool swallow);
  void claimMultiTouches(int priority = 0);
  void stopTouches();
  void setBackKeyEnabled(bool enabled);  // only the newest receiver gets the key
  virtual void onBackKey() {}
  static void deliverBackKey();

  // ---- Drawing. `visit` draws the subtree; `draw` the node itself, in its own points.
  virtual void visit(Painter& painter);
  virtual void draw(Painter& painter) {}
  // What `draw` covers, in the node's own points. Inside a clip, a subtree that lies wholly outside is passed over.
  virtual Rect drawnArea() const { return {{}, contentSize_}; }
  // The part of the screen that the subtree is cut to, if any.
  virtual std::optional<Rect> clipRect() const { return std::nullopt; }

  static int liveCount();  // of all nodes, for leak tests

 protected:
  // Whether it lets this child be seen, such as a button that has several looks.
  virtual bool showsChild(const Node& child) const { return true; }
  // Where an added child really goes; a scroll view hands it to its container.
  virtual void attachChild(Node* child);
  void drawnAreaChanged();

 private:
  struct RunningAction;
  struct Extras;

  Extras& extras();
  bool meetsCondition() const;
  void insertSorted(Node* child);
  void detach(Node* child, bool cleanup);
  void transformChanged();
  void registerInput();
  void stepActions(double seconds);
  void visitChildren(Painter& painter, size_t from, size_t to);
  const Rect& subtreeBox();

  Node* parent_ = nullptr;
  std::vector<Node*> children_;
  std::unique_ptr<Extras> extras_;  // what few nodes need
  Ref<Object> userObject_;
  i64 userData_ = 0;
  mutable Transform toParent_;
  Rect subtreeBox_;
  Vec position_, anchor_, scale_{1, 1};
  Size contentSize_;
  float rotation_ = 0, turnFactor_ = 1;
  int z_ = 0, tag_ = kNoTag;
  Colour colour_;
  u8 opacity_ = 255;
  bool visible_ = true, positionIsCorner_ = false;
  bool onStage_ = false, entranceFinished_ = false, paused_ = true, actionsPaused_ = false;
  mutable bool transformStale_ = true;
  bool subtreeBoxStale_ = true;
};

// The tag of the node that a tap comes with.
inline int tagOf(Object* sender) {
  const auto* node = dynamic_cast<Node*>(sender);
  return node ? node->tag() : Node::kNoTag;
}
