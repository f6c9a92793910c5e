#include "pvp/competition/goods_list.h"

#include "state/general_data.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kept.h"
#include "ui/kit/list.h"
#include "ui/widgets/stretched.h"

namespace pvp {
namespace {

using JsonType::Goods;

constexpr Size kView{610, 350};
constexpr int kColumns = 6, kRowHeight = 88, kHeadHeight = 28, kAnyCamp = 4, kDevelopZ = 58;
constexpr float kIconSide = 72;

bool suitsCamp(const Goods& good) {
  if (good.rewardType != kSpecialGeneralReward && good.rewardType != kSkinReward) return true;
  const int camp =
      good.rewardType == kSkinReward ? GeneralData::getGeneralSkinCamp(good.rewardId) : recordOf(good).integer("camp");
  const int country = player::country();
  return camp == kAnyCamp || camp == (country == 1 || country == 2 ? country + 1 : 1);
}

// Page 0 holds all that the city's level has opened.
CompetitionGoods::Pages regrouped(const CompetitionGoods::Pages& pages) {
  CompetitionGoods::Pages groups;
  for (const auto& [level, goods] : pages) {
    for (const Goods& good : goods) {
      if (suitsCamp(good)) groups[level <= player::cityLevel() ? 0 : level].push_back(good);
    }
  }
  return groups;
}

int heightOf(const std::vector<Goods>& page) {
  return kHeadHeight + kRowHeight * ((page.size() + kColumns - 1) / kColumns);
}

}  // namespace

GoodState stateOf(const Goods& good) {
  if (good.groupKey > player::cityLevel()) return GoodState::LevelTooLow;
  const i64 rank = competition().exchangeInfo.rank;
  return good.rank != 0 && (rank == 0 || rank > good.rank) ? GoodState::RankTooLow : GoodState::Open;
}

CGoodSingleShow::CGoodSingleShow() {
  const Size size = picture(this, "UI/a/a409.png", {}, kBottomLeft)->contentSize();
  const Vec iconAt{size.width / 2, size.height - 67};
  picture(this, "UI/a/a113.png", iconAt);
  icon_ = picture(this, "d756.png", iconAt);
  icon_->setScale(0.9f);
  const Rect iconArea = icon_->boundingBox();
  developButton_ = button(addMenuTo(this, 1), {.looks = "c242", .at = {iconArea.right() - 20, iconArea.y + 20}},
                          {this, &CGoodSingleShow::dunwuCallback});
  developButton_->setScale(0.7f);
  developButton_->setVisible(false);
  const auto addRow = [this](const char* caption, float y, Colour colour) {
    Sprite* row = picture(this, "UI/a/a111.png", {6, y}, kBottomLeft);
    label(row, caption, {21, 12}, 14);
    return label(row, {}, {80, 12}, 14, colour);
  };
  name_ = addRow("athletics.exchange.text6", 217, kOrange);
  count_ = addRow("athletics.exchange.text7", 182, kWhite);
  rank_ = label(this, {}, {size.width / 2, 30}, 14, kOrange);
}

void CGoodSingleShow::show(const Goods& good) {
  developButton_->setVisible(good.rewardType == kSpecialGeneralReward);
  record_ = recordOf(good);
  const auto texts = CCDataTools::getRewardIconPathAndNameAndCount1(good.rewardType, good.rewardId, good.rewardCount);
  changeIcon(icon_, texts[0]);
  name_->setText(texts[1]);
  count_->setText(std::to_string(good.rewardCount));
  rank_->setText(competitionText(157 + std::clamp<int>(good.rank, 0, kSignUp)));
}

void CGoodSingleShow::dunwuCallback() {
  if (!record_) return;
  openWindow("CCSpecialGeneralDevelop"_door,
             {.z = kDevelopZ, .p = jsonOf({{"generalId", record_.integer("generalId")}, {"feed", false}})});
}

CExchangeList::CExchangeList(Callback<> picked) : picked_(std::move(picked)) {
  grid_ = picture(this, "UI/a/a200.png", {12, 60}, kBottomLeft);
  details_ = add(make<CGoodSingleShow>(), {630, 60});
}

void CExchangeList::updateList(const CompetitionGoods::Pages& pages) {
  const auto* former = grid_->child<ScrollView>();
  const float place = former ? scrolled(*former) : 0;
  marker_ = nullptr;
  grid_->removeAllChildren();
  const auto groups = regrouped(pages);
  float height = 0;
  for (const auto& group : groups) height += heightOf(group.second);

  float top = std::max(height, kView.height);
  Node* content = ScrollViewControl::scrollLayerCreate(grid_, kView, {kView.width, top}, {3, 3}, ScrollView::kVertical);
  Menu* menu = listMenu(content);
  for (const auto& [level, goods] : groups) {
    Sprite* bar = picture(content, "UI/a/a640.png", {305, top}, kTop);
    label(bar,
          level == 0 ? gameText("athletics.exchange.text9")
                     : std::to_string(level) + gameText("horse.zhuanji.text14") + gameText("generalsoul.text12"),
          middleOf(bar), 14, kPaleYellow);
    for (int i = 0; i < std::ssize(goods); ++i) {
      addCell(content, menu, goods[i],
              {int(kView.width) * (i % kColumns) / kColumns + 44, top - kHeadHeight - 44 - i / kColumns * kRowHeight});
    }
    top -= heightOf(goods);
  }
  if (!marker_) chosen_.reset();  // it has gone
  scrollTo(*grid_->child<ScrollView>(), place);
}

void CExchangeList::addCell(Node* content, Menu* menu, const Goods& good, Vec at) {
  const std::string icon =
      CCDataTools::getRewardIconPathAndNameAndCount1(good.rewardType, good.rewardId, good.rewardCount)[0];
  if (icon.empty()) return;
  const TapCallback tap{this, [this, good](Object* item) { goodCallback(good, static_cast<Node*>(item)); }};
  MenuItem* item = menu->add(make<SpriteItem>(iconOf(icon), nullptr, nullptr, tap), at);
  fitWidth(item, kIconSide);
  label(content, std::to_string(good.rewardCount), at + Vec{31, -26}, 16, kPaleYellow, kRight);
  if (stateOf(good) != GoodState::Open)
    content->add(make<ColourLayer>(kBlack, 120, Size{kIconSide, kIconSide}), at - Vec{kIconSide / 2, kIconSide / 2}, 2);
  if (chosen_ && chosen_->groupKey == good.groupKey && chosen_->position == good.position) goodCallback(good, item);
}

void CExchangeList::goodCallback(const Goods& good, Node* item) {
  if (marker_) marker_->removeFromParent();
  marker_ = picture(item, "d473.png", middleOf(item), kCentre, 1);
  marker_->setScale(0.9f / item->scale());
  chosen_ = good;
  picked_();
  details_->show(good);
}

}  // namespace pvp
