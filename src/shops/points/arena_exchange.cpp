#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "shops/parts.h"
#include "shops/points/points_window.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/generals/info_column.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace shops {
namespace {

constexpr u32 kPointsAnswer = 3684, kTakenGeneralsAnswer = 3685, kExchangedAnswer = 3678;
constexpr int kGeneralReward = 7, kDearFrom = 20'000, kMostCounted = 10, kVipForMore = 13;
constexpr int kExchangeTag = 1, kHighlightTag = 321;
constexpr int kColumns = 6, kRowHeight = 85, kSectionHead = 35;
constexpr Size kGridView{592, 320};
constexpr Vec kNoticeAt{295, 230};
constexpr Colour kLockedGrey{153, 153, 153};

struct exchangeItemE {
  int id;
  std::string name, picture;
  int amount, cost;
  std::string description;
  int type, value;

  bool isGeneral() const { return type == kGeneralReward; }
  bool operator==(const exchangeItemE& other) const { return name == other.name; }
};

// By the city level that unlocks them; 0 holds what is open, of each name only the latest.
std::map<int, std::vector<exchangeItemE>> goodsByLevel() {
  std::map<int, std::vector<exchangeItemE>> groups;
  for (XmlRecord record : CCDataTools::getAllArenaShopItem()) {
    const int type = record.integer("resourceType"), value = record.integer("value"),
              level = record.integer("openLevel");
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount2(type, value);
    if (texts[1].empty()) continue;
    const exchangeItemE good{record.ident(), texts[1], texts[0], record.integer("num"), record.integer("buyCost"),
                             texts[3],       type,     value};
    const bool open = level <= player::cityLevel();
    auto& group = groups[open ? 0 : level];
    if (const auto older = std::find(group.begin(), group.end(), good); open && older != group.end()) {
      *older = good;
    } else {
      group.push_back(good);
    }
  }
  return groups;
}

u32 dailyLimit() { return player::vip() >= kVipForMore ? 6 : 3; }

bool isTaken(const exchangeItemE& good) {
  const auto& ids = GlobelValue::s_athleticsGetExchangedGeneral.generalIds;
  return good.isGeneral() && std::count(ids.begin(), ids.end(), u32(good.value));
}

// Tells of a good that is no general.
class AthleticsItemInfoPanelE : public Node {
 public:
  AthleticsItemInfoPanelE() {
    const Size size = picture(this, "UI/a/a409.png", {}, kBottomLeft)->contentSize();
    frame_ = picture(this, "UI/a/a113.png", {size.width / 2, size.height - 67});
    name_ = addRow("athletics.exchange.text6", 217, {255, 153, 0});
    amount_ = addRow("athletics.exchange.text7", 182, kWhite);
    description_ = addRow("athletics.exchange.text8", 147, {255, 0, 0});
  }

  void updateLocalInfos(const exchangeItemE& good) {
    name_->setText(good.name);
    amount_->setText(std::to_string(good.amount));
    description_->setText(good.description);
    description_->parent()->setVisible(!good.description.empty());
    frame_->removeAllChildren();
    frame_->add(fitWidth(iconOf(good.picture), 80), frame_->contentSize().centre());
  }

 private:
  Label* addRow(const char* caption, float y, Colour colour) {
    Sprite* bar = picture(this, "UI/a/a111.png", {6, y}, kBottomLeft);
    label(bar, caption, {21, 12}, 14);
    return label(bar, {}, {80, 12}, 14, colour);
  }

  Sprite* frame_;
  Label *name_, *amount_, *description_;
};

// Sells goods and generals for arena points, a few times a day.
class CExchangeAthleticDialog : public PointsWindow, public OnOk {
 public:
  CExchangeAthleticDialog() { withFiles(this, {{kPointsPlate}}, &CExchangeAthleticDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!ok) return;
    ask(this, Packet_C2S_AthleticsGetIntegral(), {kPointsAnswer, kTakenGeneralsAnswer},
        &CExchangeAthleticDialog::waitResponse);
    Packet_C2S_AthleticsGetExchangedGeneral().send();
  }

  void waitResponse(float) {
    if (!take(this, {kPointsAnswer, kTakenGeneralsAnswer})) return;
    CCProgress::closeProgress();
    InitUi();
    addGrid();
  }

  void InitUi() {
    picture(this, "UI/a/a200.png", {12, 60}, kBottomLeft);
    points_ = addPlate("athletics.exchange.text2", 34);
    cost_ = addPlate("athletics.exchange.text3", 7);
    exchange_ = button(
        menu, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "athletics.exchange.text4", {575, 34}, kExchangeTag, 20, kSand},
        {this, &CExchangeAthleticDialog::menuBtnCallback});
    times_ = label(this, {}, {707, 29}, 16, kPaleYellow);
    goodPanel_ = add(make<AthleticsItemInfoPanelE>(), {630, 60});
    generalPanel_ = add(make<CCGeneralInfoPanelNew>(CCGeneralInfoPanelNew::Exchange::Arena), {128, 79}, 5);
    generalPanel_->setVisible(false);
    showPoints();
  }

