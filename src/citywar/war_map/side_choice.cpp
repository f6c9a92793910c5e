#include "citywar/war_map/war_bar.h"
#include "citywar/war_map/war_guide.h"
#include "config/xml_config.h"
#include "platform/clock.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

namespace citywar {

namespace {

constexpr int kSides = 6;
constexpr const char* kStories[kSides] = {"worldFight.explain.caocao",  "worldFight.explain.mateng",
                                          "worldFight.explain.liubei",  "worldFight.explain.liubiao",
                                          "worldFight.explain.sunquan", "worldFight.explain.yuanshao"};

std::string strengthNote(const SideStrength& strength) {
  return strength.food == 1 ? ""
                            : gameText(strength.food < 1 ? "worldfight.label.text236" : "worldfight.label.text237");
}

// The six warlords: to choose one, or only to see who is left.
class WarFightMasterChooseLayer : public ModalLayer {
 public:
  // Without a `side` the first that can be chosen is.
  WarFightMasterChooseLayer(bool choosing, std::optional<int> side)
      : ModalLayer({.close = nullptr}), m_choosing(choosing) {
    plate(this, "UI/a/a546_3.png", {}, kDesignSize, kBottomLeft);
    Node* title = plate(this, "UI/a/a546_2.png", {380, 425}, {258, 49});
    picture(title, choosing ? "d887.png" : "d953.png", middleOf(title) - Vec{choosing ? 40 : 0, 0});
    plate(this, "UI/a/a546.png", {160, 215}, {237, 366});
    picture(plate(this, "UI/a/a546_1.png", {560, 248}, {496, 308}), "d887_1.png", {248, 253});
    m_info = add(make<Node>(), {}, 1);
    addMasters();
    for (int each : m_sides) {
      if (!m_chosenSide && each == side.value_or(each)) selectWithId(each);
    }
    button(menu, {"c48", "worldfight.label.text1", {665, 60}}, {this, &ModalLayer::menuCloseCallback});
    if (choosing) {
      button(menu, {"c47", "worldfight.label.text3", {445, 60}},
             {this, &WarFightMasterChooseLayer::menuItemComfirmCallback});
      button(menu, {"c47", "worldfight.label.text2", {160, 70}},
             {this, &WarFightMasterChooseLayer::menuItemRandomCallback});
      if (m_ownMasterFell)
        scheduleOnce("tell", 0, [] {
          tell(gameText("worldfight.label.text341", sideName(GlobelValue::s_worldCityMasterLost.lostSide)));
        });
    }
    showWarGuide(WarGuide::Sides, this);
  }

  void menuCloseCallback(Object*) override { m_choosing ? WarFightUILayer::backToMainCity() : removeFromParent(); }

 private:
  void addMasters() {
    m_sides = config::types("WorldFightType").integers("ident");
    if (!m_sides.empty()) m_sides.erase(m_sides.begin());  // nobody's
    m_list = list(this, {.pos = {60, 100},
                         .view = {200, 260},
                         .grid = {2, 90, 90, 53, 40},
                         .count = int(m_sides.size()),
                         .mark = "d385.png",
                         .markScale = 1.3f,
                         .pickFirst = false,
                         .cell = [this](int i) { return masterButton(m_sides[i]); },
                         .picked = [this](int i) { updateInfo(m_sides[i]); }});
  }

  Node* masterButton(int side) {
    const auto face = [&] { return plateOf(("Image/" + sideRecord(side).text("icon")).c_str(), {96, 96}); };
    Sprite* faint = face();
    faint->setOpacity(100);
    auto* item = make<SpriteItem>(face(), face(), faint);
    item->setScale(0.75f);
    item->setTag(side);
    const bool alive = holds(GlobelValue::s_worldCityAliveMater.masters, side);
    if (!alive) overlaid(item, "d887_2.png");
    m_ownMasterFell |= !alive && u32(side) == GlobelValue::s_worldCityPrepare.masterId;
    item->setEnabled(alive && u32(side) != GlobelValue::s_worldCityBetrayalMaster.master);
    return item;
  }

  void selectWithId(int side) {
    const int index = std::find(m_sides.begin(), m_sides.end(), side) - m_sides.begin();
    if (auto* item = static_cast<MenuItem*>(m_list->cell(index)); item && item->enabled()) m_list->pick(index);
  }

  void updateInfo(int side) {
    m_chosenSide = side;
    if (m_choosing) setTag(side);
    m_info->removeAllChildren();
    Node* frame = picture(m_info, "d783.png", {420, 270});
    portrait(frame, sideRecord(side).text("icon"), middleOf(frame));
    labelOn(plate(m_info, "UI/a/a535.png", {420, 190}, {130, 25}), sideName(side), 18);
    if (side >= 1 && side <= kSides) addScrollingText(m_info, {495, 105, 275, 225}, gameText(kStories[side - 1]));
    const SideStrength strength(side);
    const std::pair<std::string, float> lines[] = {
        {gameText("worldfight.label.text233", sideName(side), strength.players), 330},
        {strengthNote(strength), 160},
        {gameText("worldfight.label.text234", percentText(strength.troopFactor())), 140},
        {gameText("worldfight.label.text235", percentText(strength.foodFactor())), 120}};
    for (const auto& [text, y] : lines) label(m_info, text, {350, y}, 16, kRed, kBottomLeft);
  }

  void menuItemRandomCallback() {
    srand48(clocks::now());
    int side = m_chosenSide;
    while (side == m_chosenSide) side = lrand48() % kSides + 1;
    selectWithId(side);
    toast("worldfight.label.text4", kToastYellow, {400, 350});
  }

  void menuItemComfirmCallback() {
    if (!m_chosenSide) return;
    const std::string name = sideName(m_chosenSide);
    const SideStrength strength(m_chosenSide);
    const std::string text = strength.food == 1
                                 ? gameText("worldfight.label.text5", name)
                                 : gameText("worldfight.label.text238", name, strengthNote(strength),
                                            percentText(strength.troops), percentText(strength.food), name);
    confirm(this, text, [this] {
      CCProgress::openProgress();
      askThen(this, Packet_C2S_WorldCityMasterChoose::of(m_chosenSide), [this] { waitChooseRes(); });
    });
  }

  // A refusal leaves the waiting layer to its time-out.
  void waitChooseRes() {
    const auto& answer = GlobelValue::s_worldCityMasterChoose;
    if (answer.result != 0) return;
    CCProgress::closeProgress();
    if (sideRecord(answer.side) && cityRecord(answer.cityId))
      toast(gameText("worldfight.label.text239", sideName(answer.side), cityName(answer.cityId)), kToastGreen);
    removeFromParent();
  }

  bool m_choosing, m_ownMasterFell = false;
  int m_chosenSide = 0;
  std::vector<int> m_sides;
  ListView* m_list = nullptr;
  Node* m_info;
};

const Door kDoor = door(
    "WarFightMasterChooseLayer",
    [](const Open& open) -> Node* {
      return make<WarFightMasterChooseLayer>(
          jsonBool(open.p, "choose"), open.p.isMember("side") ? std::optional(jsonInt(open.p, "side")) : std::nullopt);
    },
    R"({"choose": true})");

}  // namespace

}  // namespace citywar
