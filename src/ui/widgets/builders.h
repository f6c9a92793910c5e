#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

// The small pieces that all screens build alike. Part of `CCDataTools`.
struct UiBuilders {
  static constexpr int kRedPointTag = 1018;

  static Label* createLab(std::string text, Colour colour, Vec at, int fontSize);
  static Label* addLabel(Node* parent, std::string text, int fontSize);  // in the parent's middle
  static Label* addLabel(Node* parent, std::string text, Vec at, int fontSize, Colour colour);
  // In a box 700 wide that is centred on `at`, so a left-aligned text starts 350 further left. At z 5.
  static Label* addLabel(Node* parent, std::string text, Vec at, Colour colour, Align align, float fontSize);
  static Sprite* addSpriteFrame(Node* parent, std::string_view frame, Vec at);  // empty if the frame is missing

  // Null when the normal or the selected picture is missing.
  static SpriteItem* createMenuItem(std::string_view normalFrame, std::string_view selectedFrame, TapCallback tap,
                                    const char* disabledFrame = nullptr);
  static SpriteItem* createMenuItem1(std::string_view normalFile, std::string_view selectedFile, TapCallback tap,
                                     const char* disabledFile = nullptr);
  static SpriteItem* createMenuItemSize(std::string_view normalFrame, std::string_view selectedFrame, TapCallback tap,
                                        Size size, const char* disabledFrame = nullptr);
  // Scaled to cover `size`, which also becomes its content size. Null when the frame is missing.
  static Sprite* createSpriteSize(std::string_view frame, Size size);
  static void setSize(Node* sprite, int width, int height);  // by scale
  static bool getTouchInNode(const Node* node, const Touch& touch);

  static void addRedPoint(Node* node, bool show, Vec at);
  static void CheckRedpointTip(Node* node, int redPointId, Vec at);  // shown while the server flags that id
  static void CheckVipLvlTip(Node* node, Vec at);                    // shown while a lower VIP gift is not bought

  static Label* textAddStroke(const std::string& text, std::string_view font, float fontSize, Colour textColour,
                              Colour strokeColour, float strokeWidth);
  // The texts one after the other, each in its colour, as wrapped 14-point lines above the node's position.
  static Node* createLabels(const std::vector<std::string>& texts, const std::vector<Colour>& colours, int unused,
                            int maxWidth);

  static void showVipLvlRequire(int level);
  static bool CheckGoldIsEnough(i64 cost);  // says so itself when it is not
};

// The picture, or an empty sprite if it is missing: for layouts that must go on without it.
Sprite* frameOrEmpty(std::string_view frame);
Sprite* fileOrEmpty(std::string_view file);
inline Sprite* frameOrFile(std::string_view name, bool isFrame) {
  return isFrame ? frameOrEmpty(name) : fileOrEmpty(name);
}
