#pragma once

#include "ui/kit/kit.h"

class TextFieldTTFDefaultTest;

namespace mail {

class CCMailInfoPanel;

// The form for writing a mail. While it is open it stands in the reading panel's place.
class CCMailReplyPanel : public Layer {
 public:
  explicit CCMailReplyPanel(CCMailInfoPanel* info);

  void open();  // with empty fields
  void close();
  void reply(const std::string& recipient, const std::string& title);
  void menuCallback(Object* button);

 private:
  void send();

  CCMailInfoPanel* info_;
  std::vector<TextFieldTTFDefaultTest*> fields_;  // none while it is closed
};

}  // namespace mail
