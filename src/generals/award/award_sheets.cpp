#include "generals/award/award_sheets.h"

#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

constexpr int kHeadTag = 777, kFirstSeniorLevel = 201;
constexpr int kSeniorCostTypes[] = {39, 40, 41, 60};
constexpr Vec kHeadAt{380, 326};
constexpr float kTextSize = 21, kFullBar = 1.19f;
constexpr Colour kHeading{243, 243, 218}, kGreen{102, 255, 0}, kYellow{255, 255, 0}, kCyan{102, 255, 255},
    kBlue{30, 140, 251};

XmlRecord seniorCost(int level, int type) {
  return CCDataTools::getSeniorArmiesLevelXml(level).children("Cost").find("costType", type);
}

std::string troopsAt(int level) { return CCDataTools::getArmiesLevelXml(level).text("troop"); }

}  // namespace

SeniorAmounts seniorCostOf(int level) {
  SeniorAmounts amounts;
  for (size_t i = 0; i < amounts.size(); ++i) amounts[i] = seniorCost(level, kSeniorCostTypes[i]).integer64("value");
  return amounts;
}

AwardSheet::AwardSheet() {
  static constexpr Piece kLayout[] = {
      picture("UI/a/a533.png", {145, 61}, kBottomLeft),
      label("dialog.award.text1", {445, 427}, 16, kPaleYellow),
      picture("UI/a/a113.png", kHeadAt),
      picture("UI/a/a535.png", {380, 247}),
  };
  addPieces(this, kLayout);
  name_ = label(this, {}, {380, 247}, 18);
}

void AwardSheet::showGeneral(int generalId, const std::string& name) {
  const XmlRecord general = CCDataTools::getGeneralInfo(generalId);
  name_->setText(name);
  name_->setColour(qualityColour(general.integer("qualityType")));
  removeChildByTag(kHeadTag);
  if (!general) return;
  const std::string head = GeneralTools::getGeneralHeadIconPath(generalId);
  add(resources().spriteWithFile(head, CCReourceManager::kStandByPicture), kHeadAt, 1, kHeadTag);
}

Label* AwardSheet::addStock(int place, int icon, const char* family, Colour ink) {
  const Vec at{170.f + 125 * place, 30};
  picture(this, strf("%s_%d.png", family, icon), at)->setScale(0.5f);
  return label(this, {}, at + Vec{20, 0}, 13, ink, kLeft);
}

Label* AwardSheet::addValueAfter(Node* parent, const std::string& key, Vec at, Colour captionInk, Colour ink) {
  const Label* caption = label(parent, gameText(key), at, kTextSize, captionInk);
  return label(parent, {}, at + Vec{caption->width() / 2, 0}, kTextSize, ink, kLeft);
}

NormalAwardSheet::NormalAwardSheet() {
  bar = picture(this, "b31.png", {380, 200});
  fill_ = picture(bar, "b30.png", {25, bar->height() / 2}, kLeft);
  fill_->setScaleX(0);
  progress_ = label(bar, "-/-", bar->contentSize().centre(), 18, {255, 255, 176});

  Sprite* box = picture(this, "UI/a/a534.png", {615, 130}, kBottomLeft);
  level_ = addValueAfter(box, "dialog.award.text2", {66, 187}, kHeading, kGreen);
  label(box, "dialog.award.text3", {76, 152}, kTextSize, kHeading);
  troops_ = addValueAfter(box, "dialog.award.text5", {50, 120}, kYellow, kYellow);
  label(box, "dialog.award.text4", {76, 87}, kTextSize, kHeading);
  nextTroops_ = addValueAfter(box, "dialog.award.text5", {50, 55}, kCyan, kCyan);
  stocks_ = {addStock(0, 1, "d784", kGreen), addStock(1, 2, "d784", kCyan), addStock(2, 3, "d784", kBlue),
             addStock(3, 5, "d784", kBlue)};
}

void NormalAwardSheet::showLevel(int level, i64 exp, i64 needed, bool last) {
  level_->setText(std::to_string(level));
  troops_->setText(troopsAt(level));
  nextTroops_->setText(last ? "" : troopsAt(level + 1));
  progress_->setText(std::to_string(exp) + "/" + std::to_string(needed));
  fill_->setScaleX(needed > 0 ? std::min(float(exp) / needed, 1.f) * kFullBar : 0);
}

SeniorAwardSheet::SeniorAwardSheet(int lastStockIcon) {
  Sprite* box = picture(this, "UI/a/a534_2.png", {555, 74}, kBottomLeft);
  level_ = addValueAfter(box, "dialog.award.text2", {66, 287}, kHeading, kGreen);
  label(box, "dialog.award.text3", {76, 262}, kTextSize, kHeading);
  now_ = addRows(box, {70, 230});

  nextLevel = add(make<Node>(), {});
  label(nextLevel, "dialog.award.text4", {631, 201}, kTextSize, kHeading);
  next_ = addRows(nextLevel, {625, 169});
  const XmlRecords costs = CCDataTools::getSeniorArmiesLevelXml(kFirstSeniorLevel).children("Cost");
  for (int i = 0; i < int(costs_.size()); ++i) {
    const Vec at{240.f + 80 * i, 130};
    if (const XmlRecord kind = CCDataTools::getRewardInfo(costs[i].integer("costType")))
      nextLevel->add(resources().spriteWithFile("Image/" + kind.text("icon1")), at)->setScale(0.6f);
    costs_[i] = label(nextLevel, {}, at + Vec{18, 0}, 25, kWhite, kLeft);
    stocks_[i] = addStock(i, i + 1 < int(stocks_.size()) ? 4 + i : lastStockIcon, "d910", kWhite);
  }
  lastLevelMark_ = picture(this, "d1141.png", {380, 170});
  lastLevelMark_->setVisible(false);
}

SeniorAwardSheet::Rows SeniorAwardSheet::addRows(Node* parent, Vec first) {
  Rows rows;
  for (int i = 0; i < int(rows.size()); ++i)
    rows[i] = addValueAfter(parent, strf("dialog.awardNew.text%d", i + 1), first - Vec{0, 25.f * i}, kWhite, kYellow);
  return rows;
}

void SeniorAwardSheet::showRows(const Rows& rows, int level) {
  const std::vector<int> effects = CCDataTools::getNewSeniorArmiesLevelXml(level);
  rows[0]->setText(troopsAt(level));
  for (size_t i = 1; i < rows.size(); ++i) rows[i]->setText(std::to_string(effects[i - 1]));
}

void SeniorAwardSheet::showLevel(int level) {
  const bool last = level >= kLastSeniorLevel;
  level_->setText(std::to_string(level));
  showRows(now_, level);
  nextLevel->setVisible(!last);
  lastLevelMark_->setVisible(last);
  if (last) return;
  showRows(next_, level + 1);
  for (size_t i = 0; i < costs_.size(); ++i)
    costs_[i]->setText(seniorCost(level + 1, kSeniorCostTypes[i]).text("value"));
}

void SeniorAwardSheet::showStocks(const SeniorAmounts& owned) {
  for (size_t i = 0; i < stocks_.size(); ++i) stocks_[i]->setText(std::to_string(owned[i]));
}

}  // namespace generals
