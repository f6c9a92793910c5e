// What the page shows. Its requests are in visits.cpp.

#include "generals/tavern/tavern_page.h"

#include "protocol/general.h"
#include "protocol/general_soul.h"
#include "protocol/requests/generals.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/follow.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kTavernAnswer = Packet_S2C_TavernLoadTavernInfo::kId,
              kBankAnswer = Packet_S2C_GeneralSoulTavernAttri::kId;
constexpr int kRunCaptionTag = 10, kLeastVipForRun = 8, kSpecialQuality = 6;
constexpr float kBarWidth = 253, kArrowShutX = 785, kArrowOpenX = 565;

Colour nameColour(int kind, int npcType) {
  if (kind == kVisitingGeneral) return {255, 198, 24};
  if (npcType == kAttributeNpc) return {255, 0, 0};
  if (npcType == kActivityNpc) return {138, 43, 226};
  return npcType >= kSpecialVisitor ? qualityColour(kSpecialQuality) : Colour{244, 231, 129};
}

void addIcon(Node* parent, const std::string& file, Vec at, float side) {
  Sprite* icon = parent->add(iconOf(file), at, 1);
  icon->width() > 0 ? icon->stretchTo({side, side}) : icon->setContentSize({side, side});
}

const Door kDoor = door<CCTarvernDialog>("CCTarvernDialog");

}  // namespace

CCTarvernDialog::CCTarvernDialog() {
  if (GlobelValue::g_tavernActivityState) addActivityNPCInfo();
  if (!GlobelValue::isloadGenerals) {
    Answers::clear(Packet_S2C_AllGeneralInfo::kId);
    Packet_C2S_AllGeneralInfo().send();
  }
  withFiles(this, {{"UI/a/a{1315..1316}.png", "UI/a/a1317_{1..2}.png", "UI/a/a1318.png"}}, &CCTarvernDialog::loadRes);
}

void CCTarvernDialog::loadRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  addFrame({.back = "UI/a/a582.png", .close = nullptr, .menuZ = 2});
  const auto addButton = [this](ButtonTag tag, Looks looks, const char* key, Vec at) {
    return button(menu, {looks, key, at, tag, 18, kTavernCaption}, {this, &CCTarvernDialog::menuCallBack});
  };
  constexpr Looks kGreyable{"c47_1.png", "c47_2.png", "c47_3.png"};
  addButton(kLookTag, kGreyable, "dialog.tavern.findother", {300, 30});
  addButton(kInviteTag, kGreyable, "dialog.tavern.pleaseDrink", {450, 30});
  closeButton = addButton(kCloseTag, "c48", "dialog.tavern.close", {720, 30});
  addButton(kImmortalTag, "c48", "dialog.tavern.text4", {600, 120})
      ->enableWhile({this, &CCTarvernDialog::mayMeetImmortal});
  runButton_ = addButton(kRunTag, "c281", "dialog.tavern.text14", {100, 120});
  captionOf(runButton_)->setTag(kRunCaptionTag);
  arrow_ = addButton(kArrowTag, "c297", "", {kArrowShutX, 205});
  picture(arrow_, "d724.png", arrow_->contentSize().centre(), kCentre, 1);
  addCounters();
  addProgressBar();

  updateLeftCDTime(0);
  schedule(&CCTarvernDialog::updateLeftCDTime, 1);
  name_.emplace("CCTarvernDialog", this);
  notifications::observe(events::kSpecialGeneralsChanged, {this, &CCTarvernDialog::createSpecialGenerals});
  // Before that nobody knows what is free, and who would be sent off.
  ask(this, Packet_C2S_loadTavernInfo(), {kTavernAnswer, kBankAnswer}, &CCTarvernDialog::waitLoadTavernInfo,
      {.busy = &asking_, .giveUp = AskOpt::kNever});
}

void CCTarvernDialog::addCounters() {
  Sprite* plate = picture(background, "UI/a/a584.png", {400, 464});
  cityLabel_ = label(plate, "dialog.tavern.title", plate->contentSize().centre(), 18, {243, 231, 129});
  picture(background, "UI/a/a585.png", {400, 50});

  constexpr TextBox kNumber{100, 20, Align::Left};
  const Label* caption = label(background, "dialog.tavern.leftTimes", {300, 70}, 18);
  talksLabel_ = textBlock(background, {}, {315 + caption->width(), 70}, 18, kWhite, kNumber);
  const Sprite* coin = picture(background, "d906.png", {400, 70});
  follow(textBlock(background, {}, {450 + coin->width(), 70}, 18, kWhite, kNumber),
         [] { return std::to_string(player::gold()); });
  updateTalkNum(0);

  const auto addFreeNote = [this](const Renewal& renewal, float x, Align align) {
    textBlock(background, "dialog.tavern.text5", {x, 30}, 15, kWhite, {200, 20, align}, kCentre, 10)
        ->showWhile({this, [&renewal] { return renewal.isFree(); }});
  };
  addFreeNote(kLooking, 140, Align::Right);
  addFreeNote(kInviting, 610, Align::Left);
}

void CCTarvernDialog::addProgressBar() {
  textBlock(background, "dialog.tavern.text3", {400, 20}, 18, {255, 255, 0}, {200, 20});
  Sprite* frame = picture(background, "b31.png", {380, 120});
  fill_ = picture(frame, "b31_1.png", {29, frame->height() / 2}, {0.012f, 0.5f});
  fill_->setScaleX(0);
  progressLabel_ = label(frame, {}, frame->contentSize().centre(), 18);
}

