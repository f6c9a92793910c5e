#include "pvp/competition/record_pages.h"

namespace pvp {
namespace {

using Protocol::FightRecord;

constexpr u8 kWon = 3, kLost = 4, kDrawn = 5;
constexpr Colour kInk{255, 255, 210};

// The heats before the elimination stages have the stage numbers from 8 up.
bool isHeat(const FightRecord& match) { return match.stage >= kSignUp; }

std::string titleOf(const FightRecord& match) {
  return isHeat(match) ? stageName(kSignUp) + competitionText(58, match.stage - kSignUp + 1) : stageName(match.stage);
}

const Door kDoor = door<CCompetitionRecordDlg>("CCompetitionRecordDlg");

}  // namespace

CCompetitionRecordDlg::CCompetitionRecordDlg() : RecordPage(7, {{55, 95}, {56, 310}, {57, 470}, {172, 560}}) {
  knockedOut_ = label(this, competitionText(61), {400, 80}, 14, kRed);
  knockedOut_->setVisible(false);
  hub().sendMsg_1233();
}

void CCompetitionRecordDlg::updateRecord(const std::vector<FightRecord>& records) {
  // The heats change places among themselves, so that the latest comes first.
  std::vector<FightRecord> heats, shown = records;
  std::copy_if(records.begin(), records.end(), std::back_inserter(heats), isHeat);
  for (auto latest = heats.rbegin(); FightRecord & match : shown) {
    if (isHeat(match)) match = *latest++;
  }
  knockedOut_->setVisible(false);
  showRows(shown.size(), [this, shown, heatsLost = 0](Sprite* row, int index) mutable {
    if (fillRow(row, shown[index]) && (!isHeat(shown[index]) || ++heatsLost > 1)) knockedOut_->setVisible(true);
  });
}

bool CCompetitionRecordDlg::fillRow(Sprite* row, const FightRecord& match) {
  const float y = row->height() / 2;
  label(row, titleOf(match), {95, y}, 18, kAsh);
  if (!match.server.empty()) keepWithin(label(row, withServer(match.server, match.name), {310, y}, 18, kInk), 270);
  Menu* menu = listMenu(row);
  int won = 0, lost = 0;
  for (float x = 515; const Protocol::FightGame& game : match.games) {
    x += 45;
    if (game.reportId == 0) continue;
    if (game.result == kGameNotPlayed) break;
    if (game.result < kWon || game.result > kDrawn) continue;
    won += game.result == kWon;
    lost += game.result == kLost;
    const Run look = game.result == kWon    ? Run{competitionText(64), kLime}
                     : game.result == kLost ? Run{competitionText(66), kRed}
                                            : Run{competitionText(65), {235, 221, 44}};
    textButton(menu, look.text, {x, y}, 22, look.colour, {this, [report = game.reportId] {
                                                            if (report != kNoReport) competition().startBattle(report);
                                                          }});
  }
  label(row, strf("%d:%d", won, lost), {470, y}, 18, kInk);
  return won < lost;
}

}  // namespace pvp
