/*
 * Asks for a newborn's name, typed in or drawn at random by the server, and sends it. Each answer
 * is read from GlobelValue when it comes. After a success the window goes and passes the name to
 * the school's list, which stores it, rebuilds its rows and chooses the child again.
 */
#include "family/school/school_looks.h"
#include "family/school/school_window.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "protocol/requests/family.h"
#include "ui/widgets/text_input.h"

namespace family {
namespace {

constexpr int kLongestName = 8, kRandomNameBytes = 29, kBoxZ = 160;

// Gives a newborn its name. Left without one, the child is asked for again when it is next chosen.
class NameGetDialog : public ModalLayer {
 public:
  NameGetDialog(int childPosition, SchoolDialog* school, const std::string& initialText)
      : ModalLayer({.back = "UI/a/a224.png", .closeInset = 0}), position_(childPosition), school_(school) {
    sheets_.load("Image/createCharacter.plist");
    setBackKeyEnabled(true);
    picture(background, "UI/a/a318.png", {200, 150}, kCentre, 10);
    field_ = background->add(make<TextFieldTTFDefaultTest>(), {}, 10);
    field_->place({200, 150}, kCentre, {66, 120, 281, 46});
    field_->setTextCount(kLongestName);
    field_->setText(initialText);
    Menu* buttons = addMenuTo<MyMenu>(background, 102);
    button(buttons,
           {.looks = "c47", .text = "seatrade.sure", .at = {background->width() / 2 - 100, 50}, .colour = kWhite},
           {this, &NameGetDialog::makeSure});
    button(buttons, {.looks = "c211", .at = {400, 150}}, {this, &NameGetDialog::menuRandomCallBack});
  }

 private:
  void menuRandomCallBack() {
    askThen(this, Protocol::Packet_C2S_RandName(), [this] {
      // The limit counts bytes, not letters. A name of 29 bytes goes in whole; for a longer one
      // cutStrSize says how much of it to keep.
      const std::string& name = GlobelValue::randName.name;
      field_->setText(name.size() > kRandomNameBytes ? name.substr(0, TextTools::cutStrSize(name, kRandomNameBytes))
                                                     : name);
    });
  }

  void makeSure() {
    // An empty field ends here with a message and nothing is sent. The cast drops the value of
    // question, as this method returns none.
    if (field_->text().empty())
      return void(question(this, {.text = "newlogin.zadexittext", .form = Question::Line, .z = kBoxZ}));
    askThen(this, Protocol::Packet_C2S_GeneralSchoolChildCreate::of(position_, field_->text()), [this] { waitInfo(); },
            {.layer = true});
  }

  void waitInfo() {
    const auto& answer = GlobelValue::generalSchoolChildCreate;
    // Only a result of 0 is a success. After any other the window stays, with the text still in
    // its field for another try.
    if (answer.result != 0) return toast("user.alert26");
    toast("wifeandson.qunamesuc", kToastGreen);
    removeFromParent();
    if (school_) school_->list()->resetChildName(answer.childName, position_);
  }

  const int position_;
  // Null when the opener was not a school, and also once the school has closed, so it is tested
  // before use.
  Weak<SchoolDialog> school_;
  Sheets sheets_;
  TextFieldTTFDefaultTest* field_;
};

// The cast accepts any opener: one that is no SchoolDialog becomes null, and the window then works
// without a list to tell.
const Door kDoor = door(
    "NameGetDialog",
    [](const Open& open) -> Node* {
      return make<NameGetDialog>(childIndexOf(open), dynamic_cast<SchoolDialog*>(open.opener),
                                 jsonText(open.p, "name"));
    },
    R"({"name": "阿斗"})");

}  // namespace
}  // namespace family
