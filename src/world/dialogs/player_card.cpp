#include "protocol/area.h"
#include "protocol/requests/world.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"
#include "world/areas.h"
#include "world/dialogs/dialog_parts.h"

namespace world {
namespace {

// A short card of another player: who he is and where his city stands.
class CFeudatoryInfoDialog : public ModalLayer {
 public:
  explicit CFeudatoryInfoDialog(const std::string& name);
  void loadInfo(float);

 private:
  enum Row { kName, kLevel, kPost, kGuild, kPlace };

  Sprite* portrait_;
  PropertyRows rows_;
};

const Door kDoor = door(
    "CFeudatoryInfoDialog",
    [](const Open& open) -> Node* { return make<CFeudatoryInfoDialog>(jsonText(open.p, "name")); },
    R"({"name": "江东小霸王"})");

CFeudatoryInfoDialog::CFeudatoryInfoDialog(const std::string& name) {
  Sprite* panel = add(resources().spriteWithFile("UI/a/a830.png"), {100, 407}, 1, 1);
  panel->setAnchor(kTopLeft);
  addFrame({.close = "c272", .closeAt = panel->contentSize().centre() + Vec{340, 275}, .menuZ = 10});
  portrait_ = addPortraitFrame(this, {170, 330});
  rows_ = addPropertyRows(this, {.strip = "UI/a/a830_1.png", .first = {230, 395}, .step = 43, .fontSize = 20},
                          {"area.name", "area.lvl", "area.official", "area.armyGroup", "area.locate"});

  Answers::clear(Protocol::Packet_S2C_FollowerInfo::kId);
  watchAnswers<Protocol::Packet_S2C_FollowerInfo>(this, &CFeudatoryInfoDialog::loadInfo, 0.1f);
  Protocol::Packet_C2S_FollowerInfo::of(name).send();
}

void CFeudatoryInfoDialog::loadInfo(float) {
  if (!take<Protocol::Packet_S2C_FollowerInfo>(this)) return;
  const auto& lord = GlobelValue::followerInfo;
  showPortrait(portrait_, lord.headKind, lord.headId);
  rows_[kName].setPropertyValue(lord.name);
  rows_[kLevel].setPropertyValue(std::to_string(lord.level));
  rows_[kPost].setPropertyValue(
      CCDataTools::getPrestigeInfo(lord.prestige).textOr("name", gameText("dialog.official.temp1")));
  rows_[kGuild].setPropertyValue(lord.guildName);
  rows_[kPlace].setPropertyValue(placeText(lord.worldArea, lord.page, "area.feudatory.locate"));
}

}  // namespace
}  // namespace world
