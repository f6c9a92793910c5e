#include "shops/jars/jar_window.h"

#include "protocol/requests/mini_games.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/resources/get_file.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace shops {
namespace {

using jars::kJars;
using Info = Packet_S2C_PlayJarInfo;

constexpr int kHitQuestion = 5, kBombQuestion = 1104, kVipForBomb = 6;
constexpr int kPageZ = 51, kChatZ = 55, kBoxZ = 100, kEffectZ = 20;
constexpr char kWinColour[] = "0x33cc00";

// clang-format off
constexpr JarPage kNormalJars{0, "UI/a/a400.png", "playjar.text10", nullptr, "zbtx_5", &Info::normalBroken, &Info::normalWon,
                              13, 1, true, nullptr, "CCPlayHighJarDialog", 170, "playjar.text11"};
constexpr JarPage kHighJars{1, "UI/a/a771.png", "playjar.text9", "PlayJar3", "zbtx_8", &Info::highBroken, &Info::highWon,
                            25, 2, false, "CCPlayJarDialog", "CCPlaySuperJarDialog", 200, "playjar.text13"};
constexpr JarPage kSuperJars{2, "UI/a/a1101.png", "playjar.text12", "PlayJarSp", "zbtx_9", &Info::superBroken, &Info::superWon,
                             13, 1, true, "CCPlayHighJarDialog", nullptr, 0, nullptr};
// clang-format on

std::vector<std::string> sheetsOf(const JarPage& page) {
  std::vector<std::string> names{"Image/Anim/PlayJar1", "Image/Anim/PlayJar2"};
  if (page.ownSheet) names.push_back("Image/Anim/" + std::string(page.ownSheet));
  return names;
}

Action bombFalling() {
  auto* animation = make<Animation>();
  const auto append = [animation](int part, int first, int last) {
    for (int number = first; number <= last; ++number) {
      if (SpriteFrame* frame = frames::find(strf("zbtx_4_%d_%02d.png", part, number)))
        animation->frames.emplace_back(frame);
    }
  };
  append(1, 1, 9);
  append(2, 2, 5);
  return act::animateOver(0.8f, animation);
}

}  // namespace

JarWindow::JarWindow(const JarPage& page)
    : page_(page),
      rewards_(page.type == 0 ? CCDataTools::getPlayJarJugs() : CCDataTools::getPlayJarJugsByType(page.type)) {
  Files files{{page.back}};
  for (const std::string& sheet : sheetsOf(page)) files.list.push_back(sheet + "*");
  withFiles(this, files, &JarWindow::resCheck);
}

JarWindow::~JarWindow() {
  Packet_C2S_PlayJarLeave().send();
  for (const std::string& sheet : bombSheets_) resources().removeMySpriteFramesFromFile(sheet);
}

void JarWindow::onLeave() {
  blockScreen(false);
  ModalLayer::onLeave();
}

void JarWindow::blockScreen(bool blocked) {
  if (std::exchange(blocking_, blocked) != blocked) blocked ? CCProgress::openProgress() : CCProgress::closeProgress();
}

// ---- The start.

void JarWindow::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  blockScreen(true);
  for (const std::string& sheet : sheetsOf(page_)) sheets_.load(sheet + ".plist");
  if (player::vip() >= kVipForBomb) bombSheets_ = {"Image/Anim/PlayJarBoom.plist", "Image/Anim/PlayJarBoom2.plist"};
  for (const std::string& sheet : bombSheets_) resources().addSpriteFramesWithFile(sheet);
  layOut();
  schedule(&JarWindow::waitForDownload, 0.1f);
}

void JarWindow::waitForDownload(float) {
  size_t present = 0;
  for (const std::string& sheet : bombSheets_) {
    present += GetFile::checkPlistExistPvr(sheet);
    if (GetFile::state(sheet) != GetFile::kFailed && GetFile::state(GetFile::textureOfSheet(sheet)) != GetFile::kFailed)
      continue;
    unschedule(&JarWindow::waitForDownload);
    blockScreen(false);
    noticeThen("dialog.dynamic.text5", {this, [this] { removeFromParent(); }}, kBoxZ);
    return;
  }
  if (CCProgress* progress = CCProgress::getProgress())
    progress->setText("playjar.text8", strf("%zu/%zu", present, bombSheets_.size()));
  if (present < bombSheets_.size()) return;
  unschedule(&JarWindow::waitForDownload);
  for (const std::string& sheet : std::exchange(bombSheets_, {})) sheets_.load(sheet);
  start();
}

