#include "support/hasty_tour.h"

#include <regex>

#include "engine/label.h"
#include "engine/scroll_view.h"
#include "host/player/sight.h"
#include "state/answer_interest.h"
#include "state/answers.h"
#include "support/declared_requests.h"
#include "support/hidden_buttons.h"
#include "support/in_a_copy.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

using namespace tour;

namespace {

using Texts = std::vector<std::string>;

constexpr double kHaste = 0.1, kReading = 0.6, kToastsGo = 5, kStall = 31, kStep = 0.05, kStallStep = 1;
constexpr size_t kMostButtons = 40, kMostRows = 3;
constexpr int kMostBoxes = 3;
constexpr int kCoverZ = 250, kQuestions = 1200, kNear = 120;
constexpr char kFails[] = " or one after it crashes, hangs or fails\n";

// What a tap may order though its window has changed since, and why that does no harm.
constexpr struct {
  std::string_view window, order, reason;
} kHarmless[] = {
    {"CCFormationDialog", "FormationRemoveGenaral", "whoever was taken out is put back with one tap"},
    {"CCNewAppointDialog", "ExWeaponAppoint_General",
     "the list stays open, and another general is chosen with one tap"},
    {"CCAwardDialog", "RewardGeneral", "he gives one gift after the other, and each costs a little more"},
    {"CCIntensifyDialog", "EquipmentAction", "the button may be held, and each level costs a little more"},
    {"CCCollectionDialog", "ForceCollection", "its price stands in the list beside it"},
};

struct Cover : ModalLayer {
  Cover() : ModalLayer({.back = "UI/a/a158.png"}) {}
};

std::set<u32> awaited;  // by the window

// They bring boxes, over which tests/ui/tours/comes_by_itself_test.cpp watches.
const std::set<u32> kBringBoxes{2241, 3118, 3141, 3206, 3335, 3336, 3773};

bool isHarmless(const std::string& window, const std::string& order) {
  return std::ranges::any_of(kHarmless,
                             [&](const auto& each) { return each.window == window && order.starts_with(each.order); });
}

i64 goldIn(const std::string& cost) {
  std::smatch found;
  return std::regex_search(cost, found, std::regex(" (\\d+) of kind 2( |$)")) ? std::stoll(found[1]) : 0;
}

class HastyVisit {
 public:
  explicit HastyVisit(const TourStop& stop) : stop_(stop), r_({.window = stop.size}) {}

  void run() {
    r_.hush();
    r_.logIn();
    clearStage(r_);
    onInterestInAnswer = [](u32 id) { awaited.insert(id); };
    r_.forgetSent();
    window_ = openAt(stop_, r_);
    r_.answered().run(0.5, kStep).answered();
    if (stop_.tour.serve) stop_.tour.serve(r_, stop_.window);
    r_.serveByHand();
    for (MenuItem* item : buttonsInReach(window_)) {
      const std::string signature = signatureOf(item);
      if (buttons_.size() < kMostButtons && std::ranges::count(buttons_, signature) == 0) buttons_.push_back(signature);
    }
    declarationOf("0000");  // reads them once for all copies
    found_ +=
        inACopy(r_, [this] { return newsUnderACover(); }).value_or("Under another window it" + std::string(kFails));
    inCopies(
        r_, buttons_.size(), [this](size_t from) { return tapFirst(from); },
        [this](size_t button, const auto& said) { found_ += said.value_or(buttons_[button] + kFails); });
    if (!found_.empty()) ADD_FAILURE() << stop_.window << "\n" << found_;
    r_.takeErrors();
  }

 private:
  // Runs `work` in a copy, and notes what it has found.
  void lookInACopy(size_t button, const std::function<std::string()>& work) {
    found_ += inACopy(r_, work).value_or(buttons_[button] + kFails);
  }

  // ---- Another window comes to lie over it

