#include "config/lookups/horse_lookups.h"
#include "horses/bonuses.h"
#include "protocol/horse.h"
#include "protocol/requests/horses.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace horses {
namespace {

constexpr int kCloseTag = 200, kFirstCountText = 19;

struct RowLook {
  const char* strip;
  float captionX, valueX;
  Colour colour;
};
constexpr RowLook kFlatRow{"UI/a/a784_1.png", 20, 110, {255, 189, 75}};
constexpr RowLook kRateRow{"UI/a/a784_2.png", 55, 130, {255, 189, 75}};
constexpr RowLook kCountBox{"UI/a/a784_3.png", 40, 110, {8, 244, 108}};

struct Bonus {
  std::string caption, value;
};

void addRow(Node* parent, const RowLook& look, Vec at, const Bonus& bonus) {
  Sprite* row = picture(parent, look.strip, at);
  label(row, bonus.caption, {look.captionX, row->height() / 2}, 16, {255, 235, 193});
  label(row, bonus.value, {look.valueX, row->height() / 2}, 16, look.colour);
}

void addPanel(Node* parent, float x, const char* title, const RowLook& look, const std::vector<Bonus>& bonuses) {
  Sprite* panel = picture(parent, "UI/a/a783.png", {x, 190});
  Vec at{panel->width() / 2, 169};
  label(panel, title, {at.x, 200}, 16, {249, 253, 179});
  for (const Bonus& bonus : bonuses) {
    addRow(panel, look, at, bonus);
    at.y -= 30;
  }
}

// What all the player's horses add up to.
class HorseInfoDialog : public CCDialogUiExt<HorseInfoDialog> {
 public:
  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a782.png", kScreenCentre);
    const auto [width, height] = back->contentSize();
    for (const char* name : {"UI/a/a546_2.png", "d999.png"}) picture(back, name, {width / 2, height - 45});
    button(addMenuTo<MyMenu>(this), {.looks = "c272", .at = {width + 30, height + 20}, .tag = kCloseTag}, getHandler());
    label(back, "horse.info.text60", {width / 2, 26}, 16, {228, 227, 4});
    panels_ = back->add(make<Node>(), {});
    AddCmdIdObserver(Protocol::Packet_S2C_HorseSingleInfo::kId);
    Protocol::Packet_C2S_HorseSingleInfo::of(HorseLookups::getHorseBloodByIdent(GlobelValue::s_horseId)).send();
  }

  bool OnCmdIdObserver(int) override {
    CCProgress::closeProgress();
    take<Protocol::Packet_S2C_HorseSingleInfo>(this);
    initUI();
    return true;
  }

  void OnClick(int) override { Close(); }

 private:
  void initUI() {
    panels_->removeAllChildren();
    HorseLookups::setHorseEffectValue();
    std::vector<Bonus> attributes, flat, rates;
    for (int i = 0; i < kAttributeCount; ++i)
      attributes.push_back({attributeName(i), bonusText(GlobelValue::s_horseSumAttrs[i])});
    for (size_t i = 0; i < kShownEffects.size(); ++i) {
      const auto sum = GlobelValue::s_horseSumEffect.find(kShownEffects[i]);
      if (sum == GlobelValue::s_horseSumEffect.end()) continue;
      (isHorseRate(sum->first) ? rates : flat).push_back({effectName(i), effectText(sum->first, sum->second)});
    }
    addPanel(panels_, 140, "horse.info.text14", kFlatRow, attributes);
    addPanel(panels_, 330, "horse.info.text15", kFlatRow, flat);
    addPanel(panels_, 520, "horse.info.text16", kRateRow, rates);

    const auto& stable = GlobelValue::s_horseInfo;
    const i64 held = stable.horses.size();
    const i64 counts[] = {held, HorseLookups::getHorseCountBloodCfg() - held, i64(stable.trainPlacesBought) + 1};
    for (int i = 0; i < int(std::size(counts)); ++i) {
      addRow(panels_, kCountBox, {140 + 185 * i, 50},
             {gameText(strf("horse.info.text%02d", kFirstCountText + i)), std::to_string(counts[i])});
    }
  }

  Node* panels_ = nullptr;
};

const Door kDoor = door<HorseInfoDialog>("HorseInfoDialog");

}  // namespace
}  // namespace horses
