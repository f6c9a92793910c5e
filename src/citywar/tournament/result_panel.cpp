#include "citywar/tournament/result_panel.h"

#include "protocol/account.h"
#include "state/general_data.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"

namespace citywar::tournament {
namespace {

constexpr int kSide = 3, kCells = kSide * kSide;

constexpr struct {
  const char* caption;
  int value;
  float y;
} kLines[] = {{"athletics.tips.text6", 2, 205}, {"athletics.tips.text1", 0, 165}, {"athletics.tips.text2", 1, 125}};

// Positions count from 1, and each row from the right.
Vec placeOf(int position) {
  return {245 + (kSide - 1 - (position - 1) % kSide) * 85, 227 - (position - 1) / kSide * 85};
}

void addGeneralIcon(Node* panel, const Protocol::TournamentResultGeneral& general) {
  const int position = u8(general.position);
  if (general.generalId == 0 || position < 1 || position > kCells) return;
  const XmlRecord record = i32(general.skinId) > 0 ? GeneralData::getGeneralSkinInfo(general.skinId)
                                                   : CCDataTools::getGeneralInfo(general.generalId);
  if (record) panel->add(generalHead(record, {.fit = 80, .mark = 5, .name = false}), placeOf(position));
}

}  // namespace

Sprite* createBattleInfo(const Protocol::TournamentPlayerResult& result) {
  Sprite* panel = spriteOf("UI/a/a652.png");
  panel->setScale(0.7f);
  for (int position = 1; position <= kCells; ++position) picture(panel, "UI/a/a659.png", placeOf(position));
  for (const auto& general : result.generals) addGeneralIcon(panel, general);
  if (result.server != GlobelValue::localServerId.serverName)
    label(panel, gameText("athletics.res.text12", result.server), {103, 265}, 18, {102, 255, 0});
  label(panel, std::string(result.name), {103, 245}, 18);
  for (const auto& line : kLines) {
    label(panel, line.caption, {60, line.y}, 18, {255, 255, 176});
    label(panel, std::to_string(result.values[line.value]), {100, line.y}, 18, kWhite, kLeft);
  }
  return panel;
}

}  // namespace citywar::tournament