void JarWindow::start() {
  watchAnswers<Packet_S2C_PlayJarRecord>(this, &JarWindow::infoListener, 0.2f);
  ask(this, Packet_C2S_PlayJarInfo(), &JarWindow::loadInfo);
}

void JarWindow::loadInfo(float) {
  if (!take<Packet_S2C_PlayJarInfo>(this)) return;
  for (const ScreenSound* sound : {&hitSound_, &bombSound_, &dealSound_}) sound->preload();
  broken_ = GlobelValue::jarInfo.*page_.broken;
  won_ = GlobelValue::jarInfo.*page_.won;
  addJars();
  for (size_t slot = 0; slot < slots_.size(); ++slot) {
    if (won_[slot]) markWon(slot);
  }
  showPrices();
  showMyJars();
  blockScreen(false);
  Answers::clear(Packet_S2C_PlayJarHit::kId);                         // of a hit before these jars were told
  watchAnswers<Packet_S2C_PlayJarHit>(this, &JarWindow::waitJarHit);  // he may have given up one before
  if (standing() == 0) redeal();                                      // he left before the bomb was over
}

void JarWindow::infoListener(float) {
  if (take<Packet_S2C_PlayJarRecord>(this)) showWins(allWins_, GlobelValue::jarRecords);
  showGold();
  if (jars_.empty() || resetPending_) return;
  // The server may have refused the bomb or new jars without a word.
  blockScreen(false);
  for (Node* jar : jars_) jar->setVisible(true);
}

// ---- The hammer.

void JarWindow::jarClickCallback(Object* sender) {
  if (std::exchange(hammerBusy_, true)) return;
  auto* jar = static_cast<Node*>(sender);
  jar->add(make<Sprite>(), jar->contentSize().centre() + Vec{10, -10}, 1)
      ->runAction(act::sequence({Frames{"zbtx_1_1_%02d.png", 4, 0.2f}.action(),
                                 act::call({this, [this, place = jar->tag()] { chuiZiCallback(place); }}),
                                 Frames{"zbtx_1_2_%02d.png", 4, 0.2f}.action(),
                                 act::call({this, [this] { hammerBusy_ = false; }}), act::remove()}));
}

void JarWindow::chuiZiCallback(int jar) {
  if (broken_[jar] || hitPending_ || resetPending_) return;
  if (GlobelValue::jarInfo.freeHits > 0) return hit(jar);
  askPrice(jar);
}

int JarWindow::priceOf(int jarOrBomb) const {
  return jarOrBomb == kTheBomb ? jars::bombPrice(standing()) : jars::hitPrice();
}

void JarWindow::askPrice(int jarOrBomb) {
  const auto pay = [this, jarOrBomb](bool ticked) {
    askedJar_ = jarOrBomb;
    onOk(ticked);
  };
  if (dontAskAgain(kHitQuestion) && (jarOrBomb != kTheBomb || dontAskAgain(kBombQuestion))) return pay(true);
  const auto offer = [this, jarOrBomb](CCOKDialog& box) {
    box.buyNotice(jarOrBomb == kTheBomb ? "playjar.text6" : "playjar.text2", priceOf(jarOrBomb));
  };
  question(this, {.z = kBoxZ, .tick = priceOf(jarOrBomb) > 0, .yes = pay, .fill = offer});
}

void JarWindow::onOk(bool ticked) {
  const bool bomb = askedJar_ == kTheBomb;
  if (ticked) setDontAskAgain(kHitQuestion);
  if (ticked && bomb) setDontAskAgain(kBombQuestion);
  if (resetPending_) return;
  if (player::gold() < priceOf(askedJar_)) {
    notice(bomb ? "playjar.text7" : "playjar.text3", kBoxZ);
    return;
  }
  if (!bomb) return hit(askedJar_);
  blockScreen(page_.bombBlocksScreen);
  ask(this, Packet_C2S_PlayJarbomb::of(page_.type), &JarWindow::waitBomb, {.busy = &resetPending_});
}

void JarWindow::hit(int jar) { askThen(this, Packet_C2S_PlayJarHit::of(jar, page_.type), {}, {.busy = &hitPending_}); }

void JarWindow::waitJarHit(float) {
  if (!take<Packet_S2C_PlayJarHit>(this)) return;
  const u32 jar = GlobelValue::jarHit.jarPosition, slot = GlobelValue::jarHit.index;
  hitSound_.play();
  if (jar < kJars) breakJar(jar, 0);
  showPrices();
  if (hitPrice_->visible()) logDebug("keplo: %s", hitPrice_->text().c_str());
  showMyJars();
  if (slot < slots_.size()) {
    toast(gameText("playjar.text1") + " " + winText(jars::winOf(rewards_[slot])), kWinColour);
    if (jar < kJars) sendReward(jar, slot, {});
  }
  if (standing() == 0 && !resetPending_) redeal();
}

