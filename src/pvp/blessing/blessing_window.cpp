#include "config/blessing_rates.h"
#include "protocol/requests/activities.h"
#include "protocol/wishes.h"
#include "pvp/parts.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/figures.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr int kStars = 10, kTiers = 26, kGlowZ = 100;
constexpr Vec kToastAt{400, 200};
constexpr char kAwardColour[] = "0x48ff00";

Packet_S2C_Bless_Infos& blessed() { return GlobelValue::s_BlessInfos; }
Frames glowFrames(const char* name) { return {std::string(name) + "%04d.png", 12, 2}; }
int emblemOf(int tier) { return tier == 0 ? kTiers : tier; }

std::string weekAwardText() {
  const auto& award = GlobelValue::s_BlessWeekAward;
  return strf("%s*%u\n%s*%u\n%s*%u", gameText("bless.award.yingbi").c_str(), award.coins,
              gameText("bless.award.longyu").c_str(), award.jade,
              CCDataTools::getRewardIconPathAndNameAndCount(kItemReward, award.itemId)[1].c_str(), award.itemCount);
}

std::string levelAwardText(i64 from, i64 upTo) {
  std::map<int, int> totals;
  for (int level = 1; XmlRecord record : CCDataTools::getNobilityReward()) {
    if (level > from && level <= upTo && record.integer("level") == level) {
      for (XmlRecord reward : record.children("Reward")) totals[reward.integer("costType")] += reward.integer("value");
    }
    ++level;
  }
  std::string text;
  for (const auto& [type, total] : totals) {
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount(type, total);
    if (total != 0) text += texts[1] + "*" + texts[2] + "\n";
  }
  return text;
}

