#include "medals/senior/senior_medals.h"
#include "protocol/requests/player.h"
#include "state/medal_data.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace medals {

namespace {

constexpr int kTopLevel = 200, kGoldPerTry = 30, kTroopsEffect = 7;
constexpr Vec kMedalAt{125, 278};
constexpr Size kRingSize{145, 145};
constexpr Colour kHeaderBlue{51, 204, 255};

void createFeatSprite(Node* page, const char* caption, i64 value, Vec at) {
  Sprite* strip = picture(page, "UI/a/a542_01.png", at);
  textBlock(strip, caption, {43, 12}, 18, kCream, {91, 25});
  textBlock(strip, std::to_string(value), {155, 12}, 18, {153, 255, 255}, {121, 20});
}

void addColumnLine(Node* page, const Text& text, float y, Colour colour) {
  textBlock(page, text, {333, y}, 15, colour, {150, 20});
}

// `lines` begin with the medal's name.
void addEffects(Node* page, const char* heading, float headingY, float y, const std::vector<std::string>& lines) {
  picture(page, "UI/a/a1003.png", {333, headingY});
  textBlock(page, heading, {333, headingY}, 18, kWhite, {118, 20});
  for (size_t i = 1; i < lines.size(); ++i, y -= 18) addColumnLine(page, lines[i], y, kCream);
}

}  // namespace

void CSecondMedalDialog::createStrengthenPanel(int id, int level) {
  Menu* buttons = newPage("UI/a/a542_1.png");
  button(buttons, {"UI/a/a541.png", {}, kMedalAt, id}, {this, &CSecondMedalDialog::showMedalInfo2})
      ->stretchTo(kRingSize);
  if (const XmlRecord record = StoreLookups::getSeniorMedalById(id)) {
    textBlock(page_, gameText("secondMedal.label.medalInfo", record.text("name"), level), {125, 180}, 18, kHeaderBlue,
              {200, 20});
    button(addMenuTo(page_, 2), {iconOf(id), {}, kMedalAt, id}, {this, &CSecondMedalDialog::showMedalInfo});
    for (int ring = 1; ring <= std::min(level, kTopLevel) / kLevelsPerStep; ++ring)
      picture(page_, strf("UI/a/a541_%02d.png", ring), kMedalAt, kCentre, 1)->stretchTo(kRingSize);
  }
  if (const XmlRecord step = StoreLookups::getJunYinEXPById(level)) {
    createFeatSprite(page_, "secondMedal.label.needFeat", step.integer("exp"), {130, 150});
    textBlock(page_, gameText("secondMedal.label.discountTips", kGoldPerTry, step.text("retrn")), {148, 80}, 18,
              kHintYellow, {250, 20});
  }
  createFeatSprite(page_, "secondMedal.label.curFeat", player::feats(), {130, 120});

  MenuItem* box = button(buttons, {"c206", {}, {30, 80}}, {this, &CSecondMedalDialog::startspending});
  box->setVisible(level < kTopLevel);
  picture(box, "d603.png", {27, 28}, kCentre, 1)->showWhile({this, [this] { return payGold_; }});
  createMedalInfoSprite(id, level);
}

void CSecondMedalDialog::createMedalInfoSprite(int id, int level) {
  const std::vector<std::string> now = MedalData::getMedalInfoByIdAndLv(id, level, MedalData::kPlain);
  if (now.empty()) return;
  addColumnLine(page_, now.front(), 340, kHeaderBlue);
  addColumnLine(page_, "secondMedal.label.effect2", 320, kReachedGreen);
  float y = 300;
  for (const MedalEffct& bonus : MedalData::getMedalActInfoByIdAndLv(id, level)) {
    const EffectInfo words = MedalData::worded(bonus);
    addColumnLine(page_, words.label + words.value, y, kReachedGreen);
    y -= 20;
  }
  addEffects(page_, "secondMedal.label.curInfo", 260, 239, now);
  if (level < kTopLevel)
    addEffects(page_, "secondMedal.label.nextInfo", 165, 142,
               MedalData::getMedalInfoByIdAndLv(id, level + 1, MedalData::kPlain));
}

void CSecondMedalDialog::startspending(Object*) {
  if (!checkMedalIsOwner(selected_)) return toast("secondMedal.label.tips3");
  if (!idle()) return;
  if (!payGold_ && player::gold() < kGoldPerTry) return toast("rider.label.goldNotEnough");
  payGold_ = !payGold_;
}

void CSecondMedalDialog::strengthenMenuCallback(Object*) {
  if (longPress_->getIsLong()) return schedule(&CSecondMedalDialog::autoStrength);
  unschedule(&CSecondMedalDialog::autoStrength);
  if (!longPress_->getIsReleaseLong()) strengthjy();
}

// The button looks pressed for as long as the finger is on it, however the touch ends.
void CSecondMedalDialog::autoStrength(float) {
  intensify_->isSelected() ? strengthjy() : unschedule(&CSecondMedalDialog::autoStrength);
}

void CSecondMedalDialog::strengthjy() {
  if (!idle()) return;
  const auto refuse = [this](const char* reason) {
    unschedule(&CSecondMedalDialog::autoStrength);  // it would say so in every frame
    toast(reason);
  };
  const int level = getMedalLevel(selected_);
  if (level == kNotOwned) return refuse("secondMedal.label.tips3");
  if (level >= kTopLevel) return refuse("secondMedal.label.tips6");
  const XmlRecord step = StoreLookups::getJunYinEXPById(level), record = StoreLookups::getSeniorMedalById(selected_);
  if (!step) return;
  if (player::feats() < step.integer("exp")) return refuse("secondMedal.label.tips4");
  if (payGold_ && player::gold() < kGoldPerTry) return refuse("rider.label.goldNotEnough");

  const bool addsTroops = record.integer("attrType") == kTroopsEffect || record.integer("attrType2") == kTroopsEffect;
  if (!addsTroops || !isWorn(selected_)) return strengthen(selected_, payGold_);
  unschedule(&CSecondMedalDialog::autoStrength);
  question(this, {.text = "secondMedal.label.tips5", .z = kQuestionOverAllZ, .yes = [this](bool) {
                    uninstallMedal(selected_, true);
                  }});
}

void CSecondMedalDialog::uninstallMedal(int id, bool thenIntensify) {
  const auto takeOff = Packet_C2S_HandleMedal::of(id, kFree);
  if (!thenIntensify) return void(takeOff.send());
  // When the answer comes he may have chosen another one.
  askThen(this, takeOff, [this, id, payGold = payGold_] { strengthen(id, payGold); }, {.busy = &waiting_});
}

void CSecondMedalDialog::strengthen(int id, bool payGold) {
  ask(this, Packet_C2S_MedalIntensify::of(id, payGold), &CSecondMedalDialog::waitStrengthen, {.busy = &waiting_});
}

void CSecondMedalDialog::waitStrengthen(float) {
  if (!take<Packet_S2C_MedalIntensify>(this)) return;
  createPanel();
}

}  // namespace medals
