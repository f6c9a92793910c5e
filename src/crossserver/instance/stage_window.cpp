#include "crossserver/instance/instance_team.h"
#include "protocol/formation.h"
#include "protocol/requests/cross_server.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/rewards.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace crossserver::instance {
namespace {

using namespace Protocol;

enum { kFirstAttackTag = 2, kSecondAttackTag, kBuyTag, kFirstHeadTag = 100 };
enum EnemyState : u32 { kNotFought, kWon, kLost };
enum Box { kFirstUnequipped = 2, kNoGeneral, kNoSoldiers, kSecondUnequipped, kBuy = 7 };
enum AttackMode : u32 { kFirstMode, kSecondMode };
constexpr int kEquipmentTab = 82, kEquipmentQuestion = 67, kEquipmentLevel = 60, kSoldiersLevel = 16;
constexpr int kPriceStep = 20;

const Packet_S2C_CrossInstanceLookup& stage() { return GlobelValue::s_crossInstanceLookup; }
i64 attackPrice() { return kPriceStep * (i64{team().boughtAttacks} + 1); }

int getGeneralNum() {
  const Formation_Info* formation = roster::defaultFormation();
  return formation ? formation->members.size() : 0;
}

bool isFormationHaveItem() {
  const Formation_Info* formation = roster::defaultFormation();
  if (player::cityLevel() < kEquipmentLevel || !formation) return true;
  return std::none_of(formation->members.begin(), formation->members.end(),
                      [](const auto& member) { return GlobelValue::getGeneralItems(member.generalId).empty(); });
}

// Empty for a head that the tables lack.
std::string headOf(const CrossInsEnemy& enemy) {
  const XmlRecord head =
      enemy.headKind <= 2 ? CCDataTools::getGeneralInfo(enemy.headId) : CCDataTools::getMasterHeadById(enemy.headId);
  if (head) return "Image/" + head.text("icon");
  return enemy.headId == 0 ? "Image/General/XB007.jpg" : "";
}

// One stage of the instance: an enemy for each member, and the buttons to attack one's own.
class CCAncientBattleItemDialog : public CCDialogUiExt<CCAncientBattleItemDialog> {
 public:
  void OnInit() override {
    AddCmdIdObserver(kOwnBattle, kAttackBought, kEnemiesTold);
    m_background = picture(this, "UI/a/a889.png", kScreenCentre);
    const Vec title{m_background->width() / 2, m_background->height() - 20};
    picture(m_background, "d980_1.png", title - Vec{40, 0});
    if (stage().stageIndex < kStages) picture(m_background, strf("d977_%d.png", stage().stageIndex + 1), title);
    picture(m_background, "d980_2.png", title + Vec{40, 0});
    m_menu = addMenuTo(this, 8);
    m_ownState = kNotFought;
    for (int i = 0; i < std::ssize(stage().enemies); ++i) CreateEnemyitem(i);
    button(m_menu, {"c272", {}, m_background->contentSize().corner() + Vec{10, 30}, kCloseTag}, getHandler());
    if (m_ownState == kNotFought) {
      addAction("c47", "d981.png", 230, kFirstAttackTag);
      addAction("c48", "d982.png", 560, kSecondAttackTag);
    }
    if (m_ownState == kNotFought || (m_ownState == kLost && stage().stageIndex == team().teamProgress))
      addAction("c48", "d1072.png", 395, kBuyTag);
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kCloseTag: return Close();
      case kFirstAttackTag: return tryAttack(kFirstMode, team().teamProgress);
      case kSecondAttackTag: return tryAttack(kSecondMode, jsonInt(m_json, "curIndex"));
      case kBuyTag: return offerAttack();
      default: return generalButtonCallback(tag - kFirstHeadTag);
    }
  }

  void OnOKDialog(int id, bool, bool cancelled) override {
    if (id == kFirstUnequipped || id == kSecondUnequipped) {
      if (cancelled) return attack(id == kFirstUnequipped ? kFirstMode : kSecondMode);
      Close();
      openTab(kEquipmentTab);
    } else if (id == kNoSoldiers && !cancelled) {
      attack(kSecondMode);
    } else if (id == kBuy && !cancelled) {
      if (attackPrice() > player::gold()) return toast("dialog.ancientBattle.text35");
      Packet_C2S_CrossInstanceBuyTimes().send();
    }
  }

