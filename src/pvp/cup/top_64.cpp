#include "pvp/cup/top_64.h"

#include "state/containers.h"
#include "state/player.h"
#include "ui/kit/list.h"

namespace pvp {
namespace {

constexpr int kOwnTag = 325, kPickTag = 326, kCoolDownTag = 888, kNameTag = 1008, kSlideTag = 1;
constexpr int kColumns = 4;
constexpr float kRowHeight = 80;
constexpr Size kView{800, 300};
constexpr Grid kApplyGrid{kColumns, 165, kRowHeight, 130, 20}, kBoardGrid{kColumns, 165, kRowHeight, 130, 0};
constexpr u8 kNameless = 1;

SpriteItem* addSlot(Menu* menu, const Button& look, TapCallback tap = {}) {
  SpriteItem* slot = button(menu, look, std::move(tap));
  slot->setAnchor(kTopLeft);
  slot->setVisible(false);
  return slot;
}

}  // namespace

ChallengeList::ChallengeList(const Cup& cup)
    : CCScrollViewFix(kView), cup_(cup), m_applyMenu(listMenu(container())), m_top64Menu(listMenu(container())) {
  setDirection(kVertical);
  setPosition({0, 110});
  setContentSize(kView);
  for (int place = 0; place < cup::kPlaces; ++place) {
    m_itemApplyPlayers[place] =
        addSlot(m_applyMenu,
                {{"c395_1.png", "c395_2.png", "c229_2.png"}, "dialog.challenge.text51", kApplyGrid.at(place), place},
                {this, &ChallengeList::menuCallBack});
    SpriteItem* slot = m_itemTop64Players[place] = addSlot(m_top64Menu, {.looks = "c230", .at = kBoardGrid.at(place)});
    label(slot, {}, middleOf(slot), 18, kPaleYellow)->setTag(kNameTag);
  }
  m_applyMenu->setVisible(false);
  m_top64Menu->setVisible(false);
  scrollToStart();
}

void ChallengeList::updateList(int count) {
  count = std::min(count, cup::kPlaces);
  m_applyMenu->setVisible(true);
  m_top64Menu->setVisible(false);
  for (int place = 0; place < cup::kPlaces; ++place) {
    const bool own = place == cup_.top64.myPos;
    if (own != (m_itemApplyPlayers[place]->tag() == kOwnTag)) replaceApplySlot(place, own);
    SpriteItem* slot = m_itemApplyPlayers[place];
    slot->setVisible(place < count);
    const auto wait = cup_.placeWaits.find(place);
    if (!own && wait != cup_.placeWaits.end() && wait->second > 0 && !slot->childByTag(kCoolDownTag)) {
      picture(slot, "c229_1.png", middleOf(slot), kCentre, 11)->setTag(kCoolDownTag);
    }
  }
  fitContentTo(count);
}

void ChallengeList::replaceApplySlot(int place, bool own) {
  SpriteItem*& slot = m_itemApplyPlayers[place];
  slot->removeFromParent();
  if (own) {
    slot = addSlot(m_applyMenu, {"c230", player::name(), kApplyGrid.at(place), kOwnTag});
    slot->setEnabled(false);
  } else {
    slot = addSlot(m_applyMenu, {{"c229_1.png", "c229_2.png", "d727.png"}, {}, kApplyGrid.at(place), place},
                   {this, &ChallengeList::menuCallBack});
  }
}

void ChallengeList::menuCallBack(Object* sender) {
  if (m_chosenItem) m_chosenItem->removeChildByTag(kPickTag);
  auto* slot = static_cast<Node*>(sender);
  picture(slot, "c395_2.png", middleOf(slot), kCentre, 4)->setTag(kPickTag);
  if (Label* caption = captionOf(slot)) caption->setZ(kLabelZ);
  m_chosenItem = slot;
}

void ChallengeList::updateTop64to8(bool noAnimation) {
  m_noAnimation = noAnimation;
  if (!m_applyMenu->visible()) return updateStatus();
  m_applyMenu->stopAllActions();
  m_applyMenu->runAction(act::sequence({cup::blink(), act::call({this, &ChallengeList::apply2top64Callback})}));
}

void ChallengeList::updateStatus() {
  m_applyMenu->setVisible(false);
  m_top64Menu->setVisible(true);
  int placed = 0;
  for (int place = 0; place < cup::kPlaces; ++place) {
    SpriteItem* slot = m_itemTop64Players[place];
    const Vec target = kBoardGrid.at(placed);
    if (const auto* holder = findOwned(cup_.players, place)) {
      showHolder(*slot, *holder);
      ++placed;
    } else if (slot->visible()) {
      slot->runAction(act::sequence({cup::blink(), act::hide()}));
    }
    slot->stopAction(kSlideTag);
    if (m_noAnimation || !slot->visible()) {
      slot->setPosition(target);
    } else {
      slot->runAction(act::sequence({act::delay(1), act::moveTo(0.5f, target)}), kSlideTag);
    }
  }
  fitContentTo(placed);
}

void ChallengeList::showHolder(SpriteItem& slot, const Protocol::ChallengerInfo& holder) const {
  const bool nameless = cup_.type == Cup::kChallenge && holder.state == kNameless;
  if (nameless) {
    slot.setNormalImage(spriteOf("c395_1.png"));
    slot.setSelectedImage(spriteOf("c395_2.png"));
  }
  slot.child<Label>(kNameTag)->setText(nameless ? gameText("dialog.challenge.text51") : std::string(holder.name));
  slot.setVisible(true);
}

// The slots hang from the content's top, so a list that grows keeps what the player is looking at.
void ChallengeList::fitContentTo(int slots) {
  const float height = std::max(kRowHeight * ((slots + kColumns - 1) / kColumns), kView.height);
  const float growth = height - contentSize().height;
  m_applyMenu->setY(height);
  m_top64Menu->setY(height);
  if (growth == 0) return;
  const Vec offset = contentOffset();
  setContentSize({kView.width, height});
  growth > 0 ? setContentOffset(offset - Vec{0, growth}) : scrollToStart();
}

Challenge64Layer::Challenge64Layer(char mode) : cup_(cup::ofMode(mode)) {
  picture(this, "UI/a/a373.png", kScreenCentre);
  Answers::clear(cup::kListAnswer);
  Answers::clear(Protocol::Packet_S2C_ChallengeCount::kId);
  addChild(m_list = make<ChallengeList>(cup_));
  schedule(&Challenge64Layer::msgListener, 0.5f);
}

void Challenge64Layer::msgListener(float) {
  if (among<int>(cup::calendar().phase, {cup::kLastEight, cup::kLastFour, cup::kLastTwo, cup::kNoCup})) return;
  if (Answers::isRaised(cup::kListAnswer) && cup::calendar().getRemainApplyTime() > 0) {
    return m_list->updateList(cup_.top64.count);
  }
  if (take<Protocol::Packet_S2C_ChallengeNameEnd>(this) && !cup_.players.empty()) m_list->updateTop64to8(true);
  if (take(this, {cup::kBattlesLoaded}) && !cup_.players.empty()) m_list->updateTop64to8(false);
}

}  // namespace pvp
