#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "engine/notifications.h"
#include "items/flags/cloth.h"
#include "items/flags/flag_house.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"
#include "ui/items/item_cells.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr const char* kComposedAnswer = "4387";
constexpr int kNextTag = 1, kPreviousTag = 2;
constexpr Colour kFigures{233, 234, 187}, kWords{233, 231, 207}, kStressed{255, 102, 0};

Node* flagCell(XmlRecord kind) {
  Sprite* cell = spriteOf("UI/a/a634.png");
  cell->add(iconOf(itemPicture(kind)), cell->contentSize().centre())->setScale(0.75f);
  label(cell, kind.text("name"), {cell->width() / 2, 10}, 12, kWords);
  return cell;
}

// Turns cloth into one of the flags that a recipe lists.
class SynthesisFlag : public ModalLayer {
 public:
  SynthesisFlag() {
    notifications::observe(kComposedAnswer, {this, &SynthesisFlag::composeBattleFlagAck});
    withFiles(this, {{"UI/a/a634.png", "UI/a/a682.png", "UI/a/a928.png"}}, &SynthesisFlag::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    initUI();
    refresh();
    watchAnswers<Packet_S2C_CrossBattle_AddPellet>(this, &SynthesisFlag::waitCloth);
  }

  void refresh() {
    if (!recipe()) return;
    showCost();
    nameLabel_->setText(recipe().text("name"));
    flags_->restart(recipe().children("Flag").count());
  }

  void waitCloth(float) {
    if (take<Packet_S2C_CrossBattle_AddPellet>(this) && recipe()) showCost();
  }

  void arrowCallback(Object* sender) {
    const int next = recipeIndex_ + (static_cast<Node*>(sender)->tag() == kNextTag ? 1 : -1);
    if (!EquipmentLookups::getBattleFlagComposeInfos()[next]) return;
    recipeIndex_ = next;
    refresh();
  }

  void synthesisCallback() {
    const XmlRecord chosen = recipe();
    if (!chosen) return;
    if (clothHeld() < chosen.integer("cost")) return toast("battleFlagHouse.text4");
    const std::vector<Run> words{{"politics.soul.goldreset1", kWords},
                                 {chosen.text("cost") + gameText("shop.res.text14"), kStressed},
                                 {"dialog.attStone.text3", kWords},
                                 {chosen.text("name") + "?", kStressed},
                                 {"battleFlagHouse.text5", kWords}};
    Node* line = make<MultiColourLabel>(words, 14);
    line->setPosition({400, 270});
    const auto compose = [this, ident = chosen.ident()](bool) {
      hasOrdered_ = true;
      Packet_C2S_Compose_BattleFlag_Req::of(ident).send();
    };
    question(this, {.yes = compose})->setLabels({line});
  }

  void composeBattleFlagAck(Object* message) {
    const auto answer = read<Packet_S2C_ComposeBattleFlag>(dynamic_cast<Dedude::Buffer&>(*message));
    const XmlRecord flag = StoreLookups::getItemInfo(answer.itemId);
    if (!flag) return;
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg2(gameText("battleFlagHouse.text6"), "", flag.text("name"),
                                                      kToastGreen, "0x9900ff", kScreenCentre.x, kScreenCentre.y);
    if (hasOrdered_) removeFromParent();
  }

  void onLeave() override {
    if (auto* house = findNamed<CBattleFlag>("CBattleFlag"); house && house->onStage()) house->refresh();
    ModalLayer::onLeave();
  }

 private:
  XmlRecord recipe() const { return EquipmentLookups::getBattleFlagComposeInfos()[recipeIndex_]; }

  void showCost() { costLabel_->setText(recipe().text("cost") + "/" + std::to_string(clothHeld())); }

  void initUI() {
    addFrame({.back = "UI/a/a173.png", .close = nullptr});
    const auto [width, height] = background->contentSize();
    const float middle = width / 2;
    Menu* buttons = addMenuTo(background, 1);
    button(buttons, {.looks = "c52", .at = {width, height - 8}}, {this, &SynthesisFlag::menuCloseCallback})
        ->setScale(0.7f);
    label(background, "battleFlagHouse.text3", {middle, height - 10}, 14, kFigures);

    const Vec plate = picture(background, "UI/a/a682.png", {middle, height - 60})->position();
    nameLabel_ = label(background, {}, plate + Vec{0, 1}, 20, {153, 0, 255});
    const TapCallback turn{this, &SynthesisFlag::arrowCallback};
    button(buttons, {.looks = "c465", .at = plate + Vec{100, 0}, .tag = kNextTag}, turn);
    button(buttons, {.looks = "c465", .at = plate + Vec{-103, 2}, .tag = kPreviousTag}, turn)->setRotation(180);

    picture(background, "UI/a/a928.png", {middle, 75});
    picture(background, "d1154_1.png", {middle - 50, 75});
    costLabel_ = label(background, {}, {middle - 30, 75}, 14, kFigures, kLeft);
    button(buttons, {.looks = "c47", .text = "dialog.attStone.text3", .at = {middle, 30}, .size = 16},
           {this, &SynthesisFlag::synthesisCallback});

    const auto cell = [this](int i) {
      return flagCell(StoreLookups::getItemInfo(recipe().children("Flag")[i].integer("value")));
    };
    flags_ = list(background, {.pos = {3, 95}, .view = {540, 180}, .grid = {6, 85, 90, 58, 45}, .cell = cell});
  }

  Label *costLabel_ = nullptr, *nameLabel_ = nullptr;
  ListView* flags_ = nullptr;
  int recipeIndex_ = 0;
  bool hasOrdered_ = false;
};

const Door kDoor = door<SynthesisFlag>("SynthesisFlag");

}  // namespace
}  // namespace items
