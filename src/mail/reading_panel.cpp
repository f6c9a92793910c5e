#include "mail/reading_panel.h"

#include "mail/compose_panel.h"
#include "mail/list_panel.h"
#include "mail/reward_rows.h"
#include "platform/java_tools.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/world.h"
#include "state/open_requests.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/links.h"
#include "ui/flows/one_line.h"

using namespace Protocol;

namespace mail {
namespace {

constexpr int kClaimTag = 1032, kButtonsZ = 2, kPopUpZ = 10, kOverWindowZ = 100;
constexpr float kTitleRoom = 210, kTextWidth = 275, kLinkPitch = 35, kPopUpSeconds = 3;
constexpr Rect kPage{17, 20, 285, 290};
constexpr Vec kUpperToast{400, 320};
constexpr char kSoftGreen[] = "0x33cc00";

enum LinkKind { kPlayerLink = 5, kReportLink = 6, kGroupReportLink = 7, kAttackLink = 9 };

// Of kind 0 unless it is sound.
struct MailLink {
  explicit MailLink(const std::string& text) {
    const std::optional<Link> link = parseLink(text);
    if (!link || !link->event || link->f.size() < 2) return;
    kind = link->kind;
    argument = link->f[1].substr(link->f[1].starts_with(' '));
  }

  std::string caption() const {
    if (kind == kPlayerLink) return inOneLine(argument);
    if (kind == kReportLink || kind == kGroupReportLink) return gameText("dialog.mail.type.battle");
    return kind == kAttackLink ? gameText("dialog.mail.text9") : "";
  }

