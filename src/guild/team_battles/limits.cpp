#include "guild/team_battles/limits.h"

#include "config/lookups/type_lookups.h"
#include "guild/parts.h"
#include "guild/standing.h"
#include "protocol/guild_war.h"
#include "protocol/requests/guild.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace guild {

namespace {

constexpr int kLeastLevel = 10, kLowestPosition = 7, kPickerZ = 101, kColumns = 4;

constexpr Piece kLayout[] = {
    label("dialog.crop.apply.text8", {400, 417}, 13, kTitleYellow),
    label("dialog.crop.apply.text9", {190, 350}, 18, kYellow),
    picture("UI/a/a318.png", {360, 350}),
    label("dialog.crop.apply.text10", {190, 270}, 18, kYellow),
    button("UI/a/a318.png", "", {360, 270}, calls<&CropApplyLimitDialog::menuPositionCallback>),
    button("c48", "seatrade.sure", {288, 95}, calls<&CropApplyLimitDialog::menuConfirmCallback>),
    button("c47", "seatrade.nosure", {516, 95}, calls<&CropApplyLimitDialog::menuCloseCallback>),
};

const Door kDoor = door<CropApplyLimitDialog>("CropApplyLimitDialog");

}  // namespace

// The positions to choose from.
class CropApplyLimitPosition : public ModalLayer {
 public:
  CropApplyLimitPosition(const std::vector<std::string>& names, OnOk* callback)
      : ModalLayer({.back = "UI/a/a145.png", .closeInset = 0, .menuZ = 10}), callback_(callback) {
    for (int i = 0; i < std::ssize(names); ++i) {
      button(menu, {"c53", names[i], {i % kColumns * 114 + 220, 320 - i / kColumns * 35}, i, 16, {2, 238, 3}},
             {this, &CropApplyLimitPosition::menuCallback});
    }
  }

  void menuCallback(Object* sender) {
    if (callback_) callback_->onOk(tagOf(sender));
    removeFromParent();
  }

 private:
  Weak<OnOk> callback_;
};

CropApplyLimitDialog::CropApplyLimitDialog() : ModalLayer({.back = "UI/a/a200.png", .close = nullptr, .menuZ = 2}) {
  for (int position = kLowestPosition; position >= 0; --position) positions_.push_back(positionName(position));
  addPieces(this, kLayout, {.menu = menu});
  positionLabel_ = label(this, {}, {360, 270}, 18, kInputSand);
  explanation_ = textBlock(this, {}, {190, 170}, 18, kInputSand, {400, 40, Align::Left}, kLeft);
  level_ = countField(this, {.start = kLeastLevel, .least = kLeastLevel, .most = [] { return ms_MaxLevel; }});
  level_->addInput({238, 335}, {238, 335, 250, 35}, 26, kBottomLeft)->field()->setColour(kInputSand);
  level_->addPlus(menu, {.looks = "c63", .at = {534, 350}});
  level_->addMinus(menu, {.looks = "c63", .at = {612, 350}});
  level_->onChange({this, [this](i64 level) { updateExplainLabel(level, position_); }});
  choose(positions_.front());
  ask(this, Packet_C2S_GetMutiBattleLimit::of(player::guildId()), &CropApplyLimitDialog::waitGetMutiBattleLimit);
}

void CropApplyLimitDialog::waitGetMutiBattleLimit(float) {
  if (!take<Packet_S2C_GetMutiBattleLimit>(this)) return;
  level_->set(GuildStore::g_getMutiBattleLimit.level);
  choose(positionName(GuildStore::g_getMutiBattleLimit.position));
}

void CropApplyLimitDialog::choose(std::string position) {
  position_ = std::move(position);
  positionLabel_->setText(position_);
  updateExplainLabel(level_->value(), position_);
}

void CropApplyLimitDialog::updateExplainLabel(int level, const std::string& positionName) {
  explanation_->setText(gameText("dialog.crop.apply.text11") + std::to_string(level) +
                        gameText("dialog.crop.apply.text12") + positionName + gameText("dialog.crop.apply.text13"));
}

void CropApplyLimitDialog::menuPositionCallback(Object*) {
  showOnScene(make<CropApplyLimitPosition>(positions_, this), kPickerZ);
}

void CropApplyLimitDialog::onOk(int index) {
  if (index >= 0 && index < std::ssize(positions_)) choose(positions_[index]);
}

void CropApplyLimitDialog::menuConfirmCallback(Object*) {
  if (player::hasGuild())
    Packet_C2S_SetMutilBattleLimit::of(player::guildId(), level_->value(),
                                       TypeLookups::getCropsMemberPositionId(position_))
        .send();
  removeFromParent();
}

}  // namespace guild
