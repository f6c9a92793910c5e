#include "family/beauties/search_screen.h"

#include "config/colours.h"
#include "config/lookups/beauty_lookups.h"
#include "family/beauties/beauty_tab.h"
#include "family/beauties/terrace.h"
#include "family/prices.h"
#include "family/talk/speech_bubble.h"
#include "family/talk/talk_fees.h"
#include "family/talk/talk_screen.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/clear_wait.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace family {

using namespace Protocol;
using G = GlobelValue;
using Search = TalkFindLayer;

namespace {

constexpr int kClearQuestion = 33, kHighSearchQuestion = 34, kBeautyWarning = 40, kMerchantWarning = 243;
constexpr int kClearDiscount = 19, kHighSearchDiscount = 20, kTalkDiscount = 21;
constexpr int kSearchWait = 30, kMostFound = 4, kPriceCap = 20;
constexpr int kMerchantQuality = 1, kRichFamilyQuality = 2, kRichestFromLevel = 240;

constexpr Piece kPanel[] = {
    picture("UI/a/a473.png", {264, 32}, kCentre, 2),
    label("wifeandson.talkleft", {70, 35}, 16, kGreen, kCentre, 100),
    button("c47", "wifeandson.findotherplace", {230, 35}, calls<&Search::findOtherCallback>).font(20),
    button("c47", "wifeandson.highfind", {350, 35}, calls<&Search::hightFindCallback>).font(20),
    button("c47", "wifeandson.bronzeSparrowTerrace", {470, 35}, calls<&Search::BronzeSparrowCallback>).font(20),
};

int shownSearchPrice() { return G::s_getDiscountedValue(kHighSearchDiscount, std::min(highSearchPrice(), kPriceCap)); }

void toastReward(const std::vector<std::string>& event) {
  const std::string &nameAndStar = event[1], &scaled = event[3], &kind = event[4];
  const i64 amount = i64(config::toInt(event[2])) * (scaled == "1" ? player::cityLevel() : 1);
  if (kind != "32") return toast(nameAndStar + std::to_string(amount), kToastGreen);
  if (const XmlRecord gift = BeautyLookups::getFamousProperty(amount)) {
    toast(gameText("dialog.challenge.text26") + " " + gift.text("name"), kToastGreen);
  }
}

// The wife's record stays, for her share of the fight power is reckoned from it.
void forgetPeople() {
  std::erase_if(G::s_idBosomFriendPersonalInfo,
                [](const auto& each) { return u32(each.first) != G::bosomFriendSysInfo.wifeId; });
}

}  // namespace

Search* Search::replace(Node* screen, Node* window) {
  if (screen) screen->removeFromParent();
  if (!window) return nullptr;
  window->removeChildByTag(kTag);
  return window->add(make<Search>(), {}, BeatyTalkLayer::kZ, kTag);
}

Search::TalkFindLayer() : panel_(picture(this, "UI/a/a475.png", {520, 250}, kCentre, 3)) {
  addGoldDisplay(this);
  Menu* buttons = addPieces(panel_, kPanel, {.owner = this});
  people_ = addMenuTo(panel_, 10);
  label(panel_, "wifeandson.findshuoming", {panel_->width() / 2, 300}, 18);
  if (player::cityLevel() < kRichestFromLevel) label(panel_, "wifeandson.shuoming12", {370, 112}, 14, {153, 0, 0});
  coolDown_ = label(panel_, {}, {320, 90}, 18, kRed, kCentre, 20);
  button(buttons, {.looks = "c09", .at = {420, 90}}, {this, &Search::countDownCallback})
      ->showWhile({this, [] { return player::left(Slot::Visit) > 0; }});
  showPlace();
  showPeople(true);
  showCounts();
  countDown(0);
  schedule(&Search::countDown, 1);
  schedule(&Search::womenInfoListen);
}

Search::~TalkFindLayer() { forgetPeople(); }

// ---- What it shows.

void Search::showPlace() {
  if (place_) place_->removeFromParent();
  place_ = panel_->add(make<Node>(), {}, 1);
  const auto place = BeautyLookups::getPlaceUrlById(std::max<u32>(G::bosomFriendInfo.placeId, 1));
  if (place.empty()) return;
  const Vec middle = panel_->contentSize().centre();
  place_->add(resources().spriteWithFile(place[0]), middle - Vec{0, 10})->setScaleXY(0.85f, 0.8f);
  label(place_, place[1], {middle.x, panel_->height() - 10}, 16);
}

