#include "family/talk/talk_screen.h"

#include "config/fight_power.h"
#include "config/lookups/beauty_lookups.h"
#include "family/beauties/beauty_tab.h"
#include "family/beauties/search_screen.h"
#include "family/talk/famous_beauty.h"
#include "family/talk/gift_screen.h"
#include "family/talk/talk_fees.h"
#include "protocol/beauties.h"
#include "protocol/master.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/family.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/flows/show_area.h"
#include "ui/kit/kit.h"

namespace family {

using namespace Protocol;
using G = GlobelValue;
using Talk = BeatyTalkLayer;

namespace {

constexpr u32 kPlainTalk = 0, kFarewell = u32(-1), kBecomeIntimate = 1;
constexpr int kIntimatesTab = 50, kExchangeTab = 47, kMoreIntimatesTalent = 39;
constexpr int kBigBodyZ = 222, kCharacterZ = 333;
constexpr float kOfferFollows = 0.2f;
constexpr Rect kFamousBodyArea{110, 90, 170, 200};
constexpr Vec kToggleOpen{340, 200}, kToggleShut{510, 200};
constexpr char kLongTouch[] = "waitCheckLongTouch";

// The chat channels in which the player may show her off.
class BeatyTalkShowArea : public ShowArea {
 public:
  BeatyTalkShowArea() : ShowArea("wifeandson.show") {}

