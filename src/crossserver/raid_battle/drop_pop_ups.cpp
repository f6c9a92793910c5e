/*
 * Builds the pop-ups that show battle flags as icons with captions: possible rewards, one enemy's
 * drops, or the drops of a whole map. While a dialog lays itself out, addFlag stores each icon
 * with a filled packet in m_itemPictures. A touch looks through that list and shows the shared
 * information panel, which follows the finger and goes when the touch ends. The doors build the
 * dialogs from the raid state or the map's configuration.
 */
#include "crossserver/raid_battle/drop_pop_ups.h"

#include "ui/data_tools.h"
#include "ui/items/item_popup.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/scroll_views.h"

namespace crossserver {
namespace {

constexpr float kPanelHeight = 377;
constexpr size_t kMostInARow = 20;

// What an enemy may drop.
class RewardDlg : public RaidFlagsPopUp {
 public:
  explicit RewardDlg(const std::vector<CfgType::RaidObjectReward>& rewards)
      : RaidFlagsPopUp("UI/a/a205.png", 40, true) {
    // The effect comes from the item's own record, one for each flag. Flags stand in a single row
    // 85 apart, so the third is at x 68 + 170 = 238.
    for (int i = 0; const auto& reward : rewards) {
      const XmlRecord item = CCDataTools::getItemInfo(reward.value);
      Protocol::BattleFlagEffect effect;
      effect.effectType = item.integer("battleFlagEffect");
      effect.value = item.number("flagEffectValue");
      const Vec foot = addFlag(background, reward.value, {effect}, {68 + 85 * i++, 170});
      label(background, item.text("name"), foot - Vec{0, 10}, 14, raid::kPlain);
    }
  }
};

const Door kDoors[] = {
    door("DropDlg",
         [](const Open& open) -> Node* {
           // If no drop is found for the object, an empty one is passed on, and DropDlg then shows
           // its picture for no drops.
           const CBMgr::Drop* drop = raidState().findDrop(jsonInt(open.p, "objectIndex"));
           return make<DropDlg>(drop ? *drop : CBMgr::Drop{}, false);
         }),
    door("DropAllDlg", [](const Open&) -> Node* { return make<DropAllDlg>(raidState().m_drops); }),
    door(
        "RewardDlg",
        [](const Open& open) -> Node* {
          return make<RewardDlg>(raidMap(jsonInt(open.p, "raidId")).object(jsonInt(open.p, "objectIndex")).rewards);
        },
        R"({"raidId": 1, "objectIndex": 0})"),
};

}  // namespace

RaidFlagsPopUp::RaidFlagsPopUp(const char* back, float okY, bool previews)
    : ModalLayer({.back = back, .close = nullptr}), previews_(previews) {
  button(addMenuTo(background, 1),
         {.looks = "c47", .text = "milleniumprison.ok", .at = {background->width() / 2, okY}, .size = 20},
         {this, &ModalLayer::menuCloseCallback});
}

// An item without an image entry draws nothing and can't be touched; the given point comes back
// instead, so the captions still have a place to hang from.
Vec RaidFlagsPopUp::addFlag(Node* parent, u32 itemId, const std::vector<Protocol::BattleFlagEffect>& effects, Vec at) {
  const auto item = CCDataTools::getItemsNameAndImg(itemId);
  if (item.size() < 2) return at;
  Node* icon = parent->add(resources().spriteWithFile("Image/" + item[1], "d756.png"), at);
  icon->setScale(0.65f);
  Protocol::Packet_S2C_LoadSingleEquipmentInfo flag;
  flag.dbId = itemId;
  for (const auto& effect : effects) flag.extraAttrs.push_back({effect.effectType, effect.value});
  m_itemPictures.emplace_back(icon, flag);
  // The bounding box takes in the 0.65 scale, which the content size does not, so captions sit
  // right under the icon as drawn.
  return {at.x, icon->boundingBox().y};
}

void RaidFlagsPopUp::addDrop(Node* parent, const Protocol::CrossBattleFlagDroped& drop, Vec at) {
  const Vec foot = addFlag(parent, drop.itemIdent, drop.effects, at);
  label(parent, "[" + drop.ownerServer + "]", foot - Vec{0, 8}, 14, raid::kPlain);
  label(parent, drop.ownerName, foot - Vec{0, 24}, 14, raid::kPlain);
}

bool RaidFlagsPopUp::onTouchBegan(const Touch& touch) {
  closeItemPanel();
  for (const auto& [icon, flag] : m_itemPictures) {
    // The second test is for DropAllDlg, where an icon may be scrolled out of view and still lie
    // under the finger.
    if (!icon->containsWorldPoint(touch.location) || !shownByScrollViews(*icon, touch.location)) continue;
    ItemInfoPanel* panel = ItemInfoPanel::sharedItemInfoPanel();
    panel->showFlagItem(flag, previews_);
    panel->setVisible(true);
    m_itemPanel = panel;
    // Places the panel at once, as the finger may not move at all.
    onTouchMoved(touch);
  }
  return true;
}

void RaidFlagsPopUp::onTouchMoved(const Touch& touch) {
  if (!m_itemPanel) return;
  const Vec at = inDesignPoints(touch.location);
  // With the finger in the lower half the panel is placed at the finger; in the upper half it is
  // lowered by its height to stay on the screen, so a finger at 500 there gives 123. The sum is in
  // design points and is scaled last.
  m_itemPanel->setPosition((at.y <= kScreenCentre.y ? at : at - Vec{0, kPanelHeight}) * screenScale());
}

// Does nothing when no panel is open, so the end of a touch, its cancelling and the destructor can
// all call it.
void RaidFlagsPopUp::closeItemPanel() {
  if (m_itemPanel) m_itemPanel->removeFromParent();
  m_itemPanel = nullptr;
}

DropDlg::DropDlg(const CBMgr::Drop& answer, bool fromResult)
    : RaidFlagsPopUp(fromResult ? "UI/a/a1027.png" : "UI/a/a1028.png", 45) {
  const Vec top{background->width() / 2, background->height()};
  picture(background, "UI/a/a928.png", top - Vec{0, 40});
  label(background, fromResult ? "crossBattle.text49" : "crossBattle.text50", top - Vec{0, 44}, 18, kPaleYellow);
  if (!fromResult)
    label(background, raidMap().object(answer.objectIndex).name, top - Vec{0, 27}, 16, kPaleYellow, kBottom);

  const CBMgr::Member* self = raidState().getSelfPlayer();
  std::vector<Protocol::CrossBattleFlagDroped> drops;
  for (const auto& drop : answer.drops) {
    // Name and server must both match. If the player isn't found among the members, nothing counts
    // as his own, and the result view shows the picture for no drops.
    const bool own = self && drop.ownerName == self->name && drop.ownerServer == self->server;
    if ((own || !fromResult) && drops.size() < kMostInARow) drops.push_back(drop);
  }
  if (drops.empty()) picture(background, fromResult ? "d1182.png" : "d1183.png", top - Vec{0, 130});
  // Centres the row: with three drops it starts 80 left of the middle, and the steps of 80 put the
  // others at the middle and 80 right of it.
  for (float x = top.x - 40 * (int(drops.size()) - 1); const auto& drop : drops) {
    addDrop(background, drop, {x, 150});
    x += 80;
  }
}

DropAllDlg::DropAllDlg(const std::vector<CBMgr::Drop>& answers) : RaidFlagsPopUp("UI/a/a173.png", 30) {
  constexpr float kBlock = 142;
  constexpr Size kView{540, 284};
  const Vec top{background->width() / 2, background->height()};
  picture(background, "UI/a/a965.png", top)->setRotation(180);
  for (const char* frame : {"d1167.png", "d1166.png"}) picture(background, frame, top);

  // The content is never shorter than the view, so a few blocks still start at the top. Three
  // answers give 426, and their blocks begin at 284, 142 and 0; a single one gives 284 and begins
  // at 142.
  float y = std::max(kView.height, kBlock * answers.size());
  Node* content =
      ScrollViewControl::scrollLayerCreate(background, kView, {kView.width, y}, {3, 60}, ScrollView::kVertical);
  for (const CBMgr::Drop& answer : answers) {
    y -= kBlock;
    Node* plate = picture(content, "UI/a/a928.png", {270, y + kBlock}, kTop);
    label(plate, raidMap().object(answer.objectIndex).name, plate->contentSize().centre(), 14, kPaleYellow);
    if (answer.drops.empty()) picture(content, "d1183.png", {270, y + 52});
    for (size_t k = 0; k < std::min(answer.drops.size(), kMostInARow); ++k)
      addDrop(content, answer.drops[k], {85 + 90 * k, y + 65});
  }
}

}  // namespace crossserver