// The player's blessing: its tier and stars, what it is worth, and its two awards.
class CCBlessShow : public ModalLayer {
 public:
  CCBlessShow() {
    withFiles(this,
              {{"UI/a/a{1055..1060}.png", "UI/a/a592.png", "UI/a/a1062.png", "UI/a/a1063.png", "Image/QT236*",
                "Image/QT237*", "Image/QT238*", "Image/QT239*"}},
              &CCBlessShow::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    for (int sheet : {236, 237, 238, 239}) sheets_.load(strf("Image/QT%d.plist", sheet));
    initUI();
    askThen(this, Packet_C2S_Bless_Infos(), [this] { updateLeftLayer(blessed().level); });
  }

  void initUI() {
    Sprite* back = picture(this, "UI/a/a1060.png", kScreenCentre);
    picture(back, "UI/a/a1056.png", {200, 220});
    addFrame({.back = "UI/a/a592.png", .closeAt = {back->width() - 10, back->height() + 10}});
    label(background, "bless.title", {background->width() / 2, background->height() - 22}, 22, kPaleYellow);
    button(menu, {.looks = "c423_1.png", .at = {740, 380}}, {this, [] { openWindow("CCBlessCommand"); }});
    levels_ = picture(background, "UI/a/a1057.png", {200, 220});
    next_ = picture(background, "UI/a/a1058.png", {200, 370});
    previous_ = picture(background, "UI/a/a1059.png", {200, 70});
    figures_ = picture(background, "UI/a/a1055.png", {610, 210});

    Sprite* bar = picture(figures_, "d1205_1.png", {figures_->width() / 2, 235});
    fill_ = picture(bar, "d1205_2.png", {10, bar->height() / 2}, {0.04f, 0.5f});
    experience_ = figureLabel(bar, "100/100", middleOf(bar));
    experience_->setColour(kCream);
    Sprite* rate = picture(figures_, "UI/a/a1062.png", {figures_->width() / 2, 5}, kBottom);
    picture(rate, "d1207.png", {rate->width() / 3 - 10, rate->height() / 2});
    for (float y = 195; const char* key : {"nobility.lebel.craze", "nobility.lebel.craze0", "nobility.lebel.craze1"}) {
      textBlock(figures_, CCDataTools::getNobilityText(key), {140, y}, 14, kSand, {150});
      y -= 40;
    }
  }

  void updateLeftLayer(u32 level) {
    const int tier = std::min<u32>(level / kStars, kTiers - 1), star = level % kStars + 1;
    picture(levels_, strf("d1200_%d.png", emblemOf(tier)), {40, 125});
    picture(levels_, strf("d1202_%d.png", star), {280, 110});
    for (int i = 0; i < kStars; ++i) {
      const Sprite* pip = picture(levels_, i < star ? "d1199_1.png" : "d1199_2.png", {35 + 30 * i, 25});
      if (i == star - 1 && blessed().awardedLevel < level) addLevelAward(fromWorld(pip->toWorld(middleOf(pip))));
    }
    addWeekAward(tier);
    showNeighbours(tier);
    showFigures(tier, star);
  }

 private:
  Node* playAction(const char* name, Vec at) {
    Sprite* glow = playForever(this, glowFrames(name), at, kGlowZ);
    glow->setScale(0.8f);
    return glow;
  }

  // A button that glows until its award has been claimed.
  void addAward(const std::string& looks, Vec at, const char* glowName, const char* burstName,
                std::function<void(std::function<void()> granted)> claim) {
    const auto granted = [this, at, burstName, glow = Weak<Node>(playAction(glowName, at))] {
      if (glow) glow->removeFromParent();
      playOnce(this, glowFrames(burstName), at, kGlowZ)->setScale(0.8f);
    };
    button(menu, {.looks = looks, .at = at}, {this, [claim, granted](Object* sender) {
                                                static_cast<MenuItem*>(sender)->setEnabled(false);
                                                claim(granted);
                                              }});
  }

  void addLevelAward(Vec at) {
    addAward("d1199_1.png", at, "QT237_", "QT239_", [this](std::function<void()> granted) {
      askThen(this, Packet_C2S_Bless_Lvl_Award(), [granted] {
        granted();
        const auto& award = GlobelValue::s_BlessLvlAward;
        toast(levelAwardText(blessed().awardedLevel, award.upToLevel), kAwardColour, kToastAt);
        blessed().awardedLevel = award.awardedLevel;
      });
    });
  }

  void addWeekAward(int tier) {
    const std::string looks = strf("d1196_%02d.png", std::min(tier + 1, 9));
    const Vec at = middleOf(levels_) + Vec{30, 140};
    picture(figures_, looks, {figures_->width() / 2, figures_->height() * 0.8f + 10});
    if (blessed().weekAwardClaimed) return button(menu, {.looks = looks, .at = at}, {})->setEnabled(false);
    addAward(looks, at, "QT236_", "QT238_", [this](std::function<void()> granted) {
      askThen(this, Packet_C2S_Bless_Week_Award(), [granted] {
        granted();
        toast(weekAwardText(), kAwardColour, kToastAt);
        blessed().weekAwardClaimed = true;  // else the arena's reminder would go on glowing
      });
    });
  }

  void showNeighbours(int tier) {
    next_->setVisible(tier + 1 < kTiers);
    if (next_->visible()) {
      picture(next_, strf("d1200_%d.png", tier + 1), {23, 57})->setScale(0.7f);
      picture(next_, strf("d1197_%d.png", std::min(tier + 22, 29)), middleOf(next_) + Vec{5, 0});
    }
    previous_->setVisible(tier > 0);
    if (previous_->visible()) {
      picture(previous_, strf("d1198_%2d.png", std::min(tier + 10, 19)), middleOf(previous_) + Vec{5, 0});
      picture(previous_, strf("d1201_%d.png", emblemOf(tier - 1)), {23, 57});
    }
  }

  void showFigures(int tier, int star) {
    const auto& blessing = blessed();
    const int need = CCDataTools::getNobilityData(star, tier * kStars + star);
    experience_->setText(strf("%u/%d", blessing.experience, need));
    fill_->setScaleX(need > 0 ? std::min(float(blessing.experience) / need, 1.f) : 1);
    label(figures_, CCDataTools::getNobilityText(strf("nobility.level.level%d", tier + 1)),
          {figures_->width() / 2, figures_->height() - 27}, 20, kMint);

    const i64 total = std::accumulate(blessing.values.begin(), blessing.values.end(), i64{0});
    const u32 cap = blessing::weeklyCap(blessing.level);
    label(figures_, std::to_string(total), {200, 195}, 16, kMint, kLeft);
    label(figures_, strf("%d%%", blessing::getKradd(total, blessing.level)), {200, 155}, 16, kMint, kLeft);
    label(figures_, strf("%u/%u", std::min(blessing.weekExperience, cap), cap), {200, 115}, 16, kMint, kLeft);
    floatToPic(strf("%.1f", blessing::calcReduceRate(player::cityLevel(), blessing.level) * 100));
  }

  void floatToPic(std::string_view number) {
    float x = 190;
    for (char sign : number) {
      picture(figures_, strf("d1208_%02d.png", sign == '.' ? 11 : sign == '0' ? 10 : sign - '0'), {x, 27});
      x += 15;
    }
    picture(figures_, "d1208_12.png", {x + 2, 27});
  }

  Sheets sheets_;
  Sprite *levels_ = nullptr, *next_ = nullptr, *previous_ = nullptr, *figures_ = nullptr, *fill_ = nullptr;
  TextNode* experience_ = nullptr;
};

const Door kDoor = door<CCBlessShow>("CCBlessShow");

}  // namespace
}  // namespace pvp