void Search::showPeople(bool askForLevels) {
  people_->removeAllChildren();
  levels_.clear();
  int place = 0;
  for (u32 id : G::bosomFriendInfo.found) {
    const Beauty person(id);
    if (!person || place == kMostFound) continue;
    addPerson(person, {90 + 114 * place++, 200});
    if (askForLevels && !person.isOrdinaryPerson()) Packet_C2S_BosomFriendPersonalInfo::of(id).send();
  }
  G::s_refreshFriendPersonalInfo = true;
}

void Search::addPerson(const Beauty& person, Vec at) {
  MenuItem* item = button(people_, {.looks = "d852.png", .at = at, .tag = person.id},
                          {this, [this, id = person.id] { talkWithMan(id); }});
  const Vec middle = item->contentSize().centre();
  item->add(person.portrait(), middle + Vec{0, 10}, 1)->setScale(0.8f);
  label(item, person.name(), {middle.x, 20}, 14, ColourTools::getBeautyColor(person.quality()));
  label(item, person.attribute(true), {30, 40}, 16, {31, 237, 74});
  if (person.isOrdinaryPerson()) return;
  levels_[person.id] = label(item, {}, item->contentSize().corner() - Vec{40, 15}, 14, kGreen, kLeft);
}

void Search::womenInfoListen(float) {
  if (!std::exchange(G::s_refreshFriendPersonalInfo, false)) return;
  for (const auto& [id, info] : G::s_idBosomFriendPersonalInfo) {
    if (levels_.contains(id)) levels_[id]->setText("Lv" + std::to_string(info.level));
  }
}

void Search::showCounts() {
  constexpr Colour kViolet{153, 0, 255};
  if (counts_) counts_->removeFromParent();
  counts_ = panel_->add(make<Node>(), {}, 101);
  label(counts_, talksLeftText(), {150, 35}, 16, kGreen);
  labelRow(counts_,
           {{"wifeandson.highfind.left1", kViolet},
            {std::to_string(G::bosomFriendInfo.highSearchesLeft), kRed},
            {"wifeandson.highfind.left2", kViolet}},
           {350, 70}, 14);
}

void Search::countDown(float) {
  const int left = player::left(Slot::Visit);
  coolDown_->setText(left > 0 ? strf("%02d : %02d : %02d", left / 3600, left / 60 % 60, left % 60) : "");
  coolDown_->setColour(mustWait(Slot::Visit) ? kRed : kWhite);
}

void Search::BronzeSparrowCallback() {
  if (terrace_) return terrace_->setVisible(!terrace_->visible());
  terrace_ = add(make<BronzeSparrowTeracceLayer>(), {}, 22);
}

void Search::hideTerrace() {
  if (terrace_) terrace_->setVisible(false);
}

// ---- Searching.

bool Search::isFound(Kind kind) {
  const auto& found = G::bosomFriendInfo.found;
  return std::any_of(found.begin(), found.end(), [kind](u32 id) {
    const Beauty person(id);
    if (!person.isOrdinaryPerson()) return person && kind == Kind::Beauty;
    return kind != Kind::Beauty && person.quality() == (kind == Kind::Merchant ? kMerchantQuality : kRichFamilyQuality);
  });
}

bool Search::warnsOfLosing(Kind kind, std::function<void()> then) {
  const bool rich = kind == Kind::RichFamily, merchant = kind == Kind::Merchant;
  const int mark = merchant ? kMerchantWarning : kBeautyWarning;
  if (!isFound(kind) || (rich ? noticeHaozu : dontAskAgain(mark))) return false;
  Question box = warningBox(rich       ? "wifeandson.hasfindhaozu"
                            : merchant ? "wifeandson.hasfindbusiness"
                                       : "wifeandson.hasfindwoman");
  box.yes = [=](bool ticked) {
    if (ticked && rich) noticeHaozu = true;
    if (ticked && !rich) setDontAskAgain(mark);
    then();
  };
  question(this, box);
  return true;
}

void Search::findOtherCallback() {
  hideTerrace();
  for (Kind kind : {Kind::Merchant, Kind::Beauty, Kind::RichFamily}) {
    if (warnsOfLosing(kind, [this] { search(); })) return;
  }
  search();
}

void Search::search() {
  if (mustWait(Slot::Visit)) return countDownCallback();
  ask(this, Packet_C2S_BosomFriendSearch(), &Search::findManSchedule, {.layer = true, .busy = &asking_});
}

void Search::countDownCallback() {
  const auto price = [] { return G::s_getDiscountedValue(kClearDiscount, ClearWait{.kind = kSearchWait}.price()); };
  const std::string text = gameText("wifeandson.needcoins") + std::to_string(price()) + gameText("error.tufei.jb2") +
                           gameText("wifeandson.needcoins2");
  offerToClear(this, {.kind = kSearchWait,
                      .ask = {.kind = kClearQuestion,
                              .price = price,
                              .box = warningBox(text),
                              .lackText = "error.train.error3",
                              .tickLast = true},
                      .answered = [this] { countDown(0); }});
}

