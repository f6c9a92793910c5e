#include "items/bag/chests/choice_strip.h"
#include "items/bag/item_uses.h"
#include "protocol/requests/equipment.h"
#include "state/general_data.h"
#include "state/player.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

namespace items {
namespace {

// A box of skins for generals, of which the player may take one of his own camp.
class GeneralSkinBox : public PBDialogBase {
 public:
  explicit GeneralSkinBox(u32 uid) : uid_(uid), kind_(kindOfItem(uid)) { addDownloadFiles(); }

  void addDownloadFiles() final { withFiles(this, {{"UI/a/a1268.png"}}, &PBDialogBase::resCheck); }

  void initUI() final {
    addBlackBg();
    addBackGround("UI/a/a1268.png", true, true);
    const auto [w, h] = m_bgSize;
    label(m_pBackground, kind_.text("name"), {w / 2, h - 27}, 16, kChestTitleColour);

    const int ownCamp = player::country() % 3 + 1;
    button(m_pMenu, {.looks = kSureLooks, .text = "button.sure", .at = {w / 2, 45}, .size = 16},
           {this, &GeneralSkinBox::itemMenuCallback})
        ->enableWhile({this, [this] { return hasChosen(strip_); }});
    std::vector<Choice> choices;
    int lastOwn = ListView::kNone;
    for (int skinId : kind_.children("Reward").integers("value")) {
      const XmlRecord skin = GeneralData::getGeneralSkinInfo(skinId);
      const bool own = skin && GeneralData::getGeneralSkinCamp(skinId) == ownCamp;
      if (own) lastOwn = choices.size();
      choices.push_back({itemPicture(skin), skin.text("name"), own ? Choice::Open : Choice::Barred});
    }
    strip_ = choiceStrip(m_pBackground, {.pos = {140, 100}, .view = {330, 140}, .first = {55, 70}}, choices);
    strip_->pick(lastOwn);
  }

 private:
  void itemMenuCallback() {
    Protocol::Packet_C2S_UseGeneralSkinChest::of(uid_, strip_->chosen()).send();
    removeFromParent();
  }

  u32 uid_;
  XmlRecord kind_;
  ListView* strip_ = nullptr;
};

const Door kDoor = itemDoor<GeneralSkinBox, Use::GeneralSkinBox>("GeneralSkinBox");

}  // namespace
}  // namespace items
