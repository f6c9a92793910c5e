#include "config/entity_manager.h"
#include "config/xml_config.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/character.h"
#include "protocol/requests/campaign.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/loot_toasts.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace guide {

namespace {

using namespace Protocol;

constexpr u32 kDropped = Packet_S2C_BattleDropedInfo::kId;
constexpr int kCloseTag = 1, kMenuTag = 55, kMenuZ = 50;
constexpr int kSpecialStage = 4, kWon = 3, kMeritActivity = 3;
constexpr float kRowHeight = 75, kCoolDown = 1.2f;
constexpr Colour kHeading{255, 255, 176};
constexpr TextBox kLeftLine{700, 0, Align::Left};

// The stages that drop an item. Each can be fought from here, without its replay.
class CCGetMethosView : public CCDialogViewUiExt {
 public:
  explicit CCGetMethosView(int itemId) : itemId_(itemId) {}

  void OnInit(float& extent, bool& showArea) override;
  void OnClick(int row) override;

 private:
  struct Source {
    XmlRecord campaign, stage;
  };

  void addRow(const Source& source);
  const Source& chosen() const { return sources_[chosenRow_]; }
  void enterCampaign(int campaignId);
  void waitNpcInfo(float);
  void fight();
  void battleCoolDown(Node* button);
  void waitBattle(float);
  void showDrop(const Packet_S2C_BattleDropedInfo& drop) const;

  const int itemId_;
  std::vector<Source> sources_;  // by row, whose number is its button's tag
  int chosenRow_ = 0;
  bool lookingUp_ = false;  // the fight follows by itself
  bool coolingDown_ = false;
  std::string foughtStage_;
  Menu* menu_ = nullptr;
};

// Where an item can be had.
class CCGetMethodDialog : public CCDialogUiExt<CCGetMethodDialog> {
 public:
  void OnInit() override {
    const XmlRecord item = CCDataTools::getItemInfo(jsonInt(m_json, "itemId"));
    if (!item) return Close();
    Sprite* back = picture(this, "UI/a/a217.png", kScreenCentre);
    const float middle = back->width() / 2;
    label(back, "skill.upgrade.text8", {middle, back->height() - 10}, 18, kHeading);
    textBlock(back, item.text("name") + gameText("skill.upgrade.text10"), {370, 390}, 15, kRed, kLeftLine);
    button(addMenuTo(back, kMenuZ), {"c48", "skill.upgrade.text6", {middle, 30}, kCloseTag, 20, {255, 247, 28}},
           {this, &DialogCore::menuBtnCallback});
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.bRestoreOffset = true,
                     .pos = {218, 85},
                     .size = {360, 322},
                     .pView = make<CCGetMethosView>(jsonInt(m_json, "itemId"))});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }
};

void CCGetMethosView::OnInit(float& extent, bool&) {
  menu_ = m_pContentNode->add(make<MyMenu>(), {}, kMenuZ, kMenuTag);
  sources_.clear();
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  for (XmlRecord campaign : config::table(XML_NAME::CampaignCfg).children("Campaign")) {
    const int country = campaign.integer("countryType");
    if (campaign.integer("type") != 0 || (country != 0 && country != player::country())) continue;
    store.initCampaignCfg(campaign.ident(), true);
    const auto map = store.campaignMaps.find(CCDataTools::getCampainMapId(campaign.ident()));
    if (map == store.campaignMaps.end()) continue;
    for (const auto& [ident, stage] : map->second.objectsByIdent) {
      for (XmlRecord drop : stage.children("DropItem")) {
        if (drop.integer("itemId") == itemId_) addRow({campaign, stage});
      }
    }
  }
  extent += kRowHeight * sources_.size();
}

void CCGetMethosView::addRow(const Source& source) {
  const int row = sources_.size();
  sources_.push_back(source);
  const float y = -kRowHeight * row;
  Sprite* plate = picture(m_pContentNode, "UI/a/a718.png", {380, y + 8});
  textBlock(plate, source.campaign.text("name"), {365, 50}, 18, kHeading, kLeftLine);
  textBlock(plate, source.stage.text("name"), {365, 20}, 18, kYellow, kLeftLine);
  button(menu_, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "skill.upgrade.text12", {480, y}, row, 20, {255, 247, 1}},
         {this, &CCDialogViewUiExt::menuBtnCallback});
}