  std::string newsUnderACover() {
    if (director().ended() || hasLeft(window_)) return "";
    const Texts asked = r_.sentBytes();
    const Weak<Node> cover = make<Cover>();
    r_.show(cover, kCoverZ).frame();
    const std::set<std::string> known = hiddenButtonsAskedFirst();
    const auto look = [&]() -> std::string {
      r_.run(kReading, kStep);
      return director().ended() || !cover || !cover->onStage() ? "" : hiddenButtonsThatFeel(r_, known);
    };
    answerAll(r_, asked);
    const std::string found = look();
    for (u32 id : std::set(awaited)) {
      if (!kBringBoxes.contains(id)) Answers::shared().raise(id);
    }
    return found.empty() ? look() : found;
  }

  // ---- The first tap

  Steps tapFirst(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      MenuItem* item = findButton(window_, buttons_[i]);
      if (!item && i > from) return {i, ""};
      if (!item) continue;
      const std::string before = lookOf(window_);
      found_.clear();
      const Vec at = placeOn(item);
      tapAgainAfterTheAnswer(i, at);
      r_.forgetSent();
      touchAt(at);
      tapAgainInHaste(i, at);
      confirmBoxes();
      out_ = r_.sentBytes();
      if (out_.empty() && lookOf(window_) == before) continue;
      if (!ordersAmong(out_).empty() && !hasLeft(window_)) {
        tapInAStall(i);
        tapAnotherMeanwhile(i);
        chooseAgain(i);
      }
      return {i + 1, found_};
    }
    return {buttons_.size(), ""};
  }

  // Whoever wants no more questions has read what the first tap costs, and nothing of what the button costs now. Later
  // he reads it near the button, or in a toast.
  void tapAgainAfterTheAnswer(size_t button, Vec at) {
    lookInACopy(button, [&]() -> std::string {
      for (int question = 0; question < kQuestions; ++question) setDontAskAgain(question);
      r_.forgetSent();
      touchAt(at);
      const Texts first = r_.sentBytes();
      if (ordersAmong(first).empty()) return "";
      const std::string once = inACopy(r_, [&] { return costOf(r_, first); }).value_or("");
      answerAll(r_, first);
      r_.run(kHaste, kStep).forgetSent();
      if (director().ended() || boxOver(r_, window_)) return "";
      touchAt(at);
      const std::string again = costOf(r_, ordersAmong(r_.sentBytes()));
      if (isHarmless(stop_.window, namesOf(ordersAmong(first)))) return "";
      const std::string told = buttons_[button] + " costs" + (once.empty() ? " nothing" : once) + " and, tapped again ";
      if (!again.empty() && again != once) return told + "right after the answer," + again + "\n";

      read();
      if (director().ended() || hasLeft(window_) || boxOver(r_, window_)) return "";
      r_.run(kToastsGo, kHaste).forgetSent();
      const std::string near = textsNear(at);
      touchAt(at);
      const i64 later = goldIn(costOf(r_, ordersAmong(r_.sentBytes())));
      const std::string price = std::to_string(later);
      if (later <= goldIn(once) || std::regex_search(near, std::regex("\\b" + price + "\\b")) || r_.toasted(price))
        return "";
      return told + "later, without a word " + price + " gold\n";
    });
  }

  std::string textsNear(Vec at) const {
    std::string texts;
    for (const Node* node : r_.nodes()) {
      const auto* text = dynamic_cast<const TextNode*>(node);
      if (text && (text->worldBox().centre() - at).length() < kNear) texts += text->text() + "\n";
    }
    return texts;
  }

  void tapAgainInHaste(size_t button, Vec at) {
    const MenuItem* under = buttonUnder(at);
    if (!under || signatureOf(under) == buttons_[button]) return;
    lookInACopy(button, [&] {
      r_.run(kHaste, kStep).forgetSent();
      touchAt(at);
      const std::string orders = namesOf(ordersAmong(r_.sentBytes()));
      return orders.empty() || isHarmless(stop_.window, orders)
                 ? ""
                 : buttons_[button] + ", tapped twice, orders unseen " + orders + "\n";
    });
  }

