/*
 * Builds the page on which the player wishes for a material, pays for new tasks and collects
 * rewards, with the task list as a child node. The pictures load first, and initUI() runs only
 * when resCheck() finds them there. Tagged buttons end in ItemMenuCallback(). Collecting and
 * refreshing note their step in pending_ and meet in onOk(), whether a question was put or passed
 * over. The wish shown follows military().wishedItem, at the start and again at each kWishTold.
 */
#include "army/dispatch/dispatch_window.h"

#include "army/dispatch/task_list.h"
#include "army/dispatch/task_pieces.h"
#include "protocol/requests/military_office.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace army {
namespace {

// These are material ids and also the tags of the panel's items, from which chooseWishItem() reads
// the choice. 0 is the random one.
constexpr int kWishes[] = {0, 73, 74, 75, 76, 77};
constexpr int kWishTag = 111, kMarkTag = 123, kMenuZ = 255, kPopUpZ = 255;

std::string wishName(int material) {
  return material == 0 ? gameText("notice.random") : CCDataTools::getMaterialInfo(material).text("name");
}

// The military office, open at its tasks.
class CMilitaryDispatchBase : public CCDialogBase1 {
 public:
  CMilitaryDispatchBase() { addChild(make<CMilitaryDispatch>()); }
};

const Door kDoor = door<CMilitaryDispatchBase>("CMilitaryDispatchBase");

}  // namespace

CMilitaryDispatch::CMilitaryDispatch() {
  withFiles(this,
            {{"UI/a/a1283_1.png", "UI/a/a1284_1.png", "UI/a/a1313_1.png", "UI/a/a1314_2.png",
              "Image/Material/JRBD_{011..015}.png", "Image/Material/JRBD_020.png", "Image/Anim/QT093QT094*"}},
            &CMilitaryDispatch::resCheck);
}

void CMilitaryDispatch::resCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void CMilitaryDispatch::initUI() {
  static constexpr Piece kLayout[] = {
      picture("UI/a/a1283_1.png", {100, 222}),
      picture("UI/a/a1284_1.png", {479, 222}),
      button("c423", "", {700, 450}).tagged(kRules),
      button("c47", "MilitaryDispatch.refreshTasks", {490, 40}).font(16).tagged(kRefresh),
  };
  const TapCallback byTag{this, [this](Object* item) { ItemMenuCallback(static_cast<Node*>(item)->tag()); }};
  Menu* menu = addPieces(this, kLayout, {.menu = addMenuTo(this, kMenuZ), .byTag = byTag});
  add(make<CMilitaryDispatchList>(Size{600, 360}), {190, 70});

  Sprite* frame = picture(this, "UI/a/a1313_1.png", {100, 50});
  picture(frame, "d1373.png", {0, frame->height() / 2}, kLeft);
  wishButton_ = button(menu, {"c501", {}, frame->position() + Vec{15, 0}, kWish}, byTag);
  // The button and the panel must both exist before showWish() runs, because setItemWishNow()
  // draws on the one and hides the other.
  addWishPanel();
  auto showWish = [this] { setItemWishNow(military().wishedItem); };
  notifications::observe(events::kWishTold, {this, showWish});
  showWish();
}

void CMilitaryDispatch::addWishPanel() {
  wishPanel_ = picture(this, "UI/a/a1314_2.png", {100, 240}, kCentre, kMenuZ + 1);
  wishPanel_->setVisible(false);
  Menu* menu = addMenuTo(wishPanel_);
  for (int i = 0; i < int(std::size(kWishes)); ++i) {
    // Two columns and three rows: item 3 goes to x 124 and y 200 - 77 = 123.
    auto* item = menu->add(make<MenuItem>(), {i % 2 ? 124 : 47, 200 - 77 * (i / 2)}, 0, kWishes[i]);
    item->setContentSize({66, 66});
    item->setCallback({this, [this, item] { chooseWishItem(item); }});
    const Vec middle = item->contentSize().centre();
    item->add(materialPicture(CMilitaryMgr::getMaterialPath(kWishes[i]), 66), middle);
    label(item, wishName(kWishes[i]), middle - Vec{0, 25}, 16, kTaskInk);
  }
}

