// What the HUD tells once: the king's largess, the advice after a lost battle, a newly recruited general.

#include "city/hud/parts.h"
#include "protocol/country.h"
#include "protocol/training.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"
#include "ui/sys_tools.h"
#include "ui/widgets/animation_maker.h"

namespace city {

using namespace hud;

namespace {

// By the kind of advice, from 1: training, equipment, research, formation.
constexpr HudTab kAdvice[] = {{14, 6}, {5, 9}, {7, 8}, {15, 6}};

void toastLargess(CCNoticeLayer& toasts) {
  const auto& got = G::largessBenifit;
  auto part = [](const char* key, u32 amount) { return gameText(key) + "*" + std::to_string(amount); };
  toasts.showMsg("politics.common.text2", kToastDarkGreen);
  toasts.showMsgCont(gameText("politics.common.text3") + part("politics.common.text4", got.benefit2) + "," +
                         part("politics.common.text5", got.benefit1) + "," +
                         part("politics.common.text6", got.benefit3) + "," +
                         part("politics.common.text7", got.benefit4),
                     kToastDarkGreen);
}

void addShine(Node* parent, const std::string& sheet, int frames, Vec at) {
  Animation* animation = AnimationMaker::getAnimationByFrame4(sheet + "_", sheet, frames, 0.2f);
  Sprite* shine = picture(parent, sheet + "_0000.png", at);
  if (animation && !animation->frames.empty()) shine->runAction(act::forever(act::animateOver(2, animation)));
}

void addPortrait(Node* card, XmlRecord general) {
  Sprite* frame = picture(card, "UI/a/a113.png", card->contentSize().centre());
  frame->setScale(1.1f);
  const Vec middle = frame->contentSize().centre();
  addShine(frame, "QT177", 13, middle);
  addShine(frame, "QT179", 11, middle);
  if (!general) return;
  Sprite* head = frame->add(resources().spriteWithFile("Image/" + general.text("icon"), "d756.png"), middle);
  head->setScale(0.8f);
  label(head, general.text("name"), {0, 2}, 16, qualityColour(general.integer("qualityType")), kBottomLeft);
}

void showRecruit(Hud& hud) {
  hud.closeRecuriteNotice();
  if (!runningScene()) return;
  Sprite* card = hud.recruitNotice = picture(runningScene(), "UI/a/a326.png", winSize().centre(), kCentre, 55);
  card->setScaleXY(screenScale().x, screenScale().y);
  const Vec middle = card->contentSize().centre();
  addShine(card, "QT180", 21, middle + Vec{0, 100});
  hud.recruitTextLabel = textBlock(card, "", middle - Vec{0, 72}, 16, kCream, {330});

  const XmlRecord general = CCDataTools::getGeneralInfo(u16(G::addres.generalId));
  addPortrait(card, general);
  button(card->add(make<Menu>(), {}), {.looks = "c212", .at = card->contentSize().corner() - Vec{25, 25}, .z = 1},
         {&hud, &Hud::closeRecuriteNotice});

  hud.recruitText = "[" + general.text("name") + "]" + gameText("notice.fighting.text7");
  hud.recruitTypedCount = 0;
  hud.schedule(&Hud::recruitTx, 0.05f);
  card->setOpacity(0);
  card->runAction(act::fadeIn(0.4f));
}

}  // namespace

void CCGamePublicWidget::recriutListener(float) {
  if (takeNews(Protocol::Packet_S2C_LargessBenifit::kId)) toastLargess(*noticeLayer);
  if (std::exchange(G::isBattleFailed, false)) {
    const int advice = G::battleFailedGuideType;
    if (advice >= 1 && advice <= int(std::size(kAdvice))) kAdvice[advice - 1].open();
  }
  if (takeNews(Protocol::Packet_S2C_AddCruitedGenaral::kId) && showsRecruits) showRecruit(*this);
}

void CCGamePublicWidget::recruitTx(float) {
  if (!recruitNotice || !recruitTextLabel) return unschedule(&Hud::recruitTx);
  recruitTextLabel->setText(CCGameSysTools::subStr(recruitText, 0, ++recruitTypedCount));
  if (recruitTextLabel->text().size() < recruitText.size() && size_t(recruitTypedCount) < recruitText.size()) return;
  unschedule(&Hud::recruitTx);
  logDebug("The recruit's notice is typed out");
}

void CCGamePublicWidget::closeRecuriteNotice(Object*) {
  if (recruitNotice) recruitNotice->removeFromParent();
  recruitNotice = nullptr;
}

}  // namespace city
