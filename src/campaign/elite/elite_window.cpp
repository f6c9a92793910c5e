#include "campaign/elite/elite_pages.h"
#include "campaign/map/campaign_scene.h"
#include "config/lookups/campaign_lookups.h"
#include "protocol/assistant.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/campaign.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/elite_yield.h"
#include "ui/kit/follow.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr char kName[] = "CCSuperCampaignDialog";
constexpr u32 kPageAnswer = Packet_S2C_EliteInstanceInfo::kId;
constexpr int kNoNextPage = 10000;
enum Tag { kClose = 1, kAttack, kSweep, kRules, kLeave, kCards };
enum Arrow { kBack = 1, kOn = 2 };

// The highest page that an opener may ask for, from a city level on.
constexpr struct { int level, page; } kHighestPages[] = {{175, 2}, {180, 3}, {185, 5}, {210, 6}};

int attacksLeft() { return GlobelValue::s_eliteInstanceInfo.attemptsLeft; }

// The elite campaign, one map a page: attack it, sweep it once it is cleared, or buy its cards.
class CCSuperCampaignDialog : public ModalLayer, public OnBuyOk, public EliteStatics {
  using Self = CCSuperCampaignDialog;

 public:
  explicit CCSuperCampaignDialog(int page) : ModalLayer({.back = "UI/a/a521.png", .close = nullptr}) {
    for (const auto& highest : kHighestPages) {
      if (player::cityLevel() >= highest.level) s_mapMaxId = highest.page;
    }
    if (page >= s_mapMinId && page <= s_mapMaxId) s_mapId = page;
    build();
    setSuperCampaignState();
    ask(this, Packet_C2S_EliteInstanceInfo::of(s_mapId), {kPageAnswer, kCardCountsAnswer}, &Self::waitLoadRes,
        {.layer = true});
    Packet_C2S_EliteInstanceCardInfo().send();
  }

  void setSuperCampaignState() {
    const int needLevel = CampaignLookups::getEliteCfg(s_mapId + 1).integerOr("needLevel", kNoNextPage);
    back_->setVisible(s_mapId > 1);
    on_->setVisible(s_mapId < kElitePages && player::cityLevel() >= needLevel);

    const ElitePage& page = currentElitePage();
    pictures_->removeAllChildren();
    pictures_->add(resources().spriteWithFile(page.picture), {400, 270});
    pictures_->add(resources().spriteWithFile(page.materialPicture), {550, 350})->setScale(0.25f);
    menu->removeChildByTag(kCards);
    button(menu, {.looks = page.cardButton, .at = {550, 390}, .tag = kCards}, {this, &Self::menuCloseItem});
    name_->setText(pageName());
  }

  void waitLoadRes(float) {
    if (take(this, {kPageAnswer, kCardCountsAnswer})) showAttacks();
  }

  void waitEliteInstanceInfo(float) {
    if (take(this, {kPageAnswer})) showAttacks();
  }

  void menuArrowCallback(Object* sender) {
    s_mapId = std::clamp(s_mapId + (sender == back_ ? -1 : 1), 1, kElitePages);
    setSuperCampaignState();
    ask(this, Packet_C2S_EliteInstanceInfo::of(s_mapId), {kPageAnswer}, &Self::waitEliteInstanceInfo, {.layer = true});
  }