// ---- The bomb.

void JarWindow::zdClickCallback() {
  if (player::vip() < kVipForBomb) return CCDataTools::showVipLvlRequire(kVipForBomb);
  if (!resetPending_ && !jars_.empty()) askPrice(kTheBomb);
}

void JarWindow::waitBomb(float) {
  if (!take<Packet_S2C_PlayJarBomb>(this)) return;
  resetPending_ = true;  // until the next jars stand
  add(make<Sprite>(), {485, 160}, kEffectZ)
      ->runAction(act::sequence({bombFalling(), act::call({this, &JarWindow::animLzdCallback}),
                                 Frames{"zbtx_4_3_%02d.png", 14, 0.6f}.action(), act::remove()}));
}

void JarWindow::animLzdCallback() {
  bombSound_.play();
  size_t slot = 0;
  for (int jar = 0; jar < kJars; ++jar) {
    if (broken_[jar]) continue;
    breakJar(jar, 0.1f);
    jars::countHit();
    while (slot < slots_.size() && won_[slot]) ++slot;
    if (slot == slots_.size()) continue;
    jars::noteOwnWin(jars::winOf(rewards_[slot]));
    sendReward(jar, slot, {this, [this, slot] { movetoendbombCallback(slot); }});
    ++rewardsInFlight_;
  }
  showPrices();
  showMyJars();
  if (rewardsInFlight_ == 0) redeal();
}

void JarWindow::movetoendbombCallback(int slot) {
  const PlayJarRecord win = jars::winOf(rewards_[slot]);
  if (CCDataTools::getRewardInfo(win.costType)) toast(gameText("playjar.text1") + winText(win), kWinColour);
  if (--rewardsInFlight_ == 0) scheduleOnce("movetoendBombReset", 0.8f, [this] { redeal(); });
}

// ---- The lever.

void JarWindow::lhjClickCallback() {
  if (resetPending_ || jars_.empty()) return;
  redeal();
  const auto rest = [](Node* look) { static_cast<Sprite*>(look)->setFrameNamed("zbtx_2_01.png"); };
  lever_->normalImage()->runAction(
      act::sequence({Frames{"zbtx_2_%02d.png", 6, 0.4f}.action(), act::call({this, rest})}));
}

void JarWindow::redeal() {
  disMissJars();
  ask(this, Packet_C2S_PlayJarReset::of(page_.type), &JarWindow::waitLHJReset, {.busy = &resetPending_});
}

void JarWindow::waitLHJReset(float) {
  if (!take<Packet_S2C_PlayJarReset>(this)) return;
  resetPending_ = true;
  dealSound_.play();
  add(make<Sprite>(), {445, 175})
      ->runAction(act::sequence({act::delay(0.1f), Frames{"zbtx_6_%02d.png", 8, 0.5f}.action(),
                                 act::call({this, &JarWindow::animLHJCallback}), act::remove()}));
}

void JarWindow::animLHJCallback() {
  reShowJars();
  resetPending_ = false;
}

// ---- Other windows.

void JarWindow::menuChatCallback() { openWindow("CCChatDialog"_door, {.z = overWindowOf(this, kChatZ)}); }

void JarWindow::pageUp() { turnTo(page_.previous); }

void JarWindow::pageDown() {
  if (player::cityLevel() < page_.levelForNext) return toast(page_.tooLowForNext);
  turnTo(page_.next);
}

void JarWindow::turnTo(const char* page) {
  removeFromParent();
  openWindow(page, {.z = std::max(kPageZ, z())});
}

namespace {

struct CCPlayJarDialog : JarWindow {
  CCPlayJarDialog() : JarWindow(kNormalJars) {}
};
struct CCPlayHighJarDialog : JarWindow {
  CCPlayHighJarDialog() : JarWindow(kHighJars) {}
};
struct CCPlaySuperJarDialog : JarWindow {
  CCPlaySuperJarDialog() : JarWindow(kSuperJars) {}
};

const Door kNormal = door<CCPlayJarDialog>("CCPlayJarDialog");
const Door kHigh = door<CCPlayHighJarDialog>("CCPlayHighJarDialog");
const Door kSuper = door<CCPlaySuperJarDialog>("CCPlaySuperJarDialog");

}  // namespace
}  // namespace shops
