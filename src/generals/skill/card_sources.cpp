#include "config/entity_manager.h"
#include "config/xml_config.h"
#include "generals/skill/skill_upgrade.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/flows/loot_toasts.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kOneKeyVip = 6, kResetPrice = 20, kResetQuestion = 93, kResetBoxZ = 255, kRowsInSight = 4;
constexpr u32 kWon = 3;
constexpr u32 kWonAnswer = Packet_S2C_BattleDropedInfo::kId, kStateAnswer = Packet_S2C_Battle_Droped_State::kId;
constexpr float kBetweenBattles = 0.5f, kRowStep = 75;
constexpr Colour kInk{255, 255, 176}, kButtonInk{255, 247, 28};

// What the server says of a battle that brought nothing, by its state.
struct BattleState {
  const char *key, *colour;
  bool endsRun = false;  // it is about the player, not about one campaign
};
constexpr BattleState kBattleStates[] = {{"skill.upgrade.text23", loot::kLineColour},
                                         {"skill.upgrade.text21", kToastRed, true},
                                         {"skill.upgrade.text22", kToastRed},
                                         {"skill.upgrade.text24", kToastRed}};

}  // namespace

// The armies that drop the card of a skill, to be fought from here.
class GeneralSkillCardPanel : public ModalLayer {
 public:
  struct InstanceNpcInfo {
    u32 stageId, npcId;
    std::string campaign, npc;
    Label *count = nullptr, *caption = nullptr;
  };

  GeneralSkillCardPanel(int skillId, CCDialogBase1* owner, GeneralSkillUpgradePanel* opener);

  void GetInstanceNpcNum();
  void menuCloseCallback(Object* = nullptr) override;
  void waitInstanceNpcNum(float);
  void loadStep(float);
  void waitFirstBattle(float);
  void updateGetBattleNum(float);
  void updateGetBattleNum5(float);
  void updateOneKeyBattleState(float);

 private:
  void findArmies(int cardId);
  void addRows();
  Node* createItem(int index);

  void menuGotoCapCallBack(Object* sender);
  void menuOneKeyBattleCallBack();
  void travelTo(XmlRecord campaign);
  void offerReset(size_t row);
  void buyReset(size_t row, bool ticked);
  void startRun(std::deque<size_t> rows);
  void fightNext();
  bool isRunning() const { return isScheduled(&GeneralSkillCardPanel::updateGetBattleNum5); }

  Weak<CCDialogBase1> owner_;
  Weak<GeneralSkillUpgradePanel> opener_;
  std::vector<InstanceNpcInfo> rows_;
  std::map<size_t, InstanceNpcNum> counts_;  // by row, once they are told
  size_t resetRow_ = 0;
  std::deque<size_t> queue_;
};

static const Door kDoor = door(
    "GeneralSkillCardPanel",
    [](const Open& o) -> Node* {
      const int skillId = jsonInt(o.p, "skillId");
      if (!CCDataTools::getSkillInfo(skillId)) return nullptr;
      const auto* owner = o.carried<Weak<CCDialogBase1>>();
      return make<GeneralSkillCardPanel>(skillId, owner ? owner->get() : nullptr,
                                         dynamic_cast<GeneralSkillUpgradePanel*>(o.opener));
    },
    R"({"skillId": 1})");

GeneralSkillCardPanel::GeneralSkillCardPanel(int skillId, CCDialogBase1* owner, GeneralSkillUpgradePanel* opener)
    : ModalLayer({.back = "UI/a/a217.png", .dim = 150, .close = "c272", .closeInset = 20}),
      owner_(owner),
      opener_(opener) {
  const float middle = background->width() / 2;
  label(background, "skill.upgrade.text8", {middle, background->height() - 10}, 18, kInk);
  const XmlRecord upgrade = CCDataTools::getSkillUpgradeInfoBySkillId(skillId);
  const XmlRecord card = upgrade ? CCDataTools::getSkillCardInfoById(upgrade.integer("type")) : XmlRecord();
  if (!card) return;
  textBlock(background, card.text("name") + gameText("skill.upgrade.text10"), {230, 385}, 15, {255, 0, 0},
            {400, 0, Align::Left});
  MenuItem* oneKey = button(addMenuTo(background, 2),
                            {.looks = {"c68_1.png", "c68_2.png", "c68_3.png"},
                             .text = "skill.upgrade.text28",
                             .at = {middle, 40},
                             .size = 20,
                             .colour = kButtonInk},
                            {this, &GeneralSkillCardPanel::menuOneKeyBattleCallBack});
  oneKey->enableWhile({this, [this] { return !isRunning(); }});
  oneKey->setVisible(player::vip() >= kOneKeyVip);
  if (!oneKey->visible()) label(background, "skill.upgrade.text25", {middle, 40}, 14);
  findArmies(card.ident());
  addRows();
  GetInstanceNpcNum();
}

