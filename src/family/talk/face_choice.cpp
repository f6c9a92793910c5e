#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "family/talk/gift_screen.h"
#include "protocol/children.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace family {

namespace {

constexpr int kSonsFaces = 6, kDaughtersFaces = 7;

auto& allChildren() { return GlobelValue::generalSchoolChildren.children; }

// The faces that a child may take. It lies in the school, and leads back to that child there.
class ChildFaceShelf : public PictureShelf {
 public:
  explicit ChildFaceShelf(int position) : position_(position) {
    const auto& child = allChildren()[position];
    const int group = child.sex ? kSonsFaces : kDaughtersFaces;
    const std::vector<std::string> icons = GeneralLookups::getChooseIconByType(group);
    showName(child.name);
    button(menu, {"c47", "wifeandson.choosePre", middle + Vec{160, -10}}, {this, &ChildFaceShelf::chooseFaceCallback});
    addPictures(
        icons.size(), [icons](int i) { return make<SpriteItem>(tablePicture(icons[i])); },
        [this, icons, group](int i) {
          face_ = GeneralLookups::getHeadPathIcon(group, i);
          showInFrame(tablePicture(icons[i]));
        });
  }

  // The school is opened anew, so that its list shows the new face too.
  void closeCallback1() override {
    Node* school = ancestor<ModalLayer>();
    if (!school) return removeFromParent();
    school->removeFromParent();
    openWindow("SchoolDialog"_door, {.z = school->z(), .p = jsonOf({{"child", position_}})});
  }

  void chooseFaceCallback() {
    if (face_ == 0) return toast("wifeandson.nonoitce7");
    if (isTaken()) return toast("wifeandson.chooseHead.error1");
    ask(this, Protocol::Packet_C2S_GeneralSchoolChildHead::of(position_, face_), &ChildFaceShelf::chooseFaceSchedule,
        {.layer = true});
  }

  void chooseFaceSchedule(float) {
    if (!take<Protocol::Packet_S2C_GeneralSchoolChildHead>(this)) return;
    if (const auto& answer = GlobelValue::generalSchoolChildHead; answer.childIndex < allChildren().size()) {
      position_ = answer.childIndex;
      toast("wifeandson.changeheadsuc", kToastGreen);
    }
    closeCallback1();
  }

 private:
  bool isTaken() const {
    const int grownUp = StoreLookups::getGeneralInfo(face_).integer("nextId");
    for (int i = 0; i < std::ssize(allChildren()); ++i) {
      const int worn = allChildren()[i].generalId;
      if ((worn == face_ && i != position_) || (grownUp > 0 && worn == grownUp)) return true;
    }
    return false;
  }

  int position_, face_ = 0;
};

const Door kDoor = door(
    "SendGiftLayer",
    [](const Open& open) -> Node* {
      const int position = jsonInt(open.p, "child");
      if (size_t(position) >= allChildren().size()) return nullptr;
      auto* shelf = make<ChildFaceShelf>(position);
      if (!open.opener) fitToScreen(shelf);
      return shelf;
    },
    R"({"child": 0})");

}  // namespace

}  // namespace family
