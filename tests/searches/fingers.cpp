// A tap takes a tenth of a second, and news may come meanwhile. For each window, its pages and each of their buttons:
// finger down, one piece of news to which the screen reacts, finger up. He gets what he has tapped; if it has moved or
// gone, nothing happens. A list follows the finger to its end, and the names of a busy list can be tapped.
//
// A line tells what was lost, by which message, after how many seconds. * marks a message that this window has not
// asked for itself, ~ one that no sample brings.
#include "crossserver/raid/team_room.h"
#include "engine/label.h"
#include "engine/observed_names.h"
#include "engine/scroll_view.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "protocol/chat.h"
#include "searches/chosen.h"
#include "state/answer_interest.h"
#include "state/chat_lines.h"
#include "support/declared_requests.h"
#include "support/in_a_copy.h"
#include "support/odd_answers.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kGroups = 64, kMostPages = 3;
constexpr double kStep = 0.05, kTap = 0.1, kAfter = 0.2, kRest = 0.7, kLongestPoll = 1.1;
constexpr size_t kMostButtons = 40, kMostTries = 5;
constexpr unsigned kMostSeconds = 1000;  // with sanitizers, beside other programs
constexpr char kNothing[] = " nothing";

// News that undo what a tap has just done, whenever they come: no matter of the finger.
constexpr struct {
  std::string_view window;
  u32 news;
  std::string_view reason;
} kHarmless[] = {
    {"CCompetitionDlg", 3506, "the pair that he has asked for opens the page of the duel anew"},
    {"CollectedGeneralDialog", 4059, "the list of skins comes with the worn one chosen"},
};

using Texts = std::vector<std::string>;
using Phase = TouchDispatcher::Phase;

// As the link brings it.
void queue(const std::string& message) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  buffer->copyIn(message.data(), message.size());
  MyThread::s_readBuffBank.addBuffer(std::move(buffer));
}

// ---- News

std::set<u32>& awaited() {
  static auto& ids = *new std::set<u32>;
  return ids;
}

std::set<u32> idsAwaited() {
  std::set<u32> ids = awaited();
  for (std::string_view name : notifications::observedNames()) {
    if (const int id = std::atoi(name.data()); id > 0) ids.insert(id);
  }
  return ids;
}

// What the samples say to each request with empty fields, for messages that no window has asked for.
std::map<u32, std::string> corpusOf(Robot& r) {
  constexpr u32 kLastRequest = 6000, kAtOnce = 100;
  std::map<u32, std::string> corpus;
  for (u32 from = 1; from < kLastRequest; from += kAtOnce) {
    const auto said = inACopy(r, [&] {
      Texts all;
      for (u32 id = from; id < from + kAtOnce; ++id) {
        std::string request(64, '\0');
        std::memcpy(request.data(), &id, sizeof id);
        if (declarationOf(request).name.starts_with("request ")) continue;
        for (const std::string& answer : r.sampleAnswersTo(request)) all.push_back(answer);
      }
      return packed(all);
    });
    for (const std::string& answer : unpacked(said.value_or(""))) {
      std::string& known = corpus[odd::idOf(answer)];
      if (answer.size() > known.size()) known = answer;
    }
  }
  return corpus;
}

Protocol::Packet_S2C_ChatMsg chatLine(int number) {
  auto line = chat::makeLine(1, chat::kPlainText, strf("line %d", number));
  line.senderName = strf("Man%d", number);
  return line;
}

// What comes at any time: his purse, clocks and generals, a gift, a line of the chat.
Texts everyDay(Robot& r) {
  Texts all = answersDuring([&] {
    r.tell([](practice::Reply& reply) {
      reply.account(), reply.timers(), reply.queues(), reply.roster(), reply.general(1), reply.formations();
    });
    r.tell([](practice::Reply& reply) { reply.lord.gain(1, 10), reply.purse(), reply.give(1021); });
  });
  all.push_back(answerBytes(Protocol::Packet_S2C_ChatMsg::kId, chatLine(0)));
  return all;
}