void Search::hightFindCallback() {
  hideTerrace();
  for (Kind kind : {Kind::Merchant, Kind::RichFamily}) {
    if (warnsOfLosing(kind, [this] { offerHighSearch(); })) return;
  }
  if (dontAskAgain(kHighSearchQuestion)) return highSearch(false);
  if (!warnsOfLosing(Kind::Beauty, [this] { offerHighSearch(); })) offerHighSearch();
}

void Search::offerHighSearch() {
  if (dontAskAgain(kHighSearchQuestion)) return highSearch(false);
  Question box = warningBox([] { return gameText("wifeandson.nonoitce2", shownSearchPrice()); });
  box.yes = [this](bool ticked) { highSearch(ticked); };
  question(this, box);
}

void Search::highSearch(bool ticked) {
  if (!canPay(G::s_getDiscountedValue(kHighSearchDiscount, highSearchPrice()))) return;
  if (!oneKeyRun::active()) tellUnasked(kHighSearchQuestion, shownSearchPrice());
  if (ticked) setDontAskAgain(kHighSearchQuestion);
  ask(this, Packet_C2S_BosomFriendAdvancedSearch(), &Search::findManSchedule, {.busy = &asking_});
}

void Search::findManSchedule(float) {
  if (!take(this, {kBeautiesAnswer})) return;
  forgetPeople();
  setCooldown(Slot::Visit, G::bosomFriendInfo.searchCooldown);
  showPlace();
  showPeople(true);
  showCounts();
  countDown(0);
  if (!oneKeyRun::active()) return;
  for (u32 id : G::bosomFriendInfo.found) {
    const bool wanted = std::count(G::oneKeyIds.begin(), G::oneKeyIds.end(), i32(id)) > 0;
    if (wanted && Beauty(id)) G::oneKeyNeedtoTalkids.push_back(id);
  }
  G::oneKeyNeedtoTalkids.empty() ? oneKeyFindFun() : talkWithMan(G::oneKeyNeedtoTalkids.front());
}

void Search::oneKeyFindFun() {
  if (!oneKeyRun::active()) return;
  hideTerrace();
  if (canPay(highSearchPrice())) highSearch(false);
}

void Search::goOnWithRun() {
  auto& waiting = G::oneKeyNeedtoTalkids;
  if (!waiting.empty()) waiting.erase(waiting.begin());
  waiting.empty() ? oneKeyFindFun() : talkWithMan(waiting.front());
}

// ---- Talking.

void Search::talkWithMan(int personId) {
  if (asking_) return;
  selected_ = personId;
  if (!Beauty(personId).isOrdinaryPerson()) {
    return ask(this, Packet_C2S_BosomFriendPersonalInfo::of(personId), &Search::talkWithManSchedule);
  }
  payForTalk(this, G::s_getDiscountedValue(kTalkDiscount, talkFee(kPriceCap)), [this, personId] {
    ask(this, Packet_C2S_BosomFriendNpcReward::of(personId), &Search::talkWithNormalManSchedule, {.busy = &asking_});
  });
}

void Search::talkWithManSchedule(float) {
  // The levels of the others found are answered under the same id, and hers may already lie behind one of them.
  const auto her = G::s_idBosomFriendPersonalInfo.find(selected_);
  if (her == G::s_idBosomFriendPersonalInfo.end() || !take<Packet_S2C_BosomFriendPersonalInfo>(this)) return;
  Node* window = parent();
  if (auto* tab = dynamic_cast<BeautyTab*>(window)) tab->turnTo(selected_);
  const Intimacy intimacy{int(her->second.level), her->second.points};
  removeFromParent();
  auto* talk = window->add(make<BeatyTalkLayer>(window, selected_, intimacy, kFromSearch), {}, BeatyTalkLayer::kZ,
                           BeatyTalkLayer::kTag);
  if (oneKeyRun::active()) talk->talkCallback();
}

void Search::talkWithNormalManSchedule(float) {
  if (!take<Packet_S2C_BosomFriendNpcReward>(this)) return;
  const auto& answer = G::bosomFriendNpcReward;
  const auto event = BeautyLookups::talkWithNormalMan(answer.personId, answer.eventId);
  if (event.size() == 5) toastReward(event);
  showPeople(false);
  showCounts();
  showLayer1::say(Beauty(answer.personId), event.empty() ? "" : event[0], {}, 1.1f);
  oneKeyRun::countTalk();
  goOnWithRun();
}

}  // namespace family
