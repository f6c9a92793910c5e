#include "family/talk/many_gifts.h"

#include "config/lookups/beauty_lookups.h"
#include "ui/kit/kit.h"

namespace family {

using ManyGifts = OneKeySendGiftLayer;

namespace {

constexpr Colour kGiftName{2, 238, 3}, kPrompt{233, 231, 107};
constexpr int kPickerZ = 101, kQuestionZ = 200;

constexpr Piece kLayout[] = {
    label("wifeandson.onekeysendgift.text1", {400, 360}, 18, {255, 255, 176}),
    label("wifeandson.onekeysendgift.text2", {280, 330}, 18, kPrompt, kLeft),
    label("wifeandson.onekeysendgift.text3", {280, 260}, 18, kPrompt, kLeft),
    picture("UI/a/a222.png", {400, 220}, kCentre, 1).scaled(1.2f),
    button("c47", "wifeandson.onekeysendgift.text4", {300, 150}, calls<&ManyGifts::menuCallback>),
    button("c47", "wifeandson.onekeysendgift.text5", {500, 150}, calls<&ManyGifts::closeCallback>),
};

// Which gift it is to be.
class ChooseGiftLayer : public ModalLayer {
 public:
  explicit ChooseGiftLayer(Weak<ManyGifts> owner) : ModalLayer({.back = "UI/a/a145.png", .closeInset = 0}) {
    int place = 0;
    for (const OwnedGift& gift : ownedGifts()) {
      const Vec at{220 + 114 * (place % 4), 320 - 35 * (place / 4)};
      const auto choose = [this, owner, id = gift.record.ident()] {
        if (owner) owner->updateSelectGift(id);
        menuCloseCallback();
      };
      button(menu, {.looks = "c53", .text = gift.record.text("name"), .at = at, .size = 16, .colour = kGiftName},
             {this, choose});
      ++place;
    }
  }
};

}  // namespace

XmlRecord ManyGifts::firstPlainGift() {
  for (const OwnedGift& gift : ownedGifts()) {
    if (gift.record.integer("famousType") == kPlainGift) return gift.record;
  }
  return {};
}

ManyGifts::OneKeySendGiftLayer(SendGiftLayer* owner, const Beauty& beauty)
    : ModalLayer({.back = "UI/a/a331.png", .close = nullptr}), owner_(owner), beauty_(beauty) {
  addPieces(this, kLayout, {.menu = menu});
  MenuItem* chooser = button(menu, {.looks = "c53", .at = {400, 300}}, {this, &ManyGifts::chooseGiftCallback});
  name_ = label(chooser, {}, chooser->contentSize().centre(), 16, kGiftName);
  count_ = countField(this, {.least = 0, .most = [this] { return most_; }});
  count_->addInput({400, 220}, {365, 210, 100, 30}, 20, kCentre);
  updateSelectGift(firstPlainGift().ident());
}

void ManyGifts::updateSelectGift(int famousId) {
  gift_ = BeautyLookups::getFamousProperty(famousId);
  name_->setText(gift_.text("name"));
  most_ = getGiftMaxCount();
  count_->most();
}

i64 ManyGifts::getGiftMaxCount() const {
  i64 owned = 0;
  for (const OwnedGift& gift : ownedGifts()) {
    if (gift.record == gift_) owned = std::min<i64>(gift.count, std::numeric_limits<int>::max());
  }
  const i64 effect = gift_.integer("effect");
  if (effect <= 0) return owned;
  const Intimacy now = beauty_.intimacy();
  i64 needed = beauty_.pointsToLeave(now.level) - now.points;
  for (int level = now.level + 1; level < kTopIntimacy; ++level) needed += beauty_.pointsToLeave(level);
  return std::clamp<i64>((needed + effect - 1) / effect, 0, owned);
}

void ManyGifts::chooseGiftCallback() {
  if (gift_) showOnScene(make<ChooseGiftLayer>(this), kPickerZ);
}

void ManyGifts::menuCallback() {
  if (!gift_) return toast("dialog.patrol.autopatrol.text5");
  const i64 count = count_->value();
  if (count < 1) return toast("dialog.patrol.autopatrol.text7");
  setVisible(false);
  const auto give = [this, count](bool) {
    if (owner_) owner_->oneKeySend(gift_.ident(), count);
    closeCallback();
  };
  question(this, {.text = gameText("dialog.patrol.autopatrol.text6", count, gift_.text("name"),
                                   count * gift_.integer("effect")),
                  .z = kQuestionZ,
                  .yes = give,
                  .no = [this] { closeCallback(); }});
}

}  // namespace family
