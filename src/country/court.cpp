/*
 * Shows who holds which post in the country and lets those with the right hand out largess or give
 * an order. Nothing is built until the picture and the glow sheet are loaded; resCheck then makes
 * the frame, the seats and the buttons in one pass. Both actions go through a question and then
 * send, and both answers arrive in cheakRet, which tells them apart by packet id. The roster in
 * GlobelValue supplies the names and also remembers whether the player has given his order.
 */
#include "country/politics_page.h"
#include "protocol/country.h"
#include "protocol/requests/country.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/with_files.h"

namespace country {
namespace {

using namespace Protocol;

constexpr u32 kOrderAnswer = Packet_S2C_OfficerIssueOrder::kId;
constexpr const char *kBack = "UI/a/a392.png", *kGlowSheet = "Image/Anim/gztx.plist";
constexpr Looks kActionLooks{"c47_1.png", "c47_2.png", "c47_3.png"};
enum Action { kGiveLargess, kGiveOrder };

// The place in kSeats picks the chair's picture, while record picks the officer from the roster.
// The third entry draws d766_3.png with record 3, the fifth draws d766_5.png with record 2.
// nameAbove counts from the chair's top edge, glowAbove from its centre.
struct Seat {
  size_t record;
  Vec at;
  float nameAbove, glowAbove = 150;
};
// In the order of their pictures.
constexpr Seat kSeats[] = {
    {0, {434, 332}, 20, 110}, {1, {535, 259}, 30}, {3, {585, 189}, 30}, {5, {635, 119}, 30},
    {2, {340, 259}, 25},      {4, {290, 189}, 25}, {6, {240, 119}, 25},
};

MainInfoOfficer* rosterRecord(size_t index) {
  auto& roster = GlobelValue::loadmainInfo.officers;
  return index < roster.size() ? &roster[index] : nullptr;
}

// Positions count from 1, records from 0, so position 3 gives record 2. Position 0 wraps round to
// the largest size_t, fails the bounds check in rosterRecord and gives null.
MainInfoOfficer* ownRecord() { return rosterRecord(size_t(ownPosition()) - 1); }

// The court: the king and his six officers on their seats, and the ways to the country's pages.
class CCPoliticsBackLayer : public ModalLayer {
  using Self = CCPoliticsBackLayer;

 public:
  CCPoliticsBackLayer() { withFiles(this, {{kBack, kGlowSheet}}, &Self::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    sheets_.load(kGlowSheet);
    addFrame({.back = kBack, .close = nullptr, .menuZ = 1});
    picture(this, "d763.png", {85, 320});
    addSeats();
    button(menu, {kActionLooks, "politics.item.largarss", {340, 40}, kGiveLargess, 16}, {this, &Self::itemMenuCallback})
        ->setEnabled(getHasRight(kLargess));
    button(menu, {kActionLooks, "politics.item.issue", {460, 40}, kGiveOrder, 16}, {this, &Self::itemMenuCallback})
        ->setEnabled(getHasRight(kIssueOrder));
    // The frame was made without a close button, so this one takes over that part.
    closeButton = button(menu, {"c47", "politics.exit", {700, 40}}, {this, &Self::menuCloseCallback});
    float y = 420;
    for (Page page : kPagesWithButton) {
      button(menu, {"c235", pageName(page), {82, y}, page, 17}, {this, &Self::menuCallback});
      y -= 68;
    }
    toasts_ = add(make<CCNoticeLayer>(), {}, kToastsZ);
  }

  void menuCallback(Object* sender) { openPage(static_cast<Node*>(sender)->tag()); }

  void itemMenuCallback(Object* sender) {
    const bool largess = static_cast<Node*>(sender)->tag() == kGiveLargess;
    question(this, {.text = largess ? "politics.iscangivemoney" : "politics.iscangivepolitics",
                    .z = kBoxZ,
                    .yes = [this, largess](bool) { largess ? send(Packet_C2S_LargessPlayers()) : giveOrder(); }});
  }

  void cheakRet(float) {
    const u32 answer = take(this, {kLargessAnswer, kOrderAnswer}, {.any = true});
    if (answer == kLargessAnswer) tellLargess(toasts_);
    if (answer != kOrderAnswer) return;
    if (GlobelValue::officerIssueRet != 0) return say("politics.givepoliticfail", kToastRed);
    // Marks the order as given in the local roster, so that giveOrder turns down a second try
    // without asking the server.
    if (MainInfoOfficer* own = ownRecord()) own->isHasAuth = 1;
    say("politics.givepoliticssuccess", kToastPale);
  }

 private:
  void addSeats() {
    // Remembers the chair that bears the player's name, with its glow height. It stays null if his
    // name is on no chair, and then nothing glows.
    std::pair<Node*, float> own{};
    for (int i = 0; i < std::ssize(kSeats); ++i) {
      const Seat& seat = kSeats[i];
      Sprite* chair = picture(this, strf("d766_%d.png", i + 1), seat.at);
      const MainInfoOfficer* holder = rosterRecord(seat.record);
      // The chair is already drawn by now, so a seat without a record stays visible but empty.
      if (!holder) continue;
      const Vec nameAt{chair->width() / 2, chair->height() + seat.nameAbove};
      positionLabel(chair, holder->officer, nameAt + Vec{0, 20});
      label(chair, holder->playerName, nameAt, 18, kPaleYellow);
      if (holder->playerName == player::name()) own = {chair, seat.glowAbove};
    }
    if (auto [chair, above] = own; chair)
      playForever(chair, {"GZTX_%02d.png", 20, 1}, chair->contentSize().centre() + Vec{0, above}, 1);
  }

  void giveOrder() {
    const MainInfoOfficer* own = ownRecord();
    if (own && own->isHasAuth) return say("politics.havegivenpolitcs", kToastRed);
    send(Packet_C2S_OfficerIssueOrder());
  }

  void send(const Packet& request) { ask(this, request, {kLargessAnswer, kOrderAnswer}, &Self::cheakRet); }

  void say(const char* key, const char* colour) { toast(key, colour, kScreenCentre, toasts_); }

  Sheets sheets_;
  CCNoticeLayer* toasts_ = nullptr;
};

const Door kDoor = door<CCPoliticsBackLayer>("CCPoliticsBackLayer");

}  // namespace
}  // namespace country
