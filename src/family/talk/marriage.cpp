// What may follow a talk or a gift: the offer of marriage with its duel and wedding, and the news of a child.

#include "config/lookups/beauty_lookups.h"
#include "family/beauties/beauty_tab.h"
#include "family/talk/speech_bubble.h"
#include "family/talk/talk_fees.h"
#include "family/talk/talk_screen.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "protocol/requests/family.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace family {

using namespace Protocol;
using G = GlobelValue;
using Talk = BeatyTalkLayer;

namespace {

constexpr u32 kAccept = 1;
constexpr int kChallenger = 11, kMatchmaker = 8, kChallengeLines = 6, kStoryZ = 56;
constexpr float kPictureSeconds = 4;

void showStory(const char* file) { showOnScene(make<MerryAnimationLayer>(file), kStoryZ); }
void endStory() {
  if (auto* story = runningScene()->child<MerryAnimationLayer>()) story->removeFromParent();
}

void learnOfWedding() {
  if (!G::bosomFriendMarry.result) return;
  Packet_C2S_BosomFriendSysInfo().send();
  Packet_C2S_BosomFriendInfo().send();
  Packet_C2S_BosomFriendPersonalInfo::of(G::bosomFriendSysInfo.wifeId).send();
}

void enterWifesRoom() {
  endStory();
  openWindow("CellaDialog"_door, {.z = kStoryZ});
}

}  // namespace

void Talk::watchForNews() {
  if (love_.level >= kMarriageFrom) schedule(&Talk::goingMarrySchdule);
  if (love_.level >= kChildrenFrom && meeting_.wifeMode) schedule(&Talk::getChildSchedule);
}

void Talk::forgetOffers() { Answers::clear(Packet_S2C_BosomFriendMarryPromise::kId); }

void Talk::goingMarrySchdule(float) {
  if (!take<Packet_S2C_BosomFriendMarryPromise>(this)) return;
  unschedule(&Talk::goingMarrySchdule);
  showLayer1::dismiss();
  oneKeyRun::stop();
  question(this, {.text = gameText("wifeandson.wifebeready") + beauty_.name() + gameText("wifeandson.wifebeready2"),
                  .yes = [this](bool) { propose(); }});
}

void Talk::propose() {
  showLayer1::dismiss();
  if (!G::bosomFriendMarryPromise.accepted) {
    if (body_) playOnce(body_, {"tqab_%02d.png", 12, 1.2f}, {body_->width() / 2, 160}, 200);
    return;
  }
  // The scene waits, for he is married also if he closes this window before the answer.
  askThen(runningScene(), Packet_C2S_BosomFriendMarry::of(kAccept),
          [self = Weak<Talk>(this)] { self ? self->announceDuel() : learnOfWedding(); });
}

void Talk::announceDuel() {
  // The talk that brought the offer may not have been shown yet, and its bubble would take this one's place.
  pollUntil(
      this, [this] { return !talkIsOut_; },
      [this] {
        showLayer1::say(Beauty(kChallenger), BeautyLookups::getWifeTalkContent(0, kChallengeLines, 1),
                        {this, &Talk::playDuel});
      });
}

void Talk::playDuel() {
  const Weak<Node> duel = playReport({.id = reportId(G::bosomFriendMarry.battleId), .kind = Replay::Challenge});
  if (!G::bosomFriendMarry.result) return;
  pollUntil(
      this, [duel] { return !duel || !duel->parent(); },
      [this] {
        learnOfWedding();  // his power rises, and the duel was to tell first
        runMarryShow();
      });
}

void Talk::runMarryShow() {
  showStory("UI/a/SJ010.png");
  scheduleOnce("wait4Seconds", kPictureSeconds, [this] {
    toast("wifeandson.neitangopened", kToastGreen);
    showLayer1::say(Beauty(kMatchmaker), player::name() + "," + beauty_.name() + gameText("wifeandson.married"),
                    {this, [this] {
                       if (auto* tab = dynamic_cast<WonBeautiesTab*>(ownerLayer.get())) tab->leaveHer(beauty_.id);
                       enterWifesRoom();
                     }});
  });
}

void Talk::getChildSchedule(float) {
  if (!take<Packet_S2C_BosomFriendPregnancy>(this)) return;
  unschedule(&Talk::getChildSchedule);
  G::isPregnancy = 1;
  showStory("UI/a/SJ011.png");
  scheduleOnce("childwait4second", kPictureSeconds, [this] {
    const std::string due =
        std::to_string(G::gameTime.year) + gameText(strf("playerinfo.year.season%d", G::gameTime.season));
    showLayer1::say(beauty_,
                    gameText("wifeandson.conhavechild") + "! " + gameText("wifeandson.childwillget") + due +
                        gameText("wifeandson.childwillget2"),
                    {this, [] { endStory(); }});
  });
}

}  // namespace family
