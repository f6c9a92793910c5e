#pragma once

#include "net/web/user_http.h"
#include "ui/kit/pieces.h"
#include "ui/old_kit/widgets.h"

inline constexpr Colour kFormYellow{255, 255, 160};

// A layer that owns widgets. Each maker places one; a picture's name with a "/" is a file, any other a frame.
class KitLayer : public Layer {
 public:
  MyImage& addImage(const std::string& name, Vec at, int align = kAlignCentre);
  MyLabel& addLabel(const Text& text, Vec at, float size, Colour colour, int align);
  // The pressed look is also the disabled one.
  MyButton& addButton(Looks looks, Vec at, const Text& caption = {}, float size = 20, Colour colour = kFormYellow);

 protected:
  template <class Widget, class... Args>
  Widget& addWidget(Vec at, Args&&... args) {
    auto widget = std::make_unique<Widget>(this, std::forward<Args>(args)...);
    widget->setPosition(at);
    return static_cast<Widget&>(*widgets_.emplace_back(std::move(widget)));
  }
  void pressButtonsAt(Vec point);
  void releaseButtons() { pressButtonsAt({-1, -1}); }

 private:
  std::vector<std::unique_ptr<KitWidget>> widgets_;
  std::vector<MyButton*> buttons_;
};

// A window of widgets on a background in the middle of the screen. It takes every touch.
class KitForm : public KitLayer {
 public:
  void setAlert(const Text& text);  // a red line that soon fades
  std::vector<Vec> buttonPlaces() const;

  bool onTouchBegan(const Touch& touch) final;
  void onTouchMoved(const Touch& touch) final { fingerMoved(kitPoint(touch)); }
  void onTouchEnded(const Touch& touch) final { fingerUp(kitPoint(touch)); }
  void onTouchCancelled(const Touch&) final { releaseButtons(); }
  void update(float) override;
  void onLeave() override;

 protected:
  explicit KitForm(const char* background);

  Vec at(float x, float y) const { return frame.origin() + Vec(x, y); }  // from the background's top left corner
  Vec middleAt(float y) const { return {frame.centre().x, frame.y + y}; }

  // Of buttons that overlap, the first to get an action wins.
  MyButton& onTap(MyButton& button, std::function<void()> action);
  void addCloseButton(Vec at, std::function<void()> action = {});  // by default the form just goes
  MyText& addField(const char* background, Vec at, float size, bool password, int limit = 0);
  MyText& addTextArea(const char* background, Vec at, Size size, int limit);
  void addAlertLine(Vec at);
  void replaceWith(Node* next);

  virtual void fingerDown(Vec point) { pressButtonsAt(point); }
  virtual void fingerMoved(Vec point) { pressButtonsAt(point); }
  virtual void fingerUp(Vec point);

  // While it waits, the waiting layer is up and its buttons are dead. The wait ends with the form at the latest.
  void setWaiting(bool waiting);
  // Waits while `job` runs on a worker. `then` is not called if the form has gone.
  void askService(UserHttp::Job job, std::function<void(const UserHttp&, const std::string&)> then);
  virtual bool busy() const { return waiting_; }

  Rect frame;  // of the background; its origin is the top left corner

 private:
  void fadeAlert();

  std::vector<std::pair<MyButton*, std::function<void()>>> taps_;
  std::vector<std::pair<MyText*, int>> fields_;  // with their limits
  MyLabel* alert_ = nullptr;
  int alertFramesLeft_ = 0;
  bool waiting_ = false;
};

// A list of widgets that is dragged and flung inside a rectangle. Its form hands it the touches.
class KitList : public KitLayer {
 public:
  KitList() { scheduleUpdate(); }

  void setClip(Rect area);  // and back to the top
  bool contains(Vec point) const { return strictlyInside(clip, point); }
  void onTouchDown(float x, float y);
  void onTouchMove(float x, float y);
  void run();  // one step of the movement

  void update(float seconds) override;
  std::optional<Rect> clipRect() const override;

 protected:
  static constexpr float kTopMargin = 30, kRowHeight = 50;

  // Places the widgets from `top` down, and returns where a further row would stand.
  virtual float layOut(float top) = 0;
  bool endsAsTap(float x, float y);

  Rect clip{0, 0, 20, 20};
  float offset = 0;

 private:
  void letGo();
  void coast(float lowestOffset);

  std::optional<Vec> lastPoint_;
  std::optional<int> dragBeganAt_;  // a step
  int speed_ = 0, steps_ = 0;
  float due_ = 0;  // seconds for which no step was made yet
  bool dragged_ = false;
};
