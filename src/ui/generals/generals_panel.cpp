#include "ui/generals/generals_panel.h"

#include "protocol/character.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/requests/equipment.h"
#include "state/data_utils.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/general_list.h"
#include "ui/generals/info_card.h"
#include "ui/generals/info_column.h"
#include "ui/kit/kit.h"

CCGeneralsPanel::CCGeneralsPanel(Vec pos, int, em_GeneralType kind, bool makeCurrent, bool rememberOffset)
    : rememberOffset(rememberOffset), listType(kind), panelPos(pos) {
  if (makeCurrent) formerCurrent_ = std::exchange(pThis, this);
  setAnchor(kBottomLeft);
  Node* contentNode = add(make<Node>(), {});
  const Sprite* back = picture(contentNode, "UI/a/a108.png", {}, kBottomLeft);
  label(contentNode, "general.generallist", {back->width() / 2, 414}, 14, kPaleYellow);
  numsLabel = label(contentNode, {}, {660, 240}, 14, kCream);
  // One list for life: a new one would be asked for touches before the pop-ups that are open over it.
  generalList = contentNode->add(make<GeneralList>(this), {});
  if (m_target && m_handle) showConfirmBtn(this);
}

CCGeneralsPanel::~CCGeneralsPanel() {
  if (pThis == this) pThis = formerCurrent_;
}

void CCGeneralsPanel::onEnter() {
  Layer::onEnter();
  notifications::observe(events::kGeneralRenewed, {this, &CCGeneralsPanel::onGeneralRenewed});
}

void CCGeneralsPanel::onLeave() {
  notifications::stopObserving(events::kGeneralRenewed, this);
  if (rememberOffset) RememberGeneralListOffset();
  Layer::onLeave();
}

void CCGeneralsPanel::onGeneralRenewed() {
  if (listType == em_GeneralType::BeautyColumn || generalList->content() == GeneralList::Content::Beauties) return;
  updateGenerals(GlobelValue::generalList, false);
}

// Somebody else on the card is a candidate, or one who stands in the formation.
void CCGeneralsPanel::renew(const std::function<void()>& refresh) {
  auto* card = dynamic_cast<CCGeneralInfoPanelNew*>(sides_[kNewCard].get());
  const bool elsewhere = card && card->generalId != selectGeneralId && roster::findGeneral(card->generalId);
  const Weak<GeneralSidePanel> kept = elsewhere ? std::exchange(sides_[kNewCard], nullptr) : nullptr;
  refresh();
  if (!kept) return;
  sides_[kNewCard] = kept;
  card->renew();
}

void CCGeneralsPanel::setInfoPanel(GeneralSidePanel* card) {
  if (!card) sides_[kCard] = nullptr;
  sides_[dynamic_cast<CCGeneralInfoPanel*>(card) ? kCard : kNewCard] = card;
}

void CCGeneralsPanel::updateGeneralInfo() {
  renew([this] { showChosen(); });
}

void CCGeneralsPanel::showChosen() {
  for (int side = 0; side < kSides; ++side) {
    if (!sides_[side]) continue;
    if (side == kAward || side == kNewAward) logDebug("award panel shows general %u", selectGeneralId);
    sides_[side]->onGeneralChosen(selectGeneralId, *this);
  }
}

void CCGeneralsPanel::updateGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool keepOffset) {
  std::optional<Vec> former;
  if (generalList->content() != GeneralList::Content::None) {
    former = generalList->contentOffset();
    if (rememberOffset && !keepOffset) RememberGeneralListOffset();
    rememberOffset |= keepOffset;
  }
  const int count = generals.size();
  const bool countLine = showTrainNums || showGeneralNums;
  const bool renewed = generalList->content() == GeneralList::Content::Generals && !keepOffset;
  logDebug("CCGeneralsPanel::updateGenerals 11111");
  renewed ? renew([&] { generalList->renewGenerals(generals, countLine); })
          : generalList->showGenerals(generals, keepOffset ? index_shared : selectIndex, countLine);
  logDebug("CCGeneralsPanel::updateGenerals 22222");
  if (!renewed) scrollAfterFill(former, keepOffset, count);
  logDebug("CCGeneralsPanel::updateGenerals 33333");
  if (listType == em_GeneralType::Equipment) generalList->SetInFormationGenerals();
  setGeneralInFormation();
  if (weaponsKnown_) showWeaponStars();
}