// Answers all that was asked, and notes it.
void serve(Robot& r, Texts& heard) {
  for (int round = 0; round < 6 && !director().ended(); ++round) {
    const Texts asked = r.sentBytes();
    r.forgetSent();
    for (const std::string& request : asked) {
      for (const std::string& answer : r.sampleAnswersTo(request)) heard.push_back(answer), queue(answer), r.frame();
    }
    r.run(0.12, kStep);
  }
}

// ---- Eyes

std::string withoutFigures(std::string text) {
  std::erase_if(text, [](u8 letter) { return letter < 0x80 && !std::isalpha(letter); });
  return text;
}

// All that can be read or seen, but for what moves by itself.
std::string lookOf(const Node* node, bool alsoPictures = true) {
  if (!node || !node->visible() || node->runningActions() > 0) return "";
  auto* text = dynamic_cast<const TextNode*>(node);
  auto* item = dynamic_cast<const MenuItem*>(node);
  std::string look = text ? withoutFigures(text->text()) : alsoPictures ? sight::pictureOf(node) : "";
  if (alsoPictures && item && !item->enabled()) look += "-";
  if (!look.empty()) look += "|";
  for (const Node* child : node->children()) look += lookOf(child, alsoPictures);
  return look;
}

std::string layersOf() {
  std::string names;
  if (Scene* root = director().shownScene()) {
    names += typeid(*root).name();
    for (Node* child : root->children()) {
      if (child->visible()) names += std::string(" ") + typeid(*child).name();
    }
  }
  for (Node* layer : tour::swallowingLayers()) names += std::string(" ") + typeid(*layer).name();
  return names;
}

// The button that would get a touch.
MenuItem* buttonAt(Vec at) {
  for (auto [owner, swallows] : touches().order()) {
    auto* node = dynamic_cast<Node*>(owner);
    if (auto* menu = dynamic_cast<Menu*>(owner)) {
      if (MenuItem* item = menu->enabled() ? menu->itemAt(at) : nullptr; item && sight::shown(item)) return item;
    } else if (swallows && node && node->containsWorldPoint(at)) {
      return nullptr;
    }
  }
  return nullptr;
}

struct Target {
  std::string signature;
  Vec at;
  Weak<MenuItem> item;
  std::string look, kind;
};

std::vector<Target> targetsIn(const Node* window) {
  std::vector<Target> targets;
  for (MenuItem* item : tour::buttonsInReach(window)) {
    const Rect box = sight::shownPart(item);
    for (Vec part : {Vec{0.5, 0.5}, {0.1, 0.5}, {0.9, 0.5}, {0.5, 0.1}, {0.5, 0.9}}) {
      const Vec at = box.origin() + Vec(box.width * part.x, box.height * part.y);
      if (buttonAt(at) != item) continue;
      if (targets.size() < kMostButtons) {
        targets.push_back({tour::signatureOf(item), at, item, lookOf(item, false),
                           strf("%s %.0fx%.0f", typeid(*item).name(), item->width(), item->height())});
      }
      break;
    }
  }
  return targets;
}

struct Effect {
  Texts sent;
  std::string layers, look, touched;  // `touched`: what lay under the finger at its end
  bool left = false;
};

// What a tap has done, compared with no tap: above all what it has asked for, orders with a "!", else what it has
// opened or changed.
std::string namesOf(const Effect& e, const Effect& none) {
  std::string names;
  for (const std::string& each : e.sent) {
    if (std::ranges::count(none.sent, each) >= std::ranges::count(e.sent, each)) continue;
    const auto request = declarationOf(each);
    std::string name = (request.isOrder ? " !" : " ") + request.name + " ";
    for (u8 c : each.substr(4, std::max<size_t>(each.find_last_not_of('\0'), 3) - 3)) name += strf("%02x", c);
    name += ";";
    if (names.find(name) == names.npos) names += name;  // to look something up twice is no other wish
  }
  if (!names.empty()) return names;
  if (e.left != none.left) return " ends the game";
  if (e.layers != none.layers) return " opens or closes a window";
  return e.look != none.look ? " changes what is shown" : kNothing;
}

// ---- The search on one page

