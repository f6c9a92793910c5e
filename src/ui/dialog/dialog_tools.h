#pragma once

#include "ui/kit/pieces.h"

class BlockTouchLayer;
class TextField;

// What template dialogs and their views share: they observe answers and notifications, and build their content with
// the same makers, whose buttons all report to `menuBtnCallback`. Main thread only.
class CCDialogUiExtTools : public virtual Alive {
 public:
  using Str = const std::string&;

  // The target of the owner's buttons, notifications and animations.
  class ObjHandler : public Object {
   public:
    explicit ObjHandler(CCDialogUiExtTools* owner) : m_pOwner(owner) {}
    void menuBtnCallback(Object* sender);
    void OnObserverNotify(Object* object);
    void OnAnimationEnd(Node* node);

   private:
    CCDialogUiExtTools* m_pOwner;
  };

  virtual void menuBtnCallback(Object* sender) = 0;
  virtual bool OnCmdIdObserverImmediately(int cmdId) = 0;  // true: dealt with, so it is not queued
  virtual void OnAnimationEnd(int tag) = 0;
  virtual void OnObserver(std::string name, int value) = 0;
  virtual bool OnCmdIdObserver(int cmdId) = 0;  // false: offer it again in 0.1 s
  virtual void PauseRefresh() = 0;
  virtual void ResumeRefresh() = 0;

  // ---- Observing.
  void AddObserver(Str name);
  void RemoveObserver(Str name);
  void RemoveAllObserver();
  bool IsObserverExist(Str name) const;
  static void PostObserver(Str name, int value);
  void AddCmdIdObserver(const std::vector<int>& cmdIds);
  template <Number... Ids>
  void AddCmdIdObserver(Ids... cmdIds) {  // ids below 1 are skipped
    watchPositive({int(cmdIds)...});
  }
  void RemoveCmdIdObserver();
  bool IsCmdIdObserverExist() const;

  std::recursive_mutex& getMutex() { return m_mutex; }
  ObjHandler* getThis() const { return m_pHandler.get(); }
  TapCallback getHandler() const;  // for any button that is to reach `OnClick` by its tag
  Callback<Object*> getObserverHandler() const;
  Callback<Node*> getAnimationHandler() const;

  // ---- Pictures. A missing one is 0 x 0.
  static Sprite* addSprite(Node* parent, Str file, Vec at, Vec anchor = kCentre, int z = 0);
  static Sprite* addSpriteFrame(Node* parent, Str frame, Vec at, Vec anchor = kCentre, int z = 0);
  static ProgressTimer* addProgress(Node* parent, Str picture, Vec at, ProgressTimer::Kind kind, float percent,
                                    bool isFrame);
  // A single run reports to `OnAnimationEnd` and stays on the screen until `removeAnimation`.
  Sprite* addAnimation(Node* parent, Str sheet, Vec at, Str prefix, int frameCount, int tag, bool loop, int z = -1);
  void removeAnimation(int tag);

  // ---- Labels, of ready texts.
  // In a box 700 wide that is centred on `at`, so a left-aligned text starts 350 further left.
  static Label* addLabel(Node* parent, Str text, Vec at, Colour colour, Align align, float fontSize);
  static Label* addRightLabel(Node* parent, Str text, Vec at, Colour colour, float fontSize);
  static Label* addMultiLineLabel(Node* parent, Str text, float width, Vec at, Colour colour, Align align,
                                  float fontSize, Vec anchor = kCentre);
  static Label* addMultiLineLabel(Node* parent, Str text, float width, float height, Vec at, Colour colour, Align align,
                                  float fontSize, Vec anchor = kCentre);
  // Side by side in a node that is not added; text i has the tag i + 1. A text without a colour is white.
  static Node* labelWithString(const std::vector<std::string>& texts, const std::vector<Colour>& colours,
                               std::string_view fontName, float fontSize);
  static Node* addLabelLine(Node* parent, Vec at, float fontSize, Vec anchor, Str text1, Colour colour1, Str text2 = "",
                            Colour colour2 = {}, Str text3 = "", Colour colour3 = {}, Str text4 = "",
                            Colour colour4 = {});
  // A piece that would start at or beyond `maxWidth` starts a new line; 0 never breaks.
  static Node* addLabels(Node* parent, const std::vector<std::string>& texts, const std::vector<Colour>& colours,
                         Vec at, float maxWidth, float fontSize);
  static DigitLabel* addLabelAtlas(Node* parent, Vec at, Vec anchor, Str text, Str picture, int itemWidth,
                                   int itemHeight, char first = '0');

  // ---- Buttons and input.
  SpriteItem* addTextBtn(Menu* menu, Str normal, Str pressed, Str caption, Vec at, Colour colour, int tag,
                         float fontSize = 18, bool areFrames = true, Vec captionOffset = {});
  SpriteItem* addTextBtn(Menu* menu, Str normal, Str pressed, Str disabled, Str caption, Vec at, Colour colour, int tag,
                         float fontSize = 18, bool areFrames = true, Vec captionOffset = {});
  static Label* getTextBtnLabel(const Node* item);
  LabelItem* addLabelBtn(Menu* menu, Str text, Vec at, Colour colour, int tag, float fontSize);
  static BlockTouchLayer* addBlockTouchLayer(Node* parent, Vec at, float width, float height, Rect touchArea,
                                             Colour colour, u8 opacity, bool showArea = false, Vec anchor = kBottomLeft,
                                             int z = 0);
  // `closed` gets the number in the field when the keyboard closes; a limit of -1 is none.
  static TextField* addTextField(Node* parent, Str text, Vec at, Rect touchArea, Vec anchor, bool digitsOnly,
                                 float fontSize, Callback<int> closed = {}, Str placeholder = "", int limit = -1);

  // ---- Texts.
  // Fills {0}, {1}, … one after the other; an empty value leaves its marker. For what players wrote use `gameText`.
  template <class... Values>
  static std::string game_str(std::string_view key, const Values&... values) {
    return filledText(key, {to_str(values)...});
  }
  static std::string to_str(std::string_view text) { return std::string(text); }
  template <Number T>
  static std::string to_str(T number) {
    if constexpr (std::is_floating_point_v<T>) {
      return fractionText(number);
    } else {
      return std::to_string(+number);
    }
  }
  static i64 to_ll(std::string_view text);
  static int getASCIICharCount(std::string_view text);

  Weak<CCDialogUiExtTools> m_pOpener;

 protected:
  CCDialogUiExtTools();
  ~CCDialogUiExtTools();
  virtual void cmdIdArrived(int cmdId);
  void offerPendingCmdIds(const char* family);
  void queueCmdIds(const std::vector<int>& cmdIds);  // those that are watched

  std::vector<std::string> m_vecObserverNames;
  std::map<int, Weak<Node>> m_mapAnimations;
  std::vector<int> m_vecPendingCmdIds;  // oldest first, none twice
  std::vector<int> m_vecWatchedCmdIds;

 private:
  void watchPositive(std::initializer_list<int> cmdIds);
  static std::string filledText(std::string_view key, std::initializer_list<std::string> values);
  static std::string fractionText(double number);

  std::unique_ptr<ObjHandler> m_pHandler;
  std::recursive_mutex m_mutex;
};
