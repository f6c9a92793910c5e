#include "minigames/hunting/hunting_field.h"

#include <random>

#include "protocol/hunting.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace minigames {

using G = GlobelValue;

namespace {

constexpr int kAimZ = 1000, kAnimalTouch = -3;
constexpr float kArrowSeconds = 0.18f;
constexpr Vec kGainAt{400, 380};
constexpr char kGainColour[] = "0x33cc00";

std::vector<Vec> choosePath(XmlRecord animal) {
  const auto ids = CCDataTools::mySplit(animal.text("pathIds"), ',');
  if (ids.empty()) return {};
  const XmlRecord path = CCDataTools::getHuntingPath(config::toInt(ids[std::mt19937(now())() % ids.size()]));
  std::vector<Vec> points;
  for (const std::string& pair : CCDataTools::mySplit(path.content(), '|')) {
    Vec point;
    if (std::sscanf(pair.c_str(), "%f,%f", &point.x, &point.y) == 2) points.push_back(point);
  }
  return points;
}

// For the totals on the screen only; the server reckons for itself.
void countReward(XmlRecord reward) {
  const int type = reward.integer("costType");
  int amount = reward.integer("value");
  if (type == cost_type::kSilver) G::huntingMoney += amount *= player::cityLevel();
  if (type == cost_type::kMerit)
    G::huntingZG += amount = CCDataTools::getBuildRewardValue(cost_type::kMerit, amount * player::cityLevel());
  if (type == cost_type::kOrders) G::huntingJL += amount;
  toast(gameText("dialog.official.text1") + std::to_string(amount) + CCDataTools::getRewardInfoName(type), kGainColour,
        kGainAt);
}

// One animal on its way across the field.
class CCAnimalSprite : public Sprite {
 public:
  CCAnimalSprite(XmlRecord kind, const std::vector<Vec>& path, CCHuntingAnimalLayer* field)
      : kind_(kind), field_(field), maxHp_(kind.integer("hp")), hp_(maxHp_) {
    setFrameNamed(kind.text("iconClass") + "_1.png");
    setScale(0.8f);
    addHpBar();
    runAlong(path);
    if (const Frames run = framesOf(2, "frame_run", 0.1f); run.count > 0) runAction(act::forever(run.action()));
    claimTouches(kAnimalTouch, true);
  }

  bool onTouchBegan(const Touch& touch) override {
    if (field_->shooting()) return true;
    if (!containsWorldPoint(touch.location)) return false;
    field_->runShotAction(inDesignPoints(touch.location));
    if (hp_ > 0) --hp_ > 0 ? runHurtAction() : runDieAction();
    return true;
  }

 private:
  Frames framesOf(int motion, const char* count, float each) const {
    const int frames = kind_.integer(count);
    return {strf("%s_%d_%%02d.png", kind_.chars("iconClass"), motion), frames, frames * each};
  }

  void addHpBar() {
    constexpr float kLifts[] = {-10, -30, -20, -40, 0, -35};
    const size_t kind = kind_.ident() - 1;
    hpBar_ = picture(this, "b06.png", kind < std::size(kLifts) ? Vec{width() / 2, height() + kLifts[kind]} : Vec{});
    hpBar_->setScaleXY(1.5f, 1.2f);
    hpBar_->setVisible(false);
    hpFill_ = picture(hpBar_, "b07.png", {2, hpBar_->height() / 2}, kLeft);
    fullFill_ = hpFill_->contentSize();
    hpLabel_ = figureLabel(hpBar_, {}, hpBar_->contentSize().centre());
  }

  void showHp() {
    hpFill_->showLeftPart({fullFill_.width * hp_ / maxHp_, fullFill_.height});
    hpLabel_->setText(strf("%d/%d", hp_, maxHp_));
  }

