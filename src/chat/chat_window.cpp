#include "chat/chat_window.h"

#include "chat/channel_lists.h"
#include "chat/emoji_picker.h"
#include "chat/horse_card.h"
#include "chat/line_list.h"
#include "engine/notifications.h"
#include "protocol/world_city_battle.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/battle_menu.h"
#include "ui/flows/chat_sending.h"
#include "ui/generals/info_card.h"
#include "ui/items/item_popup.h"
#include "ui/items/resource_popup.h"
#include "ui/widgets/text_input.h"

namespace chat {
namespace {

constexpr int kListZ = 100, kCardZ = 105, kMenuZ = 110, kChooserZ = 200, kFilterZ = 201;
constexpr int kLevelForAll = 40;
constexpr float kSendLockSeconds = 1;
constexpr Vec kCardAt{570, 60};
constexpr char kChallengeClosed[] = "CChallengeBattleSence::menuCloseCallback";

struct Tab {
  int channel;
  void (CCChatDialog::*tap)(Object*);
};
constexpr Tab kTabs[] = {
    {kAll, &CCChatDialog::menuAllCallBack},         {kCountry, &CCChatDialog::menuCountryCallBack},
    {kGuild, &CCChatDialog::menuCropsCallBack},     {kArea, &CCChatDialog::menuAreaCallBack},
    {kPrivate, &CCChatDialog::menuPrivateCallBack}, {kFaction, &CCChatDialog::menuShiliCallBack},
};

void cutToWidth(TextField* field, float width) {
  const Size whole = measureText(field->text(), field->fontSize());
  if (!field->text().empty()) field->setShownPart({0, 0, std::min(whole.width, width), field->height()});
}

const Door kDoor = door("CCChatDialog", [](const Open& open) -> Node* {
  return make<CCChatDialog>(jsonBool(open.p, "battlefield"), jsonBool(open.p, "crossBattle"));
});

}  // namespace

void ShowPanels::showOnly(const Node* card) const {
  for (Node* each : std::initializer_list<Node*>{item, stored, general, horse}) each->setVisible(each == card);
  close->setVisible(card != nullptr);
}

CCChatDialog::CCChatDialog(bool battlefieldMode, bool crossBattleMode)
    : ModalLayer({.back = "UI/a/a236.png", .menuZ = kMenuZ}),
      LineComposer({.size = 16, .wrapAt = 684, .brief = false}),
      mode{battlefieldMode, crossBattleMode} {
  if (player::cityLevel() >= kLevelForAll) GlobelValue::chatType = kAll;
  s_chatDialog = this;
  addShowPanels();
  addTabs();
  addInputLine();
  chooser_ = add(make<CChatDialog1>(mode), {}, kChooserZ);
  chooser_->setChatDialog(this);
  add(make<CChatDialog2>(mode), {-60, 0}, kFilterZ);

  Answers::clear(Protocol::Packet_S2C_ChatMsg::kId);
  replayList_ = GlobelValue::chatMsgs;
  if (replayList_.empty()) {
    schedule(&CCChatDialog::waitInfo);
  } else {
    CCProgress::openProgress();
    schedule(&CCChatDialog::preLoadChatMsg);
  }
  schedule(&CCChatDialog::textLenCheck, 0.5f);
}

void CCChatDialog::addShowPanels() {
  panels_ = {.item = add(make<ItemInfoPanel>(), kCardAt, kCardZ),
             .stored = add(make<ResStorageItemInfoPanel>(), kCardAt, kCardZ),
             .general = add(make<CCGeneralInfoPanel>(false, nullptr), kCardAt, kCardZ),
             .horse = add(make<CCShowHorseLayer>(), {560, 410}, kCardZ),
             .close = button(menu, {.looks = "c52", .at = kCardAt + Vec{140, 355}, .z = 100},
                             {this, &CCChatDialog::menuCloseItemShowback})};
  panels_.item->setIsShopUse(true);
  panels_.close->setScale(0.7f);
  panels_.showOnly(nullptr);
}

void CCChatDialog::addTabs() {
  const bool withFaction = !mode.battlefield && GlobelValue::s_worldCityPrepare.getDelTime() > 0;
  for (const auto& [channel, tap] : kTabs) {
    if (channel == kFaction && !withFaction) continue;
    const ChannelLook look = mode.buttonFor(channel);
    const Button spec{.looks = {"c200_1.png", "c201_1.png", "c201_1.png"},
                      .text = look.channel == kTeam ? "chat.crossbattle" : look.key,
                      .at = {12 + 108 * tabs_.size(), 430},
                      .size = 22,
                      .colour = look.colour};
    (tabs_[channel] = button(menu, spec, {this, tap}))->setAnchor(kBottomLeft);

    auto* lines = lists_[look.channel] = add(make<ChatScrollPanel>(), {}, kListZ);
    if (channel != kFaction) lines->contentList->content->panels = &panels_;
  }
  showTab(kAll);
}

void CCChatDialog::addInputLine() {
  longFrame_ = picture(this, "UI/a/a239.png", {128, 15}, kBottomLeft, 1);
  shortFrame_ = picture(this, "UI/a/a239_1.png", {128, 15}, kBottomLeft, 2);
  messageField_ = add(make<TextFieldTTFDefaultTest>(24, ""), {}, 5, 10);
  messageField_->setTextCount(200);
  targetField_ = add(make<TextFieldTTFDefaultTest>(24, ""), {}, 6, 20);
  targetField_->setTextCount(9);
  targetField_->place({135, 20}, kBottomLeft, {130, 20, 93, 38});
  showTargetField(false);

  MenuItem* send = button(menu, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "chat.send", {676, 10}},
                          {this, &CCChatDialog::menuSendCallBack});
  send->setAnchor(kBottomLeft);
  picture(send, "d606.png", send->contentSize().centre() + Vec{-45, -8}, kCentre, 1);
  button(menu, {.looks = "c304", .at = {650, 38}, .z = 1}, {this, &CCChatDialog::menuEmojiCallback});
}

