#include "config/lookups/store_lookups.h"
#include "medals/senior/senior_medals.h"
#include "protocol/requests/player.h"
#include "state/medal_data.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace medals {

namespace {

constexpr int kFeatsNeeded = 1000, kIngredients = 2, kOfferZ = 111, kAnimationZ = 100000;

MenuItem* addIcon(Menu* menu, int id, Vec at, TapCallback tapped) {
  MenuItem* icon = button(menu, {iconOf(id), {}, at, id}, std::move(tapped));
  icon->stretchTo({92, 92});
  if (!checkMedalIsOwner(id)) icon->setOpacity(kFaint);
  return icon;
}

}  // namespace

void CSecondMedalDialog::createSynthesisPanel(int id) {
  Menu* buttons = newPage("UI/a/a543.png");
  ingredients_.clear();
  const XmlRecord record = StoreLookups::getSeniorMedalById(id);
  if (!record) return;
  addIcon(buttons, id, {214, 294}, {this, &CSecondMedalDialog::showMedalInfo});
  bool possible = !checkMedalIsOwner(id);
  for (const auto& [name, x] : {std::pair{"mm1", 147}, {"mm2", 281}}) {
    const int ingredient = record.integer(name);
    possible &= checkMedalIsOwner(ingredient);
    if (!StoreLookups::getMedalInfoById(ingredient)) continue;
    MenuItem* icon = addIcon(buttons, ingredient, {x, 150}, {this, &CSecondMedalDialog::showMedalInfo1});
    icon->setEnabled(!checkMedalIsOwner(id));
    ingredients_.emplace_back(icon);
  }
  button(buttons,
         {{"c47_1.png", "c47_2.png", "c47_3.png"}, "secondMedal.label.synthesis", {205, 40}, kNoTag, 21, kCream},
         {this, &CSecondMedalDialog::synthesisMenuCallback})
      ->setEnabled(possible);
}

void CSecondMedalDialog::synthesisMenuCallback(Object*) {
  if (!idle()) return;
  if (player::feats() < kFeatsNeeded) return toast("secondMedal.label.tips4");
  const XmlRecord record = StoreLookups::getSeniorMedalById(selected_);
  question(this, {.text = gameText("secondMedal.label.tips1", kFeatsNeeded, kIngredients),
                  .z = kQuestionOverAllZ,
                  .yes = [this, record](bool) { synthesis(record.integer("mm1"), record.integer("mm2")); }});
}

void CSecondMedalDialog::synthesis(int first, int second) {
  for (int id : {first, second}) {
    if (isWorn(id)) uninstallMedal(id, false);
  }
  ask(this, Packet_C2S_MedalCombine::of(first, second), &CSecondMedalDialog::waitSynthesis);
}

void CSecondMedalDialog::waitSynthesis(float) {
  if (!take<Packet_S2C_MedalCombine>(this)) return;
  for (const Weak<Node>& icon : ingredients_) {
    if (icon) icon->removeFromParent();
  }
  sheets_.load("Image/medalAnimal.plist");
  animation_ = playOnce(page_, {"QT046_%02d.png", 15, 1.5f}, {204, 235}, kAnimationZ,
                        {this, &CSecondMedalDialog::synthesisAnimal1});
}

void CSecondMedalDialog::synthesisAnimal1(Node* finished) {
  finished->removeFromParent();
  animation_ = playOnce(page_, {"QT047_%02d.png", 8, 0.8f}, {204, 288}, kAnimationZ,
                        {this, &CSecondMedalDialog::synthesisAnimal});
}

void CSecondMedalDialog::synthesisAnimal(Node*) {
  animation_ = nullptr;
  createPanel(true);  // it stands among his own now
}

void CSecondMedalDialog::showMedalInfo1(Object* sender) {
  const int id = tagOf(sender);
  if (!checkMedalIsOwner(id)) return offerIngredient(id);
  for (const MedalEffct& effect : MedalData::getMedalEffectInfoByIdAndLv(id, 0)) {
    const EffectInfo words = MedalData::worded({effect.type(), effect.value});
    showTip(words.label + words.value, sender);
  }
}

void CSecondMedalDialog::offerIngredient(int id) {
  if (!idle()) return;
  const XmlRecord record = StoreLookups::getMedalInfoById(id);
  const std::string condition = record.child("Condition").text("desc");
  const int needed = record.integer("level");
  const bool forSale = player::cityLevel() >= needed;
  const i64 price = priceOf(id);
  question(this, {.text = forSale ? gameText("dialog.medal.text17", condition, price)
                                  : gameText("dialog.medal.text18", condition, needed),
                  .form = Question::CentredBlock,
                  .z = kOfferZ,
                  .yes = [=, this](bool) {
                    if (forSale) buyMedal(this, id, price, true, [this] { resetMedalInfo(selected_); });
                  }});
}

}  // namespace medals
