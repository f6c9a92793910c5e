#include "family/talk/famous_beauty.h"

#include "config/lookups/beauty_lookups.h"
#include "config/lookups/child_lookups.h"
#include "config/xml_config.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/tooltip.h"

namespace family {

namespace {
constexpr int kCountTag = 2;
constexpr float kWordSeconds = 5, kPauseSeconds = 5;
}  // namespace

BeautyCharacterLayer::BeautyCharacterLayer(int womanId) : beauty_(womanId) {
  withFiles(this, {{"UI/a/a1237.png"}}, &BeautyCharacterLayer::resCheck);
}

void BeautyCharacterLayer::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  const std::string title = gameText("wifeandson.redfamous.cahracter") + gameText("wifeandson.redfamous.love");
  addFrame({.back = "UI/a/a1237.png", .dim = 120, .title = title, .titleSize = 18, .close = "c272", .closeInset = 10});
  const Vec middle = background->contentSize().centre();
  background->add(beauty_.portrait(), middle + Vec{0, 30});
  label(background, beauty_.name(), middle - Vec{0, 40}, 18);
  label(background, title + ":" + ChildLookups::getTemperaById(beauty_.record.integer("temperaType")), {middle.x, 60},
        14);
  const std::string liked = BeautyLookups::getFamousProperty(beauty_.record.integer("famousType")).text("name");
  label(background,
        gameText("wifeandson.redfamous.gift") + ":" + liked + "(" + gameText("wifeandson.redfamous.tip1") + ")",
        {middle.x, 30}, 14);
}

BeautyBigBody::BeautyBigBody(int womanId)
    : beauty_(womanId), backdrop_(strf("UI/a/a1239_%d.png", womanId - kFirstFamousBeauty + 1)) {
  withFiles(this, {{backdrop_, "UI/a/a1238.png"}}, &BeautyBigBody::resCheck);
}

void BeautyBigBody::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  addFrame({.back = backdrop_.c_str(), .close = "c445", .closeInset = 0});
  addMovingBody(background, beauty_.iconName(), background->contentSize().centre() - Vec{0, 40}, 1.5f)->setScale(1.2f);
  sayWord();
}

bool BeautyBigBody::onTouchBegan(const Touch& touch) {
  if (maySpeak_) sayWord();
  return ModalLayer::onTouchBegan(touch);
}

void BeautyBigBody::sayWord() {
  maySpeak_ = false;
  const int level = beauty_.intimacy().level, grade = level < 9 ? 1 : level < 35 ? 2 : 3;
  const std::string key = beauty_.record.text("temperaType") + std::to_string(grade * 10 + lrand48() % 3 + 1);
  Sprite* bubble = picture(this, "UI/a/a1238.png", {400, 100}, kCentre, 5);
  textBlock(bubble, BeautyLookups::getWomenSpeak(key), bubble->contentSize().centre() + Vec{50, 10}, 16, kWhite, {350});
  bubble->runAction(act::sequence({act::delay(kWordSeconds), act::remove()}));
  scheduleOnce("pause", kWordSeconds + kPauseSeconds, [this] { maySpeak_ = true; });
}

RedFamousChooseLayer::RedFamousChooseLayer()
    : treasures_(config::table(XML_NAME::Famous).children("Famous").where("famousType", kTreasureGift)) {
  askThen(this, Protocol::Packet_C2S_BosomFriendRedFamousInfo(), [this] { addStrip(); });
}

u32 RedFamousChooseLayer::getFamousNum(int ident) {
  const auto* owned =
      findBy(GlobelValue::s_bosomFriendRedFamousInfo.famous, &Protocol::BosomFriendFamous::famousId, u32(ident));
  return owned ? owned->count : 0;
}

void RedFamousChooseLayer::addStrip() {
  picture(this, "d1296.png", {190, 0});
  const auto cell = [this](int i) {
    auto* item = make<SpriteItem>(tablePicture(treasures_[i].text("icon")));
    item->setScale(0.5f);
    textBlock(item, {}, {40, 14}, 28, kRed, {100, 0, Align::Right})->setTag(kCountTag);
    return item;
  };
  const auto choose = [this](int i) {
    chosen_ = treasures_[i].ident();
    CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(treasures_[i].text("name"), kScreenCentre);
  };
  strip_ = list(this, {.pos = {50, -27},
                       .view = {280, 55},
                       .dir = ScrollView::kHorizontal,
                       .grid = {1, 52, 55, 26, 27},
                       .count = treasures_.count(),
                       .mark = "d1297.png",
                       .markScale = 2,
                       .pickFirst = false,
                       .cell = cell,
                       .picked = choose});
  refreshItemNum();
}

void RedFamousChooseLayer::refreshItemNum() {
  for (int i = 0; strip_ && i < strip_->count(); ++i) {
    strip_->cell(i)->child<Label>(kCountTag)->setText(std::to_string(getFamousNum(treasures_[i].ident())));
  }
}

}  // namespace family