void CCGetMethosView::OnClick(int row) {
  if (lookingUp_ || coolingDown_) return;
  if (player::orders() <= 0) return toast("tower.enter.notice2");
  chosenRow_ = row;
  const auto& [campaign, stage] = chosen();
  if (stage.integer("type") == kSpecialStage) return enterCampaign(campaign.ident());
  ask(this, Packet_C2S_LookUpInstanceNpcInfo::of(campaign.ident(), stage.ident()), &CCGetMethosView::waitNpcInfo,
      {.busy = &lookingUp_});
}

void CCGetMethosView::enterCampaign(int campaignId) {
  constexpr int kOrdinaryMap = 1;  // campaigns of other kinds are not listed
  if (!holds(GlobelValue::charInfo.openInstanceIds, campaignId)) return toast("skill.upgrade.text13", kToastGreen);
  go("CCGameCampainSence"_door,
     {.open = {.p = jsonOf({{"campaignId", campaignId}, {"type", kOrdinaryMap}, {"value", -1}})}});
  if (auto* dialog = ancestor<CCGetMethodDialog>()) dialog->Close();
}

void CCGetMethosView::waitNpcInfo(float) {
  const Packet_S2C_InstanceNpcInfp& stage = GlobelValue::npcInfo;
  // The hall of a group fight is told its army's state under the same id.
  if (stage.npcId != u32(chosen().stage.ident()) || !take<Packet_S2C_InstanceNpcInfp>(this)) return;
  if (stage.attacksLeft == 0) return toast("skill.upgrade.text22");
  if (stage.blocked) return toast(std::string("unknow error"), "");
  if (!stage.fightFlag) return toast("skill.upgrade.text13");
  fight();
}

void CCGetMethosView::fight() {
  auto* item = menu_->child<MenuItem>(chosenRow_);
  coolingDown_ = true;
  item->setEnabled(false);
  item->runAction(act::sequence({act::delay(kCoolDown), act::call({this, &CCGetMethosView::battleCoolDown})}));

  const auto& [campaign, stage] = chosen();
  foughtStage_ = stage.text("name");
  logDebug("instanceID:%d,npcID:%d", campaign.ident(), stage.ident());
  GlobelValue::battleDropedInfo.clear();  // of battles whose windows have closed
  ask(this, Packet_C2S_RequestBattle_PVE::of(0, campaign.ident(), stage.ident(), 1, 0), {gate::kRefused, kDropped},
      &CCGetMethosView::waitBattle);
}

void CCGetMethosView::battleCoolDown(Node* button) {
  static_cast<MenuItem*>(button)->setEnabled(true);
  coolingDown_ = false;
}

void CCGetMethosView::waitBattle(float) {
  const u32 answer = take(this, {gate::kRefused, kDropped}, {.any = true});
  if (answer == gate::kRefused) toast(gameText(strf("battle.failed.text%d", GlobelValue::battleFailed.failCode)));
  if (answer != kDropped) return;
  for (const auto& drop : std::exchange(GlobelValue::battleDropedInfo, {})) showDrop(drop);
  notifications::post("CCItemCastScroll::BattleDropCallBack");
}

void CCGetMethosView::showDrop(const Packet_S2C_BattleDropedInfo& drop) const {
  if (drop.result != kWon) return toast(gameText("notice.fighting.text10", foughtStage_), kToastYellow);
  toast("area.battle.win", kToastGreen);
  const i64 merit = i64(drop.merit) * (CCDataTools::getBuildRewardValue(kMeritActivity, 1) > 1 ? 2 : 1);
  toast(gameText("notice.fighting.text1") + std::to_string(merit), kToastGreen);

  const loot::Loot none;
  for (const loot::Loot& found : {drop.rewardId ? loot::ofReward(drop.rewardId, strf("*%u", drop.rewardCount)) : none,
                                  drop.itemId ? loot::ofItem(drop.itemId) : none}) {
    if (!found.name.empty()) toast(found.name, found.colour);
  }
  if (const XmlRecord card = drop.skillCardId ? CCDataTools::getSkillCardInfoById(drop.skillCardId) : XmlRecord()) {
    CCNoticeLayer::sharedNoticeLayer()->showExchangeOrangeMsg(card.text("name"), strf("*%u", drop.skillCardCount),
                                                              "0xff6600", kToastGreen);
  }
}

const Door kDoor = door<CCGetMethodDialog>("CCGetMethodDialog", R"({"itemId": 361})");

}  // namespace

}  // namespace guide
