/*
 * Puts up a card with the picture, name and skill of a general's skin when the skin-gained event
 * fires. The observer turns the event's payload into JSON and opens the window by name; the door
 * then builds the layer and hands it the skin id. The layer holds the record and the picture path
 * as members while the picture is fetched, and draws them in waitSkinRes.
 */
#include "config/lookups/store_lookups.h"
#include "platform/types.h"
#include "state/events.h"
#include "state/general_data.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"

namespace generals {

// Announces a general's skin that the player has gained for the first time. Any touch closes it.
class FirstGetLayer : public PBDialogBase {
 public:
  static FirstGetLayer* create() {
    auto* layer = make<FirstGetLayer>();
    layer->addDownloadFiles();
    return layer;
  }

  void initUI() override { addBlackBg(); }
  void showGeneralSkin(int skinId);
  void waitSkinRes(bool ok, int code);

  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return true;
  }

 private:
  XmlRecord skin_;
  std::string picturePath_;
};

void FirstGetLayer::showGeneralSkin(int skinId) {
  skin_ = GeneralData::getGeneralSkinInfo(skinId);
  picturePath_ = "Image/" + skin_.text("icon");
  // An icon "7.jpg" becomes "Image/7_1.png".
  TextTools::replaceStr(picturePath_, ".jpg", "_1.png");
  withFiles(this, {{picturePath_}}, &FirstGetLayer::waitSkinRes);
}

void FirstGetLayer::waitSkinRes(bool ok, int) {
  // The card is built around the fetched picture, so nothing is drawn when the fetch fails.
  if (!loaded(this, ok, Fail::Remove)) return;
  Sprite* banner = picture(this, "d1148.png", {400, 400});
  picture(banner, "d1147.png", banner->contentSize().centre());
  Sprite* card = picture(this, "d1149.png", kScreenCentre);
  const float middle = card->width() / 2;
  picture(card, picturePath_, {middle + 2, 146});
  Sprite* plate = picture(card, "d1427.png", {middle, 80});
  label(plate, skin_.text("name"), plate->contentSize().centre(), 16, {255, 252, 0});
  label(card, StoreLookups::getSkillInfo(skin_.integer("skillID")).text("name"), {middle, 35}, 16, {255, 255, 176});
}

namespace {

const Door kDoor = door(
    "FirstGetLayer",
    [](const Open& o) -> Node* {
      const int skinId = jsonInt(o.p, "skinId");
      // An unknown id opens no window, so the layer is not built around an empty record.
      if (!GeneralData::getGeneralSkinInfo(skinId)) return nullptr;
      FirstGetLayer* layer = FirstGetLayer::create();
      layer->showGeneralSkin(skinId);
      return layer;
    },
    R"({"skinId": 2})");

// The initialiser runs for its side effect of registering the observer; the value itself is not
// read.
[[maybe_unused]] const bool kOpensForEachNewSkin = [] {
  notifications::observe(events::kSkinGained, Callback<Object*>::unowned([](Object* skin) {
                           const Json::Value p = jsonOf({{"skinId", events::payload<u32>(skin)}});
                           openWindow(kDoor.name, {.z = PBDialogBase::kZ, .p = p});
                         }));
  return true;
}();

}  // namespace
}  // namespace generals
