#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "sea/icons.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/sounds.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr u32 kFirstShipTech = 25;
constexpr int kPerRow = 5;
constexpr Vec kToastAt{400, 80};

// A ship technology and what its next level takes.
struct NextLevel {
  explicit NextLevel(u32 id)
      : record(CCDataTools::getGameTech(id)), owned(findOwned(GlobelValue::shipTechMap, id - kFirstShipTech)) {}

  i64 level() const { return owned ? owned->level : 0; }
  i64 building() const { return record.child("LevelLimit").integer("increase") * (level() + 1); }
  i64 cost() const { return record.child("Cost").integer("increase") * (level() + 1); }

  XmlRecord record;
  const ShipTech* owned;
};

std::string iconOf(XmlRecord tech) { return "Image/" + tech.text("icon"); }

// The chosen technology's picture, level, needs and description.
class CCSeaTechPanel : public Layer {
 public:
  CCSeaTechPanel() {
    Sprite* back = picture(this, "UI/a/a109.png", {}, kBottomLeft);
    const Vec top{back->width() / 2, back->height()};
    label(back, "eq.iteminfo", top - Vec{0, 10}, 15, colourOf(CCDataTools::getGameStringColor("eq.iteminfo")));
    frame_ = picture(back, "UI/a/a113.png", top - Vec{0, 100});
    for (int i = 0; i < std::ssize(values_); ++i) {
      const Vec at = top - Vec{0, 167 + 27 * i};
      picture(back, "UI/a/a111.png", at);
      label(back, gameText(strf("lk.tech.name%d", i + 1)), at - Vec{55, 0}, 14, kCream);
      values_[i] = label(back, {}, at + Vec{15, 0}, 14);
    }
    picture(back, "UI/a/a207.png", {2, 18}, kBottomLeft);
    description_ = textBlock(back, {}, {85, 80}, 14, kWhite, {150, 100, Align::Left});
  }

  void updateInfo(u32 id) {
    const NextLevel tech(id);
    frame_->removeAllChildren();
    tableIcon(frame_, iconOf(tech.record), middleOf(frame_), 0.8f);
    values_[0]->setText(tech.record.text("name"));
    values_[1]->setText(std::to_string(tech.level()) + gameText("lk.tech.text1"));
    values_[2]->setText(gameText("lk.tech.text2") + std::to_string(tech.building()) + gameText("lk.tech.text1"));
    values_[3]->setText(std::to_string(tech.cost()) + gameText("lk.tech.text3"));
    description_->setText(tech.record.text("desc"));
  }

 private:
  Sprite* frame_;
  std::array<Label*, 4> values_;
  Label* description_;
};

// The ship technologies, each raised a level at a time for merit.
class CCSeaTechDialog : public CCDialogBase1 {
 public:
  CCSeaTechDialog() {
    picture(this, "UI/a/a200.png", kListAt, kBottomLeft);
    panel_ = add(make<CCSeaTechPanel>(), {632, 58});
    button(addMenuTo(this), {.looks = "c47", .text = "lk.tech.sj", .at = {400, 34}, .colour = {255, 255, 156}},
           {this, &CCSeaTechDialog::menuCallback});
    sound_.preload();
    if (GlobelValue::bLoadShipTech) {
      loadScroll();
    } else {
      ask(this, Packet_C2S_ShipTechLoadInfo(), &CCSeaTechDialog::loadSeaTechs, {.layer = true});
    }
  }

  void loadSeaTechs(float) {
    if (take<Packet_S2C_ShipTechLoadInfo>(this)) loadScroll();
  }

  void menuCallback() {
    const NextLevel tech(chosen_);
    if (player::buildingLevel(player::kResearch) < tech.building()) return toast("lk.tech.error1", kToastRed, kToastAt);
    if (player::merit() < tech.cost()) return toast("lk.tech.error2", kToastRed, kToastAt);
    if (!tech.owned) return;
    raised_ = chosen_;
    ask(this, Packet_C2S_ShipTechLevelUp::of(chosen_), &CCSeaTechDialog::waitRes);
  }

  void waitRes(float) {
    if (!take<Packet_S2C_ShipTechLevelUp>(this)) return;
    sound_.play();
    panel_->updateInfo(chosen_);
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg("lk.tech.text4", "lk.tech.text5",
                                                     "[" + CCDataTools::getGameTech(raised_).text("name") + "]",
                                                     "0x33cc00", "0xffff99", kToastAt.x, kToastAt.y);
  }

 private:
  static constexpr Vec kListAt{13, 58};

  void loadScroll() {
    const std::vector<u32> ids = GlobelValue::shipTechIdList;
    const int count = ids.size();
    auto icon = [ids](int i) -> Node* {
      return rewardButton({.picture = iconOf(CCDataTools::getGameTech(ids[i]))}, {96, 96}, {}, {});
    };
    auto picked = [this, ids](int i) {
      GlobelValue::techIndex = i;
      panel_->updateInfo(chosen_ = ids[i]);
    };
    ListView* icons = list(this, {.pos = kListAt,
                                  .view = {600, 339},
                                  .grid = {kPerRow, 120, 113, 70, 51, 120.f * (count / kPerRow + count % kPerRow)},
                                  .count = count,
                                  .pickFirst = false,
                                  .cell = icon,
                                  .picked = picked});
    // The technologies at home, which are more, share the choice.
    if (count > 0) icons->pick(icons->cell(GlobelValue::techIndex) ? GlobelValue::techIndex : 0);
  }

  CCSeaTechPanel* panel_;
  ScreenSound sound_{"Sound/11-Levelup2.mp3"};
  u32 chosen_ = 0, raised_ = 0;
};

const Door kDoor = door<CCSeaTechDialog>("CCSeaTechDialog");

}  // namespace
}  // namespace sea