  int kind = 0;
  std::string argument;
};

// A mail names only reports of the player's own server.
void replay(const std::string& id, Replay::Kind kind, float fade) {
  const std::optional<Replay> report = linkedReport(id, kind, true);
  if (report && report->host.empty()) playReport({.id = report->id, .kind = kind, .fade = fade});
}

}  // namespace

LetterPaper::LetterPaper(Node* panel)
    : back(picture(panel, "UI/a/a235.png", {}, kBottomLeft)),
      header(picture(panel, "UI/a/a230.png", {middle(), 365})),
      frame(picture(panel, "UI/a/a231.png", {middle(), 170})) {}

CCMailInfoPanel::CCMailInfoPanel() {
  using Self = CCMailInfoPanel;
  label(paper_.header, "dialog.mail.sendPlayer", {40, 42}, 16, kYellow);
  label(paper_.header, "dialog.mail.title", {40, 19}, 16);
  senderLabel_ = label(paper_.header, {}, {78, 42}, 16, kYellow, kLeft);
  titleLabel_ = label(paper_.header, {}, {78, 19}, 16, kWhite, kLeft);

  const float middle = paper_.middle();
  Menu* menu = addMenuTo(this, kButtonsZ);
  // The two stand in one place, and the reward comes first.
  const auto mayReply = [this] {
    return !isClaimable() && loadedMail(letter_.mailId) && letter_.mailType == kPlayerMail && mayWrite();
  };
  button(menu, {"c65", "dialog.mail.text10", {middle - 70, 40}, kClaimTag, 18, kCream}, {this, &Self::menuGetReward})
      ->showWhile({this, &Self::isClaimable});
  button(menu, {"c48", "dialog.mail.text2", {middle - 50, 40}, kNoTag, 18, kCream}, {this, &Self::menuCallback})
      ->showWhile({this, mayReply});
  button(menu, {"c65", "dialog.gift.text4", {middle + 70, 40}, kNoTag, 18, kCream}, {this, &Self::menuCopyCallback});
  clearInfos();
  claimTouches(0, true);
  watchAnswers<Packet_S2C_GetRewardReply>(this, &Self::waitRewardReply);
}

void CCMailInfoPanel::clearInfos() {
  letter_ = {};
  rewardMailId_ = 0;
  senderLabel_->setText("");
  titleLabel_->setText("");
  if (page_) page_->removeFromParent();
  actionCallback();
}

void CCMailInfoPanel::updateInfo(u64 mailId) {
  const MailInfo* letter = loadedMail(mailId);
  if (!letter) return;
  clearInfos();
  letter_ = *letter;
  // The attack hides its target and may spend gold unasked, so it is not for another player to write.
  if (letter_.mailType == kPlayerMail)
    std::erase_if(letter_.linkNames, [](const std::string& link) { return MailLink(link).kind == kAttackLink; });
  senderLabel_->setText(inOneLine(letter_.sender));
  titleLabel_->setText(inOneLine(letter_.title));
  titleLabel_->setScale(std::min(1.f, kTitleRoom / std::max(titleLabel_->width(), 1.f)));
  rewardMailId_ = mailId;

  const std::vector<Attachment> attachments = attachmentsOf(letter_.reward);
  Label* text = labelOf(letter_.content, 16, kCream, {.width = kTextWidth, .align = Align::Left});
  const float top = text->height() + Attachment::kRowHeight * (attachments.size() + 1);
  auto* page = add(CCScrollViewFix::create(kPage.size()), kPage.origin(), 1);
  page->setDirection(ScrollView::kVertical);
  page->setContentSize({kPage.width, top});
  text->setAnchor(kTopLeft);
  page->container()->add(text, {10, top});
  createItems(page->container(), attachments, top - text->height() - 10);
  page->scrollToStart();
  page_ = page;
}

void CCMailInfoPanel::updateRewardPanel(const MailInfo* letter) {
  if (!letter || !parent()) return;
  rewardMailId_ = letter->mailId;
  if (rewardList_) rewardList_->removeFromParent();
  rewardList_ = parent()->add(make<RewardListContainerLayer>(Vec{500, 100}, letter->reward), {}, kOverWindowZ);
}

// ---- The buttons.

void CCMailInfoPanel::menuGetReward() { Packet_C2S_MailReward::of(rewardMailId_).send(); }

void CCMailInfoPanel::waitRewardReply(float) {
  if (!take<Packet_S2C_GetRewardReply>(this)) return;
  const Packet_S2C_GetRewardReply& claim = MailStore::s_mailRewardReply;
  if (claim.result != 1) return logDebug("get Reward fail");
  // Another letter may be on show by now.
  const MailInfo* letter = loadedMail(claim.mailId);
  for (const Attachment& each : attachmentsOf(letter ? letter->reward : "")) {
    CCNoticeLayer::sharedNoticeLayer()->showExchangeOrangeMsg(gameText("lucydial.getreward"), each.text(), "0xffffff",
                                                              kToastYellow, 360, 200);
  }
  if (mails_) mails_->deleteAfterClaim(claim.mailId);
}

void CCMailInfoPanel::menuCopyCallback() {
  JavaTools::setInfo("saveClipInfo", letter_.content);
  toast("dialog.gift.text8", kSoftGreen, kUpperToast);
}

void CCMailInfoPanel::menuCallback() {
  if (!reply_) return;
  reply_->open();
  reply_->reply(letter_.sender, titleLabel_->text());
}

// ---- The links.

bool CCMailInfoPanel::onTouchBegan(const Touch& touch) {
  if (!paper_.back->containsWorldPoint(touch.location)) return false;
  if (letter_.linkNames.empty() || (popUp_ && popUp_->containsWorldPoint(touch.location))) return true;
  if (!popUp_) addLinkPopUp();
  popUp_->setPosition(fromWorld(touch.location));
  popUp_->stopAllActions();
  popUp_->runAction(act::sequence({act::delay(kPopUpSeconds), act::call({this, &CCMailInfoPanel::actionCallback})}));
  return true;
}

void CCMailInfoPanel::addLinkPopUp() {
  const int count = letter_.linkNames.size();
  popUp_ = add(make<Node>(), {}, kPopUpZ);
  Sprite* back = picture(popUp_, "UI/a/a177.png", {}, kBottomLeft);
  back->setScaleY(count * 0.5f);
  popUp_->setContentSize(back->boundingBox().size());
  popUp_->setAnchor(kTop);

  Menu* menu = addMenuTo(popUp_);
  for (int i = 0, place = count; i < count; ++i) {
    const std::string caption = MailLink(letter_.linkNames[i]).caption();
    if (caption.empty()) continue;
    auto* item = make<LabelItem>(labelOf("[" + caption + "]", 25, {255, 255, 99}),
                                 TapCallback(this, &CCMailInfoPanel::menuInfoCallback));
    menu->add(item, {popUp_->width() / 2, kLinkPitch * place-- - 5}, 0, i);
  }
}

void CCMailInfoPanel::actionCallback() {
  if (Node* popUp = std::exchange(popUp_, nullptr)) popUp->removeFromParent();
}

void CCMailInfoPanel::menuInfoCallback(Object* item) {
  const size_t index = static_cast<Node*>(item)->tag();
  if (index >= letter_.linkNames.size()) return;
  switch (const MailLink link(letter_.linkNames[index]); link.kind) {
    case kPlayerLink:
      openWindow("CFeudatoryInfoDialog", {.z = kOverWindowZ, .p = jsonOf({{"name", link.argument}})});
      return;
    case kReportLink: return replay(link.argument, Replay::Personal, 0);
    case kGroupReportLink: return replay(link.argument, Replay::Group, kSceneFade);
    case kAttackLink: return attack(link.argument);
  }
}

void CCMailInfoPanel::attack(const std::string& name) {
  // Once he has bought an order the attack goes out without a tap, which would hold the buttons.
  if (OpenRequests::shared().isOut({gate::kFought})) return;
  const bool waits = player::left(Slot::Fight) > 0;
  gate::pass(
      this,
      {gate::wait(), gate::season(waits ? kToastGreen : kSoftGreen, kUpperToast),
       gate::orders({.costAt = waits ? kScreenCentre : kUpperToast}), gate::soldiers({.draftZ = 0})},
      [this, name] { gate::askBattle(this, Packet_C2S_RequestBattle_PVP::of(name), &CCMailInfoPanel::waitBattle); });
}

void CCMailInfoPanel::waitBattle(float) {
  if (gate::takeBattle(this) != gate::kFought) return;
  gate::raiseBattleFailedGuide();
  playReport(Replay::announced());
}

}  // namespace mail