  void runAlong(const std::vector<Vec>& path) {
    float length = 0;
    for (size_t i = 1; i < path.size(); ++i) length += (path[i] - path[i - 1]).length();
    std::vector<Action> legs;
    for (size_t i = 1; i < path.size() && length > 0; ++i) {
      const Vec leg = path[i] - path[i - 1];
      legs.push_back(act::call({this, [this, leg] { setFlipX(leg.x > 0); }}));  // its pictures face left
      legs.push_back(act::moveTo(kind_.real("aliveTime") * leg.length() / length, path[i]));
    }
    legs.push_back(act::call({this, &CCAnimalSprite::runEndCallback}));
    runAction(act::sequence(legs));
  }

  void runHurtAction() {
    showHp();
    std::vector<Action> steps{act::delay(kArrowSeconds), act::call({this, [this] { hpBar_->setVisible(true); }})};
    if (const Frames hurt = framesOf(3, "frame_hurt", 0.04f); hurt.count > 0) {
      steps.insert(steps.end(), {hurt.action(), act::call({this, [this] { hpBar_->setVisible(false); }})});
    }
    runAction(act::sequence(steps));
  }

  void runDieAction() {
    runAction(act::sequence({act::delay(kArrowSeconds), act::call({this, &CCAnimalSprite::runStopCallback})}));
  }

  void runStopCallback() {
    hpBar_->setVisible(true);
    showHp();
    stopAllActions();
    Protocol::Packet_C2S_HuntingAnimalKill::of(kind_.ident()).send();
    for (XmlRecord reward : kind_.children("Reward")) countReward(reward);
    field_->updateBenefit();
    if (const Frames die = framesOf(4, "frame_die", 0.1f); die.count > 0)
      runAction(act::sequence({die.action(), act::remove()}));
  }

  void runEndCallback() {
    if (hp_ <= 0) return;  // the arrow is on its way
    removeFromParent();
    field_->reduceJS(maxHp_);
    Protocol::Packet_C2S_HuntingAnimalGetAway::of(kind_.ident()).send();
  }

  XmlRecord kind_;
  CCHuntingAnimalLayer* field_;
  int maxHp_, hp_;
  Sprite *hpBar_{}, *hpFill_{};
  Size fullFill_;
  TextNode* hpLabel_{};
};

}  // namespace

CCHuntingAnimalLayer::CCHuntingAnimalLayer(Callback<int> reduceJS, Callback<> updateBenefit)
    : reduceJS(std::move(reduceJS)),
      updateBenefit(std::move(updateBenefit)),
      aim_(picture(this, "DL_sj_1.png", kScreenCentre, kTop, kAimZ)) {
  aim_->setScale(0.9f);
  claimTouches(0, true);
  scheduleOnce("begin", 0.5f, [this] { beginHunting(); });
}

void CCHuntingAnimalLayer::beginHunting() {
  addAnimal();
  schedule(&CCHuntingAnimalLayer::addAnimal, 1.5f);
}

void CCHuntingAnimalLayer::addAnimal(float) {
  if (G::animalIds.empty()) return;
  const XmlRecord kind = CCDataTools::getHuntingAnimal(G::animalIds.front());
  G::animalIds.pop_front();
  const std::vector<Vec> path = choosePath(kind);
  if (!path.empty() && kind.real("aliveTime") > 0) add(make<CCAnimalSprite>(kind, path, this), path.front());
}

bool CCHuntingAnimalLayer::onTouchBegan(const Touch& touch) {
  runShotAction(inDesignPoints(touch.location));
  return true;
}

void CCHuntingAnimalLayer::runShotAction(Vec at) {
  if (std::exchange(shooting_, true)) return;
  reduceJS(1);
  aim_->setVisible(false);
  aim_->setPosition(at + Vec{0, 30});
  Sprite* shot = playOnce(this, {"DL_sj_2_%02d.png", 5, 0.15f}, aim_->position(), 0,
                          {this, &CCHuntingAnimalLayer::runShotCallback});
  shot->setAnchor(kTop);
  shot->setScale(0.9f);
}

void CCHuntingAnimalLayer::runShotCallback(Node* shot) {
  shot->removeFromParent();
  aim_->setVisible(true);
  shooting_ = false;
}

}  // namespace minigames
