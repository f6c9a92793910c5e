#include "ui/dialog/file_checked_dialog.h"
#include "ui/items/weapon_panel.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace chat {
namespace {

constexpr char kBack[] = "UI/a/a966_1.png";

// An exclusive weapon that another player has shown.
class CShowExWeaponLayer : public PBDialogBaseEX<CShowExWeaponLayer> {
 public:
  void addDownloadFiles() override { withFiles(this, {{kBack}}, &CShowExWeaponLayer::resCheck); }

  void initUI() override {
    addBackGround(kBack, true, true);
    showWeapon();
  }

  void setData(int generalId, int level, int stage) {
    weapon_ = {generalId, level, stage};
    showWeapon();
  }

 private:
  struct Weapon {
    int general, level, stage;
  };

  // Either may come first: the data, or the background that is still being fetched.
  void showWeapon() {
    if (!weapon_ || !m_pBackground) return;
    m_pBackground->add(CExWeaponDetail::node(kWeaponOfChat), {})
        ->refresh(weapon_->general, weapon_->level, weapon_->stage);
  }

  std::optional<Weapon> weapon_;
};

const Door kDoor = door(
    "CShowExWeaponLayer",
    [](const Open& open) -> Node* {
      auto* card = CShowExWeaponLayer::addToScene();
      card->setData(jsonInt(open.p, "general"), jsonInt(open.p, "level"), jsonInt(open.p, "stage"));
      return card;
    },
    R"({"general": 601, "level": 1, "stage": 1})");

}  // namespace
}  // namespace chat
