#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

// Captioned buttons of three frames (normal, selected, disabled). The caller sets the callback.
struct CDialogButtonWidget {
  using Frame = std::string_view;
  static constexpr int kCaptionTag = 10;

  // These three have a pale yellow caption and are placed by their top left corner.
  static SpriteItem* getButtonItem(Frame normal, Frame selected, Frame disabled, std::string text, float dx, float dy,
                                   int fontSize);
  static SpriteItem* getButtonItem1(Frame normal, Frame selected, Frame disabled, std::string text);
  static SpriteItem* getSButtonItem(Frame normal, Frame selected, Frame disabled, std::string text, int fontSize);

  // These three are placed by their centre.
  static SpriteItem* getSCButtonItem(Frame normal, Frame selected, Frame disabled, std::string text, int fontSize,
                                     int r, int g, int b);
  // With a faint disabled look.
  static SpriteItem* getSCButtonItemExt(Frame normal, Frame selected, Frame disabled, std::string text, int fontSize,
                                        int r, int g, int b);
  // Without a text it has neither caption nor disabled look.
  static SpriteItem* getSCButtonItemColor(Frame normal, Frame selected, Frame disabled, std::string text, int fontSize,
                                          Colour colour);

  static void addGeneralTag(Node* portrait, int quality);  // the mark of qualities 1 to 5
  // Of the frames that `format` names from the prefix and 1 to `count`, such as "%s%04d.png". Null for no count.
  static Ref<Animation> createAnimal(int count, const std::string& prefix, const char* format);
};

struct ViewCreate {
  using Frame = std::string_view;

  static SpriteItem* createItem(Frame normal, Frame selected, Frame disabled, TapCallback tap, Vec at, std::string text,
                                int fontSize, Colour colour);
  static SpriteItem* createItem(Frame normal, Frame selected, TapCallback tap, Vec at, std::string text, int fontSize,
                                Colour colour);
  // In a box 700 wide that is centred on `at`.
  static Label* addLabel(Node* parent, std::string text, Vec at, Colour colour, int fontSize, Align align);
};
