#include "pvp/arena/opponents.h"

#include "ui/data_tools.h"
#include "ui/generals/heads.h"

namespace pvp {

constexpr float kOpponentPitch = 178;

void ArenaOpponents::showThreeChallangers() {
  removeAllChildren();
  portraits_.clear();
  Menu* menu = addMenuTo(this, 1);
  for (int slot = 0; const auto& opponent : arena::info().opponents) {
    const float x = kOpponentPitch * slot;
    addFigures(opponent, x);
    addPortrait(opponent, x);
    places_.put(slot, opponent.playerId);
    button(menu, {.looks = "c208", .text = "athletics.res.text17", .at = {345 + x, 197}, .colour = {255, 218, 0}},
           {this, [this, slot, id = opponent.playerId] {
              if (!places_.rests(id)) challenge_(slot);
            }});
    ++slot;
  }
}

std::optional<size_t> ArenaOpponents::portraitAt(Vec screenPoint) const {
  for (size_t slot = 0; slot < portraits_.size(); ++slot) {
    if (portraits_[slot]->containsWorldPoint(screenPoint)) return slot;
  }
  return std::nullopt;
}

void ArenaOpponents::addPortrait(const Protocol::AthleticsPlayerInfo& opponent, float x) {
  Sprite* frame = portraits_.emplace_back(picture(this, "UI/a/a645.png", {290 + x, 435}, kTopLeft));
  const bool lordsHead = opponent.headType >= 3 && opponent.headType <= 6;
  const XmlRecord head =
      lordsHead ? CCDataTools::getMasterHeadById(opponent.headId) : CCDataTools::getGeneralInfo(opponent.headId);
  frame->add(generalHead(head, {.fit = 80, .mark = 0, .name = false}), middleOf(frame));
  arena::addCountryFlag(frame, opponent.country, {11, 105}, kTopLeft);
}

void ArenaOpponents::addFigures(const Protocol::AthleticsPlayerInfo& opponent, float x) {
  Sprite* panel = picture(this, "UI/a/a646.png", {265 + x, 330}, kTopLeft);
  float y = panel->height() - 25;
  label(panel, opponent.playerName, {83, y}, 18);
  const auto addRow = [&](const char* caption, u32 figure, Colour colour) {
    y -= 25;
    label(panel, caption, {60, y}, 16, kSand, kRight);
    label(panel, std::to_string(figure), {85, y}, 16, colour, kLeft);
  };
  addRow("athletics.res.text13", opponent.rank, {255, 166, 0});
  addRow("athletics.res.text14", opponent.level, kSand);
  addRow("athletics.res.text15", opponent.power, kSand);
}

}  // namespace pvp
