#include "ui/flows/charge_days.h"

#include "config/lookups/type_lookups.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kIconTag = 666, kPlateTag = 777, kWordsTag = 888, kFirstDayText = 7;

struct BoxLook {
  const char* icon;
  Colour ink;
};
constexpr BoxLook kBoxLooks[] = {{"c337_2.png", kWhite}, {"c337_1.png", {0, 255, 0}}, {"c337_3.png", {181, 179, 182}}};

RewardRow rowOf(std::string_view written) {
  const auto found = rewards(written);
  if (found.size() != 1 || std::count(written.begin(), written.end(), 'x') != 2) return {};
  const bool scales = found[0].id == 1 && TypeLookups::getRewardCanXLvl(found[0].type);
  return rewardRow(found[0], scales ? Show::Scaled : Show::Plain, Shorten::Never);
}

void appendRows(std::vector<RewardRow>& rows, std::string_view list) {
  for (const std::string& written : TextTools::mySplit(list, ',')) rows.push_back(rowOf(written));
}

}  // namespace

ChargeDays::ChargeDays(std::string_view content, const i32& value) : value_(value) {
  const Json::Value terms = parseJson(content);
  money = jsonInt(terms, "money");
  appendRows(superReward, jsonText(terms, "s_reward"));
  for (size_t i = 0; i < choices.size(); ++i) choices[i] = rowOf(jsonText(terms, strf("s_reward_%zu", i + 1)));

  const Json::Value& byDay = jsonMember(terms, "rewards");
  if (!byDay.isObject()) return;
  for (const std::string& key : byDay.getMemberNames()) {
    boxes.push_back({config::toInt(key), {}});
    for (const Json::Value& list : jsonList(byDay, key)) appendRows(boxes.back().rewards, textIn(list));
  }
}

ChargeDays::State ChargeDays::getRewardState(int box) const {
  if (box >= getPayDays()) return kNotDue;
  return isGetActivityReward(box) ? kClaimed : kClaimable;
}

std::string ChargeDays::getNumImgByNum() const { return strf("d873_0%d.png", count()); }

MenuItem* ChargeDays::createSingleBox(int box, float captionSize, TapCallback tap) const {
  const State state = getRewardState(box);
  const BoxLook& look = kBoxLooks[state - kClaimed];
  MenuItem* item = button(nullptr, {"d1004.png"}, std::move(tap));
  picture(item, look.icon, item->contentSize().centre(), kCentre, 1)->setTag(kIconTag);
  Sprite* plate = item->add(spriteOf("d1003.png"), {item->width() / 2, -20}, 0, kPlateTag);
  const std::string key =
      state == kClaimed ? "continue.charge.text6" : strf("continue.charge.text%d", box + kFirstDayText);
  label(plate, gameText(key), plate->contentSize().centre(), captionSize, look.ink)->setTag(kWordsTag);
  return item;
}

bool ChargeDays::beginClaim(int box) {
  flagsBefore_ = claimedFlags();
  return getRewardState(box) == kClaimable;
}

void ChargeDays::finishClaim(bool lastBringsSuperReward) {
  const u32 before = std::exchange(flagsBefore_, claimedFlags());
  for (int box = 0; box < count(); ++box) {
    if (!isGetActivityReward(box) || before >> box & 1) continue;
    toastRewards(boxes[box].rewards);
    if (lastBringsSuperReward && box == count() - 1) toastRewards(superReward);
  }
}

void ChargeDays::toastRewards(const std::vector<RewardRow>& rewards) {
  for (const RewardRow& row : rewards)
    if (row) toast(gameText("continue.charge.text31", row.text()), kToastGreen);
}