class Search {
 public:
  Search(Robot& r, const std::map<u32, std::string>& corpus, Node* window, const Texts& heard, const std::set<u32>& ids)
      : r_(r), window_(window) {
    std::set<u32> known;
    for (const std::string& each : heard) {
      if (known.insert(odd::idOf(each)).second) news_.push_back(each);
    }
    for (u32 id : ids) {
      if (!known.insert(id).second) continue;
      odd::Dice dice(7);
      const auto found = corpus.find(id);
      news_.push_back(found != corpus.end() ? found->second : odd::answer(id, dice));
      made_[id] = found != corpus.end() ? "*" : "~";
    }
  }

  std::string run() {
    targets_ = targetsIn(window_);
    if (targets_.empty()) return "";
    std::vector<std::pair<std::string, Texts>> reacting;
    inCopies(
        r_, news_.size(),
        [this](size_t from) -> Steps {
          for (size_t i = from; i < news_.size(); ++i) {
            const Texts touched = touchedBy(news_[i]);
            if (!touched.empty() || director().ended()) return {i + 1, packed(touched)};
          }
          return {news_.size(), ""};
        },
        [&](size_t index, const std::optional<std::string>& said) {
          if (said) reacting.emplace_back(news_[index], unpacked(*said));
        });
    std::string found;
    std::map<Texts, int> sameButtons;
    for (const auto& [news, touched] : reacting) {
      if (sameButtons[{touched.begin() + 1, touched.end()}]++ >= 2) continue;
      const double when = std::stod(touched[0]);
      std::map<std::string, int> alike;
      size_t tries = 0;
      withoutTap_.reset();
      for (size_t k = 1; k < touched.size() && tries < kMostTries; ++k) {
        const Target& target = targets_[std::stoul(touched[k])];
        if (alike[target.kind]++ >= 2 || done_.contains(target.signature)) continue;
        ++tries;
        const std::string said = tryTap(news, when, target);
        if (!said.empty()) done_.insert(target.signature);
        found += said;
      }
      found += tryDrag(news, when);
    }
    return found;
  }

 private:
  // When the screen is drawn anew, then the numbers of the buttons that are no longer the same objects in their places.
  Texts touchedBy(const std::string& news) {
    std::vector<Weak<MenuItem>> before;
    std::vector<Weak<ScrollView>> views;
    for (const Target& target : targets_) before.emplace_back(buttonAt(target.at));
    for (ScrollView* view : r_.all<ScrollView>()) views.emplace_back(view);
    const std::vector<bool> stood(before.begin(), before.end());
    queue(news);
    for (double passed = kStep; passed < kLongestPoll; passed += kStep) {
      r_.run(kStep, kStep);
      if (director().ended()) return {};
      Texts all;
      for (size_t i = 0; i < targets_.size(); ++i) {
        if (stood[i] && (!before[i] || buttonAt(targets_[i].at) != before[i])) all.push_back(std::to_string(i));
      }
      const bool viewGone = std::ranges::any_of(views, [](auto& view) { return !view || !view->onStage(); });
      if (all.empty() && !viewGone) continue;
      all.insert(all.begin(), strf("%f", passed));
      return all;
    }
    return {};
  }

  void step(double seconds) {
    if (seconds > 0 && !director().ended()) r_.run(seconds, kStep);
  }

  static void finger(Phase phase, Vec at) { director().postTouches(phase, {{0, {at.x, winSize().height - at.y}}}); }

  void tap(Vec at) {
    finger(Phase::Began, at), step(kTap);
    if (!director().ended()) touched_ = lookOf(buttonAt(at), false);
    finger(Phase::Ended, at), step(kStep);
  }

  // In a copy.
  Effect during(const std::function<void()>& work) {
    const Texts parts =
        unpacked(inACopy(r_, [&] {
                   r_.forgetSent();
                   work();
                   if (director().ended()) return packed({"", "", "", "", "left"});
                   return packed({packed(r_.sentBytes()), layersOf(), lookOf(director().shownScene()), touched_, ""});
                 }).value_or(""));
    if (parts.size() < 5) return {.layers = "it crashes or hangs", .left = true};
    return {unpacked(parts[0]), parts[1], parts[2], parts[3], !parts[4].empty()};
  }