void GeneralSkillCardPanel::findArmies(int cardId) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const XmlRecords campaigns =
      config::table(XML_NAME::CampaignCfg).children("Campaign").where("type", CampaignSceneKind::kHard);
  for (int i = campaigns.count() - 1; i >= 0; --i) {
    const int stageId = campaigns[i].ident();
    if (!player::pass(stageId)) continue;
    store.initHardCampaignCfg(stageId, true);
    const auto map = store.hardCampaignMaps.find(CCDataTools::getCampainMapId(stageId));
    if (map == store.hardCampaignMaps.end()) continue;
    for (const auto& [npcId, npc] : map->second.objectsByIdent) {
      rows_.insert(rows_.end(), npc.children("Reward").where("value", cardId).size(),
                   {u32(stageId), u32(npcId), campaigns[i].text("name"), npc.text("name")});
    }
  }
}

void GeneralSkillCardPanel::addRows() {
  const int count = rows_.size();
  if (count <= kRowsInSight) {
    for (int i = 0; i < count; ++i) background->add(createItem(i), {180, 335 - kRowStep * i});
    return;
  }
  list(this, {.pos = {224, 105},
              .view = {360, kRowStep * kRowsInSight},
              .grid = {.dy = kRowStep, .x0 = 178, .y0 = kRowStep / 2},
              .count = count,
              .cell = [this](int i) { return createItem(i); }});
}

Node* GeneralSkillCardPanel::createItem(int index) {
  InstanceNpcInfo& row = rows_[index];
  Sprite* plate = resources().spriteWithFile("UI/a/a718.png");
  plate->setContentSize({351, 72});
  textBlock(plate, row.campaign, {210, 45}, 18, kInk, {400, 0, Align::Left});
  textBlock(plate, row.npc, {210, 15}, 18, {255, 255, 0}, {400, 0, Align::Left});
  row.count = label(plate, "skill.upgrade.text27", {280, 15}, 14);
  row.caption = captionOf(button(listMenu(plate), {"c48", "skill.upgrade.text12", {295, 48}, index, 20, kButtonInk},
                                 {this, &GeneralSkillCardPanel::menuGotoCapCallBack}));
  return plate;
}

void GeneralSkillCardPanel::menuCloseCallback(Object*) {
  removeFromParent();
  if (opener_) opener_->updateSkillDesInfoExt();  // with the cards that have dropped
}

void GeneralSkillCardPanel::GetInstanceNpcNum() {
  Packet_C2S_GetInstanceNpcNum request;
  for (const InstanceNpcInfo& row : rows_) request.stages.push_back({row.stageId, row.npcId});
  ask(this, request, &GeneralSkillCardPanel::waitInstanceNpcNum);
}

void GeneralSkillCardPanel::waitInstanceNpcNum(float) {
  if (!take<Packet_S2C_InstanceNpcNum>(this)) return;
  const auto& told = GlobelValue::s_getInstanceNpcNum.npcs;
  counts_.clear();
  for (size_t i = 0; i < std::min(rows_.size(), told.size()); ++i) {
    counts_[i] = told[i];
    const int left = told[i].battlesLeft;
    rows_[i].count->setText(gameText("skill.upgrade.text27") + std::to_string(left));
    rows_[i].count->setVisible(left >= 0);
    rows_[i].caption->setText(gameText(left >= 0 ? "skill.upgrade.text18" : "fight.force.text20"));
  }
}

void GeneralSkillCardPanel::menuGotoCapCallBack(Object* sender) {
  const size_t row = static_cast<Node*>(sender)->tag();
  const XmlRecord campaign = CCDataTools::getCampaginCfg(rows_[row].stageId);
  if (!campaign || !counts_.contains(row)) return;
  if (!player::pass(campaign.ident())) return toast("skill.upgrade.text13", kToastGreen);
  if (counts_[row].battlesLeft > 0) return startRun({row});
  counts_[row].battlesLeft < 0 ? travelTo(campaign) : offerReset(row);
}

