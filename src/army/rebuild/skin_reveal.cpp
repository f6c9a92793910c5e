#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

namespace army {
namespace {

constexpr Vec kEffectAt{400, 230};

// Reveals a soldier skin that has been rolled for the first time.
class SkinsAnimalLayer : public ModalLayer {
 public:
  explicit SkinsAnimalLayer(int soldierId) {
    const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierId);
    const std::string file = soldier.text("file");
    const std::string portrait = file.size() > 2 ? "Image/Soldier/PF" + file.substr(2) + ".png" : "";
    initUI(soldier, portrait);
    Files files{{"Image/skins/QT2010*", "Image/skins/QT2011*", "Image/skins/QT2012*", "Image/skins/QT2020*"}};
    if (!portrait.empty()) files.list.push_back(portrait);
    withFiles(this, files, &SkinsAnimalLayer::resourceCheck);
  }

  // Without its effect there is nothing to wait for.
  void resourceCheck(bool ok, int) { ok ? play() : AnimCallBack(); }

  void AnimCallBack() {
    logDebug("animCallBack");
    finished_ = true;
  }

  bool onTouchBegan(const Touch&) override {
    if (finished_) removeFromParent();
    return true;
  }

 private:
  void initUI(XmlRecord soldier, const std::string& portrait) {
    Sprite* frame = picture(this, "d1149.png", {400, 220});
    label(frame, soldier.text("name"), {frame->width() / 2, 36}, 20, {255, 255, 176});
    if (!portrait.empty()) frame->add(resources().spriteWithFile(portrait), frame->contentSize().centre());
    Sprite* banner = picture(this, "d1148.png", {400, 410});
    picture(banner, "d1147.png", banner->contentSize().centre() - Vec{0, 25});
  }

  void play() {
    for (int sheet : {2010, 2011, 2012, 2020}) sheets_.load(strf("Image/skins/QT%d.plist", sheet));
    playOnce(this, {"QT200_1_00%02d.png", 44, 44 * 0.2f}, kEffectAt, 2, {this, &SkinsAnimalLayer::AnimCallBack});
    playForever(this, {"QT200_2_00%02d.png", 11, 5}, kEffectAt);
  }

  bool finished_ = false;
  Sheets sheets_;
};

const Door kDoor = door(
    "SkinsAnimalLayer", [](const Open& o) -> Node* { return make<SkinsAnimalLayer>(jsonInt(o.p, "soldierId")); },
    R"({"soldierId": 91})");

}  // namespace
}  // namespace army