  // What a tap does when no news come.
  const std::string& wishedBy(const Target& target) {
    const auto [known, isNew] = wishes_.try_emplace(target.signature);
    if (isNew) {
      if (!quiet_) quiet_ = during([&] { step(kTap + kStep + kAfter); });
      known->second = namesOf(during([&] { tap(target.at), step(kAfter); }), *quiet_);
    }
    return known->second;
  }

  std::string tryTap(const std::string& news, double when, const Target& target) {
    const double before = std::max(0.0, when - kStep);
    const std::string& wish = wishedBy(target);
    if (wish == kNothing) return "";
    if (!withoutTap_) withoutTap_ = during([&] { queue(news), step(before + kTap + kStep + kAfter); });
    const Effect amid = during([&] { queue(news), step(before), tap(target.at), step(kAfter); });
    const std::string got = namesOf(amid, *withoutTap_);
    if (got.starts_with(wish)) return "";  // the news may have asked for more
    // What would he get once he has seen the news?
    const auto wait = [&] { queue(news), step(before + kRest); };
    const std::string later = namesOf(during([&] { wait(), tap(target.at), step(kAfter); }),
                                      during([&] { wait(), step(kTap + kStep + kAfter); }));
    const bool swallowed = got == kNothing && later == wish;
    const bool isOther = !amid.touched.empty() && amid.touched != target.look;
    const bool astray = got != kNothing && (got.find('!') != got.npos || isOther);
    if (!swallowed && !astray) return "";
    return strf("  %s by %s: %s [%s]: wished%s; got%s\n", swallowed ? "SWALLOWED" : "ASTRAY",
                nameOf(news, when).c_str(), target.signature.c_str(), target.look.substr(0, 60).c_str(), wish.c_str(),
                got.c_str());
  }

  std::string tryDrag(const std::string& news, double when) {
    constexpr int kMostViews = 2, kMoves = 10;
    constexpr float kFar = 50;
    std::string found;
    int views = 0;
    for (ScrollView* view : r_.all<ScrollView>()) {
      const bool across = view->direction() == ScrollView::kHorizontal;
      const Rect box = view->viewRect().cutWith({{}, winSize()});
      const Vec least = view->minContainerOffset();
      if (!sight::shown(view) || box.empty() || (across ? -least.x : -least.y) <= kFar || ++views > kMostViews)
        continue;
      const Vec from = box.centre(), way = across ? Vec{-kFar, 0} : Vec{0, kFar};
      const std::string type = typeid(*view).name();
      const auto offset = [&]() -> std::optional<Vec> {
        for (ScrollView* each : r_.all<ScrollView>()) {
          if (typeid(*each).name() == type && each->viewRect().contains(from) && sight::shown(each))
            return each->contentOffset() - each->minContainerOffset();
        }
        return std::nullopt;
      };
      const auto dragged = [&](bool withNews) {
        const std::string text = inACopy(r_, [&]() -> std::string {
                                   const auto first = offset();
                                   if (withNews) queue(news), step(std::max(0.0, when - kMoves * kStep / 2));
                                   finger(Phase::Began, from);
                                   for (int i = 1; i <= kMoves; ++i)
                                     step(kStep), finger(Phase::Moved, from + way * i / kMoves);
                                   r_.frame();
                                   const auto last = director().ended() ? std::nullopt : offset();
                                   return first && last ? strf("%f", (*last - *first).length()) : "";
                                 }).value_or("");
        return text.empty() ? -1 : std::stod(text);
      };
      const double alone = dragged(false), amid = dragged(true);
      if (alone > kFar / 2 && amid >= 0 && amid < 0.8 * alone)
        found += strf("  DRAG stops by %s: %s %.0f of %.0f\n", nameOf(news, when).c_str(), type.c_str(), amid, alone);
    }
    return found;
  }

  std::string nameOf(const std::string& news, double when) {
    return strf("%u%s (%.2f s)", odd::idOf(news), made_[odd::idOf(news)].c_str(), when);
  }

  Robot& r_;
  Weak<Node> window_;
  Texts news_;
  std::map<u32, std::string> made_;
  std::vector<Target> targets_;
  std::map<std::string, std::string> wishes_;
  std::set<std::string> done_;  // a finding for each button is enough
  std::optional<Effect> quiet_, withoutTap_;
  std::string touched_;
};

