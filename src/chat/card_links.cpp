// The links that show something: a card, or a battle.

#include "chat/chat_window.h"
#include "chat/horse_card.h"
#include "chat/line_list.h"
#include "chat/medal_card.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/bag.h"
#include "ui/flows/one_line.h"
#include "ui/generals/info_card.h"
#include "ui/items/item_popup.h"
#include "ui/items/resource_popup.h"
#include "ui/kit/door_names.h"

namespace chat {
namespace {

constexpr int kStoneReward = 50, kBeautyTag = 995, kBeautyZ = 100;
constexpr size_t kLongItemFields = 10, kPlainGeneralFields = 23;

// Another player may have chosen any number, and the cards reckon with it.
int modest(const Link& link, size_t field) {
  constexpr i64 kLargest = 10'000'000;
  return std::clamp<i64>(link.integer64(field), 0, kLargest);
}

Node* fillItem(const Link& link, const ShowPanels& panels) {
  const bool isLong = link.f.size() > 7;
  if ((isLong && link.f.size() < kLongItemFields) || !StoreLookups::getItemInfo(link.integer(2))) return nullptr;
  auto extra = [&](size_t field) { return isLong ? link.integer(field) : 0; };
  panels.item->showItem(link.integer(2), modest(link, 3), link.decimal(4), link.decimal(5), link.decimal(6), extra(7),
                        extra(8), extra(9), extra(1));
  return panels.item;
}

Node* fillFlag(const Link& link, const ShowPanels& panels) {
  if (!StoreLookups::getItemInfo(link.integer(2))) return nullptr;
  Protocol::Packet_S2C_LoadSingleEquipmentInfo flag;
  flag.dbId = link.integer(2);
  flag.level = modest(link, 3);
  for (size_t field = 4; field + 1 < link.f.size(); field += 2)
    flag.extraAttrs.push_back({u32(link.integer(field)), link.decimal(field + 1)});
  panels.item->showFlagItem(flag, false);
  return panels.item;
}

Node* fillGeneral(const Link& link, const ShowPanels& panels) {
  const int id = link.integer(1);
  if (!StoreLookups::getGeneralInfo(id)) return nullptr;
  const std::string name = inOneLine(link.text(2));
  auto at = [&](size_t field) { return modest(link, field); };
  if (at(8) == 0 && at(9) == 0 && at(10) == 0) {
    if (link.f.size() < kPlainGeneralFields) return nullptr;
    panels.general->showGeneral150(id, at(4), at(3), {at(16), at(17), at(18), at(15)}, name, link.integer(6),
                                   link.integer(5), link.integer(14), link.integer(22));
    return panels.general;
  }
  // Growth stands three fields behind its base, the bonus eight.
  auto attribute = [&](size_t base) {
    const i64 grown = i64(float(link.decimal(base + 3)) * 100) * at(4) / 100;
    return std::clamp(float(at(base)) + float(grown) + float(at(base + 8)), 0.f, 1e9f);
  };
  panels.general->showGeneral(id, at(3), name, attribute(10), attribute(9), attribute(8), link.integer(6),
                              link.integer(5), link.integer(14), at(15));
  return panels.general;
}

Node* fillStone(const Link& link, const ShowPanels& panels) {
  const int id = link.integer(1);
  if (!EquipmentLookups::getAttStoneInfoById(id)) return nullptr;
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount(kStoneReward, id);
  panels.stored->updateLocalInfosExt(texts[0], texts[1], modest(link, 2), id);
  return panels.stored;
}

Node* fillHorse(const Link& link, const ShowPanels& panels) {
  return panels.horse->ShowHorse(link.integer(1), link.integer(2)) ? panels.horse : nullptr;
}

template <Node* (*fill)(const Link&, const ShowPanels&)>
void showCard(const Link& link, LinkHost& host) {
  const auto* lines = dynamic_cast<CotentPanel*>(&host);
  if (!lines || !lines->panels) return;
  if (const Node* card = fill(link, *lines->panels)) lines->panels->showOnly(card);
}

void showMedal(const Link& link, LinkHost& host) {
  const auto* lines = dynamic_cast<CotentPanel*>(&host);
  if (!lines || !medalRecord(link.integer(1))) return;
  auto* card = make<CCShowMadalInfo>(link.integer(1), modest(link, 2));
  card->setPosition({50, 70});
  lines->contentList->addShowMedal(card);
  if (lines->panels) lines->panels->showOnly(nullptr);
}

void showWeapon(const Link& link, LinkHost&) {
  if (!StoreLookups::getGeneralInfo(link.integer(1))) return;
  openWindow("CShowExWeaponLayer",
             {.p = jsonOf({{"general", link.integer(1)}, {"level", modest(link, 2)}, {"stage", modest(link, 3)}})});
}

// Beside the lines and not among them, where it would scroll away and be cut.
void showBeauty(const char* window, const Link& link, LinkHost& host) {
  Node* panel = host.linkNode()->ancestor<ChatScrollPanel>();
  if (!panel) return;
  panel->removeChildByTag(kBeautyTag);
  const Json::Value beauty = jsonOf({{"id", link.integer(1)},
                                     {"name", inOneLine(link.text(2))},
                                     {"level", modest(link, 3)},
                                     {"happy", modest(link, 4)}});
  if (Node* card = makeWindow(window, {.p = beauty})) {
    card->setAnchor(kBottomLeft);
    panel->add(card, ContentList::kView.origin() + Vec{-200, -120}, kBeautyZ, kBeautyTag);
  }
}

void showWife(const Link& link, LinkHost& host) { showBeauty("WifeInfoLayer"_door, link, host); }
void showFriend(const Link& link, LinkHost& host) { showBeauty("FriendInfoLayer"_door, link, host); }

template <Replay::Kind kind>
void replay(const Link& link, LinkHost&) {
  if (const auto report = linkedReport(link.text(1), kind, kind == Replay::Challenge)) playReport(*report);
}

// The arena also writes "/id" for a report of the player's own server.
std::optional<Replay> arenaReport(const std::string& reference, Replay::Kind kind) {
  if (reference.find("http://") != reference.npos) return linkedReport(reference, kind);
  const size_t slash = reference.find('/');
  return slash == reference.npos ? std::nullopt : linkedReport(reference.substr(slash + 1), kind, true);
}

void replayPair(const Link& link, LinkHost&) {
  const auto challenge = arenaReport(link.text(1), Replay::Challenge);
  const auto duel = arenaReport(link.text(2), Replay::Personal);
  CCChatDialog* dialog = CCChatDialog::sharedChatDialog();
  if (!dialog || !challenge || !duel) return;
  const bool hadNoChallenge = challenge->id == reportId(0);
  hadNoChallenge ? void(playReport(*duel)) : dialog->playArenaPair(*challenge, *duel);
}

const LinkRule kRules[] = {
    linkRule({.kind = 3, .fields = 7, .numbers = {2, 3}, .tap = showCard<fillItem>}),
    linkRule({.kind = 32, .fields = 4, .numbers = {2, 3}, .tap = showCard<fillFlag>}),
    linkRule({.kind = 10, .fields = 19, .numbers = {1, 3}, .tap = showCard<fillGeneral>}),
    linkRule({.kind = 26, .fields = 3, .exact = true, .numbers = {1, 2}, .tap = showCard<fillStone>}),
    linkRule({.kind = 30, .fields = 3, .numbers = {1, 2}, .tap = showCard<fillHorse>}),
    linkRule({.kind = 25, .fields = 3, .exact = true, .numbers = {1, 2}, .tap = showMedal}),
    linkRule({.kind = 36, .fields = 4, .numbers = {1, 2, 3}, .tap = showWeapon}),
    linkRule({.kind = 11, .fields = 4, .numbers = {1, 3}, .tap = showWife}),
    linkRule({.kind = 12, .fields = 5, .numbers = {1, 3, 4}, .tap = showFriend}),
    linkRule({.kind = 6, .fields = 2, .tap = replay<Replay::Personal>}),
    linkRule({.kind = 7, .fields = 2, .tap = replay<Replay::Group>}),
    linkRule({.kind = 28, .fields = 2, .tap = replay<Replay::GroupNew>}),
    linkRule({.kind = 8, .fields = 2, .tap = replay<Replay::Challenge>}),
    linkRule({.kind = 27, .fields = 3, .exact = true, .tap = replayPair}),
};

}  // namespace
}  // namespace chat