  void menuBtnCallback() {
    if (cells_.empty()) return;
    const auto& purse = GlobelValue::s_athleticsGetIntegral;
    const exchangeItemE& good = cells_[wanted_ = chosen_].good;
    if (purse.exchangesToday >= dailyLimit()) return toast("athletics.exchange.text11", kToastGreen, kNoticeAt);
    if (i64{purse.points} < good.cost) return toast("athletics.exchange.text12", kToastGreen, kNoticeAt);
    if (bagIsFull()) return toast("cities.battle.text89");
    if (!good.isGeneral() && good.cost < kDearFrom) return onOk(false);
    question(this, {.text = gameText(good.isGeneral() ? "athletics.res.text44" : "athletics.res.text45", good.cost,
                                     good.name),
                    .z = good.isGeneral() ? 100 : 61,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override {
    ask(this, Packet_C2S_AthleticsExchangeItem::of(cells_[wanted_].good.id, 1), {kExchangedAnswer},
        &CExchangeAthleticDialog::waitAthleticsExchangeItemResponse, {.layer = true});
  }

  void waitAthleticsExchangeItemResponse(float) {
    if (!take(this, {kExchangedAnswer})) return;
    auto& purse = GlobelValue::s_athleticsGetIntegral;
    purse.exchangesToday = std::min<i64>(i64{purse.exchangesToday} + 1, kMostCounted);
    GlobelValue::s_loadAthleticsInfo.integral = purse.points = GlobelValue::s_athleticsExchangeItem.pointsLeft;
    showPoints();
    Cell& cell = cells_[wanted_];
    toast(gameText("athletics.exchange.text13", cell.good.name, cell.good.amount), kToastGreen, kNoticeAt);
    if (!cell.good.isGeneral()) return;
    GlobelValue::s_athleticsGetExchangedGeneral.generalIds.push_back(cell.good.value);
    cell.lock();
    choose(chosen_);
  }

 private:
  struct Cell {
    exchangeItemE good;
    MenuItem* button;
    bool locked = false;

    void lock() {
      locked = true;
      button->setColour(kLockedGrey);
    }
  };

  Label* addPlate(const char* caption, float y) {
    Sprite* plate = picture(this, kPointsPlate, {48, y}, kBottomLeft);
    label(plate, caption, {50, 14}, 14, kSand);
    return label(plate, {}, {157, 14}, 14, kSand);
  }

  void addGrid() {
    const auto groups = goodsByLevel();
    const auto lengthOf = [](const auto& goods) {
      return kSectionHead + kRowHeight * int((goods.size() + kColumns - 1) / kColumns);
    };
    float length = 0;
    for (const auto& group : groups) length += lengthOf(group.second);

    float top = std::max(length, kGridView.height);
    Node* content =
        ScrollViewControl::scrollLayerCreate(this, kGridView, {kGridView.width, top}, {25, 90}, ScrollView::kVertical);
    Menu* buttons = listMenu(content);
    for (const auto& [level, goods] : groups) {
      addSectionBar(content, gameText(level ? "athletics.exchange.text10" : "athletics.exchange.text9", level),
                    {-10, top - 3});
      for (int i = 0; i < std::ssize(goods); ++i) {
        Cell& cell = addCell(buttons, goods[i], {48 + i % kColumns * 100, top - 78 - i / kColumns * kRowHeight});
        if (level != groups.begin()->first || isTaken(cell.good)) cell.lock();
      }
      top -= lengthOf(goods);
    }
    if (!cells_.empty()) choose(0);
  }

  Cell& addCell(Menu* buttons, const exchangeItemE& good, Vec at) {
    const int index = cells_.size();
    auto* item =
        make<SpriteItem>(iconOf(good.picture), nullptr, nullptr, TapCallback{this, [this, index] { choose(index); }});
    buttons->add(fitWidth(item, 72), at, 0, index + 1);
    const float unit = item->width() / 96;
    label(item, std::to_string(good.amount), {85 * unit, 15 * unit}, 20, kSand, kRight)->setScale(unit);
    return cells_.emplace_back(Cell{good, item});
  }

  void choose(int index) {
    cells_[chosen_].button->removeChildByTag(kHighlightTag);
    const auto& [good, item, locked] = cells_[chosen_ = index];
    item->add(fitWidth(spriteOf("d473.png"), 86.4f / item->scale()), item->contentSize().centre(), 1, kHighlightTag);
    exchange_->setEnabled(!locked);
    cost_->setText(std::to_string(good.cost));
    goodPanel_->setVisible(!good.isGeneral());
    goodPanel_->updateLocalInfos(good);
    if (!generalPanel_) return;
    generalPanel_->setVisible(good.isGeneral());
    if (good.isGeneral()) generalPanel_->updateGeneralInfo(good.value, false, nullptr);
  }

  void showPoints() {
    const auto& purse = GlobelValue::s_athleticsGetIntegral;
    points_->setText(std::to_string(purse.points));
    times_->setText(gameText("athletics.exchange.text5") + strf("%u/%u", purse.exchangesToday, dailyLimit()));
  }

  std::vector<Cell> cells_;
  int chosen_ = 0, wanted_ = 0;
  MenuItem* exchange_ = nullptr;
  Label *points_ = nullptr, *cost_ = nullptr, *times_ = nullptr;
  AthleticsItemInfoPanelE* goodPanel_ = nullptr;
  Weak<CCGeneralInfoPanelNew> generalPanel_;
};

const Door kDoor = door<CExchangeAthleticDialog>("CExchangeAthleticDialog");

}  // namespace
}  // namespace shops
