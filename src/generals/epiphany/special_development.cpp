#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "generals/epiphany/feeder.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/generals/general_card.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kRecruitTab = 16;
constexpr int kSkillZ = 100;
constexpr int kStones[] = {kAmber, kSapphire, kLangyaJade};

std::string soldierKindName(int soldierId) {
  return TypeLookups::getSoldierType(StoreLookups::getSoldierInfo(soldierId).integer("type")).text("name");
}

// Wins a special general for recruiting, once he has been given his precious stones.
class CCSpecialGeneralDevelop : public Feeder {
 public:
  CCSpecialGeneralDevelop(int generalId, Node* parentNode, bool showFeedButtons)
      : Feeder(generalId, GeneralLookups::getGeneralSuper(generalId)),
        general_(StoreLookups::getGeneralInfo(generalId)),
        special_(GeneralLookups::getGeneralSuper(generalId)),
        parentNode(parentNode),
        showFeedButtons(showFeedButtons) {
    withFiles(this, {{"UI/a/a113.png", "UI/a/a998.png", "UI/a/a997.png", "UI/a/a994.png", "UI/a/a401_5.png"}},
              &CCSpecialGeneralDevelop::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    loadAnimations();
    addFrame({"UI/a/a401_5.png"});
    portraitFrame = addSpecialPortrait(background, general_, {220, 380});
    label(background, general_.text("name"), {220, 305}, 14, {255, 51, 51});
    showAtrribute();
    ask(this, Packet_C2S_GeneralEpiphanyInfo::of(generalId), &CCSpecialGeneralDevelop::loadGenerEpipInfo);
  }

  void loadGenerEpipInfo(float) {
    if (!take<Packet_S2C_GeneralEpiphanyInfo>(this, {.keep = true})) return;
    Menu* buttons = addMenuTo(this, 2);
    for (int i = 0; i < 3; ++i) {
      const std::string icon = strf("d%d.png", 1081 + i);
      picture(this, icon, {70, 280 - 40 * i});
      addBar(kStones[i], "b16.png", strf("b%d.png", 17 + i), {220, 280 - 40 * i});
      addStock(kStones[i], picture(this, icon, {70 + 120 * i, 47}), {40, 15}, {102, 255, 0});
      createEatFoodButton(buttons, kStones[i], {130 + 90 * i, 130});
    }
    addEpiphanyButton(buttons, {420, 130});
    refresh();
  }

  void waitDunWuRes(float) {
    if (!take<Packet_S2C_CrossBattle_UseItem>(this, {.keep = true})) return;
    epiphanyButton->setEnabled(false);
    const XmlRecord won = GeneralLookups::getGeneralSuperIdent(GlobelValue::s_useSuperGeneral.specialGeneralId);
    if (roster::findListed(won.integer("generalId"))) return;
    question(this, {.z = kBoxZ, .yes = [this](bool) { goRecruiting(); }})
        ->setStrs({gameText("speacial.general.zhaomu", won.text("name")), gameText("speacial.general.tip")},
                  {kCream, {102, 255, 0}}, 14);
  }

 private:
  void showAtrribute() {
    Sprite* panel = picture(this, "UI/a/a998.png", {584, 270}, kCentre, 1);
    const float middle = panel->width() / 2;
    label(panel, "speacial.general.init", {middle, 328}, 18);
    picture(panel, "d1152.png", {235, 35});

    int row = 0;
    auto addStrip = [&] {
      Sprite* strip = picture(panel, "UI/a/a997.png", {middle, 290 - 30 * row});
      label(strip, gameText(strf("speacial.general.text%d", 2 + row++)), {50, 12}, 16);
      return strip;
    };
    for (const char* key : kGrowthNames) {
      Sprite* strip = addStrip();
      label(strip, float2string1(general_.real(key)), {131, 12}, 16, {97, 244, 48});
      label(strip, "/" + float2string1(general_.real(key) + special_.real(key)), {159, 12}, 16);
    }
    const XmlRecord occupation = TypeLookups::getOccupationInfo(general_.integer("occupationType"));
    const Run values[] = {
        {occupation.text("soldierNumIncrease")},
        {general_.text("soldierNum")},
        {occupation.text("name")},
        {soldierKindName(occupation.integer("soldierId1")) + "," + soldierKindName(occupation.integer("soldierId2")),
         {170, 118, 255}},
        {StoreLookups::getSkillInfo(general_.integer("skillId")).text("name"), {51, 255, 255}},
    };
    for (const Run& value : values) label(addStrip(), value.text, {145, 12}, 16, value.colour);
    button(addMenuTo(panel, 10), {"c47", "speacial.general.skill", {middle, 35}, 1},
           {this, &CCSpecialGeneralDevelop::menuSkillCallback});
  }

  // The pop-up scales itself to the screen, so it can't be a child of this scaled window.
  void menuSkillCallback() {
    openWindow("CCSkillInfoDialog", {.z = std::max(kSkillZ, z()), .p = jsonOf({{"generalId", generalId}})});
  }

  void refresh() {
    refreshFoods();
    for (int kind : kStones) rows[kind].button->setVisible(showFeedButtons && !isFull(kind));
  }

  void menuEatCallback(int kind) override { confirmFeeding(kind); }
  void offerSource(int) override { offerAncientCity(); }

  // The server hears nothing of this: it takes the stones with the epiphany.
  void eatFoods(int kind, int need) override {
    if (need < 1) return;
    GlobelValue::epiphanyInfo.count[kind] -= need;
    GlobelValue::epiphanyInfo.progress[kind] += need;
    refresh();
  }

  void menuDunWuCallback() override {
    ask(this, Packet_C2S_CrossBattle_UseItem::of(special_.ident()), &CCSpecialGeneralDevelop::waitDunWuRes,
        {.layer = true});
  }

  void goRecruiting() {
    removeFromParent();
    if (parentNode) parentNode->removeFromParent();
    openTab(kRecruitTab, {.p = jsonOf({{"generalId", generalId}})});
  }

  const XmlRecord general_, special_;
  Weak<Node> parentNode;
  const bool showFeedButtons;
};

const Door kDoor = door(
    "CCSpecialGeneralDevelop",
    [](const Open& o) -> Node* {
      return make<CCSpecialGeneralDevelop>(jsonInt(o.p, "generalId"), dynamic_cast<Node*>(o.opener),
                                           jsonBool(o.p, "feed", true));
    },
    R"({"generalId": 31})");

}  // namespace
}  // namespace generals
