#include <bit>

#include "pvp/competition/record_pages.h"

namespace pvp {
namespace {

constexpr u8 kHeLost = 1, kHeWon = 2;

std::vector<Run> storyOf(const Protocol::CheerRecord& cheer) {
  const bool local = competition().isLocal;
  const int cheers = std::popcount(cheer.roundBits & (local ? 0b111u : 0b11111u));
  std::vector<Run> line{
      {competitionText(51) + withServer(cheer.server, cheer.name), kAsh},
      {std::to_string(cheers), cheer.result == kHeWon    ? kBrightGreen
                               : cheer.result == kHeLost ? kRed
                                                         : kAsh},
      {"Dialog.draft.freedraft2", kYellow},
  };
  if (cheer.result == kHeWon) {
    line.push_back({"gamesimple.run.suc", kBrightGreen});
    line.push_back({"," + gameText("lvl.gift.text4") + std::to_string(competition().cheerGain(cheers)) +
                        competitionText(local ? 149 : 150),
                    kAsh});
  } else if (cheer.result == kHeLost) {
    line.push_back({std::string(","), kAsh});
    line.push_back({competitionText(152), kRed});
  }
  return line;
}

const Door kDoor = door<CCompetitionInspireDlg>("CCompetitionInspireDlg");

}  // namespace

CCompetitionInspireDlg::CCompetitionInspireDlg() : RecordPage(8, {{55, 95}, {62, 300}}) {
  if (!competition().isKnockout()) label(this, competitionText(174), {400, 80}, 16, {40, 160, 0});
  hub().sendMsg_1227();
}

void CCompetitionInspireDlg::updateRecord(const std::vector<Protocol::CheerRecord>& records) {
  showRows(records.size(), [records](Sprite* row, int index) {
    label(row, stageName(records[index].stage), {95, row->height() / 2}, 16);
    colouredLine(row, storyOf(records[index]), {200, row->height() / 2}, 16);
  });
}

}  // namespace pvp
