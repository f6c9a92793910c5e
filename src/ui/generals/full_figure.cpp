#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

// A general's whole figure over his name plate, until the next tap. Opened by name with {"name"}, that of his pictures.
class CCShowSuperGeneral : public ModalLayer {
 public:
  explicit CCShowSuperGeneral(std::string name) : figureName(std::move(name)) {
    withFiles(this, {{kBack}}, &CCShowSuperGeneral::loadRes);
  }

  void loadRes(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    addFrame({.back = kBack, .close = nullptr});
    background->add(soldierFile("YT"), background->contentSize().centre());
    Sprite* plate = picture(background, "d1167.png", {background->width() / 2, -20});
    plate->add(soldierFile("MZ"), plate->contentSize().centre());
  }

  void onTouchEnded(const Touch&) override { removeFromParent(); }

 private:
  static constexpr const char* kBack = "UI/a/a1032.png";

  Sprite* soldierFile(const char* kind) const {
    return resources().spriteWithFile(strf("Image/Soldier/%s%s.png", kind, figureName.c_str()));
  }

  std::string figureName;
};

static const Door kDoor = door(
    "CCShowSuperGeneral", [](const Open& o) -> Node* { return make<CCShowSuperGeneral>(jsonText(o.p, "name")); },
    R"({"name": "001"})");