// ---- All windows

class Fingers : public testing::TestWithParam<int> {
 protected:
  std::string searchWindow(const Door& door) {
    alarm(kMostSeconds);
    awaited().clear();
    Texts heard;
    const Weak<Node> window = tour::openAt({door.name, kDesignSize, {}}, r_);
    serve(r_, heard);
    r_.run(0.5, kStep);
    if (director().ended() || !window) return "";
    r_.forgetSent();
    for (const auto& each : kHarmless) {
      if (each.window == door.name) everywhere_.insert(each.news);
    }
    std::string found = searchFor(window, heard).run();

    std::set<std::string> looks{lookOf(director().shownScene())};
    int pages = 0;
    const std::vector<Target> targets = targetsIn(window);
    const auto turn = [&](size_t i) -> Steps {
      alarm(kMostSeconds);
      const std::string layers = layersOf();
      awaited().clear();
      r_.press(r_.placeOf(targets[i].item)).lift();
      Texts said;
      serve(r_, said);
      if (pages >= kMostPages || tour::hasLeft(window) || layersOf() != layers) return {i + 1, ""};
      const std::string look = lookOf(director().shownScene());
      if (looks.contains(look)) return {i + 1, ""};
      r_.run(kRest, kStep).forgetSent();
      return {i + 1, packed({look, searchFor(window, said).run()})};
    };
    inCopies(r_, targets.size(), turn, [&](size_t i, const std::optional<std::string>& said) {
      const Texts parts = unpacked(said.value_or(packed({"", "  it crashes or hangs\n"})));
      looks.insert(parts[0]), ++pages;
      if (!parts[1].empty()) found += " after " + targets[i].signature + "\n" + parts[1];
    });
    return found;
  }

  Search searchFor(Node* window, Texts heard) {
    std::set<u32> ids = idsAwaited();
    std::erase_if(ids, [this](u32 id) { return everywhere_.contains(id); });
    std::erase_if(heard, [this](const std::string& each) { return everywhere_.contains(odd::idOf(each)); });
    heard.insert(heard.end(), daily_.begin(), daily_.end());
    return {r_, corpus_, window, heard, ids};
  }

  Robot r_{{.window = kDesignSize}};
  std::map<u32, std::string> corpus_;
  std::set<u32> everywhere_;  // heard on every screen, or harmless
  Texts daily_;
};

TEST_P(Fingers, GetsWhatItHasTouched) {
  r_.hush();
  r_.logIn();
  tour::clearStage(r_);
  r_.serveByHand();
  declarationOf("0000");  // reads them once for all copies
  corpus_ = corpusOf(r_);
  onInterestInAnswer = [](u32 id) { awaited().insert(id); };
  r_.run(1.5, kStep);
  everywhere_ = idsAwaited();
  daily_ = everyDay(r_);

  std::string all;  // a copy would inherit a failure
  int number = 0;
  for (const Door* door : chosenDoors()) {
    if (number++ % kGroups != GetParam()) continue;
    const auto found = inACopy(r_, [&] { return searchWindow(*door); });
    if (!found || !found->empty()) all += std::string(door->name) + "\n" + found.value_or("  it crashes or hangs\n");
  }
  onInterestInAnswer = nullptr;
  r_.takeErrors();
  if (!all.empty()) ADD_FAILURE() << all;
}

INSTANTIATE_TEST_SUITE_P(All, Fingers, testing::Range(0, std::min<int>(kGroups, chosenDoors().size())));

// ---- Busy lists

// News come every second. Twenty times he looks, aims, and taps what he has seen.
struct FingersOnABusyList : testing::Test {
  static constexpr double kFrame = 0.02, kAim = 0.3;
  static constexpr int kTaps = 20, kEnough = 17;

  void pass(double seconds) {
    for (int frames = std::lround(seconds / kFrame); frames > 0; --frames) {
      if ((untilNews -= kFrame) <= 0) untilNews += 1, news();
      r.run(kFrame, kFrame);
    }
  }