void CCChatDialog::showTab(int tab) {
  for (const auto& [channel, item] : tabs_) item->setEnabled(channel != tab);
  for (const auto& [channel, lines] : lists_) lines->setVisible(channel == mode.channelFor(tab));
}

void CCChatDialog::menuCloseCallback(Object* sender) {
  if (s_chatDialog == this) s_chatDialog = nullptr;
  ModalLayer::menuCloseCallback(sender);
}

void CCChatDialog::onLeave() {
  // A replay that only covers the chat leaves it in its place.
  if (!parent() || parent()->onStage()) BattleMenuStatics::showBattleMenu();
  ModalLayer::onLeave();
}

void CCChatDialog::loadSingleMsg(const Protocol::Packet_S2C_ChatMsg& line) {
  lists_.at(kAll)->addContents(labelsOf(line));
  if (line.channel != kAll && lists_.contains(line.channel)) lists_.at(line.channel)->addContents(labelsOf(line));
}

void CCChatDialog::preLoadChatMsg(float) {
  if (!replayList_.empty()) {
    loadSingleMsg(replayList_.front());
    replayList_.pop_front();
    return;
  }
  unschedule(&CCChatDialog::preLoadChatMsg);
  CCProgress::closeProgress();
  schedule(&CCChatDialog::waitInfo);
}

void CCChatDialog::waitInfo(float) {
  if (!take<Protocol::Packet_S2C_ChatMsg>(this)) return;
  // While a battle report covers the chat, others talk on.
  const auto& kept = GlobelValue::chatMsgs;
  const size_t missed = linesPushed() - std::exchange(linesSeen_, linesPushed());
  std::for_each(std::prev(kept.end(), std::min(missed, kept.size())), kept.end(),
                [this](const Protocol::Packet_S2C_ChatMsg& line) { loadSingleMsg(line); });
}

std::string CCChatDialog::checkChatMsg(std::string text) { return cleaned(std::move(text)); }

void CCChatDialog::menuSendCallBack(Object*) {
  if (sendFlag_ || GlobelValue::s_isInstructor == 1) {
    const int chosen = GlobelValue::chatType;
    const int channel = chosen == CChatDialog1::kFactionChoice ? int(kFaction) : mode.channelFor(chosen);
    if (!sendTyped(channel, messageField_->text(), targetField_->text())) return;
    messageField_->setText("");
  }
  sendFlag_ = false;
  unschedule(&CCChatDialog::setSendFlag);
  schedule(&CCChatDialog::setSendFlag, kSendLockSeconds);
}

void CCChatDialog::setSendFlag(float) {
  unschedule(&CCChatDialog::setSendFlag);
  sendFlag_ = true;
}

void CCChatDialog::menuEmojiCallback(Object*) { addChild(make<ChatEmojiLayer>(this), kMenuZ); }

void CCChatDialog::addEmoji(const std::string& name) { messageField_->setText(messageField_->text() + name); }

void CCChatDialog::textLenCheck(float) {
  cutToWidth(messageField_->field(), GlobelValue::chatType == kPrivate ? 420 : 518);
  cutToWidth(targetField_->field(), 83);
}

void CCChatDialog::showTargetField(bool shown) {
  longFrame_->setVisible(!shown);
  shortFrame_->setVisible(shown);
  targetField_->setVisible(shown);
  shown ? messageField_->place({235, 20}, kBottomLeft, {228, 20, 440, 38})
        : messageField_->place({135, 20}, kBottomLeft, {130, 20, 538, 38});
}

void CCChatDialog::whisperTo(const std::string& name) {
  if (mode.battlefield) return;
  chooser_->changeToPrivate();
  targetField_->setText(name);
}

void CCChatDialog::playArenaPair(Replay challenge, const Replay& duel) {
  if (challenge.host.empty()) challenge.host = duel.host;
  duelHost_ = challenge.host;
  GlobelValue::s_athleticsPlayerReportIdNeedShow = duel.id;
  GlobelValue::s_athleticsReportIdMap[duel.id] = challenge.id;
  notifications::observe(kChallengeClosed, {this, &CCChatDialog::OnGeneralBattleClose});
  challenge.p = jsonOf(
      {{"closeNotification", kChallengeClosed}, {"noticeColour", kToastGreen}, {"backImagePath", "UI/a/a370.png"}});
  playReport(std::move(challenge));
}

void CCChatDialog::OnGeneralBattleClose(Object*) {
  notifications::stopObserving(kChallengeClosed, this);
  const std::string duel = std::exchange(GlobelValue::s_athleticsPlayerReportIdNeedShow, "");
  if (!duel.empty()) playReport({duel, duelHost_});
}

}  // namespace chat
