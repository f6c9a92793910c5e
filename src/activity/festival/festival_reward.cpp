#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace activity {
namespace {

using namespace Protocol;

constexpr Vec kSlots[] = {{280, 290}, {525, 290}, {280, 200}, {525, 200}};
constexpr int kPurpleCrystal = 15, kOrangeCrystal = 16;
constexpr float kIconScale = 0.65f;

}  // namespace

// Up to four rewards for reaching the festival's target.
class CCFestivalReward : public ModalLayer {
 public:
  CCFestivalReward() : ModalLayer({.back = "UI/a/a340.png", .closeAt = {659, 389}}) {
    claimButton_ = button(menu, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.reward.text1", {400, 130}},
                          {this, &CCFestivalReward::menuRewardCallback});
    claimButton_->setEnabled(false);
    label(this, std::string(GlobelValue::festivalActivityState.activityName), {400, 370}, 21, kPaleYellow);
    ask(this, Packet_C2S_FestivalActivityLoad(), &CCFestivalReward::loadRewardInfo, {.every = 0.1f, .layer = true});
  }

  void loadRewardInfo(float) {
    if (!take<Packet_S2C_FestivalActivityLoad>(this)) return;
    const auto& info = GlobelValue::festivalActivityInfo;
    claimButton_->setEnabled(info.reached >= info.target);
    logDebug("rewardThings=%s", info.text.c_str());
    const auto entries = TextTools::mySplit(std::string(info.text), ',');
    for (size_t i = 0; i < std::min(entries.size(), std::size(kSlots)); ++i)
      showReward(picture(this, "UI/a/a341.png", kSlots[i]), entries[i]);
  }

 private:
  static void showReward(Node* slot, const std::string& entry) {
    const auto fields = TextTools::mySplit(entry, 'x');
    if (fields.size() < 2) return;
    const int type = config::toInt(fields[0]), value = config::toInt(fields[1]);
    const Vec iconAt{40, slot->height() / 2};
    if (type == kItemReward) {
      const XmlRecord item = StoreLookups::getItemInfo(value);
      if (!item) return;
      slot->add(iconOf(itemPicture(item)), iconAt)->setScale(kIconScale);
      label(slot, item.text("name"), {80, 60}, 16, qualityColour(item.integer("qualityType")), kLeft);
      return;
    }
    const XmlRecord kind = TypeLookups::getRewardInfo(type);
    if (!kind) return;
    const bool crystal = type == kPurpleCrystal || type == kOrangeCrystal;
    if (const std::string icon = kind.text("icon"); !icon.empty())
      picture(slot, crystal ? "Image/" + icon : icon, iconAt)->setScale(crystal ? 1 : kIconScale);
    const i64 amount = shownCount({.type = type, .count = value}, Show::City, player::cityLevel());
    label(slot, kind.text("name") + "*" + std::to_string(amount), {80, iconAt.y}, 16, colourOf(kind.text("color")),
          kLeft);
  }

  void menuRewardCallback() {
    Answers::clear(Packet_S2C_FestivalActivityDrawReward::kId);
    Packet_C2S_FestivalActivityDrawReward::of(GlobelValue::festivalActivityInfo.target).send();
    menuCloseCallback();
  }

  MenuItem* claimButton_;
};

static const Door kDoor = door<CCFestivalReward>("CCFestivalReward");

}  // namespace activity
