#include "generals/tavern/tavern_page.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/rules.h"

namespace generals {
namespace {

constexpr Colour kRewardInk{51, 255, 255};
constexpr u32 kSayings = 5;

std::string rewardLine(XmlRecord reward) {
  const int type = reward.integer("costType"), value = reward.integer("value");
  if (type == kItemReward)
    return gameText("dialog.recruit.talking.eq") + " " + CCDataTools::getItemInfo(value).text("name");
  const i64 amount = shownCount({.type = type, .count = value}, Show::Levy, player::cityLevel());
  return CCDataTools::getRewardInfo(type).text("name") + "+" + std::to_string(amount);
}

// What a visitor says, and what the talk has brought.
class TalkDialogExt : public ModalLayer {
 public:
  TalkDialogExt(int id, int kind, CCTarvernDialog* owner)
      : ModalLayer({.back = "UI/a/a303.png", .close = nullptr}), owner_(owner) {
    button(menu, {"c48", "dialog.recruit.talk.comfirm", {580, 200}, kind}, {this, &TalkDialogExt::menuCallback});
    Sprite* frame = picture(this, "UI/a/a168.png", {198, 270});
    frame->setScale(1.2f);
    label(this, "<" + gameText("dialog.recruit.talking") + ">", {315, 310}, 14, {255, 226, 151});

    const XmlRecord visitor = visitorRecord(kind, id);
    if (!visitor) return;
    const bool isGeneral = kind == kVisitingGeneral;
    const std::string words = isGeneral ? gameText(strf("dialog.recruit.generaltakl%d", int(u32(id) % kSayings) + 1))
                                        : visitor.child("Content").content();
    textBlock(this, words, {280, 270}, 14, kCream, {380, 60, Align::Left}, kLeft);
    frame->add(iconOf("Image/" + visitor.text("icon")), frame->contentSize().centre())->setScale(0.8f);
    label(this, visitor.text("name"), {198, 193}, 15, isGeneral ? Colour{255, 175, 96} : kWhite);
    addReward(visitor, kind);
  }

  void menuCallback() {
    removeFromParent();
    if (!PointKind::of(grant_.effect)) return;
    openWindow("TavernAddAttr", {.z = CCTarvernDialog::kDialogZ,
                                 .p = jsonOf({{"effectType", grant_.effect}, {"effectValue", grant_.value}}),
                                 .opener = owner_});
  }

 private:
  void addReward(XmlRecord npc, int kind) {
    if (kind == kRewardNpc && npc.child("Reward"))
      label(this, rewardLine(npc.child("Reward")), {315, 210}, 16, kRewardInk);
    if (kind == kAttributeNpc) {
      grant_ = Grant::of(npc);
      if (grant_.effect != 0) label(this, grant_.text(), {315, 210}, 16, kRewardInk);
    }
    const CCTavernActivityInfo* activity = kind == kActivityNpc && owner_ ? owner_->activityNpc(npc.ident()) : nullptr;
    if (!activity) return;
    std::string line;
    for (const auto& [type, first, second] : activity->rewards) {
      if (type == CCTavernActivityRewardInfo::kGrant) {
        grant_ = {first, second};
        line += grant_.text() + "  ";
      } else if (const auto texts = CCDataTools::getRewardIconPathAndNameAndCount1(type, first, second);
                 !texts[1].empty()) {
        line += texts[1] + "*" + texts[2] + "  ";
      }
    }
    textBlock(this, line, {400, 210}, 16, kRewardInk, {250, 40, Align::Left});
  }

  Grant grant_;
  Weak<CCTarvernDialog> owner_;
};

const Door kDoor = door(
    "TalkDialogExt",
    [](const Open& o) -> Node* { return make<TalkDialogExt>(jsonInt(o.p, "id"), jsonInt(o.p, "kind"), tavernOf(o)); },
    R"({"id": 31, "kind": 3})");

}  // namespace
}  // namespace generals
