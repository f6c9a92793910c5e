#include "mail/compose_panel.h"

#include "mail/reading_panel.h"
#include "platform/utf8.h"
#include "protocol/requests/mail.h"
#include "ui/widgets/text_input.h"

namespace mail {
namespace {

enum ButtonTag { kSend = 1, kCancel = 2 };
enum FieldIndex { kRecipient, kTitle, kText };

struct Field {
  int characters;
  const char* whenEmpty;
  Vec textAt, anchor;
  Rect touchArea;
  float wrapAt = 0;
};
constexpr Field kFields[] = {
    {10, "dialog.mail.error1", {93, 368}, kBottomLeft, {93, 370, 202, 18}},
    {15, "dialog.mail.error2", {93, 343}, kBottomLeft, {93, 345, 202, 18}},
    {200, "dialog.mail.error3", {21, 320}, kTopLeft, {21, 71, 273, 248}, 273},
};

void addInputBox(Node* header, float y, const char* caption, Colour colour) {
  Sprite* box = picture(header, "UI/a/a232.png", {header->width() / 2, y});
  label(box, caption, {37, box->height() / 2}, 16, colour);
}

}  // namespace

CCMailReplyPanel::CCMailReplyPanel(CCMailInfoPanel* info) : info_(info) {
  const LetterPaper paper(this);
  addInputBox(paper.header, 42, "dialog.mail.recPlayer", kYellow);
  addInputBox(paper.header, 18, "dialog.mail.title1", kWhite);
  picture(paper.frame, "UI/a/a233.png", {paper.frame->width() / 2, 183});

  Menu* menu = addMenuTo(this);
  const TapCallback tap{this, &CCMailReplyPanel::menuCallback};
  button(menu, {"c47", "dialog.mail.text3", {paper.middle() - 65, 40}, kSend, 18, kCream}, tap);
  button(menu, {"c47", "dialog.mail.text4", {paper.middle() + 65, 40}, kCancel, 18, kCream}, tap);
  setVisible(false);
}

void CCMailReplyPanel::open() {
  close();
  for (const Field& spec : kFields) {
    auto* field = spec.wrapAt > 0 ? make<TextFieldTTFDefaultTest>(Size{spec.wrapAt, 0}, Align::Left, 16)
                                  : make<TextFieldTTFDefaultTest>(16);
    field->setTextCount(spec.characters);
    field->place(spec.textAt, spec.anchor, spec.touchArea);
    fields_.push_back(add(field, {}, 1));
  }
  info_->setVisible(false);
  setVisible(true);
}

void CCMailReplyPanel::close() {
  setVisible(false);
  for (Node* field : std::exchange(fields_, {})) field->removeFromParent();
}

void CCMailReplyPanel::reply(const std::string& recipient, const std::string& title) {
  if (fields_.empty()) return;
  if (!recipient.empty()) fields_[kRecipient]->setText(recipient);
  if (!title.empty()) fields_[kTitle]->setText(gameText("dialog.mail.text8") + title);
}

void CCMailReplyPanel::menuCallback(Object* button) {
  if (static_cast<Node*>(button)->tag() == kSend) return send();
  close();
  info_->setVisible(true);
}

void CCMailReplyPanel::send() {
  std::array<std::string, std::size(kFields)> texts;
  for (size_t i = 0; i < texts.size(); ++i) {
    texts[i] = utf8::substr(fields_.at(i)->text(), 0, kFields[i].characters);
    if (texts[i].empty() || texts[i] == " ") return void(notice(kFields[i].whenEmpty));
  }
  if (!Protocol::Packet_C2S_SendMail::of(texts[kRecipient], texts[kTitle], texts[kText]).send()) return;
  for (TextFieldTTFDefaultTest* field : fields_) field->setText("");
  notice("dialog.mail.text7");
}

}  // namespace mail