  // If he is asked about the next order, the first one may also be answered while he reads.
  void tapInAStall(size_t button) {
    lookInACopy(button, [&]() -> std::string {
      r_.run(kStall, kStallStep).forgetSent();
      MenuItem* item = findButton(window_, buttons_[button]);
      if (!item) return "";
      touchAt(placeOn(item));
      found_.clear();
      if (boxOver(r_, window_)) answerUnderTheQuestion(button);
      confirmBoxes();
      const Texts again = r_.sentBytes();
      if (ordersAmong(again) != ordersAmong(out_)) return found_;
      const std::string once = costOf(r_, out_), twice = costOf(r_, again);
      if (!twice.empty())
        found_ += buttons_[button] + " costs" + once + " and, tapped again in a stall," + twice + "\n";
      return found_;
    });
  }

  void answerUnderTheQuestion(size_t button) {
    lookInACopy(button, [&]() -> std::string {
      answerAll(r_, out_);
      r_.run(kReading, kStep).forgetSent();
      confirmBoxes();
      const Texts again = ordersAmong(r_.sentBytes());
      const std::string cost = again == ordersAmong(out_) ? costOf(r_, again) : "";
      return cost.empty() ? "" : buttons_[button] + ", answered under the next question, costs once more" + cost + "\n";
    });
  }

  // ---- The next choice, after the answer

  // What was off or hidden while nothing was chosen is there with the next row, as in the window opened anew.
  void chooseAgain(size_t button) {
    if (!r_.find<ScrollView>()) return;
    lookInACopy(button, [&] {
      answerAll(r_, out_);
      read();
      const auto used = besideEachRow();
      clearStage(r_);
      r_.forgetSent();
      window_ = openAt(stop_, r_);
      read();
      std::string lost;
      for (const auto& [row, due] : besideEachRow()) {
        const auto seen = used.find(row);
        if (seen == used.end()) continue;
        Texts missing;
        std::ranges::set_difference(due, seen->second, std::back_inserter(missing));
        for (const std::string& each : missing)
          lost += buttons_[button] + ", then row " + row + ": until it is opened anew the window lacks " + each + "\n";
      }
      return lost;
    });
  }

  // Chooses the first rows, and tells the live buttons and the places of the texts beside the lists for each of them.
  std::map<std::string, std::set<std::string>> besideEachRow() {
    std::map<std::string, std::set<std::string>> seen;
    Texts rows;
    for (const MenuItem* item : buttonsInReach(window_)) {
      if (item->ancestor<ScrollView>() && rows.size() < kMostRows) rows.push_back(signatureOf(item));
    }
    for (const std::string& row : rows) {
      const MenuItem* item = findButton(window_, row);
      if (!item) continue;
      const auto layers = swallowingLayers();
      r_.forgetSent();
      touchAt(sight::shownPart(item).centre());
      if (!ordersAmong(r_.sentBytes()).empty()) break;
      read();
      if (hasLeft(window_) || swallowingLayers() != layers) break;  // it leads elsewhere
      for (const MenuItem* each : buttonsInReach(window_)) {
        if (captionOf(each) && !each->ancestor<ScrollView>()) seen[row].insert(signatureOf(each));
      }
      for (const Node* node : r_.nodes()) {
        const auto* text = dynamic_cast<const TextNode*>(node);
        if (!text || text->text().empty() || text->ancestor<ScrollView>() || !isWithin(text, window_)) continue;
        const Vec at = text->parent()->toWorld(text->position());
        seen[row].insert(strf("a text at %.0f,%.0f", at.x, at.y));
      }
    }
    return seen;
  }

  // Whatever is asked meanwhile is answered, and he confirms what comes.
  void read() {
    for (double passed = 0; passed < kReading && !director().ended(); passed += kHaste) {
      const Texts asked = r_.sentBytes();
      r_.forgetSent();
      answerAll(r_, asked);
      if (!director().ended()) r_.run(kHaste, kStep);
    }
    if (!director().ended()) confirmBoxes();
  }

  // ---- The second tap, while the answer to the first is out

