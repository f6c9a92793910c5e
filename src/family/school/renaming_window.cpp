/*
 * Renames a child for gold. The window first asks the server for a suggestion; the player's text
 * is then checked and confirmed, and gold and the old name are compared before anything is sent.
 * The answer belongs to the running scene and not to the window, so the new name reaches the
 * records even if the window has closed meanwhile.
 */
#include "family/school/school_looks.h"
#include "family/school/school_window.h"
#include "protocol/requests/family.h"
#include "ui/widgets/text_input.h"

namespace family {
namespace {

constexpr int kLongestName = 8, kPrice = 200, kBoxZ = 160;

// Gives a child another name, for gold.
class CChangeChildNameDialog : public ModalLayer {
 public:
  CChangeChildNameDialog(SchoolDialog* school, int childPosition)
      : ModalLayer({.back = "UI/a/a537.png", .close = nullptr}), school_(school), position_(childPosition) {
    using Self = CChangeChildNameDialog;
    static constexpr Piece kButtons[] = {
        button("f179", "", {350, 120}, calls<&Self::menuRandomCallBack>),
        button("c48", "wifeandson.onekeysendgift.text4", {130, 50}, calls<&Self::menuOKCallBack>).font(18, kSchoolInk),
        button("c47", "wifeandson.onekeysendgift.text5", {260, 50}, calls<&ModalLayer::menuCloseCallback>)
            .font(18, kSchoolInk),
    };
    label(background, "createAccount.notice.changeName", {background->width() / 2, 200}, 16, kCream);
    picture(background, "UI/a/a536.png", background->contentSize().centre() - Vec{25, 0});
    // The static table holds only methods, no object; the owner given here is the one they are
    // called on.
    addPieces(background, kButtons, {.owner = this});
    field_ = add(make<TextFieldTTFDefaultTest>(25.f), {}, 5);
    field_->place({353, 238}, kCentre, {205, 217, 281, 46});
    field_->setTextCount(kLongestName);
    // Comes after the field is made, because the answer writes the suggested name into it.
    menuRandomCallBack();
  }

 private:
  void menuRandomCallBack() {
    askThen(this, Protocol::Packet_C2S_GeneralSchoolChildName::of(position_),
            [this] { field_->setText(GlobelValue::generalSchoolChildName.childName); }, {.layer = true});
  }

  void menuOKCallBack() {
    const std::string name = field_->text();
    const bool dashes = name.find("--") != name.npos;
    if (dashes || name.find_first_of("<>&'\" ,") != name.npos) {
      // A text with a double dash stays for correction, while one with only the other forbidden
      // characters is cleared: "A--B" stays, "A&B" goes and "A--&B" stays. A single dash is
      // accepted.
      if (!dashes) field_->setText("");
      notice("player.role.named.error", kBoxZ);
    } else if (name.empty()) {
      question(this, {.text = "newlogin.zadexittext", .form = Question::Line, .z = kBoxZ});
    } else {
      // The name is copied into the answer's handler, so what is sent is what was confirmed,
      // whatever the field holds by then.
      question(this, {.text = "wifeandson.child.noChange", .yes = [this, name](bool) { rename(name); }});
    }
  }

  void rename(const std::string& name) {
    // With 200 gold the request goes out, with 199 it does not. Nothing is deducted here.
    if (player::gold() < kPrice) return toast("politics.notgoal");
    if (name == childOrBlank(position_).name) return toast("createAccount.notice.name");
    // The scene waits: whoever has given up before a late answer would pay for the same name again.
    const auto renamed = [self = Weak<Node>(this), school = school_, name] {
      const auto& answer = GlobelValue::generalSchoolChildRename;
      if (answer.result != 0) return toast("createAccount.notice.name", kToastRed, {400, 220});
      // Stored before the rows are rebuilt, since they read the name from the child's record.
      nameChild(answer.childIndex, name);
      if (school) school->list()->CreateChildren();
      if (!self) return;  // he may have turned to another page
      self->removeFromParent();
      // Choosing the child again replaces the panel, which was built before the name changed.
      if (school) school->list()->chooseChild(answer.childIndex);
    };
    askThen(runningScene(), Protocol::Packet_C2S_GeneralSchoolChildRename::of(position_, name), renamed,
            {.layer = true});
  }

  Weak<SchoolDialog> school_;
  const int position_;
  TextFieldTTFDefaultTest* field_;
};

const Door kDoor = door("CChangeChildNameDialog", [](const Open& open) -> Node* {
  return make<CChangeChildNameDialog>(dynamic_cast<SchoolDialog*>(open.opener), childIndexOf(open));
});

}  // namespace
}  // namespace family
