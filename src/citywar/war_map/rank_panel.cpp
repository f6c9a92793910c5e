#include "citywar/war_map/rank_panel.h"

namespace citywar {

namespace {

constexpr int kRanksPerPage = 10, kMedalRanks = 3;

void addRank(Node* rows, const std::string& rank, const WorldCityRank& record, float y, Colour colour) {
  label(rows, rank, {25, y}, 16, colour);
  label(rows, figure(record.score), {87, y}, 16, colour);
  label(rows, record.name, {205, y}, 16, colour);
  label(rows, sideName(record.side), {312, y}, 16, colour);
}

}  // namespace

WarFightRankPanel::WarFightRankPanel() {
  Menu* menu = addMenuTo(this);
  m_rankHeader = button(menu, {"d832.png"}, {});
  m_rankHeader->setAnchor(kTopRight);
  m_rankHeader->setPosition({m_rankHeader->width() / 2 + 730, 480});
  label(m_rankHeader, "worldfight.label.text128", {65, m_rankHeader->height() / 2}, 18)->showWhile({this, [this] {
                                                                                                      return !m_open;
                                                                                                    }});
  Menu* tabs = addMenuTo(m_rankHeader, 1);
  tabs->showWhile({this, [this] { return m_open; }});
  addTab(tabs, kOwnSide, "worldfight.label.text129", 75);
  addTab(tabs, kAllSides, "worldfight.label.text130", 200);

  Node* panel = menu->add(make<SpriteItem>(plateOf("UI/a/a493_1.png", {338, 302})), {718, 445});
  panel->setAnchor(kTopRight);
  panel->showWhile({this, [this] { return m_open; }});
  m_rankRows = panel->add(make<Node>(), {}, 1);
  Menu* pages = addMenuTo(panel, 1);
  for (int by : {-1, 1}) {
    Node* item =
        button(pages, {.looks = "c56", .at = {by < 0 ? 150 : 240, 5}}, {this, [this, by] { pageCallback(by); }});
    item->setAnchor(kTopRight);
    picture(item, by < 0 ? "d360.png" : "d361.png", middleOf(item), kCentre, 1)->setRotation(-90);
  }
  m_pageLabel = digits(panel, "*/*", kWhiteDigits, 0.3f, {165, -28});

  Node* fold =
      button(addMenuTo(this, 1), {.looks = "c65", .at = {800, 485}}, {this, &WarFightRankPanel::menuItemExtCallback});
  fold->setAnchor(kTopRight);
  m_panelArrow = picture(fold, "d865_1.png", middleOf(fold), kCentre, 1);
}

void WarFightRankPanel::addTab(Menu* tabs, Tab tab, const char* caption, float x) {
  const auto wide = [](const char* frame) {
    Sprite* look = spriteOf(frame);
    look->setScaleX(1.5f);
    return look;
  };
  auto* item =
      make<SpriteItem>(wide("c264_1.png"), wide("c264_2.png"), wide("c264_2.png"), TapCallback{this, [this, tab] {
                                                                                                 m_tab = tab;
                                                                                                 askForPage(1);
                                                                                               }});
  item->setContentSize({item->width() * 1.5f, item->height()});
  label(item, caption, middleOf(item) - Vec{5, 0}, 15, kPaleYellow);
  item->enableWhile({this, [this, tab] { return m_tab != tab; }});
  tabs->add(item, {x, m_rankHeader->height() / 2});
}

void WarFightRankPanel::menuItemExtCallback() {
  m_open = !m_open;
  m_rankHeader->setX(730 + (m_open ? 0 : m_rankHeader->width() / 2));
  m_panelArrow->setFrameNamed(m_open ? "d865_2.png" : "d865_1.png");
  if (m_open) askForPage(1);
}

void WarFightRankPanel::pageCallback(int by) {
  const i64 page = i64(GlobelValue::s_wordCityRankList.page) + by;
  if (by < 0 ? page >= 1 : page <= GlobelValue::s_wordCityRankList.pageCount) askForPage(page);
}

void WarFightRankPanel::askForPage(i64 page) {
  ask(this, Packet_C2S_WorldCityRankList::of(m_tab == kOwnSide ? ownSide() : 0, page), &WarFightRankPanel::waitPageInfo,
      {.layer = true});
}

void WarFightRankPanel::waitPageInfo(float) {
  if (!take<Packet_S2C_WorldCityRankList>(this)) return;
  const auto& list = GlobelValue::s_wordCityRankList;
  m_pageLabel->setText(figure(list.page) + "/" + figure(list.pageCount));
  m_rankRows->removeAllChildren();
  for (int i = 0; const WorldCityRank& record : list.ranks) {
    const i64 rank = (i64(list.page) - 1) * kRanksPerPage + i + 1;
    addRank(m_rankRows, figure(rank), record, 283 - 27 * i++, rank <= kMedalRanks ? kYellow : kWhite);
  }
  addRank(m_rankRows, list.ownRank ? figure(list.ownRank) : "-", list.own, 13, kGreen);
}

}  // namespace citywar
