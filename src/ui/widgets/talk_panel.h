#pragma once

#include "config/xml_data.h"
#include "ui/kit/pieces.h"

// The card on which a guide speaks: portrait, name, a text that is typed out, and the button to skip. Placed by its
// centre.
class TalkPanel : public Node {
 public:
  struct Look {
    int speaker;  // a general
    Vec textAt{150, 140};
    float textWidth = 310;
    Colour ink = kWhite;
  };

  // The menu's kind decides whether the skip button is asked before the overlay that holds the panel.
  TalkPanel(const Look& look, Menu* skipMenu, TapCallback skip);

  void setSpeaker(const std::string& icon, const std::string& name, Colour colour = kWhite);
  Sprite* addTapHint();  // the bobbing hand, hidden

  void say(XmlRecord step);  // its first Talk, of which nothing shows yet
  const std::string& speech() const { return speech_; }
  bool showCharacters(int count);  // true when that is all of it
  void showBytes(size_t count);    // as many whole characters as fit
  void showAll() { words_->setText(speech_); }

 private:
  Sprite* frame_;
  Label* name_;
  Label* words_;
  std::string speech_;
};

inline constexpr const char *kGuideRectangle = "UI/QT012_3.png", *kGuideCircle = "UI/QT012_2.png";

Sprite* addGuideArrow(Node* overlay, float secondsATurn);  // hidden, placed by its tip
void askToSkipGuide(Object* overlay, std::function<void()> skip);
// Whether the button there takes no tap: the answer to his last order is out, or he taps in a hurry. Then the guide
// that points at it stays where it is, and leaves the tap to the button.
bool guideWaits(Vec screenPoint);
bool guideLetsTouchesPass();  // what comes up by itself in mid-lesson must stay in reach
