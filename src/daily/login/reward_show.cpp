#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "daily/parts.h"
#include "state/player.h"
#include "ui/kit/with_files.h"

namespace daily {
namespace {

using Records = std::vector<XmlRecord>;

constexpr int kSkillCard = 53, kFirstRowCells = 8;

i64 countOf(XmlRecord reward) {
  const int type = reward.integer("costType");
  const i64 count = reward.integer64(type == kSkillCard ? "num" : "value");
  const bool scaled =
      reward.text("multiplyLv").empty() ? type == 1 || type == 3 || type == 4 : reward.integer("multiplyLv") != 0;
  return scaled ? cappedProduct(count, player::cityLevel()) : count;
}

// One centred row, or a full one above the rest.
Vec placeOf(int index, int count) {
  if (count <= kFirstRowCells) return {400 + 35 * (2 * index + 1 - count), 240};
  if (index < kFirstRowCells) return placeOf(index, kFirstRowCells) + Vec{0, 50};
  return {400 + 35 * (2 * index + 1 - kFirstRowCells - count), 190};
}

// What the player has just been given, until his next touch.
class CCRewardLayer : public ModalLayer {
 public:
  explicit CCRewardLayer(Records rewards) : m_rewardRecords(std::move(rewards)) {
    withFiles(this, {{"UI/a/a531.png", "UI/a/a934.png", "UI/a/a935.png"}}, &CCRewardLayer::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok)) init();
  }

  void onTouchEnded(const Touch&) override { removeFromParent(); }

 private:
  void init() {
    static constexpr Piece kLayout[] = {
        picture("d1104.png", {400, 367}),     picture("UI/a/a934.png", kScreenCentre),
        picture("UI/a/a935.png", {200, 120}), picture("UI/a/a935.png", {600, 120}).flipped(true, true),
        picture("d1105.png", {400, 120}),
    };
    addFrame({.dim = 180, .close = nullptr});
    addPieces(this, kLayout);
    for (int i = 0; XmlRecord reward : m_rewardRecords) {
      const int type = reward.integer("costType");
      const XmlRecord kind = type == kSkillCard ? SkillLookups::getSkillCardInfoById(reward.integer("value"))
                                                : TypeLookups::getRewardInfo(type);
      add(createRewardSprite(kind.text("name"), countOf(reward), kind.text("icon1")),
          placeOf(i++, m_rewardRecords.size()));
    }
  }

  static Sprite* createRewardSprite(const std::string& name, i64 count, const std::string& icon) {
    Sprite* cell = spriteOf("UI/a/a531.png");
    const auto [width, height] = cell->contentSize();
    fittedIcon(cell, icon, 60, {width / 2, height / 2});
    label(cell, name, {width / 2, -10}, 14);
    label(cell, "*" + std::to_string(count), {0.45f * width + 36, 0.13f * height}, 16, kWhite, kRight);
    return cell;
  }

  Records m_rewardRecords;
};

const Door kDoor = door(
    "CCRewardLayer",
    [](const Open& open) -> Node* {
      return open.carried<Records>() ? make<CCRewardLayer>(*open.carried<Records>()) : nullptr;
    },
    [](Open& open) { open.with = make<Boxed<Records>>(StoreLookups::getOnceReward(1).children("Reward").list()); });

}  // namespace
}  // namespace daily
