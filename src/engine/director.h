#pragma once

#include "engine/layer.h"

// The one object that is told of the application's life. It pauses and resumes loop and music itself.
class Application {
 public:
  virtual ~Application() = default;
  virtual void launched() = 0;
  virtual void enteredBackground() {}
  virtual void returnedToForeground() {}
  virtual void ending() {}
};

// The frame loop and the stack of scenes.
class Director {
 public:
  // ---- Scenes. A request takes effect at the end of the frame; until then the running scene is the old one.
  // With `fade` seconds the old scene freezes and fades to black, and the running scene is the new one from then on.
  void replaceScene(Scene* scene, float fade = 0);  // the top one; also runs the very first
  void replaceAllScenes(Scene* scene, float fade = 0);
  void pushScene(Scene* scene, float fade = 0);
  void popScene(float fade = 0);
  Scene* runningScene() const { return running_; }  // null before the first
  Scene* nextScene() const;                         // the one that runs once all requests have taken effect
  Scene* shownScene() const { return shown_; }      // the old one during the first half of a fade
  int sceneCount() const { return stack_.size(); }
  bool switching() const;  // a request is pending or a fade runs

  // Frees the textures and unloaded sheets that no node holds: after a pending switch, else at the end of the frame.
  void dropUnusedTextures() { dropTextures_ = true; }

  // ---- The view.
  Size winSize() const { return winSize_; }
  void setWinSize(Size size) { winSize_ = size; }
  float contentScaleFactor() const { return 1; }
  double frameInterval() const { return frameInterval_; }
  void setFrameInterval(double seconds) { frameInterval_ = seconds; }

  // ---- The loop.
  void start(std::unique_ptr<Application> application);  // tells it that it has launched
  Application* application() const { return application_.get(); }
  void frame(bool drawing = true);                  // as long as the clock says
  void frame(double seconds, bool drawing = true);  // of a given length
  void draw();
  u64 frameCount() const { return frameCount_; }
  void pause();
  void resume();
  bool paused() const { return paused_; }
  void end() { endAsked_ = true; }  // at the end of the frame
  bool ended() const { return ended_; }

  // ---- Input, from any thread; it is served at the start of the next frame. Points count from the top left.
  void postTouches(TouchDispatcher::Phase phase, std::vector<TouchDispatcher::Finger> fingersInView);
  void postBackKey();

  // The platform's own message box. It is shown after the frame, by `showAlert`.
  void alert(std::string text, std::string title);
  std::function<void(const std::string& text, const std::string& title)> showAlert;

 private:
  void request(float fade);
  void switchScenes(double seconds);
  void showRunningScene();
  void dropDiscarded();
  void finish();

  std::unique_ptr<Application> application_;
  std::vector<Ref<Scene>> stack_;
  std::vector<Ref<Scene>> discarded_;  // off the stack, to be cleaned up at the switch
  Ref<Scene> running_, shown_;
  std::vector<std::pair<std::string, std::string>> alerts_;
  Size winSize_{800, 480};
  double frameInterval_ = 1.0 / 60;
  std::optional<double> lastFrameAt_;
  std::optional<float> askedFade_;
  double fadeLength_ = 0, fadeElapsed_ = 0;
  u64 frameCount_ = 0;
  bool paused_ = false, endAsked_ = false, ended_ = false, dropTextures_ = false;
};

Director& director();
inline Size winSize() { return director().winSize(); }
inline Scene* runningScene() { return director().runningScene(); }
