#include "chat/channel_lists.h"

#include "chat/chat_window.h"
#include "protocol/world_city_battle.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace chat {
namespace {

constexpr int kToggleTag = 6, kOffMarkTag = 20;
constexpr ChannelLook kOtherServers{100, "chat.crossserver", kGreen};

}  // namespace

ChannelList::ChannelList(Mode mode, const char* back)
    : mode_(mode), back_(picture(this, back, {}, kBottomLeft, 1)), menu_(addMenuTo(this, 2)) {}

bool ChannelList::offersFaction() const { return !mode_.battlefield && GlobelValue::s_worldCityPrepare.masterId != 0; }

MenuItem* ChannelList::addChoice(Looks looks, const ChannelLook& look, Vec at, int tag, TapCallback tap) {
  MenuItem* choice = button(menu_, {looks, look.key, at, tag, 18, look.colour}, std::move(tap));
  choice->setAnchor(kBottomLeft);
  return choices_.emplace_back(choice);
}

void ChannelList::setOpen(bool open) {
  back_->setVisible(open);
  for (MenuItem* choice : choices_) choice->setVisible(open);
}

CChatDialog1::CChatDialog1(Mode mode) : ChannelList(mode, "UI/a/a237.png") {
  const TapCallback tap{this, &CChatDialog1::menuItemCallBack};
  const int top = offersFaction() ? 337 : 282;
  back_->setPosition({10, 8});
  for (int type = kAll; type <= kPrivate; ++type)
    addChoice("c47", mode.buttonFor(type), {12, top - 55 * (type - 1)}, type, tap);
  if (offersFaction()) {
    back_->setScaleY(1.15f);
    addChoice("c47", lookOf(kFaction), {12, top - 275}, kFactionChoice, tap);
  }

  MenuItem* toggle = button(menu_, {"c47", {}, {12, 9}, kToggleTag}, tap);
  toggle->setAnchor(kBottomLeft);
  caption_ = label(toggle, "chat.all", toggle->contentSize().centre(), 18, kPaleYellow, kCentre, 10);
  picture(toggle, "d607.png", toggle->contentSize().centre() + Vec{-40, -5}, kBottomLeft, 1);
  setOpen(false);
  schedule(&CChatDialog1::loadInfo);
}

void CChatDialog1::menuItemCallBack(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  if (!item) return;
  item->tag() == kToggleTag ? setOpen(!isOpen()) : choose(item->tag());
}

void CChatDialog1::choose(int type) {
  setOpen(false);
  GlobelValue::chatType = type;
  present(mode_.buttonFor(type == kFactionChoice ? int(kFaction) : type));
}

void CChatDialog1::loadInfo(float) {
  unschedule(&CChatDialog1::loadInfo);
  const int type = GlobelValue::chatType;
  if (type >= kAll && type <= kPrivate) present(Mode{.battlefield = mode_.battlefield}.buttonFor(type));
}

void CChatDialog1::present(const ChannelLook& look) {
  caption_->setText(gameText(look.key));
  caption_->setColour(look.colour);
  if (dialog_) dialog_->showTargetField(look.channel == kPrivate);
}

CChatDialog2::CChatDialog2(Mode mode) : ChannelList(mode, "UI/a/a238.png") {
  auto addSwitch = [this](const ChannelLook& look, int tag) {
    MenuItem* choice =
        addChoice("c207", look, {650, 370 - 52 * int(choices_.size())}, tag, {this, &CChatDialog2::menuTypeCallBack});
    picture(choice, "d608.png", choice->contentSize().centre() + Vec{-50, -10}, kBottomLeft, 10)->setTag(kOffMarkTag);
  };
  for (int type = kAll; type <= kPrivate; ++type) addSwitch(mode.buttonFor(type), type);
  addSwitch(kOtherServers, kOtherServers.channel);
  if (offersFaction()) addSwitch(lookOf(kFaction), kFaction);
  back_->setPosition({646, offersFaction() ? 58 : 104});
  back_->setScaleY(offersFaction() ? 1.3f : 1.15f);

  MenuItem* toggle = button(menu_, {.looks = "c208", .at = {665, 432}}, {this, &CChatDialog2::menuItemCallBack});
  toggle->setAnchor(kBottomLeft);
  picture(toggle, "d605.png", toggle->contentSize().centre() + Vec{-12, -8}, kBottomLeft, 1);
  setOpen(false);
  loadInfo(0);
}

int CChatDialog2::typeOf(const Node& choice) const { return mode_.channelFor(choice.tag()); }

void CChatDialog2::menuTypeCallBack(Object* sender) {
  const auto* choice = dynamic_cast<Node*>(sender);
  if (!choice) return;
  auto& disabled = GlobelValue::disabledChatTypes;
  if (!eraseFirst(disabled, typeOf(*choice))) disabled.push_back(typeOf(*choice));
  loadInfo(0);
}

void CChatDialog2::loadInfo(float) {
  for (MenuItem* choice : choices_)
    choice->childByTag(kOffMarkTag)->setVisible(holds(GlobelValue::disabledChatTypes, typeOf(*choice)));
}

}  // namespace chat
