#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kPiecesAtOnce = 10;
constexpr Colour kCountBlue{0, 153, 204};

// The better ways of melting, whose numbers in the request count from 1.
struct MeltMode {
  int vip;
  const char* refusal;
  Vec at;
};
constexpr MeltMode kModes[] = {{1, "tower.smelt.notice12", {515, 128}}, {4, "tower.smelt.notice13", {515, 56}}};

// Melts what the trials tower has yielded into soul points, ten pieces at a time.
class CCSmeltDilaog : public CCDialogBase1 {
 public:
  CCSmeltDilaog() { withFiles(this, {{"UI/a/a380.png"}}, &CCSmeltDilaog::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    static constexpr Piece kLayout[] = {
        picture("UI/a/a380.png", {400, 222}, kCentre, 1),
        label("tower.smelt.notice2", {400, 382}, 18, kCream, kBottomLeft),
        label("tower.smelt.notice3", {400, 362}, 18, kCream, kBottomLeft),
        label("tower.smelt.notice4", {400, 342}, 18, kCream, kBottomLeft),
        label("tower.smelt.notice5", {400, 322}, 18, kCream, kBottomLeft),
        label("tower.smelt.notice7", {620, 180}, 18, {255, 255, 0}),
        label("tower.smelt.notice8", {550, 128}, 18, kPaleYellow, kLeft),
        label("tower.smelt.notice9", {550, 56}, 18, kPaleYellow, kLeft),
        label("tower.smelt.notice10", {245, 216}, 18, kPaleYellow),
    };
    addPieces(this, kLayout);
    const float captionWidth = label(this, "tower.smelt.notice6", {640, 262}, 18, kCountBlue)->width();
    meltable_ = label(this, {}, {640 + captionWidth, 262}, 18, kCountBlue, kLeft);
    points_ = add(make<BitmapLabel>("", "fonts/num.fnt"), {243, 182}, kLabelZ);
    points_->setScale(0.4f);

    Menu* buttons = addMenuTo(this, 20);
    melt_ = button(buttons, {.looks = "c231", .text = "tower.smelt.notice1", .at = {530, 262}, .colour = kWhite},
                   {this, &CCSmeltDilaog::smeltItemCallBack});
    melt_->setEnabled(false);
    for (int i = 0; i < 2; ++i)
      ticks_[i] = buttons->add(make<TickBox>(false, TapCallback{this, [this, i] { onMode(i); }}), kModes[i].at);
    ask(this, Packet_C2S_LoadTowerMeltInfo(), &CCSmeltDilaog::waitInfo);
  }

  void waitInfo(float) {
    if (take<Packet_S2C_LoadTowerMeltInfo>(this)) showState();
  }

  void waitRes(float) {
    if (!take<Packet_S2C_MeltSoul>(this)) return;
    auto& state = GlobelValue::loadTowerMeltInfo;
    state.meltable -= std::min(state.meltable, kPiecesAtOnce);
    state.soulPoints += GlobelValue::meltSoul.gained;
    showState();
    toast(gameText("tower.smelt.notice11") + std::to_string(GlobelValue::meltSoul.gained), kToastGreen);
  }

 private:
  void showState() {
    const auto& state = GlobelValue::loadTowerMeltInfo;
    meltable_->setText(std::to_string(state.meltable));
    points_->setText(std::to_string(state.soulPoints));
    melt_->setEnabled(state.meltable > 0);
  }

  void smeltItemCallBack() {
    const u8 mode = ticks_[0]->ticked() ? 1 : ticks_[1]->ticked() ? 2 : 0;
    ask(this, Packet_C2S_MeltSoul::of(mode, std::min(GlobelValue::loadTowerMeltInfo.meltable, kPiecesAtOnce)),
        &CCSmeltDilaog::waitRes);
  }

  void onMode(int tapped) {
    const bool allowed = player::vip() >= kModes[tapped].vip;
    ticks_[allowed ? 1 - tapped : tapped]->setTicked(false);
    if (!allowed) toast(kModes[tapped].refusal, kToastGreen);
  }

  MenuItem* melt_ = nullptr;
  TextNode *meltable_ = nullptr, *points_ = nullptr;
  std::array<TickBox*, 2> ticks_{};
};

const Door kDoor = door<CCSmeltDilaog>("CCSmeltDilaog");

}  // namespace
}  // namespace items
