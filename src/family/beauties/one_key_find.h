#pragma once

#include "ui/kit/modal_layer.h"

class TextFieldTTFDefaultTest;

namespace family {

// Whom the one-key run is to look for, and how many talks it may spend.
class OneKeyFindLayer : public ModalLayer {
 public:
  static constexpr int kHiddenMenuTag = 210;  // the window's child with this tag is hidden meanwhile

  explicit OneKeyFindLayer(Node* window);

  void onEnter() override;
  void onLeave() override;
  void sureCallback();
  void closeCallback() { removeFromParent(); }

 private:
  struct Choice {
    TickBox* box;
    std::vector<int> idents;  // the first stands for it in the settings
  };

  void showWindowsMenu(bool shown);
  TickBox* addBox(Vec at, const Text& caption, bool ticked, TapCallback changed);
  Node* addBand(const char* caption, float y);
  void addKinds(float y);
  void addBeauties(float y, const std::vector<int>& beauties);
  void addCount(float y);
  void girlChooseCallback();
  void itemCallback(TickBox* box, int womanId);
  void tickBeauties(bool ticked, bool alsoHisOwn);

  Weak<Node> window_;
  Node* content_;
  Menu* boxes_;
  TickBox *allKinds_, *allBeauties_;
  std::vector<Choice> kinds_, beauties_;
  TextFieldTTFDefaultTest* count_;
};

}  // namespace family
