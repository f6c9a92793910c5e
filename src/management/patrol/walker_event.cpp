#include "protocol/patrol.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/rules.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

constexpr Colour kAmber{255, 204, 102};

// A reconnect empties the list.
PatrolNpcInfo* walkerAt(int index) {
  auto& walkers = GlobelValue::patrolNpcInfos;
  return index >= 0 && index < std::ssize(walkers) ? &walkers[index] : nullptr;
}

// What a reward comes to in a city of this level.
int amountOf(int type, i64 value) {
  const i64 amount = shownCount({.type = type, .count = value}, Show::City, player::cityLevel());
  return int(std::min<i64>(amount, INT32_MAX));
}

// The story of somebody who walks the streets: two options, and afterwards what came of the chosen one.
class CCMoveNpcDialog : public ModalLayer {
 public:
  static Node* create(int index, CityMap* map) {
    const PatrolNpcInfo* walker = walkerAt(index);
    auto* dialog = make<CCMoveNpcDialog>(walker ? *walker : PatrolNpcInfo(), index, map);
    const auto gone = [index] { return !walkerAt(index) || walkerAt(index)->chooseValue > 2; };
    pollUntil(dialog, gone, [dialog] { dialog->removeFromParent(); });
    return dialog;
  }

  CCMoveNpcDialog(const PatrolNpcInfo& walker, int index, CityMap* map)
      : ModalLayer({.back = "UI/a/a303.png", .at = {400, 270}, .closeAt = {690, 360}}), index_(index), map_(map) {
    const XmlRecord person = CCDataTools::getMoveNpcInfo(walker.npcId);
    label(this, "dialog.patrol.text9", {350, 340}, 18, kCream);
    picture(this, "UI/a/a113.png", {198, 300});
    if (const std::string head = person.text("headIcon"); head.size() > 3) {
      add(resources().spriteWithFile("Image/" + head.substr(0, head.size() - 3) + "jpg", "d756.png"), {198, 300})
          ->setScale(0.8f);
    }
    label(this, person.text("name"), {198, 223}, 18, kAmber);

    const XmlRecords parts = person.children("Event").byIdent(walker.eventIdent).children();
    const XmlRecord story = walker.chooseValue == 0 ? parts[0] : parts[walker.chooseValue].children()[0];
    textBlock(this, story.content(), {470, 300}, 18, kCream, {325, 60, Align::Left});
    for (int choice : {1, 2}) {
      if (walker.chooseValue == 0 && parts[choice]) addOption(choice, parts[choice]);
    }
  }

 private:
  void addOption(int choice, XmlRecord option) {
    const float x = 170 + 200 * choice;
    button(menu, {"c68", option.text("label"), {x, 235}}, {this, [this, choice] { menuSelectCallback(choice); }});
    const XmlRecord gain = option.children()[1];
    const int type = gain.integer("costType");
    const auto told = CCDataTools::getRewardIconPathAndNameAndCount(type, amountOf(type, gain.integer("value")));
    label(this, "dialog.appoint.text15", {x - 25, 205}, 14, kCream);
    label(this, told[1] + "*" + told[2], {x - 5, 205}, 14, kAmber, kLeft);
  }

  void menuSelectCallback(int choice) {
    const PatrolNpcInfo* walker = walkerAt(index_);
    if (!walker) return removeFromParent();
    askThen(this, Packet_C2S_PartolNpcReward::of(walker->npcId, choice), [this, choice] { rewarded(choice); },
            {.busy = &busy_, .giveUp = AskOpt::kNever});
  }

  void rewarded(int choice) {
    // The reward may overtake the answer that confirms the choice.
    if (PatrolNpcInfo* walker = walkerAt(index_); walker && walker->chooseValue == 0) walker->chooseValue = choice;
    if (map_) map_->removeNpc(index_);
    runningScene()->addChild(create(index_, nullptr), 50);
    for (const PatrolGain& gain : GlobelValue::patrolReward.rewards) {
      const int type = gain.rewardType;
      CCNoticeLayer::sharedNoticeLayer()->showReward(type, amountOf(type, gain.rewardValue), 450, 240, false, 0);
    }
    removeFromParent();
  }

  int index_;
  Weak<CityMap> map_;
  bool busy_ = false;  // for good, since the choice is final
};

const Door kDoor = door(
    "CCMoveNpcDialog",
    [](const Open& o) { return CCMoveNpcDialog::create(jsonInt(o.p, "index"), dynamic_cast<CityMap*>(o.opener)); },
    R"({"index": 0})");

}  // namespace
}  // namespace management
