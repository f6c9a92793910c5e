#include "guild/hall/editors.h"

#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace guild {

namespace {

constexpr int kNameCharacters = 9, kTextCharacters = 35;

constexpr Piece kFounding[] = {
    label("dialog.cg.text6", {400, 376}, 14, {245, 245, 169}),
    label("dialog.cg.text7", {204, 330}, 16, kCream, kLeft),
    label("dialog.cg.text35", {204, 288}, 16, kCream, kLeft),
    label("dialog.cg.text36", {204, 162}, 16, kCream, kLeft),
    picture("d930.png", {310, 162}).scaled(0.6f),
    button("c69", "dialog.cg.text4", {320, 120}, calls<&CreateCropsDialog::menuOnOkCallback>),
    button("c69", "dialog.cg.text5", {480, 120}, calls<&CreateCropsDialog::menuCloseCallback>),
};
constexpr Piece kEditing[] = {
    button("c47", "dialog.cg.text4", {320, 150}, calls<&ModifyMsgDialog::menuOnOkCallback>),
    button("c47", "dialog.cg.text5", {480, 150}, calls<&ModifyMsgDialog::menuCloseCallback>),
};

TextFieldTTFDefaultTest* addInput(Node* parent, const char* box, Rect area, float textWidth, int characters) {
  picture(parent, box, area.centre());
  auto* input = parent->add(make<TextFieldTTFDefaultTest>(Size{textWidth, area.height}, Align::Left, 20), {}, 1);
  input->setTextCount(characters);
  input->place(area.centre(), kCentre, area);
  return input;
}

const Door kDoors[] = {
    door<CreateCropsDialog>("CreateCropsDialog"),
    door(
        "ModifyMsgDialog",
        [](const Open& o) -> Node* {
          return make<ModifyMsgDialog>(dynamic_cast<CreateOk*>(o.opener), jsonText(o.p, "caption"),
                                       jsonText(o.p, "text"));
        },
        R"({"caption": "dialog.cg.text25", "text": "同心协力，共图大业"})"),
};

}  // namespace

CreateCropsDialog::CreateCropsDialog(CreateOk* receiver)
    : ModalLayer({.back = "UI/a/a848.png", .close = nullptr}), receiver_(receiver) {
  addPieces(this, kFounding, {.menu = menu});
  label(this, std::to_string(kFoundingSilver), {345, 162}, 16, kCream, kLeft);
  name_ = addInput(this, "UI/a/a849.png", {275, 308, 321, 44}, 311, kNameCharacters);
  declaration_ = addInput(this, "UI/a/a850.png", {204, 180, 392, 95}, 392, kTextCharacters);
}

void CreateCropsDialog::menuOnOkCallback(Object*) {
  if (!receiver_ || receiver_->createOk(name_->text(), declaration_->text())) removeFromParent();
}

ModifyMsgDialog::ModifyMsgDialog(CreateOk* receiver, const std::string& captionKey, std::string text)
    : ModalLayer({.back = "UI/a/a145.png", .title = gameText(captionKey), .titleSize = 14, .close = nullptr}),
      receiver_(receiver) {
  addPieces(this, kEditing, {.menu = menu});
  input_ = addInput(this, "UI/a/a324.png", {180, 200, 440, 120}, 430, kTextCharacters);
  input_->setText(std::move(text));
}

void ModifyMsgDialog::menuOnOkCallback(Object*) {
  if (receiver_) receiver_->createOk(input_->text());
  removeFromParent();
}

}  // namespace guild
