#include "protocol/npc_teams.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace campaign {
namespace {

constexpr float kIconSide = 90;
constexpr Size kSheet{710, 440};  // what the places are counted in

struct Gift {
  std::string picture, text;
};

std::vector<Gift> gifts() {
  std::vector<Gift> found;
  const int level = player::cityLevel();
  for (XmlRecord reward : CCDataTools::getLoginGiftInfoByLvl(level).children("Reward")) {
    const int amount = int(reward.number("value") * (reward.integer("multiplyLv") != 0 ? level : 1));
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount(reward.integer("costType"), amount);
    if (!texts[1].empty()) found.push_back({texts[0], texts[1] + "*" + std::to_string(amount)});
  }
  return found;
}

i64 claimsLeft() {
  const auto& counts = GlobelValue::m_mutiNpcAttackInfo;
  return std::max<i64>(i64(counts.giftsEarned) - counts.giftsClaimed, 0);
}

// Hands out the gift that each group fight earns.
class CCCorpsBattlesGiftDialog : public ModalLayer {
 public:
  enum Tag { kClaim = 1, kClose = 2 };

  CCCorpsBattlesGiftDialog() : ModalLayer({.back = "UI/a/a413.png", .close = nullptr}) {
    static constexpr Piece kButtons[] = {
        button({"c281_1.png", "c281_2.png", "c281_2.png"}, "cropsBattlesGift.text5", {345, 50}).tagged(kClaim).font(20),
        button("c52", "", {680, 420}).tagged(kClose),
    };
    Node* sheet = add(make<Node>(), kScreenCentre - kSheet.centre());
    const float middle = kSheet.width / 2;
    const Vec top{middle, (kSheet.height + background->height()) / 2 - 22};
    picture(sheet, "UI/a/a410.png", top);
    picture(sheet, "UI/a/a626.png", top);
    label(sheet, "cropsBattlesGift.text1", top, 20, kPaleYellow);
    addGifts(picture(sheet, "UI/a/a725.png", {middle, 275}));
    picture(sheet, "UI/a/a726.png", {middle, 130});
    textBlock(sheet, "cropsBattlesGift.text2", {355, 130}, 20, {255, 150, 0}, {600, 21});
    left_ = textBlock(sheet, {}, {355, 100}, 16, {255, 188, 66}, {400, 20});
    addPieces(sheet, kButtons, {.owner = this, .byTag = {this, &CCCorpsBattlesGiftDialog::menuCallBack}});
    updateLeftTimesInfo();
  }

  void updateLeftTimesInfo() {
    left_->setText(gameText("cropsBattlesGift.text4", GlobelValue::m_mutiNpcAttackInfo.giftsEarned, claimsLeft()));
  }

  void menuCallBack(Object* sender) {
    if (static_cast<Node*>(sender)->tag() == kClose) return removeFromParent();
    if (claimsLeft() < 1) return toast("cropsBattlesGift.text7");
    ask(this, Protocol::Packet_C2S_AttackMutiNpcReward(), &CCCorpsBattlesGiftDialog::waitRewardInfo, {.layer = true});
  }

  void waitRewardInfo(float) {
    if (!take<Protocol::Packet_S2C_MutiNpcAttackInfo>(this)) return;
    updateLeftTimesInfo();
    toast("cropsBattlesGift.text6", kToastGreen);
    for (const Gift& gift : gifts()) toast(gameText("dialog.patrol.text6") + gift.text, kToastGreen);
  }

 private:
  static void addGifts(Node* panel) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a727.png", {6, 200}),
        picture("UI/a/a727.png", {672, 200}),
        label("cropsBattlesGift.text3", {115, 232}, 18, kPaleYellow).boxed(200, 20, Align::Left),
    };
    addPieces(panel, kLayout);
    float x = 165;
    for (const Gift& gift : gifts()) {
      Sprite* frame = picture(panel, "UI/a/a728.png", {x, 120});
      Sprite* icon = frame->add(resources().spriteWithFile(gift.picture), frame->contentSize().centre());
      if (icon->width() == 0) icon->setContentSize({kIconSide, kIconSide});
      icon->setScale(kIconSide / icon->width());
      textBlock(frame, gift.text, {45, -20}, 18, {0, 255, 0}, {300, 20});
      x += 120;
    }
  }

  Label* left_;
};

const Door kDoor = door<CCCorpsBattlesGiftDialog>("CCCorpsBattlesGiftDialog");

}  // namespace
}  // namespace campaign