  // `aim` gives a place and who is seen there, `got` whom the tap has reached.
  int hits(const std::function<std::pair<Vec, std::string>()>& aim, const std::function<std::string()>& got) {
    int counted = 0;
    for (int tap = 0; tap < kTaps; ++tap) {
      pass(0.7 + 0.07 * (tap * 7 % kTaps));
      counted += inACopy(r, [&]() -> std::string {
                   const auto [at, wanted] = aim();
                   pass(kAim);
                   r.forgetSent().press(at), pass(kTap), r.lift(), pass(2 * kFrame);
                   return got() == wanted ? "hit" : "";
                 }) == "hit";
    }
    return counted;
  }

  Robot r{{.window = kDesignSize}};
  std::function<void()> news;
  double untilNews = 1;
};

TEST_F(FingersOnABusyList, OfTheChatLetsHimSpeakToWhomHeTaps) {
  const auto manIn = [](const std::string& text) {
    std::smatch found;
    return std::regex_search(text, found, std::regex("Man[0-9]+")) ? found.str() : "";
  };
  news = [this, number = 0]() mutable { r.answerLater(Protocol::Packet_S2C_ChatMsg::kId, chatLine(number++)); };
  r.logIn().open("CCChatDialog").answered();
  for (int line = 0; line < 40; ++line) news(), r.frame();
  r.run(1);
  const auto lastLine = [&] {
    std::pair<Vec, std::string> lowest{{0, 1000}, ""};
    for (MenuItem* item : r.buttons()) {
      auto* line = dynamic_cast<LabelItem*>(item);
      const std::string name = line ? manIn(line->label()->text()) : "";
      if (const Vec at = r.placeOf(item); !name.empty() && at.y > 85 && at.y < lowest.first.y) lowest = {at, name};
    }
    return lowest;
  };
  const auto spokenTo = [&] {
    for (const std::string& text : r.texts()) {
      if (!text.empty() && manIn(text) == text) return text;
    }
    return std::string();
  };
  EXPECT_GE(hits(lastLine, spokenTo), kEnough) << "of " << kTaps;
}

TEST_F(FingersOnABusyList, OfTeamsLetsHimJoinTheOneThatHeTaps) {
  constexpr i64 kFirst = 1000, kTeams = 100;
  r.logIn();
  crossserver::CBMsg::enterBattleReq(1);
  r.answered().settle().answered();
  r.serveByHand();
  Protocol::Packet_S2C_CrossBattle_TeamList_Ntf teams;
  teams.raidId = 1;
  for (i64 id = kFirst; id < kFirst + kTeams; ++id) {
    auto& team = teams.teams.emplace_back();
    team.teamId = id, team.memberCount = 2, team.leaderId = id + kTeams;
    team.leaderName = strf("L%d", int(id)), team.leaderServer = "s";
  }
  r.answer(teams).run(1);
  // The newest stands first.
  news = [this, id = kFirst + kTeams]() mutable {
    Protocol::Packet_S2C_CrossBattle_TeamStatus_Ntf left;
    left.raidId = 1;
    left.statuses.resize(1);
    left.statuses[0].teamId = --id, left.statuses[0].gone = 1;
    r.answerLater(left.kId, left);
  };
  const auto secondRow = [&] {
    std::vector<MenuItem*> joins;
    for (MenuItem* item : r.buttons()) {
      const Label* caption = captionOf(item);
      if (caption && caption->text() == gameText("crossBattle.text13")) joins.push_back(item);
    }
    std::ranges::sort(joins, {}, [&](MenuItem* item) { return -r.placeOf(item).y; });
    const Vec at = r.placeOf(joins.at(1));
    for (const TextNode* text : r.all<TextNode>()) {
      if (text->text().starts_with("[s]L") && std::abs(r.placeOf(text).y - at.y) < 60)
        return std::pair(at, text->text().substr(4, 4));
    }
    return std::pair(at, std::string("?"));
  };
  const auto joined = [&] {
    const auto sent = r.allSent<Protocol::Packet_C2S_CrossBattle_JoinTeam_Req>();
    return sent.empty() ? "" : std::to_string(sent.back().teamId);
  };
  EXPECT_GE(hits(secondRow, joined), kEnough) << "of " << kTaps;
}

}  // namespace
