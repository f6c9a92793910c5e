#pragma once

#include "ui/kit/pieces.h"
#include "ui/widgets/text_input.h"

namespace login {

// The text fields of the login forms.

using InputField = TextFieldTTFDefaultTest;

// A field that sees a touch before the windows of priority 0 do.
class MyTxField : public InputField {
 public:
  MyTxField(float fontSize, std::string placeholder) : InputField(fontSize, std::move(placeholder)) {}
  void registerTouches() override;
};

enum class Typing { Plain, Password, Digits };

// Where a field stands, in its parent's points, and what it takes.
struct FieldSpec {
  Vec textAt;
  Rect touch;
  int limit = TextField::kNoLimit;
  Typing typing = Typing::Plain;
  Vec anchor = kLeft;
};

// Sets a field up, adds it and hands it back.
InputField* addField(Node* parent, InputField* field, const FieldSpec& spec, int z = 0);

// A row of the small forms: a strip with its caption, and the field on it.
struct StripRow {
  const char* caption;
  float y;
  int limit;
  Typing typing = Typing::Plain;
  float fontSize = 18;
  float touchWidth = 0;  // 0: up to the strip's right end
};
// The strip is the field's parent.
InputField* addStripRow(Node* frame, const StripRow& row);

// A row of the full-screen forms: the box on the background, the field on the dialog.
struct WideRow {
  Vec boxAt, textAt, touchAt;
  int limit;
  Typing typing = Typing::Plain;
  std::string box = "UI/a/a417.png";
};
InputField* addWideRow(Node* dialog, Node* background, const WideRow& row);

// Lets a dialog rise from below the screen.
void slideIn(Node* dialog);
// The button of the account dialogs, whose caption is a picture.
SpriteItem* accountButton(Menu* menu, const char* caption, Vec at, int tag, TapCallback tap);
int senderTag(Object* sender);  // kNoTag without a node

// A box with one button whose text is set as a block.
void noticeBlock(const Text& text, int z);

// ---- Reading a form. Blanks and line breaks are dropped wherever they stand.

std::string readTrimmed(InputField* field);      // the field then shows what was read
std::string readAccountName(InputField* field);  // likewise, and in lower case
std::string readPassword(const InputField* field);
std::string inLowerCase(std::string text);  // ASCII letters only
void clearFields(std::initializer_list<InputField*> fields);

}  // namespace login