 private:
  void send(u8 channel, u32 id) override { Packet_C2S_ShowBosomFriend::of(channel, id).send(); }
};

// For the wife's room, which is its opener and adds it.
const Door kDoor = door(
    "BeatyTalkLayer",
    [](const Open& open) -> Node* {
      const Meeting meeting{.showActions = jsonBool(open.p, "showActions", true),
                            .farewellToSearch = jsonBool(open.p, "farewellToSearch"),
                            .repeatTalk = jsonBool(open.p, "repeatTalk"),
                            .wifeMode = jsonBool(open.p, "wifeMode")};
      auto* talk = make<Talk>(dynamic_cast<Node*>(open.opener), jsonInt(open.p, "id"),
                              Intimacy{jsonInt(open.p, "level"), jsonInt(open.p, "points")}, meeting);
      if (!open.opener) fitToScreen(talk);
      return talk;
    },
    R"({"id": 6, "level": 43, "points": 10, "wifeMode": true})");

}  // namespace

Talk::BeatyTalkLayer(Node* owner, int womanId, Intimacy intimacy, Meeting meeting)
    : ownerLayer(owner), beauty_(womanId), meeting_(meeting) {
  love_ = shown_ = {std::clamp(intimacy.level, 0, kTopIntimacy), std::max<i64>(intimacy.points, 0)};
  meeting_.wifeMode |= beauty_.isWife();
  shownHappiness_ = beauty_.happiness();
  addGoldDisplay(this);

  panel_ = picture(this, "UI/a/a475.png", {520, 250}, kCentre, 3);
  const bool ownBackdrop = beauty_ && womanId >= kFirstFamousBeauty;
  const std::string backdrop =
      ownBackdrop ? strf("UI/a/a1235_%d.png", womanId - kFirstFamousBeauty + 1) : "UI/a/SJ007.png";
  panel_->add(sizedPicture(backdrop, {524, 333}), panel_->contentSize().centre() - Vec{0, 10}, 1);
  picture(panel_, "UI/a/a473.png", {264, 32}, kCentre, 3);
  menu_ = addMenuTo<MyMenu>(panel_, 10);
  addNamePlate(panel_, beauty_, {115, 250});
  if (!beauty_) return;

  claimTouches(0, false);
  addButtons();
  Packet_C2S_CityDefenseBattleLoadWeekCreditRank().send();  // the exchange page needs it
  if (beauty_.isFamous()) addFamousParts();
  addBody();
  addBar();
  createAttSprite();
  if (meeting_.wifeMode) return;
  showHappiness();
  schedule(&Talk::happyLevelUpListenner);
}

void Talk::onLeave() {
  Layer::onLeave();
  // What he has said or given counts though he doesn't wait for the answer, and so does a wedding.
  if (beauty_.isWife()) Packet_C2S_BosomFriendPersonalInfo::of(beauty_.id).send();
  if (!talkIsOut_) return;
  Packet_C2S_BosomFriendNpcInfo().send();
  Packet_C2S_BosomFriendInfo().send();
}

int Talk::getTotalBosomFNNum() {
  const auto* talent = findBy(G::s_loadMasterInfo.skills, &MasterSkillInfo::skillType, u16{kMoreIntimatesTalent});
  return 6 + (talent ? talent->skillCount / 5 : 0);
}

std::vector<std::string> Talk::getRedBeautyAnimResource(const std::string& iconName) {
  for (const char* name : {"ZJ050", "ZJ051", "ZJ052", "ZJ053"}) {
    if (iconName == name) return {iconName};
  }
  if (iconName == "ZJ054" || iconName == "ZJ055") return {iconName + "_0", iconName + "_1"};
  return {};
}

// ---- Building.

void Talk::addButtons() {
  constexpr Looks kGreying{"c47_1.png", "c47_2.png", "c47_3.png"};
  const float middle = panel_->width() / 2;
  const Vec exchangeAt = meeting_.wifeMode ? Vec{60, 125} : Vec{middle + 200, 75};
  MenuItem* becomeIntimate =
      button(menu_, {"c48", "wifeandson.becomebosom", {middle + 110, 80}}, {this, &Talk::beBosomCallback});
  MenuItem* talk = button(menu_, {kGreying, "wifeandson.talk", {75, 30}}, {this, &Talk::talkCallback});
  MenuItem* gift = button(menu_, {kGreying, "wifeandson.givegift", {middle - 55, 30}}, {this, &Talk::sendCallback});
  MenuItem* farewell = button(menu_, {"c47", "wifeandson.goodbye", {middle + 70, 30}}, {this, &Talk::byeCallback});
  MenuItem* exchange = button(menu_, {kGreying, "wifeandson.exchange", exchangeAt}, {this, &Talk::exchangeCallback});
  for (MenuItem* neighbour : {becomeIntimate, exchange}) neighbour->setScale(0.85f);
  button(menu_, {"c48", "wifeandson.show", {middle + 190, 30}}, {this, &Talk::showCallback})
      ->showWhile({this, &Talk::mayShowHer});
  toggle_ = button(menu_, {.looks = "c357", .at = kToggleOpen}, {this, &Talk::ShowAttrCallback});
  showArea_ = add(make<BeatyTalkShowArea>(), {middle + 390, 120}, 10);

  const auto acts = [this] { return meeting_.showActions && !isCourted(); };
  for (MenuItem* action : {gift, farewell}) action->showWhile({this, acts});
  talk->showWhile(
      {this, [=, this, cameBack = meeting_.hasTalked] { return acts() && (!cameBack || beauty_.isIntimate()); }});
  talk->enableWhile({this, &Talk::mayTalk});
  gift->enableWhile({this, [this] { return love_.level < kTopIntimacy; }});
  exchange->showWhile({this, [this] { return !isCourted(); }});
  becomeIntimate->showWhile({this, &Talk::mayBecomeIntimate});
}

void Talk::addFamousParts() {
  if (!meeting_.wifeMode) button(menu_, {.looks = "c483", .at = {460, 320}}, {this, &Talk::backCallback});
  MenuItem* character = button(menu_, {.looks = "c482", .at = {60, 300}}, {this, &Talk::ItemCharacterCallback});
  label(character, "wifeandson.redfamous.cahracter", {character->width() / 2, 42}, 14);
  label(character, "wifeandson.redfamous.love", {character->width() / 2, 22}, 14);
  if (!isCourted()) return;

  chooser_ = add(make<RedFamousChooseLayer>(), {310, 100}, 16);
  giveFamous_ = button(menu_, {.looks = "c484", .text = "wifeandson.redfamous.send", .at = {460, 30}, .size = 16},
                       {this, [this] {
                          if (!gaveWhileHeld_) giveFamousCallback();
                        }});
  for (Node* part : {static_cast<Node*>(chooser_), static_cast<Node*>(giveFamous_)})
    part->showWhile({this, &Talk::isCourted});
}

void Talk::addBody() {
  if (beauty_.isFamous()) animSheets = getRedBeautyAnimResource(beauty_.iconName());
  if (!animSheets.empty()) return withFiles(this, {bodyFiles(animSheets)}, &Talk::waitBeautyBody);
  body_ = panel_->add(beauty_.body(), panel_->contentSize().centre() + Vec{-50, 20}, 2);
}

void Talk::waitBeautyBody(bool ok, int) {
  if (!ok) return;
  for (const std::string& sheet : animSheets) sheets_.load(bodySheet(sheet));
  body_ = addMovingBody(panel_, beauty_.iconName(), panel_->contentSize().centre() - Vec{50, 20}, 1.2f);
  body_->setScale(0.8f);
}

bool Talk::mayBecomeIntimate() const {
  return std::ssize(G::bosomFriendInfo.friends) < getTotalBosomFNNum() && love_.level >= kIntimateFrom &&
         !mayShowHer() && (isCourted() || !BeautyTab::isDirectory(ownerLayer));
}

// Whoever is no intimate listens once.
bool Talk::mayTalk() const {
  return mayShowHer() || !meeting_.hasTalked || (meeting_.repeatTalk && !meeting_.fromSearch);
}

// ---- Talking and leaving.

void Talk::talkCallback() {
  const auto pay = [this](bool) { payForTalk(this, talkFee(), [this] { talk(); }); };
  if (love_.level < kTopIntimacy || oneKeyRun::active()) return pay(false);
  question(this, {.text = "wifeandson.toplevel", .yes = pay});
}

void Talk::talk() {
  forgetOffers();
  watchForNews();
  ask(this, Packet_C2S_BosomFriendTalk::of(beauty_.id, kPlainTalk, 1), {kTalkAnswer}, &Talk::talkSchedule,
      {.every = 0.5f, .layer = true, .busy = &talkIsOut_});
}

void Talk::talkSchedule(float) {
  if (!take(this, {kTalkAnswer})) return;
  levelUp(G::bosomFriendTalk);
  watchForNews();
  meeting_.hasTalked = true;
  countTalk();
  oneKeyRun::countTalk();
  if (!oneKeyRun::active()) return;
  // What she offers follows her answer, and ends the run.
  scheduleOnce("farewell", kOfferFollows, [this] {
    if (oneKeyRun::active()) sayFarewell();
  });
}

void Talk::byeCallback() {
  if (meeting_.farewellToSearch) {
    TalkFindLayer::replace(this, ownerLayer);
  } else if (meeting_.wifeMode) {
    if (ownerLayer) ownerLayer->removeFromParent();
    openTab(kIntimatesTab, {.tag = kIntimatesTab});
  } else if (meeting_.hasTalked) {
    sayFarewell();
  } else {
    question(this,
             {.text = gameText("wifeandson.notalktips2", beauty_.name()), .yes = [this](bool) { sayFarewell(); }});
  }
}

void Talk::sayFarewell() {
  if (talkIsOut_) return;
  const auto backToSearch = [this, inRun = oneKeyRun::active()] {
    if (inRun && !oneKeyRun::active()) return;  // she has made her offer after all
    if (TalkFindLayer* search = TalkFindLayer::replace(this, ownerLayer)) search->goOnWithRun();
  };
  askThen(this, Packet_C2S_BosomFriendTalk::of(beauty_.id, kFarewell, 1), {kTalkAnswer, kBeautiesAnswer}, backToSearch,
          {.layer = true, .busy = &talkIsOut_});
  Packet_C2S_BosomFriendInfo().send();
}

void Talk::backCallback() {
  if (TalkFindLayer* search = TalkFindLayer::replace(this, ownerLayer)) search->BronzeSparrowCallback();
}

// ---- Gifts.

void Talk::sendCallback() {
  if (love_.level < kIntimateFrom) return toast("wifeandson.lvlnotenough");
  if (love_.level == kTopIntimacy) return toast("wifeandson.arrive100", kToastGreen);
  const auto showGifts = [this] {
    if (talkIsOut_) return;  // he has gone on talking
    if (ownerLayer) ownerLayer->add(make<SendGiftLayer>(beauty_.id, meeting_), {}, kZ, tag());
    removeFromParent();
  };
  askThen(this, Packet_C2S_BosomFriendFamousInfo(), showGifts);
}

void Talk::giveFamousCallback() {
  if (talkIsOut_) return;
  chosenFamous = chooser_->getChooseFamousIdent();
  if (chosenFamous == RedFamousChooseLayer::kNone) return toast("wifeandson.nonoitce4");
  const XmlRecord treasure = BeautyLookups::getFamousProperty(chosenFamous);
  if (RedFamousChooseLayer::getFamousNum(chosenFamous) < 1) {
    return toast(gameText("wifeandson.redfamous.lack", treasure.text("name")));
  }
  const auto given = [this, treasure] {
    const i64 effect = treasure.integer("effect");
    sendLevelUp(beauty_.record.integer("famousType") == chosenFamous ? effect * 6 / 5 : effect);
    chooser_->refreshItemNum();
  };
  askThen(this, Packet_C2S_BosomFriendTalk::of(beauty_.id, chosenFamous, 1), {kTalkAnswer}, given,
          {.busy = &talkIsOut_});
}

bool Talk::onTouchBegan(const Touch& touch) {
  if (giveFamous_ && giveFamous_->visible() && giveFamous_->containsWorldPoint(touch.location)) {
    giveHeld = true;
    gaveWhileHeld_ = false;
    scheduleOnce(kLongTouch, 1, [this] {
      gaveWhileHeld_ = true;
      giveFamousCallback();
    });
    return true;
  }
  if (beauty_.isFamous() && kFamousBodyArea.contains(panel_->fromWorld(touch.location))) {
    showOnScene(make<BeautyBigBody>(beauty_.id), kBigBodyZ);
  }
  return false;
}

void Talk::letGo() {
  giveHeld = false;
  unschedule(std::string(kLongTouch));
}

// ---- The other buttons.

void Talk::beBosomCallback() {
  askThen(this, Packet_C2S_BosomFriendDearWith::of(beauty_.id, kBecomeIntimate), [this] { becameIntimate(); },
          {.busy = &talkIsOut_});
}

void Talk::becameIntimate() {
  const Beauty won(G::bosomFriendDearWith.npcId);
  if (!won.isIntimate()) G::bosomFriendInfo.friends.push_back({u32(won.id), u32(love_.level), u32(won.happiness())});
  if (auto* tab = dynamic_cast<WonBeautiesTab*>(ownerLayer.get())) tab->refreshWoman();
  toast(beauty_.name() + gameText("wifeandson.womanbecome"), kToastGreen);
  meeting_.showActions = true;
  letGo();
  reportPower();
}

void Talk::exchangeCallback() { openTab(kExchangeTab, {.z = 60, .tag = kExchangeTab, .row = {44, 45, 46, 47}}); }
void Talk::showCallback() { showArea_->toggle(beauty_.id); }
void Talk::ItemCharacterCallback() { showOnScene(make<BeautyCharacterLayer>(beauty_.id), kCharacterZ); }

void Talk::ShowAttrCallback() {
  const bool shown = !attributes_->visible();
  attributes_->setVisible(shown);
  toggle_->setPosition(shown ? kToggleOpen : kToggleShut);
  toggle_->setRotation(shown ? 0 : 180);
}

}  // namespace family
