#include "activity/season_pass/level_tab.h"

#include "activity/season_pass/side_panel.h"
#include "protocol/requests/activities.h"
#include "protocol/season_pass.h"
#include "state/globel_value.h"

namespace activity {
namespace {

using Data = PassportTZData;

constexpr int kColumns = 5, kTopZ = 255;
constexpr float kPitch = 111, kBarY = 255, kIcon = 74;

void addGetState(Node* cell, Data::Track track, int key) {
  const Data::State state = Data::getGetState(track, key);
  std::string text = gameText("passport.text28");
  if (state == Data::kClaimable) {
    text = gameText("passport.next.canGet");
    if (key < 0) text += std::to_string(Data::getOverLvRewardNum(track, key)) + gameText("passport.text37");
  } else if (state == Data::kAhead) {
    text = gameText(key == Data::kSmallKey ? "passport.text31"
                    : key == Data::kBigKey ? "passport.text32"
                                           : "passport.next.canGetLv",
                    key);
  }
  Sprite* banner = picture(cell, state == Data::kClaimable ? "UI/a/a1298_2.png" : "UI/a/a1298_1.png",
                           {cell->width() / 2, cell->height() - 5}, kTop);
  label(banner, text, banner->contentSize().centre(), 16, {8, 44, 22});
}

void AddCover(Node* cell, Vec at) {
  cell->add(make<ColourLayer>(kBlack, 120, Size{kIcon, kIcon}), at - Vec{kIcon / 2, kIcon / 2});
  picture(cell, "d1349.png", at);
}

void addLevelReward(Node* cell, const SingleReward& reward, Vec at, Data::Track track, int key) {
  cell->add(countedIcon(lookedUp(reward), kIcon, 16), at);
  if (track == Data::kSpecial && !Data::advanced()) AddCover(cell, at);
  if (Data::getGetState(track, key) == Data::kClaimed) picture(cell, "d1339_1.png", at);
}

}  // namespace

PassportAwardLayer::PassportAwardLayer()
    : background_(picture(this, "UI/a/a1293.png", {5, 5}, kBottomLeft)),
      info_(background_->add(make<Node>(), {90, 20})),
      strip_(background_->add(make<Node>(), {232, 0})) {
  Menu* menu = addMenuTo<MyMenu>(background_, kTopZ);
  button(menu, {"c235", "passport.text5", {90, 30}, kNoTag, 16, kWhite},
         {this, [] { openWindow("PassportAdvanceLayer", {.z = kTopZ}); }});
  button(menu, {.looks = "c508", .at = {200, kBarY}}, {this, [this] { turnPage(-1); }});
  button(menu, {.looks = "c509", .at = {720, kBarY}}, {this, [this] { turnPage(1); }});

  const TapCallback fold{this, &PassportAwardLayer::ItemSideLayerCallback};
  openButton_ = button(menu, {.looks = "d933.png"}, fold);
  openButton_->setPosition({openButton_->width() / 2 - 5, 395});
  picture(openButton_, "c09_1.png", openButton_->contentSize().centre());
  picture(openButton_, "d934.png", openButton_->contentSize().corner() - Vec{15, 0});
  closeButton_ = button(menu, {.looks = "d933.png", .at = {350, 395}}, fold);
  picture(closeButton_, "c316_1.png", closeButton_->contentSize().centre() - Vec{5, 0});
  closeButton_->setVisible(false);

  ScrollToNowLv();
  watchAnswers<Protocol::Packet_S2C_PassportGetLevelReward>(this, &PassportAwardLayer::waitGetReward);
}

void PassportAwardLayer::ReShowLvAndExp() {
  info_->removeAllChildren();
  const auto addTrack = [this](const char* emblem, const char* name, float y) {
    Sprite* sign = picture(info_, emblem, {0, y});
    picture(sign, name, {sign->width() / 2, 20});
  };
  addTrack("d1351.png", "d1353.png", 330);
  addTrack("d1352.png", "d1354.png", 120);
  label(info_, "Lv." + std::to_string(Data::level()), {0, 250}, 18);
  label(info_, "passport.text3", {0, 220}, 16);
  label(info_, strf("%d/%d", i32(GlobelValue::s_passportInfo.exp), Data::getCurlvExpNeed(Data::level())), {0, 200}, 16,
        {98, 245, 1});
}

void PassportAwardLayer::ScrollToNowLv() {
  page_ = Data::getCurIdent() / kColumns;
  refreshRewards();
  if (box_) box_->refreshInfo();
}

void PassportAwardLayer::turnPage(int by) {
  if (page_ + by < 0 || (by > 0 && page_ >= (Data::lv_num + 1) / kColumns)) return;
  page_ += by;
  refreshRewards();
}

void PassportAwardLayer::refreshRewards() {
  strip_->removeAllChildren();
  Sprite* groove = picture(strip_, "b59_1.png", {0, kBarY}, kLeft);
  Sprite* bar = picture(groove, "b59_2.png", {0, groove->height() / 2}, kLeft);
  int start = page_ * kColumns;
  if (const int lastStart = int(Data::allLv.size()) - kColumns; start >= lastStart) {
    start = std::max(lastStart, 0);
    groove->setScaleX(0.5f);  // the two columns of the over-levels lie off the bar
  }

  const i64 level = Data::level();
  float fill = 0;
  int last = 0;
  for (int i = 0; i < kColumns && Data::getLv(start + i) != Data::kNoLevel; ++i) {
    const int key = Data::getLv(start + i), next = Data::getLv(start + i + 1);
    strip_->add(createSingleLvAward(key), {kPitch * i, 0});
    if (key <= 0) continue;
    last = i;
    const bool current = key <= level && (next < 0 || level < next);
    if (current) fill = i + (next < 0 ? 0 : float(level - key) / (next - key));
    Sprite* marker = picture(strip_, current ? "d1348.png" : "d1347.png", {kPitch * i, kBarY});
    label(marker, std::to_string(key), marker->contentSize().centre(), current ? 18 : 16);
  }
  bar->setScaleX(last > 0 ? std::min(fill / last, 1.f) : 0);
}

Node* PassportAwardLayer::createSingleLvAward(int key) {
  Node* column = make<Node>();
  Sprite* ordinary = picture(column, "UI/a/a1296.png", {0, 345});
  if (const auto& rewards = Data::getRewards(Data::kOrdinary, key); !rewards.empty())
    addLevelReward(ordinary, rewards.front(), ordinary->contentSize().centre() - Vec{0, 10}, Data::kOrdinary, key);
  addGetState(ordinary, Data::kOrdinary, key);

  Sprite* special = picture(column, "UI/a/a1297.png", {0, 125});
  Vec at{special->width() / 2, special->height() - 75};
  for (const SingleReward& reward : Data::getRewards(Data::kSpecial, key)) {
    addLevelReward(special, reward, at, Data::kSpecial, key);
    at.y -= 80;
  }
  addGetState(special, Data::kSpecial, key);
  return column;
}

void PassportAwardLayer::ItemSideLayerCallback() {
  if (!box_) box_ = add(make<PassportBoxLayer>(), {}, kTopZ);
  const bool out = openButton_->visible();
  openButton_->setVisible(!out);
  closeButton_->setVisible(out);
  box_->setVisible(out);
}

void PassportAwardLayer::waitGetReward(float) {
  if (!take<Protocol::Packet_S2C_PassportGetLevelReward>(this)) return;
  ScrollToNowLv();
  Protocol::Packet_C2S_PassportInfo().send();
}

}  // namespace activity
