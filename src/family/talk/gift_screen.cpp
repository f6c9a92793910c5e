#include "family/talk/gift_screen.h"

#include "config/lookups/beauty_lookups.h"
#include "family/talk/many_gifts.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace family {

namespace {
constexpr int kPortraitTag = 1, kManyGiftsZ = 100;
}

std::vector<OwnedGift> ownedGifts() {
  std::vector<OwnedGift> gifts;
  for (const auto& [id, count] : GlobelValue::bosomFriendFamousInfo.famous) {
    const XmlRecord record = BeautyLookups::getFamousProperty(id);
    if (record && count > 0 && record.integer("famousType") != kTreasureGift) gifts.push_back({record, count});
  }
  return gifts;
}

PictureShelf::PictureShelf() {
  claimTouches(0, true);
  Sprite* panel = picture(this, "UI/a/a475.png", {520, 250}, kCentre, 3);
  const Vec centre = panel->contentSize().centre() - Vec{0, 10};
  panel->add(sizedPicture("UI/a/SJ007.png", {618 * 0.85, 410 * 0.8}), centre, 1);
  board = picture(panel, "UI/a/a479.png", centre, kCentre, 2);
  middle = board->contentSize().centre();
  picture(board, "UI/a/a480.png", middle - Vec{80, 0}, kCentre, 2);
  frame = picture(board, "d852.png", middle + Vec{130, 70}, kCentre, 2);
  menu = addMenuTo(panel, 10);
  button(menu, {.looks = "c52", .at = panel->contentSize().corner() - Vec{50, 50}},
         {this, &PictureShelf::closeCallback1});
}

void PictureShelf::addPictures(int count, std::function<MenuItem*(int)> cell, std::function<void(int)> picked) {
  const auto small = [cell](int i) {
    MenuItem* item = cell(i);
    item->setScale(0.7f);
    return item;
  };
  list(this,
       {.pos = {305, 134},
        .view = {264, 225},
        .grid = {3, 75, 75, 60, 38},
        .count = count,
        .mark = "d472.png",
        .markScale = 1.65f,
        .pickFirst = false,
        .cell = small,
        .picked = std::move(picked)},
       100);
}

void PictureShelf::showInFrame(Sprite* portrait) {
  frame->removeChildByTag(kPortraitTag);
  frame->add(portrait, frame->contentSize().centre() + Vec{0, 10}, 1, kPortraitTag)->setScale(0.75f);
}

void PictureShelf::showName(const std::string& name) {
  label(frame, name, frame->contentSize().centre() - Vec{0, 35}, 16);
}

SendGiftLayer::SendGiftLayer(int womanId, Meeting meeting) : beauty_(womanId), meeting_(meeting) {
  showInFrame(beauty_.portrait());
  showName(beauty_.name());
  slot_ = picture(board, "d851.png", middle + Vec{130, -30}, kCentre, 2);
  button(menu, {"c47", "wifeandson.givegift", middle + Vec{160, -65}}, {this, &SendGiftLayer::sendCallback});
  button(menu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "wifeandson.onekeygivegift", middle + Vec{-60, -125}},
         {this, &SendGiftLayer::oneKeySendCallback})
      ->setEnabled(bool(OneKeySendGiftLayer::firstPlainGift()));

  const std::vector<OwnedGift> gifts = ownedGifts();
  const auto cell = [gifts](int i) {
    auto* item = make<SpriteItem>(tablePicture(gifts[i].record.text("icon")));
    label(item, std::to_string(gifts[i].count), {item->width() - 22, 18}, 25);
    return item;
  };
  addPictures(gifts.size(), cell, [this, gifts](int i) { setFamousItemInfo(gifts[i].record.ident()); });
}

void SendGiftLayer::setFamousItemInfo(int famousId) {
  chosen_ = famousId;
  const XmlRecord gift = BeautyLookups::getFamousProperty(famousId);
  slot_->removeAllChildren();
  slot_->add(tablePicture(gift.text("icon")), {20, 30})->setScale(0.5f);
  label(slot_, gift.text("name"), {100, 40}, 18);
  label(slot_, gameText("wifeandson.lovenumber") + "+" + gift.text("effect"), {110, 20}, 16);
}

void SendGiftLayer::oneKeySendCallback() { showOnScene(make<OneKeySendGiftLayer>(this, beauty_), kManyGiftsZ); }

void SendGiftLayer::oneKeySend(int famousId, int count) {
  if (count < 1) return;
  setFamousItemInfo(famousId);
  give(count);
}

void SendGiftLayer::give(int count) {
  if (chosen_ == 0) return toast("wifeandson.nonoitce4");
  // What this gift brings about is told by the talk screen that follows.
  BeatyTalkLayer::forgetOffers();
  if (beauty_.intimacy().level >= kChildrenFrom) Answers::clear(Protocol::Packet_S2C_BosomFriendPregnancy::kId);
  const auto given = [this, effect = i64(BeautyLookups::getFamousProperty(chosen_).integer("effect"))] {
    BeatyTalkLayer* talk = backToHer();
    talk->sendLevelUp(effect * GlobelValue::bosomFriendTalk.cost);
    talk->watchForNews();
  };
  askThen(this, Protocol::Packet_C2S_BosomFriendTalk::of(beauty_.id, chosen_, count), {kTalkAnswer}, given,
          {.layer = true});
}

BeatyTalkLayer* SendGiftLayer::backToHer() {
  const Meeting meeting = meeting_.wifeMode     ? Meeting{.repeatTalk = true, .wifeMode = true}
                          : meeting_.fromSearch ? Meeting{.fromSearch = true, .hasTalked = meeting_.hasTalked}
                                                : kFromIntimates;
  Node* owner = parent();
  removeFromParent();
  return owner->add(make<BeatyTalkLayer>(owner, beauty_.id, beauty_.intimacy(), meeting), {}, BeatyTalkLayer::kZ,
                    tag());
}

}  // namespace family
