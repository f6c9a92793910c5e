#include "campaign/ancient_city/automatic/one_key_settings.h"

#include "campaign/ancient_city/automatic/sweep.h"
#include "ui/kit/count_field.h"

namespace campaign::ancient {
namespace {

using Self = YiJianExploreLayer;

constexpr Vec kSheetAt{55, 85};

constexpr struct {
  Self::sets tag;
  Vec box;
  float labelX;
  int text;
  ForPlayer<bool>* setting;
} kOptions[] = {
    {Self::kBuyCount, {88, 430}, 150, 112, &Self::s_isBuyCount},
    {Self::kInSecret, {425, 430}, 490, 114, &Self::s_isInSecret},
    {Self::kMustSecret, {88, 370}, 150, 115, &Self::s_isMustSecret},
    {Self::kAcceptChange, {425, 370}, 490, 126, &Self::s_isAcceptChange},
    {Self::kBuyLong, {88, 310}, 150, 127, &Self::s_isBuyLong},
    {Self::kBuyGold, {425, 310}, 490, 128, &Self::s_isBuyGold},
};

constexpr struct {
  Self::openBag tag;
  Vec box;
  float labelX;
  const char* text;
} kTreasureChoices[] = {
    {Self::kAsItIs, {86, 205}, 195, "dialog.ancientCity.text117"},
    {Self::kOneCheapChange, {425, 205}, 565, "dialog.ancientCity.text118"},
    {Self::kOneDearChange, {86, 155}, 235, "dialog.ancientCity.text119"},
    {Self::kUntilBestGrade, {425, 155}, 600, "dialog.ancientCity.text120"},
};

}  // namespace

void addOneKeyHeader(Node* window, int cityId, float captionX, float nameX) {
  label(window, "dialog.ancientCity.text97", {370, 433}, 22, kCream);
  picture(window, "UI/a/a928.png", {400, 404});
  label(window, gameText("dialog.ancientCity.text96", ""), {400 + captionX, 404}, 18, kCream);
  label(window, cityRecord(cityId).text("name"), {400 + nameX, 404}, 18, kPurpleJade);
}

Self::YiJianExploreLayer(int cityId, CCAncientCityDialog* layer) : cityId_(cityId), cities_(layer) {
  withFiles(this, {{kOneKeyBackground, "UI/a/a931_1.png", "UI/a/a{928..930}.png"}}, &Self::resCheck);
}

void Self::resCheck(bool ok, int) {
  if (loaded(this, ok)) init();
}

void Self::init() {
  static constexpr Piece kLayout[] = {
      label("dialog.ancientCity.text111", {160, 370}, 18),
      label("dialog.ancientCity.text138", {400, 30}, 12, kRed),
      button("c207_1.png", "dialog.ancientCity.text121", {400, 60}, calls<&Self::start>),
  };
  addFrame({.back = kOneKeyBackground});
  addOneKeyHeader(this, cityId_, -40, 40);
  addPieces(this, kLayout, {.menu = menu});
  Node* content = ScrollViewControl::scrollLayerCreate(this, {680, 270}, {680, 380}, kSheetAt, ScrollView::kVertical);
  Node* sheet = content->add(make<Node>(), -kSheetAt);
  addOptions(sheet);
  addTreasureChoice(sheet);
  addCount();
}

void Self::addCount() {
  const Sprite* box = picture(this, "UI/a/a929.png", {314, 365});
  count_ = countField(this, {.start = s_counts, .least = 0, .most = [] { return s_allCounts; }});
  count_->whenTyped = [](i64 typed) { return std::max<i64>(std::min<i64>(typed, s_allCounts), 1); };
  count_->addInput(box->position(), box->boundingBox(), 18, kCentre);
  count_->onChange({this, [](i64 count) { s_counts = count; }});
  auto addArrow = [this](int tag, Vec at, int step) {
    MenuItem* arrow = count_->addStep(menu, {.looks = "c330_1.png", .at = at, .tag = tag}, step);
    arrow->setRotation(-90 * step);
    arrow->setScale(0.5f);
  };
  addArrow(0, {363, 364}, 1);
  addArrow(1, {266, 365}, -1);
}

void Self::addOptions(Node* sheet) {
  Menu* boxes = listMenu(sheet);
  for (const auto& option : kOptions) {
    const TapCallback flip{this, [setting = option.setting] { *setting = !*setting; }};
    boxes->add(make<TickBox>(*option.setting, flip), option.box, 0, option.tag);
    label(sheet, gameText(strf("dialog.ancientCity.text%d", option.text)), {option.labelX, option.box.y}, 18, kCream,
          kLeft);
  }
}

void Self::addTreasureChoice(Node* sheet) {
  label(sheet, "dialog.ancientCity.text116", {170, 240}, 18);
  Menu* boxes = listMenu(sheet);
  Sprite* mark = picture(sheet, "d658_2.png", {}, kCentre, kLabelZ);
  for (const auto& choice : kTreasureChoices) {
    auto choose = [mark, &choice] {
      bagTag = choice.tag;
      mark->setPosition(choice.box);
    };
    button(boxes, {.looks = "d658_1.png", .at = choice.box, .tag = choice.tag}, {this, choose});
    label(sheet, choice.text, {choice.labelX, choice.box.y}, 18, kCream);
    if (choice.tag == bagTag) choose();
  }
}

void Self::start() {
  if (count_->value() < 1) return toast("dialog.ancientCity.text125");
  removeFromParent();
  openWindow("CCAncientCityYiJianDialog", {.z = kPageZ, .p = jsonOf({{"value", cityId_}}), .opener = cities_});
}

static const Door kDoor = door("YiJianExploreLayer", cityPage<YiJianExploreLayer>, kExampleCity);

}  // namespace campaign::ancient
