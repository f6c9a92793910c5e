// The cards of the special generals, and the tavern's activity.

#include "config/entity_manager.h"
#include "generals/tavern/tavern_page.h"
#include "state/activity_data.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"

using Protocol::TavernImmortalNpcInfo;

namespace generals {
namespace {

constexpr int kActivityGuest = 114;  // comes only while his activity runs
constexpr u32 kVisitsNeeded = 100;
constexpr u8 kFinished = 1;

bool mayVisit(XmlRecord npc) {
  if (player::cityLevel() < npc.integer("levelLimit")) return false;
  const ActivityData& activity = *ActivityData::getInstance();
  return npc.ident() != kActivityGuest ||
         (activity.tavernDay.type == ActivityData::kTavern && activity.tavernDay.getLeftTime() > 0 &&
          activity.getIsSpecialGeneral(kActivityGuest));
}

void addVisits(Node* card, u32 visits) {
  Sprite* bar = picture(card, "b61_1.png", {190, 45});
  Sprite* fill = picture(bar, "b61_2.png", {10, bar->height() / 2}, kLeft);
  fill->showLeftPart({fill->width() * std::min(visits, kVisitsNeeded) / kVisitsNeeded, fill->height()});
  label(bar, strf("%u/%u", visits, kVisitsNeeded), bar->contentSize().centre(), 14, kPaleYellow);
  label(card, gameText("dialog.tavern.times", kVisitsNeeded), {190, 20}, 16);
}

Sprite* cardOf(XmlRecord npc, u32 visits) {
  Sprite* card = spriteOf("UI/a/a1315.png");
  const XmlRecord general = CCDataTools::getGeneralInfo(npc.integer("generalLink"));
  Sprite* frame = picture(card, "UI/a/a1316.png", {60, card->height() / 2}, kCentre, 2);
  frame->add(iconOf(general ? "Image/" + general.text("icon") : ""), frame->contentSize().centre())->setScale(0.6f);
  label(card, general.text("name"), {60, 15}, 16, qualityColour(general.integer("qualityType")));

  Sprite* mark = spriteOf("d1374.png");
  card->add(mark, {190, card->height() - mark->height() / 2 - 5});
  label(mark, "dialog.tavern.special", mark->contentSize().centre(), 16);

  const bool ofActivity = npc.ident() == kActivityGuest;
  const float reach = ofActivity ? 90 : 70;
  picture(card, "UI/a/a1317_1.png", {190 - reach, 70});
  picture(card, "UI/a/a1317_2.png", {190 + reach, 70});
  label(card, gameText(ofActivity ? "dialog.tavern.special.limit" : "dailyactive.text14", npc.integer("levelLimit")),
        {190, 70}, 16);
  addVisits(card, visits);

  if (!mayVisit(npc)) {
    card->setColour({51, 51, 51});
    card->add(make<ColourLayer>(kBlack, 120, card->contentSize()), {}, 11);
  }
  return card;
}

}  // namespace

void CCTarvernDialog::createSpecialGenerals() {
  if (!cards_) cards_ = background->add(make<Node>(), {}, 1);
  cards_->removeAllChildren();
  CCGameEntityManager& tables = *CCGameEntityManager::gameEntityManager;
  tables.initNPCDialogCfg();
  for (XmlRecord npc : tables.npcDialogs.records()) {
    if (npc.integer("generalLink") == 0) continue;
    const TavernImmortalNpcInfo* known =
        findBy(GlobelValue::s_tavernLoadTavernInfo.immortals, &TavernImmortalNpcInfo::generalId, u32(npc.ident()));
    if (known && u8(known->immortalState) == kFinished) continue;
    const int place = cards_->children().size();
    cards_->add(cardOf(npc, known ? known->visitTimes : 0), {650, 420 - 110 * place});
  }
}

void CCTarvernDialog::addActivityNPCInfo() {
  activityNpcs_ = activityNpcsIn(GlobelValue::s_travelActivityInfo.content);
}

const CCTavernActivityInfo* CCTarvernDialog::activityNpc(int id) const {
  const auto found = activityNpcs_.find(id);
  return found == activityNpcs_.end() ? nullptr : &found->second;
}

void CCTarvernDialog::updateActivityTime() {
  const i64 left = GlobelValue::s_travelActivityInfo.getLeftTime();
  if (left <= 0) GlobelValue::g_tavernActivityState = false;
  const bool runs = GlobelValue::g_tavernActivityState;
  if (!activityTime_) {
    if (!runs) return;
    constexpr Colour kInk{255, 0, 0};
    activityTime_ = textBlock(background, {}, {370, 150}, 18, kInk, {500, 20}, kCentre, 10);
    activityNote_ = textBlock(background, "dialog.tavern.text38", {370, 170}, 18, kInk, {500, 20}, kCentre, 10);
  }
  activityTime_->setText(gameText("dialog.tavern.text37") + CCDataUitls::getTimeDayStr(left));
  activityTime_->setVisible(runs);
  activityNote_->setVisible(runs);
}

}  // namespace generals