  bool OnCmdIdObserver(int cmdId) override {
    if (cmdId == kEnemiesTold) {
      Refresh();
      return true;
    }
    if (cmdId == kAttackBought) {
      toast("dialog.ancientBattle.text36", kToastGreen);
    } else {
      const auto& battle = GlobelValue::s_crossInstanceBattleResult;
      const auto host = GlobelValue::gameServerAddress.find(battle.reportServer);
      playReport(
          {.id = reportId(battle.reportId), .host = host == GlobelValue::gameServerAddress.end() ? "" : host->second});
    }
    Close();
    return true;
  }

 private:
  void CreateEnemyitem(int i) {
    const CrossInsEnemy& enemy = stage().enemies[i];
    const bool own = isOwn(enemy.playerId, enemy.serverId);
    if (own) m_ownState = enemy.enemyState;
    Sprite* card = picture(m_background, own ? "UI/a/a890_2.png" : "UI/a/a890_1.png",
                           {150 + 225 * i, m_background->height() / 2 + 10});
    const Vec middle = card->contentSize().centre();
    createTagSprite(card, own, i + 1, {middle.x, 200})->setScale(0.8f);
    if (i < std::ssize(team().players))
      label(card, std::string(team().players[i].playerName), {middle.x, 225}, 16, kCream);
    label(card, std::string(enemy.playerName), {middle.x, 35}, 16, kCream);
    if (enemy.enemyState == kWon || enemy.enemyState == kLost)
      picture(card, enemy.enemyState == kWon ? "d978.png" : "d979.png", {185, middle.y});
    if (const std::string head = headOf(enemy); !head.empty())
      m_menu->add(rewardButton({.picture = head}, {77, 77}, {}, getHandler()), {170 + 225 * i, 240}, 10,
                  kFirstHeadTag + i);
  }

  void generalButtonCallback(int enemy) {
    openWindow("CCAncientBattleHeroInfoDialog"_door, {.p = jsonOf({{"enemyIndex", enemy}}), .opener = this});
  }

  void addAction(const char* looks, const char* title, float x, int tag) {
    Node* item = button(m_menu, {looks, {}, {x, 90}, tag}, getHandler());
    picture(item, title, item->contentSize().centre());
  }

  void tryAttack(AttackMode mode, i64 lastOpenStage) {
    if (stage().stageIndex > lastOpenStage) return toast("dialog.ancientBattle.text20");
    if (mode == kSecondMode && player::cityLevel() >= kSoldiersLevel && player::soldiers() == 0) {
      addOkDialogToScene(kNoSoldiers, gameText("lk.attack.error4"));
    } else if (!isFormationHaveItem() && !dontAskAgain(kEquipmentQuestion)) {
      CCOKDialog* box =
          addOkDialogToScene(mode == kFirstMode ? kFirstUnequipped : kSecondUnequipped, gameText("dialog.af.error8"));
      box->setOkStr(gameText("dialog.af.text12"));
      box->setCancelStr(gameText("dialog.af.text11"));
    } else if (getGeneralNum() == 0) {
      addOkDialogToScene(kNoGeneral, gameText("dialog.ancientBattle.text30"));
    } else {
      attack(mode);
    }
  }

  void attack(AttackMode mode) { Packet_C2S_CrossInstanceAttack::of(mode).send(); }

  void offerAttack() {
    if (m_ownState == kNotFought) return toast("dialog.ancientBattle.text37");
    for (const CrossInsEnemy& enemy : stage().enemies) {
      if (enemy.enemyState == kWon) return toast("dialog.ancientBattle.text33");
    }
    addOkDialogToScene(kBuy, "")->say(
        [](CCOKDialog& box) { box.setStr2(gameText("dialog.ancientBattle.text34", attackPrice())); });
  }

  Sprite* m_background = nullptr;
  Menu* m_menu = nullptr;
  u32 m_ownState = kNotFought;
};

const Door kDoor = door<CCAncientBattleItemDialog>("CCAncientBattleItemDialog", R"({"curIndex": 0})");

}  // namespace
}  // namespace crossserver::instance
