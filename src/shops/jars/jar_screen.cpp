#include "shops/jars/jar_window.h"
#include "shops/parts.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/resources/resource_manager.h"

namespace shops {
namespace {

using jars::kJars;

constexpr int kMenuZ = 15, kFlightZ = 20, kWonMarkTag = 325;
constexpr int kNoFreeHitsFrame = 10;  // it and the caption's frame lie between those of 9 and of 10
constexpr float kWinRoom = 270;       // left of the jars
constexpr Colour kPriceColour{255, 255, 99};

Sprite* rewardPicture(XmlRecord reward, float side) {
  Sprite* sprite =
      resources().spriteWithFileExt("Image/ResType/" + reward.text("costType") + "_" + reward.text("value") + ".jpg");
  sprite->width() > 0 && sprite->height() > 0 ? sprite->stretchTo({side, side}) : sprite->setContentSize({side, side});
  return sprite;
}

std::string priceText(int price) {
  return gameText("playjar.text4") + std::to_string(price) + gameText("playjar.text5");
}

}  // namespace

void JarWindow::layOut() {
  addFrame({.back = page_.back, .close = nullptr, .menuZ = kMenuZ});
  static constexpr Piece kLayout[] = {
      picture("c240_1.png", {685, 280}),
      picture("d781_11.png", {745, 255}),
      button("c241", "", {685, 120}, calls<&JarWindow::zdClickCallback>),
  };
  addPieces(this, kLayout, {.menu = menu});
  const auto addSigned = [this](const char* sign, float x, TapCallback tap) {
    Node* item = button(menu, {.looks = "c210", .at = {x, 40}}, std::move(tap));
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
  };
  addSigned("d667.png", 150, {this, &ModalLayer::menuCloseCallback});
  addSigned("d668.png", 60, {this, &JarWindow::menuChatCallback});
  const auto addArrow = [this](float x, float degrees, bool leads, TapCallback tap) {
    MenuItem* arrow =
        button(menu, {.looks = {"c330_1.png", "c330_2.png", "c330_3.png"}, .at = {x, 420}}, std::move(tap));
    arrow->setRotation(degrees);
    arrow->setEnabled(leads);
  };
  addArrow(25, 90, page_.previous, {this, &JarWindow::pageUp});
  addArrow(190, 270, page_.next, {this, &JarWindow::pageDown});
  picture(this, "c235_1.png", {110, 420});
  label(this, page_.title, {110, 420}, 18, {255, 255, 167});
  lever_ = button(menu, {.looks = "zbtx_2_01.png", .at = {755, 410}}, {this, &JarWindow::lhjClickCallback});
  lever_->setContentSize({80, 130});

  shownGold_ = player::gold();
  const Sprite* coin = picture(this, "f69.png", {660, 338});
  gold_ = add(make<BitmapLabel>(std::to_string(shownGold_), "fonts/Arial_Yellow.fnt"),
              coin->position() + Vec{coin->width() / 2, 0});
  gold_->setAnchor(kLeft);
  gold_->setScale(0.3f);
  gold_->setColour(kBrightYellow);
  freeHits_ = picture(this, "d781_10.png", {772, 255});
  hitPrice_ = label(this, {}, {700, 205}, 18, kPriceColour);
  bombPrice_ = label(this, {}, {700, 35}, 18, kPriceColour);
  for (int slot = 0; slot < std::min(rewards_.count(), kJars); ++slot)
    slots_.push_back(add(rewardPicture(rewards_[slot], 50), {268 + 57 * (slot % 8), 443 - 57 * (slot / 8)}, 1));
  allWins_ = add(make<Node>(), {5, 363}, 1);
  ownWins_ = add(make<Node>(), {5, 210}, 1);
  flights_ = add(make<Node>(), {}, kFlightZ);
}

void JarWindow::addJars() {
  for (int jar = 0; jar < kJars; ++jar) {
    Sprite* look = spriteOf(page_.jar + std::string(broken_[jar] ? "_1_06.png" : ".png"));
    auto* item = make<SpriteItem>(look, nullptr, nullptr, TapCallback{this, &JarWindow::jarClickCallback});
    jars_.push_back(menu->add(item, {320 + 83 * (jar % 4), 300 - 83 * (jar / 4)}, jar, jar));
  }
}

void JarWindow::showPrices() {
  const i64 left = GlobelValue::jarInfo.freeHits;
  const i64 frame = left == 0 ? kNoFreeHitsFrame : left < 10 ? left : left + 2;
  freeHits_->setFrameNamed("d781_" + std::to_string(frame) + ".png");
  hitPrice_->setVisible(left == 0);
  hitPrice_->setText(priceText(jars::hitPrice()));
  if (standing() > 0) bombPrice_->setText(priceText(jars::bombPrice(standing())));
}

void JarWindow::showGold() {
  if (std::exchange(shownGold_, player::gold()) == player::gold()) return;
  gold_->setText(std::to_string(shownGold_));
  gold_->runAction(act::repeat(act::sequence({act::tintTo(0.1f, {255, 0, 0}), act::tintTo(0.1f, kBrightYellow)}), 2));
}

std::string JarWindow::winText(const Protocol::PlayJarRecord& win) {
  return CCDataTools::getRewardInfo(win.costType).text("name") + "*" + std::to_string(win.value);
}

void JarWindow::showWins(Node* rows, const std::list<Protocol::PlayJarRecord>& wins) {
  int row = 0;
  for (const auto& win : wins) {
    rows->removeChildByTag(row);
    const std::string text =
        strf("%s %s %s", win.playerName.c_str(), gameText("playjar.text1").c_str(), winText(win).c_str());
    Label* line = label(rows, text, {0, -25 * row}, 18, kCream, kLeft);
    line->setScale(std::min(1.f, kWinRoom / line->width()));
    line->setTag(row);
    ++row;
  }
}

void JarWindow::showMyJars() { showWins(ownWins_, GlobelValue::myJarRecords); }

void JarWindow::breakJar(int jar, float delay) {
  broken_.set(jar);
  const Frames cracks{page_.jar + std::string("_1_%02d.png"), 6, 0.4f};
  jars_[jar]->normalImage()->runAction(act::sequence({act::delay(delay), cracks.action()}));
}

void JarWindow::sendReward(int jar, int slot, Callback<> landed) {
  won_.set(slot);
  const Vec from = jars_[jar]->position(), to = slots_[slot]->position();
  const auto land = [this, slot, landed] {
    markWon(slot);
    landed();
  };
  flights_->add(rewardPicture(rewards_[slot], 52), from)
      ->runAction(act::sequence({act::delay(0.2f), act::scaleTo(0.2f, 1),
                                 act::moveTo(std::hypot(to.x - from.x, to.y - from.y) / 1000, to),
                                 act::call({this, land}), act::remove()}));
}

void JarWindow::markWon(int slot) {
  Sprite* reward = slots_[slot];
  reward->removeChildByTag(kWonMarkTag);
  Sprite* mark = reward->add(make<Sprite>(), {reward->width() - page_.markInset, page_.markInset}, 1, kWonMarkTag);
  mark->setScale(page_.markScale);
  mark->runAction(Frames{"zbtx_3_%02d.png", 22, 1}.action());
}

void JarWindow::disMissJars() {
  for (Node* jar : jars_) jar->setVisible(false);
}

void JarWindow::reShowJars() {
  broken_.reset();
  won_.reset();
  flights_->removeAllChildren();  // the last jar's reward would land on the new deal
  for (Sprite* reward : slots_) reward->removeChildByTag(kWonMarkTag);
  for (SpriteItem* jar : jars_) {
    jar->setNormalImage(spriteOf(page_.jar + std::string(".png")));
    jar->setVisible(true);
  }
  showPrices();
}

}  // namespace shops
