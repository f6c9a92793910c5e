#include "pvp/competition/battle_list.h"

#include "config/lookups/type_lookups.h"
#include "state/own_player.h"
#include "ui/widgets/stretched.h"

namespace pvp {
namespace {

using BattleList = CCompetitionBattleRecordDlg;

constexpr Size kFrame{548, 416}, kRow{540, 40};
constexpr Colour kInk{243, 243, 218};

void addPlayer(std::vector<Run>& line, const std::string& server, int country, const std::string& name) {
  line.push_back({"[" + server + "][" + TypeLookups::getCountryType(country) + "]", kInk});
  line.push_back({name, isMeByServerName(name, server) ? kRed : kLime});
}

const Door kDoor = door<BattleList>("CCompetitionBattleRecordDlg");

}  // namespace

BattleList::CCompetitionBattleRecordDlg() : ModalLayer({.close = nullptr}) {
  addDim(this, kDim)->setColour(kNightBlue);
  frame_ = add(stretched("UI/a/a152.png", {3, 3, 544, 370}, kFrame), kScreenCentre);
  Menu* buttons = addMenuTo(frame_, 1);
  addPageButton(buttons, -1, "d724.png");
  addPageButton(buttons, 1, "d725.png");
  pageLabel_ = label(frame_, "1/1", {kFrame.width / 2, 30}, 16, kInk);
  float x = 10;
  for (auto [text, tap] : {std::pair{75, &BattleList::allReportCallback}, {76, &BattleList::roundReportCallback}}) {
    MenuItem* filter = button(
        buttons,
        {.looks = "c49", .text = competitionText(text), .at = {x, kFrame.height - 5}, .size = 14, .colour = kSand},
        {this, tap});
    filter->setAnchor(kTopLeft);
    x += filter->width() + 5;
  }
  for (int row = 1; row < pager_.per; row += 2)
    frame_->add(make<ColourLayer>(Colour{2, 33, 7}, 200, kRow), {5, 55 + kRow.height * row});
  rows_ = frame_->add(make<Node>(), {5, 55});

  if (competition().playerType != kNoZone) hub().sendMsg_1232(competition().playerType);
  schedule(&BattleList::tick, 1);
}

void BattleList::addPageButton(Menu* buttons, int direction, const char* arrow) {
  const auto tapped = [this, direction] {
    if (std::exchange(secondsHeld_, 0) <= 1) turn(direction);
  };
  MenuItem* item = pageButtons_.emplace_back(button(
      buttons, {.looks = "c56", .at = {kFrame.width / 2 + 100 * direction, 30}, .tag = direction}, {this, tapped}));
  picture(item, arrow, middleOf(item), kCentre, 1);
}

bool BattleList::onTouchBegan(const Touch& touch) {
  if (!frame_->containsWorldPoint(touch.location)) removeFromParent();
  return true;
}

void BattleList::append(const std::vector<Protocol::BattleRecord>& battles) {
  if (std::exchange(isWhole_, false)) all_.clear();
  all_.insert(all_.end(), battles.begin(), battles.end());
}

void BattleList::onMsg() {
  if (std::exchange(isWhole_, true)) all_.clear();
  allReportCallback();
}

void BattleList::allReportCallback() {
  shown_ = all_;
  showFromStart();
}

void BattleList::roundReportCallback() {
  shown_ = all_;
  std::erase_if(shown_, [](const auto& battle) { return battle.stage != competition().stage; });
  showFromStart();
}

void BattleList::showFromStart() {
  pager_.page = 0;
  pager_.setCount(shown_.size());
  refreshRecord();
}

void BattleList::refreshRecord() {
  pageLabel_->setText(pager_.text());
  rows_->removeAllChildren();
  for (int i = pager_.first(); i < pager_.end(); ++i)
    addRow(shown_[i], (pager_.per - 1 - i % pager_.per) * kRow.height);
}

void BattleList::addRow(const Protocol::BattleRecord& battle, float y) {
  label(rows_, stageName(battle.stage) + "," + competitionText(58, numberWord(battle.round)), {5, y + 30}, 12, kWhite,
        kLeft);
  const bool bye = battle.secondName.empty();
  std::vector<Run> line;
  addPlayer(line, battle.firstServer, battle.firstCountry, battle.firstName);
  line.push_back({competitionText(bye ? 60 : 52), kInk});
  if (!bye) addPlayer(line, battle.secondServer, battle.secondCountry, battle.secondName);
  if (battle.flag) line.push_back({competitionText(53), kInk});
  keepWithin(colouredLine(rows_, line, {15, y + 10}, 12), 450);
  if (bye) return;
  textButton(addMenuTo(rows_), "[" + gameText("seatrade.new.log.report") + "]", {530, y + 20}, 16, {229, 230, 2},
             {this, [report = battle.reportId] { competition().startBattle(report); }})
      ->setAnchor(kRight);
}

// A page button that is held jumps ever further.
void BattleList::tick(float) {
  const auto held = std::find_if(pageButtons_.begin(), pageButtons_.end(), std::mem_fn(&MenuItem::isSelected));
  secondsHeld_ = held == pageButtons_.end() ? 0 : secondsHeld_ + 1;
  if (secondsHeld_ > 1) turn((*held)->tag() * (secondsHeld_ > 6 ? 500 : secondsHeld_ > 3 ? 100 : 10));
}

void BattleList::turn(int pages) {
  pager_.page = std::clamp(pager_.page + pages, 0, pager_.pages() - 1);
  refreshRecord();
}

}  // namespace pvp
