#include "config/lookups/master_lookups.h"
#include "config/lookups/store_lookups.h"
#include "lord/talents/tactic_prices.h"
#include "lord/talents/talent_page.h"
#include "protocol/master.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"

namespace lord {
namespace {

using namespace Protocol;

int masterLevel() { return GlobelValue::s_loadMasterExp.level; }
XmlRecords levelsOf(XmlRecord talent) { return talent.children("LvlSkill"); }

// A talent without points is at level 1.
int levelOf(XmlRecord talent, int points) {
  return levelsOf(talent).byIdent(points + 1) ? points + 1 : levelsOf(talent).last().integerOr("ident", 1);
}

// The master's tactics: each rises by levels, and one is chosen for battle.
class CCMasterStrategyDialog : public TalentPage {
 public:
  CCMasterStrategyDialog() : TalentPage(kStrategyPage) {
    label(this, "master.system.text24", {130, 30}, 16, {102, 255, 0});
  }

  void waitSelectTaolve(float) {
    if (take<Packet_S2C_MasterSelectTaolueSkill>(this)) SetTaoLveChosen(GlobelValue::s_allocTaolvSkill.strategySkill);
  }

  void SetTaoLveChosen(int ident) {
    if (marker_) marker_->removeFromParent();
    for (const Row& row : rows) {
      if (row.key == ident) marker_ = picture(row.icon, "UI/a/a873.png", row.icon->contentSize().centre());
    }
  }

 private:
  static int unlockLevel(const Row& row) { return MasterLookups::getLimitLevelByIdentForMajestySkillCfg5(row.key); }

  int keyOf(XmlRecord talent) const override { return talent.ident(); }
  void rowsBuilt() override { SetTaoLveChosen(GlobelValue::s_allocTaolvSkill.strategySkill); }

  std::string pointsLine() const override {
    return TalentPage::pointsLine() + " " +
           gameText("master.system.text26", (masterLevel() / kLevelsPerTacticPoint + 1) * kLevelsPerTacticPoint);
  }

  int spentOn(XmlRecord talent, int points) const override {
    int spent = 0;
    for (int level = 0; level < std::min(points, levelsOf(talent).count()); ++level)
      spent += costOfNextLevel(talent, level);
    return spent;
  }

  void addLabels(Row& row) override {
    row.effect = textBlock(panel, "", {400, row.lineY + 2}, 14, kWhite, {280, 40, Align::Left});
    row.count = label(panel, "", {740, row.lineY}, 18);
    if (masterLevel() < unlockLevel(row)) picture(panel, "d1074.png", {730, row.lineY});
  }

  bool showPoints(Row& row, int points) override {
    const XmlRecords levels = levelsOf(row.talent);
    row.effect->setText(StoreLookups::getSkillInfo(levels.byIdent(points + 1).integer("gSkillId")).text("tooltip"));
    const bool locked = masterLevel() < unlockLevel(row);
    row.count->setText(locked ? gameText("master.system.text25", unlockLevel(row))
                              : strf("%d/%d", levelOf(row.talent, points), levels.count()));
    row.count->setColour(locked ? kRed : kWhite);
    return !locked && points + 1 < levels.count();
  }

  void menuCallback(const Row& row) override {
    const int points = recordedPoints(row.key), cost = costOfNextLevel(row.talent, points);
    const XmlRecord next = levelsOf(row.talent).byIdent(levelOf(row.talent, points) + 1);
    if (masterLevel() < next.integer("levelLimit"))
      return toast(gameText("master.system.text28", next.text("levelLimit")));
    if (GlobelValue::s_loadMasterInfo.strategyPoints < cost) return toast(gameText("master.system.text27", cost));
    askToAdd(Packet_C2S_MasterAllocTaolue::of(row.key));
    Packet_C2S_MasterLoadAllInfo().send();
  }

  void noticeMenuCallback(const Row& row) override {
    TalentPage::noticeMenuCallback(row);
    const bool chosen = u32(row.key) == GlobelValue::s_allocTaolvSkill.strategySkill;
    ask(this, Packet_C2S_MasterSelectTaolueSkill::of(chosen ? 0 : row.key), &CCMasterStrategyDialog::waitSelectTaolve);
  }

  Weak<Sprite> marker_;
};

const Door kDoor = door<CCMasterStrategyDialog>("CCMasterStrategyDialog");

}  // namespace

int costOfNextLevel(XmlRecord tactic, int points) {
  const XmlRecord next = levelsOf(tactic).above("ident", points + 1);
  return (next ? next : levelsOf(tactic).last()).integer("costPoint");
}

}  // namespace lord