void GeneralSkillCardPanel::travelTo(XmlRecord campaign) {
  if (opener_) opener_->removeFromParent();
  if (owner_) owner_->menuCloseCallback();
  removeFromParent();
  const Json::Value place =
      jsonOf({{"campaignId", campaign.ident()}, {"type", CampaignSceneKind::kHard}, {"value", -1}});
  go("CCGameCampainSence"_door, {.open = {.p = place}});
}

// ---- Buying more battles.

void GeneralSkillCardPanel::offerReset(size_t row) {
  if (dontAskAgain(kResetQuestion)) return buyReset(row, true);
  question(this, {.z = kResetBoxZ, .tick = true, .yes = [this, row](bool ticked) { buyReset(row, ticked); }})
      ->buyNotice("lk.armydialog.text3", kResetPrice);
}

void GeneralSkillCardPanel::buyReset(size_t row, bool ticked) {
  if (!counts_.contains(row) || counts_[row].battlesLeft != 0) return;  // a reset has just brought some
  const int allowed = player::vip() + 1;
  if (counts_[row].resetsUsed >= allowed) return toast(gameText("lk.attack.error7", allowed));
  setDontAskAgain(kResetQuestion, ticked);
  if (player::gold() < kResetPrice) return void(notice("lk.attack.error6"));
  if (ticked) CCNoticeLayer::sharedNoticeLayer()->showCostMsg("lk.armydialog.text3", kResetPrice);
  resetRow_ = row;
  ask(this, Packet_C2S_LookUpInstanceNpcReset::of(rows_[row].stageId, rows_[row].npcId),
      &GeneralSkillCardPanel::loadStep);
}

void GeneralSkillCardPanel::loadStep(float) {
  if (!take<Packet_S2C_InstanceNpcInfp>(this)) return;
  counts_.erase(resetRow_);  // else it would offer what he has just bought
  GetInstanceNpcNum();
}

// ---- A run of battles.

void GeneralSkillCardPanel::menuOneKeyBattleCallBack() {
  std::deque<size_t> all(rows_.size());
  std::iota(all.begin(), all.end(), 0);
  startRun(all);
}

// The answers are watched from then on, so that those of the last battle are told even if the run has ended.
void GeneralSkillCardPanel::startRun(std::deque<size_t> rows) {
  if (rows.empty() || isRunning()) return;
  queue_ = std::move(rows);
  GlobelValue::battleDropedInfo.clear();  // of battles whose windows have closed
  watchAnswers<Packet_S2C_BattleDropedInfo>(this, &GeneralSkillCardPanel::updateGetBattleNum);
  watchAnswers<Packet_S2C_Battle_Droped_State>(this, &GeneralSkillCardPanel::updateOneKeyBattleState);
  schedule(&GeneralSkillCardPanel::updateGetBattleNum5, kBetweenBattles);
  awaitAnswers(this, {kWonAnswer, kStateAnswer}, &GeneralSkillCardPanel::waitFirstBattle);
  fightNext();
}

// On a slow line the run is over before, and he would tap again.
void GeneralSkillCardPanel::waitFirstBattle(float) { take(this, {kWonAnswer, kStateAnswer}, {.any = true}); }

void GeneralSkillCardPanel::fightNext() {
  const InstanceNpcInfo& army = rows_[queue_.front()];
  queue_.pop_front();
  Packet_C2S_RequestBattleHard_PVE::of(army.stageId, army.npcId, 1).send();
}

void GeneralSkillCardPanel::updateGetBattleNum5(float) {
  if (!queue_.empty()) return fightNext();
  unschedule(&GeneralSkillCardPanel::updateGetBattleNum5);
}

void GeneralSkillCardPanel::updateGetBattleNum(float) {
  if (!take<Packet_S2C_BattleDropedInfo>(this)) return;
  GetInstanceNpcNum();
  for (const auto& outcome : std::exchange(GlobelValue::battleDropedInfo, {})) {
    if (outcome.result == kWon) loot::show(outcome, {.cardInBrackets = true});
  }
}

void GeneralSkillCardPanel::updateOneKeyBattleState(float) {
  const auto& told = GlobelValue::battleDropedState;
  if (!take<Packet_S2C_Battle_Droped_State>(this) || told.state >= std::size(kBattleStates)) return;
  const BattleState& state = kBattleStates[told.state];
  const auto army = std::find_if(rows_.begin(), rows_.end(), [&](auto& row) { return row.npcId == told.npcId; });
  toast((state.endsRun || army == rows_.end() ? "" : army->campaign) + gameText(state.key), state.colour, loot::kPlace);
  if (state.endsRun) queue_.clear();
}

}  // namespace generals