  void tapAnotherMeanwhile(size_t first) {
    const auto compare = [&](size_t second, const std::optional<std::string>& atOnce) {
      if (!atOnce) return void(found_ += buttons_[first] + ", then " + buttons_[second] + kFails);
      const std::string later = inACopy(r_, [&] {
                                  answerAll(r_, out_);
                                  r_.run(kReading, kStep);
                                  confirmBoxes();
                                  MenuItem* item = findButton(window_, buttons_[second]);
                                  return item ? orderBy(item, {}).value_or("") : "";
                                }).value_or("");
      if (*atOnce == later || isHarmless(stop_.window, *atOnce)) return;
      found_ += buttons_[first] + " orders " + namesOf(ordersAmong(out_)) + ", and " + buttons_[second] +
                " meanwhile " + *atOnce + "; had he waited: " + (later.empty() ? "nothing" : later) + "\n";
    };
    inCopies(
        r_, buttons_.size(), [this](size_t from) { return tapSecond(from); }, compare);
  }

  Steps tapSecond(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      MenuItem* item = findButton(window_, buttons_[i]);
      if (!item && i > from) return {i, ""};
      if (!item) continue;
      const std::string before = lookOf(window_);
      const auto order = orderBy(item, out_);
      if (order || lookOf(window_) != before) return {i + 1, order.value_or("")};
    }
    return {buttons_.size(), ""};
  }

  // Taps the button, confirms what it asks, and tells what was asked, ordered and paid; nothing if it is dead. The
  // answers to `out` come while he reads the question. To say the same once more is no other order, if it costs
  // nothing.
  std::optional<std::string> orderBy(MenuItem* item, const Texts& out) {
    r_.forgetSent();
    touchAt(placeOn(item));
    const bool asks = boxOver(r_, window_);
    Texts orders = ordersAmong(r_.sentBytes());
    if (!asks && orders.empty()) return std::nullopt;
    r_.forgetSent();
    answerAll(r_, out);
    r_.run(kReading, kStep);
    std::string question;
    if (asks) {
      r_.forgetSent();  // a run that the first tap has begun goes on meanwhile
      question = confirmBoxes();
      orders = ordersAmong(r_.sentBytes());
    }
    if (orders.empty() || director().ended()) return "";
    const std::string cost = costOf(r_, orders);
    if (cost.empty() && orders == ordersAmong(out_)) return "";
    std::string fields;
    for (const std::string& order : orders) fields += " " + fieldsOf(order);
    return namesOf(orders) + fields + cost + (asks ? " (" + question + ")" : "");
  }

  // ---- Hands

  // Its middle, or another place where no neighbour lies over it: stand-in pictures overlap where the real ones don't.
  static Vec placeOn(const MenuItem* item) {
    const Rect box = item->worldBox();
    for (Vec part : {Vec{0.5, 0.5}, {0.1, 0.5}, {0.9, 0.5}, {0.5, 0.1}, {0.5, 0.9}}) {
      const Vec at = box.origin() + Vec(box.width * part.x, box.height * part.y);
      if (item->ancestor<Menu>()->itemAt(at) == item) return at;
    }
    return box.centre();
  }

  void touchAt(Vec at) {
    const Vec inView{at.x, winSize().height - at.y};
    director().postTouches(TouchDispatcher::Phase::Began, {{0, inView}});
    director().postTouches(TouchDispatcher::Phase::Ended, {{0, inView}});
    r_.frame();
  }

  // Returns what the last of them said.
  std::string confirmBoxes() {
    std::string said;
    for (int boxes = 0; boxes < kMostBoxes && boxOver(r_, window_); ++boxes) {
      said = withoutTimes(wordsOf(r_, boxOver(r_, window_)));
      confirmBox(r_, window_);
      r_.frame();
    }
    return said;
  }

  // ---- Eyes

  MenuItem* buttonUnder(Vec at) const {
    for (MenuItem* item : buttonsInReach(window_)) {
      if (item->ancestor<Menu>()->itemAt(at) == item) return item;
    }
    return nullptr;
  }

  static std::string withoutTimes(const std::string& words) {
    static const std::regex timeLeft("[0-9]+:[0-9:]+|\n");
    return std::regex_replace(words, timeLeft, "");
  }

  const TourStop& stop_;
  mutable Robot r_;
  Weak<Node> window_;
  std::vector<std::string> buttons_;  // by their signatures
  Texts out_;                         // what the first tap has sent
  std::string found_;
};

}  // namespace

void visitHastily(const TourStop& stop) { HastyVisit(stop).run(); }
