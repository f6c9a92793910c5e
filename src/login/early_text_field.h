#pragma once

#include "ui/widgets/text_input.h"

// A text field for windows that take touches before the others: it sees a touch first, and lets it go on.
class MyTxField : public TextFieldTTFDefaultTest {
 public:
  MyTxField(float fontSize, std::string placeholder) : TextFieldTTFDefaultTest(fontSize, std::move(placeholder)) {}

  void registerTouches() override { claimTouches(-128, false); }
};