  void menuCloseItem(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kAttack: return offerAttack();
      case kSweep: return offerSweep();
      case kRules: return void(openWindow("CCSuperCampaignIntroDialog", {.z = kEliteBoxZ}));
      case kCards: return askHowManyCardsToBuy(s_mapId, nullptr);
      case kClose:
      case kLeave:
        Packet_C2S_RequestDailyinfo().send();
        Answers::clear(Packet_S2C_DailyinfoReturn::kId);
        return removeFromParent();
    }
  }

  void onOk(bool) { goToCampaign(s_mapId, CampaignSceneKind::kSuper); }

  void buy(int count) override {
    if (count < 1) return;
    sweptPage_ = s_mapId;
    ask(this, Packet_C2S_EliteInstanceAutoAttack::of(s_mapId, count), &Self::waitSDRes);
  }

  void waitSDRes(float) {
    if (!take<Packet_S2C_EliteInstanceAutoAttack>(this)) return;
    elite::toastSweep(sweptPage_);
    removeFromParent();
    openWindow(kName, {.z = kEliteBoxZ});
  }

 private:
  static std::string pageName() { return CampaignLookups::getSuperCampaigns()[s_mapId - 1].text("name"); }

  void build() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a524.png", {400, 90}, kCentre, 2),
        picture("UI/a/a1381.png", {400, 140}, kCentre, 2),
        button("c52", "", {760, 440}).tagged(kClose),
        button({"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.supercampaign.text1", {200, 90})
            .tagged(kAttack)
            .hidden(),
        button("c48", "dialog.supercampaign.text2", {200, 90}).tagged(kSweep).hidden(),
        button("c48", "dialog.supercampaign.text3", {400, 90}).tagged(kRules),
        button("c48", "dialog.supercampaign.text4", {600, 90}).tagged(kLeave),
    };
    addPieces(this, kLayout, {.menu = menu, .byTag = {this, &Self::menuCloseItem}});
    attack_ = menu->child<MenuItem>(kAttack);
    sweep_ = menu->child<MenuItem>(kSweep);
    Menu* arrows = addMenuTo(this, 3);
    back_ = addArrow(arrows, kBack, "d358_1.png", {90, 260});
    on_ = addArrow(arrows, kOn, "d359_1.png", {700, 260});
    pictures_ = add(make<Node>(), {}, 1);
    name_ = label(this, {}, {400, 440}, 18, kPaleYellow);
    follow(label(this, {}, {580, 350}, 18, kPaleYellow, kLeft), [] {
      const auto stock = GlobelValue::shipMaterialMap.find(currentElitePage().material);
      return strf("*%d", stock != GlobelValue::shipMaterialMap.end() ? stock->second : 0);
    });
    attacks_ = label(this, {}, {400, 140}, 18, {255, 246, 0});
  }

  MenuItem* addArrow(Menu* arrows, Arrow tag, const char* sign, Vec at) {
    MenuItem* item = button(arrows, {.looks = "c261", .at = at, .tag = tag}, {this, &Self::menuArrowCallback});
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
    return item;
  }

  void showAttacks() {
    const bool cleared = GlobelValue::s_eliteInstanceInfo.clearedFlag != 0, some = attacksLeft() != 0;
    attack_->setVisible(!cleared);
    attack_->setEnabled(some);
    if (Label* caption = captionOf(attack_)) {
      caption->setText(gameText(some ? "dialog.supercampaign.text1" : "dialog.supercampaign.text86"));
    }
    sweep_->setVisible(cleared && attacksLeft() > 0);
    attacks_->setText(gameText("dialog.supercampaign.text87", attacksLeft()));
  }

  static bool mayAttack() {
    if (attacksLeft() <= 0) toast("dialog.supercampaign.text32");
    return attacksLeft() > 0;
  }

  void offerAttack() {
    if (!mayAttack()) return;
    question(this, {.text = gameText("dialog.supercampaign.text13", pageName(), attacksLeft()),
                    .z = kEliteBoxZ,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void offerSweep() {
    if (!mayAttack()) return;
    showOnScene(make<CCMaxDailog>(attacksLeft(), "dialog.supercampaign.text34", this,
                                  gameText("dialog.supercampaign.text35"), CCMaxDailog::kPlain),
                kEliteBoxZ);
  }

  Node* pictures_;
  Label *name_, *attacks_;
  MenuItem *attack_, *sweep_, *back_, *on_;
  int sweptPage_ = 0;
};

const Door kDoor = door(
    kName, [](const Open& open) -> Node* { return make<CCSuperCampaignDialog>(jsonInt(open.p, "value")); },
    R"({"value": 1})");

}  // namespace
}  // namespace campaign