void CMilitaryDispatch::chooseWishItem(Node* item) {
  // The mark moves by being removed and added anew, so tapping the same item twice still leaves
  // one mark.
  if (chosenWish_) chosenWish_->removeChildByTag(kMarkTag);
  chosenWish_ = item;
  item->add(spriteOf("d1372.png"), item->contentSize().centre(), 1, kMarkTag)->setScale(1.2f);
  setItemWishNow(item->tag());
}

void CMilitaryDispatch::setItemWishNow(int material) {
  // There is no button until initUI() has run, and a negative id is not a wish.
  if (material < 0 || !wishButton_) return;
  wishButton_->removeChildByTag(kWishTag);
  Sprite* shown =
      resources().spriteWithFile(CMilitaryMgr::getMaterialPath(material), CCReourceManager::kStandByPicture);
  wishButton_->add(shown, wishButton_->contentSize().centre(), 1, kWishTag)->setScale(0.5f);
  label(shown, wishName(material), {shown->width() / 2, -10}, 20, kTaskInk);
  // Only a change is sent. When kWishTold comes back with the stored wish, the two are equal and
  // nothing is sent again, so the observer can't start a loop.
  if (material != military().wishedItem) Packet_C2S_ExtraTrainMilitaryMasionWish::of(1, material).send();
  wishPanel_->setVisible(false);
}

void CMilitaryDispatch::ItemMenuCallback(int action) {
  switch (action) {
    case kDispatchAll: Packet_C2S_ExtraMilitaryMasionDispatchOneKey().send(); break;
    case kCollectAll: collectAll(); break;
    case kRefresh: refreshTasks(); break;
    case kWish: wishPanel_->setVisible(!wishPanel_->visible()); break;
    case kRules: openWindow("CMilitaryRuleLayer", {.z = kPopUpZ}); break;
  }
}

void CMilitaryDispatch::collectAll() {
  if (!military().getHasRewardCanget()) return;
  pending_ = Pending::CollectAll;
  // A single reward needs no question, so the answer is given here in the player's place.
  if (getRewardMultiNum() == 1) return onOk(true);
  confirm([this] {
    const int multiple = getRewardMultiNum();
    return gameText("MilitaryDispatch.mul.get", military().getOnekeyTaskRewardMultiCost(multiple), multiple);
  });
}

void CMilitaryDispatch::refreshTasks() {
  const auto cost = [] { return military().getRefreshTaskCost(); };
  if (cost() == 0) return toast("MilitaryDispatch.refreshTasks.notask", kToastGreen);
  pending_ = Pending::RefreshAsked;
  // True is passed because onOk() stores its argument in not_OK_RefreshTask; false would bring the
  // question back the next time.
  not_OK_RefreshTask ? onOk(true)
                     : confirm([=] { return gameText("MilitaryDispatch.refreshTasks.cost", cost()); }, true);
}

void CMilitaryDispatch::confirm(Saying text, bool withTick) {
  question(this,
           {.text = std::move(text), .z = kPopUpZ, .tick = withTick, .yes = [this](bool ticked) { onOk(ticked); }});
}

void CMilitaryDispatch::onOk(bool ticked) {
  if (pending_ == Pending::CollectAll)
    return void(Packet_C2S_ExtraMilitaryMasionRewardDispatchOneKey::of(getRewardMultiNum()).send());
  // Read afresh at each answer, so both the gold check and the message use the cost as it is now,
  // not as it was when the question appeared.
  const int cost = military().getRefreshTaskCost();
  if (player::gold() < cost) return toast("goldNotEnough", kToastGreen);
  // The first yes turns RefreshAsked into RefreshConfirmed and stores the tick. If a high-quality
  // task would be lost, a second question follows, and its yes comes through here again, finds
  // RefreshConfirmed and goes on to the request. That second box has no tick, so its answer must
  // not overwrite the stored one.
  if (std::exchange(pending_, Pending::RefreshConfirmed) == Pending::RefreshAsked) {
    not_OK_RefreshTask = ticked;
    if (military().checkHighQualityTask()) return confirm("MilitaryDispatch.refreshTasks.notice.quality");
  }
  Packet_C2S_ExtraTrainMilitaryMasionFluhsTask().send();
  // A player who is no longer asked learns here what he has paid.
  if (not_OK_RefreshTask) CCNoticeLayer::sharedNoticeLayer()->showCostMsg("sysset.notice.text30", cost);
}

}  // namespace army
