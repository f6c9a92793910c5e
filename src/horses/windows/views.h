#pragma once

#include "config/xml_data.h"
#include "ui/dialog/dialog_view.h"

namespace horses {

// A text that scrolls. It begins as the stable's rules.
class InstructionView : public CCDialogViewUiExt {
 public:
  struct Look {
    float x, width, size;
    Colour colour;
  };

  explicit InstructionView(Look look);
  void OnInit(float& extent, bool&) override;
  void updateInfo(std::string text);  // and back to the top

 private:
  Look look_;
  std::string text_;
};

// One button a blood line. A hidden line leaves its place empty.
class BloodLineView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override;

 protected:
  static constexpr int kFirstLineTag = 520;

  explicit BloodLineView(Vec firstAt) : firstAt_(firstAt) {}
  // `stage` is that of the player's horse, or else the line's first.
  virtual Button lookOf(XmlRecord line, int stage) const = 0;
  virtual void finish(MenuItem* item, int stage) const = 0;
  static void addMark(Node* item, const char* name);  // at its right end

  Menu* m_lineMenu = nullptr;

 private:
  Vec firstAt_;
};

}  // namespace horses