void CCTarvernDialog::waitLoadTavernInfo(float) {
  if (!take(this, {kTavernAnswer, kBankAnswer})) return;
  hearAnswers();
  const auto& tavern = GlobelValue::s_tavernLoadTavernInfo;
  updateTalkNum(tavern.talkTimes);
  updateCityName(tavern.cityId);
  onVisitors(tavern.npcs, tavern.progress);
  createGeneralAtt();
  createSpecialGenerals();
}

void CCTarvernDialog::updateCityName(int cityId) {
  updateLableInfo(cityLabel_, CCDataTools::getTavernCityNameById(cityId));
}

void CCTarvernDialog::updateLableInfo(Label* label, const std::string& text) {
  if (label && !text.empty()) label->setText(text);
}

void CCTarvernDialog::updateProcess(i64 value, int max) {
  const i64 gain = value - lastProgress_.value_or(value);
  if (gain > 0) toast(gameText("dialog.tavern.text7", gain), kToastGreen);
  lastProgress_ = value;

  const int shown = int(std::min<i64>(value, max));
  if (fill_->width() > 0) fill_->setScaleX(kBarWidth / fill_->width() * shown / max);
  progressLabel_->setText(strf("%d/%d", shown, max));
}

void CCTarvernDialog::updateLeftCDTime(float) {
  // What it has asked for last was refused without a word, or the link has died.
  if (running_ && !busy() && !isScheduled(&CCTarvernDialog::autoTalkWithNPC)) stopAutoTalkWithNPC();
  updateActivityTime();
}

void CCTarvernDialog::updateGeneralInfo() {
  for (MenuItem* item : std::exchange(visitorItems_, {})) item->removeFromParent();
  seat_ = kNobody;
  for (const TavernNpcInfo& visitor : visitors_) {
    const int seat = visitorItems_.size();
    visitorItems_.push_back(createItem({90 + 110 * seat, 360}, visitor.kind, visitor.npcId, seat));
  }
}

MenuItem* CCTarvernDialog::createItem(Vec at, int kind, int id, int tag) {
  MenuItem* item = button(menu, {.looks = "UI/a/a583.png", .at = at, .tag = tag, .z = 1},
                          {this, &CCTarvernDialog::menuNPCTalkCallBack});
  const XmlRecord record = visitorRecord(kind, id);
  if (!record) return item;
  const Vec centre = item->contentSize().centre();
  const int npcType = record.integer("npcType");
  addIcon(item, "Image/" + record.text("icon"), centre + Vec{0, 12}, 80);
  label(item, record.text("name"), centre - Vec{0, 40}, 15, nameColour(kind, npcType));
  if (npcType >= kSpecialVisitor) {
    Sprite* mark = picture(item, "d1374.png", {centre.x, 0}, kCentre, 1);
    label(mark, "dialog.tavern.special", mark->contentSize().centre(), 16);
  }
  return item;
}

void CCTarvernDialog::createGeneralAtt() {
  if (sidePanel_) std::exchange(sidePanel_, nullptr)->removeFromParent();
  const auto& bank = GlobelValue::s_mapGeneralAttAdd;
  if (std::any_of(bank.begin(), bank.end(), [](const auto& entry) { return entry.second > 0; })) {
    sidePanel_ = button(menu, {.looks = "UI/a/a587.png", .at = {690, 280}, .tag = kBankTag},
                        {this, &CCTarvernDialog::menuCallBack});
    textBlock(sidePanel_, "dialog.tavern.text1", {110, 220}, 18, kWhite, {200, 20});
    textBlock(sidePanel_, "dialog.tavern.text2", {100, 30}, 18, kWhite, {200, 20});
    int row = 0;
    for (const auto& [kind, points] : bank) createGeneralAttItem(kind, points, sidePanel_, {50, 180 - 35 * row++});
  }
  showSidePanel(false);
}

void CCTarvernDialog::createGeneralAttItem(int kind, int points, Node* panel, Vec at) {
  const PointKind* known = PointKind::of(kind);
  if (!known) return;
  const XmlRecord reward = CCDataTools::getRewardInfo(known->iconReward);
  addIcon(panel, reward.text("icon"), at, 32);
  textBlock(panel, reward.text("name") + " " + std::to_string(points), at + Vec{120, 0}, 13, kWhite,
            {200, 20, Align::Left});
}

void CCTarvernDialog::showSidePanel(bool shown) {
  if (sidePanel_) sidePanel_->setVisible(shown);
  arrow_->setRotation(shown ? 180 : 0);
  arrow_->setX(shown ? kArrowOpenX : kArrowShutX);
}

void CCTarvernDialog::menuCallBack(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kCloseTag) return running_ ? toast("dialog.tavern.text34") : removeFromParent();
  if (tag == kArrowTag) return showSidePanel(sidePanel_ && !sidePanel_->visible());
  if (tag == kRunTag) {
    if (player::vip() < kLeastVipForRun) return toast("dialog.tavern.text30");
    if (running_) return stopAutoTalkWithNPC();
    openWindow("CCAutoTavernDialog", {.z = kDialogZ, .opener = this});
  }
  if (running_) return;
  if (tag == kBankTag) openWindow("TavernAddAttrExt", {.z = kDialogZ, .opener = this});
  if (busy()) return;
  if (tag == kLookTag) offer(kLooking);
  if (tag == kInviteTag) offer(kInviting);
  if (tag == kImmortalTag) requestImmortal();
}

}  // namespace generals
