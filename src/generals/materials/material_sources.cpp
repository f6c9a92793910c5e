#include "config/fixed_rules.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/ship_lookups.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/buy_count.h"
#include "ui/flows/elite_yield.h"
#include "ui/flows/orders.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kCampaignZ = 56, kCountZ = 100, kMenuZ = 255;
constexpr Size kIconSize{60, 60};

Packet_S2C_EliteInstanceInfo stateOf(int map) {
  const auto found = GlobelValue::s_eliteInstanceInfos.find(map);
  return found == GlobelValue::s_eliteInstanceInfos.end() ? Packet_S2C_EliteInstanceInfo() : found->second;
}

enum class Way { Clear, Sweep, Buy };

Way wayTo(int map) {
  const auto state = stateOf(map);
  if (!state.clearedFlag) return Way::Clear;
  return state.attemptsLeft > 0 ? Way::Sweep : Way::Buy;
}

// Which elite campaign drops each material that a reinforcement lacks, with the way to get it there.
class SoldierMaterialGetPanel : public ModalLayer, public OnBuyOk {
 public:
  explicit SoldierMaterialGetPanel(std::vector<int> materials) : materials_(std::move(materials)) {
    withFiles(this, {{"UI/a/a217.png", "UI/a/a718.png"}}, &SoldierMaterialGetPanel::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }
  void initUI();
  void ItemGotoCallcack(Object* sender);
  void ItemSweepCallback(Object* sender);
  void ItemBuyCallback(Object* sender);
  void buy(int count) override;
  void waitSDRes(float);
  void Close() { removeFromParent(); }

 private:
  void addRow(Menu* buttons, int material, float y);

  std::vector<int> materials_;
  int sweptMap_ = 0;
  MilitoryOrderBuyDioalog orderBuyer_;
};

const Door kDoor = door(
    "SoldierMaterialGetPanel",
    [](const Open& o) -> Node* {
      std::vector<int> materials;
      for (const Json::Value& id : jsonList(o.p, "materials")) materials.push_back(intIn(id));
      return make<SoldierMaterialGetPanel>(std::move(materials));
    },
    R"({"materials": [20]})");

void SoldierMaterialGetPanel::initUI() {
  addFrame({.back = "UI/a/a217.png", .close = nullptr});
  const Vec corner = background->contentSize().corner();
  label(background, "skill.upgrade.text8", {corner.x / 2, corner.y - 12}, 14);
  label(background, "general.Reinforced.tip", {10, corner.y - 30}, 14, kWhite, kLeft);
  Menu* buttons = addMenuTo(background, kMenuZ);
  button(buttons, {.looks = "c52", .at = corner - Vec{10, 10}}, {this, &SoldierMaterialGetPanel::Close});
  for (size_t i = 0; i < materials_.size(); ++i) addRow(buttons, materials_[i], 330 - 75.f * i);
}

void SoldierMaterialGetPanel::addRow(Menu* buttons, int material, float y) {
  Sprite* row = picture(background, "UI/a/a718.png", {background->width() / 2, y});
  Sprite* icon =
      row->add(resources().spriteWithFile(ShipLookups::getShipImagePath(material)), {130, row->height() / 2});
  icon->width() > 0 ? icon->stretchTo(kIconSize) : icon->setContentSize(kIconSize);
  const int map = FixedRules::getMapidByMaterialid(material);
  if (map == 0) return;
  textBlock(row, CampaignLookups::getEliteCfg(map).text("name"), {110, row->height() / 2}, 16, kWhite,
            {200, 0, Align::Left});

  // The assistant may have swept it, or he has cleared it himself.
  Packet_C2S_EliteInstanceInfo::of(map).send();
  auto offer = [&](Way way, const char* caption, void (SoldierMaterialGetPanel::*action)(Object*)) {
    MenuItem* item = button(buttons, {"c47", caption, {280, y}, map, 16, kWhite}, {this, action});
    item->showWhile({this, [map, way] { return wayTo(map) == way; }});
  };
  offer(Way::Clear, "button.goto", &SoldierMaterialGetPanel::ItemGotoCallcack);
  offer(Way::Sweep, "button.sweep", &SoldierMaterialGetPanel::ItemSweepCallback);
  offer(Way::Buy, "button.buy", &SoldierMaterialGetPanel::ItemBuyCallback);
}

void SoldierMaterialGetPanel::ItemGotoCallcack(Object* sender) {
  openWindow("CCSuperCampaignDialog"_door,
             {.z = kCampaignZ, .p = jsonOf({{"value", static_cast<Node*>(sender)->tag()}})});
  removeFromParent();
}

void SoldierMaterialGetPanel::ItemSweepCallback(Object* sender) {
  if (player::orders() < 1) return orderBuyer_.offer();
  sweptMap_ = static_cast<Node*>(sender)->tag();
  const int most = std::min(stateOf(sweptMap_).attemptsLeft, player::orders());
  showOnScene(make<CCMaxDailog>(most, "dialog.supercampaign.text34", this, gameText("dialog.supercampaign.text35"),
                                CCMaxDailog::kPlain),
              kCountZ);
}

void SoldierMaterialGetPanel::ItemBuyCallback(Object* sender) {
  const int map = static_cast<Node*>(sender)->tag();
  if (elite::cardPrice(map) <= 0) return;
  const int most = elite::cardsAffordable(map);
  showOnScene(make<CCMaxDailog>(most, "dialog.supercampaign.text18", nullptr, "", CCMaxDailog::kBuyCards, map),
              kCountZ);
}

void SoldierMaterialGetPanel::buy(int count) {
  if (count < 1) return;
  ask(this, Packet_C2S_EliteInstanceAutoAttack::of(sweptMap_, count), &SoldierMaterialGetPanel::waitSDRes);
}

void SoldierMaterialGetPanel::waitSDRes(float) {
  if (!take<Packet_S2C_EliteInstanceAutoAttack>(this)) return;
  elite::toastSweep(sweptMap_);
  Close();
}

}  // namespace
}  // namespace generals