void CCGeneralsPanel::scrollAfterFill(std::optional<Vec> former, bool keepOffset, int generals) {
  const Vec top{0, generalList->minContainerOffset().y};
  Vec offset = former ? *former : std::exchange(GeneralList::offset_clean, false) ? top : GeneralList::offset_maintain;
  if (keepOffset) offset = GeneralList::offset_maintain;
  if (index_shared >= 0 && generals > 0) offset.y = top.y + GeneralList::kRowHeight * index_shared;
  generalList->setContentOffset(generalList->restingOffset(offset));
}

void CCGeneralsPanel::updateBosomFriend(const Protocol::Packet_S2C_BosomFriendInfo& info) {
  const Vec former = generalList->contentOffset();
  const bool wasScrolled =
      generalList->content() != GeneralList::Content::None && former.y > generalList->minContainerOffset().y;
  logDebug("CCGeneralsPanel::updateGenerals 11111");
  generalList->showBeauties(info);
  logDebug("CCGeneralsPanel::updateGenerals 22222");
  if (wasScrolled) generalList->setContentOffset(generalList->restingOffset(former));
  logDebug("CCGeneralsPanel::updateGenerals 33333");
}

void CCGeneralsPanel::follow(u32 oldId, u32 newId) {
  if (choice.is(oldId)) choice.set(newId);
  auto* card = dynamic_cast<CCGeneralInfoPanelNew*>(sides_[kNewCard].get());
  if (card && card->generalId == oldId) card->generalId = newId;
}

void CCGeneralsPanel::RememberGeneralListOffset() {
  if (generalList->content() != GeneralList::Content::None) GeneralList::offset_maintain = generalList->contentOffset();
}

void CCGeneralsPanel::setGeneralStatus(unsigned id, bool shown) { generalList->setGeneralStatus(id, shown); }
void CCGeneralsPanel::setGeneralEqNumIconStatus(unsigned id) { generalList->setGeneralEqNumIconStatus(id); }
void CCGeneralsPanel::setMainGeneral(unsigned id) { generalList->setMainGeneral(id); }
u32 CCGeneralsPanel::getFingerOnGeneral() const { return generalList->getSelectMenuGeneralId(); }
void CCGeneralsPanel::setIsInRect(bool inside) { generalList->setIsInRect(inside); }

void CCGeneralsPanel::setGeneralInFormation() {
  if (listType == em_GeneralType::Formation || listType == em_GeneralType::BeautyColumn)
    generalList->SetInFormationGenerals();
}

void CCGeneralsPanel::updateExWeaponStar() {
  ask(this, Protocol::Packet_C2S_ExWeaponList{}, &CCGeneralsPanel::loadWeapons);
}

void CCGeneralsPanel::loadWeapons(float) {
  if (!take<Protocol::Packet_S2C_ExclusvieWeaponInfo>(this)) return;
  weaponsKnown_ = true;
  showWeaponStars();
}

void CCGeneralsPanel::showWeaponStars() {
  for (const auto& weapon : GlobelValue::s_exWeaponInfo.weapons) generalList->setGeneralStar(weapon.generalId, true);
}

int CCGeneralsPanel::generalLimit() {
  const int bought = GlobelValue::charInfo.extraGeneralSlots;
  const int prestige = std::min<i64>(player::prestige(), std::numeric_limits<int>::max());
  return bought ? bought : CCDataUitls::getRecruitNums(prestige);
}

void CCGeneralsPanel::updateGeneralNums() {
  if (showGeneralNums) numsLabel->setText(strf("%d/%d", int(GlobelValue::generalList.size()), generalLimit()));
}

void CCGeneralsPanel::updateTrainNums() {
  const auto& lord = GlobelValue::charInfo;
  if (showTrainNums)
    numsLabel->setText(gameText("horse.info.text21") + strf(":%d/%d", lord.trainingCount, lord.trainSlots));
}

void CCGeneralsPanel::updateSeaTrainNums() {
  const auto& lord = GlobelValue::charInfo;
  if (showTrainNums) numsLabel->setText(strf("%d/%d", lord.seaTrainingCount, lord.trainSlots));
}

void CCGeneralsPanel::showConfirmBtn(Node* parent) {
  button(addMenuTo<MyMenuHighProperty>(parent),
         {.looks = "c48", .text = "crossBattle.text93", .at = {65, 25}, .size = 16},
         {this, &CCGeneralsPanel::selectGeneralCallBack});
}

void CCGeneralsPanel::selectGeneralCallBack(Object* sender) {
  if (m_target && selectGeneralId != 0) m_handle(dynamic_cast<Node*>(sender), selectGeneralId);
}
