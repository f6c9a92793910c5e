#include "support/hasty_tour.h"

#include <regex>

#include "config/xml_config.h"
#include "engine/files.h"
#include "host/server/lord.h"
#include "net/command_table.h"
#include "support/in_a_copy.h"
#include "support/paths.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

using namespace tour;

namespace {

using Texts = std::vector<std::string>;

constexpr double kMoment = 0.1, kReading = 0.4, kStall = 31, kStallStep = 1, kStep = 0.05;
constexpr size_t kMostButtons = 40;

u32 idOf(const std::string& request) {
  u32 id = 0;
  std::memcpy(&id, request.data(), sizeof id);
  return id;
}

// Their declarations say which requests only look something up.
bool isOrder(const std::string& request) {
  static const std::set<u32> queries = [] {
    std::set<u32> ids;
    for (const auto& file : std::filesystem::directory_iterator(paths::source() + "src/protocol/requests")) {
      const std::string text = *files::read(file.path().string());
      for (const std::string base : {" Query<", "BARE_QUERY("}) {
        for (size_t at = 0; (at = text.find(base, at)) != text.npos; ++at) {
          ids.insert(std::strtoul(text.c_str() + text.find(',', at) + 1, nullptr, 10));
        }
      }
    }
    return ids;
  }();
  return !queries.contains(idOf(request));
}

std::string namesOf(const Texts& requests) {
  std::string names;
  for (const std::string& request : requests) {
    if (isOrder(request)) names += (names.empty() ? "" : " ") + std::string(CCCmdS_2_CProcess::nameOf(idOf(request)));
  }
  return names;
}

std::string inHex(const std::string& bytes) {
  std::string text;
  for (u8 each : bytes) text += strf("%02x", each);
  return text;
}

class HastyVisit {
 public:
  explicit HastyVisit(const TourStop& stop) : stop_(stop), r_({.window = stop.size}) {}

  void run() {
    r_.hush();
    r_.logIn();
    clearStage(r_);
    window_ = openAt(stop_, r_);
    r_.answered().run(0.5, kMoment).answered();
    if (stop_.tour.serve) stop_.tour.serve(r_, stop_.window);
    if (hasLeft(window_)) return;
    r_.serveByHand();
    for (MenuItem* item : buttonsInReach(window_)) {
      const std::string signature = signatureOf(item);
      if (buttons_.size() < kMostButtons && std::ranges::count(buttons_, signature) == 0) buttons_.push_back(signature);
    }
    tapThrough([this](size_t from) { return firstTaps(from); },
               [this](size_t, const std::string& found) { found_ += found; });
    if (!found_.empty()) ADD_FAILURE() << stop_.window << "\n" << found_;
    r_.takeErrors();
  }

 private:
  struct Report {
    size_t next;  // the button with which the next copy begins
    std::string said;
  };

  // Most taps change nothing, so a copy taps on until one has; the next copy goes on from there.
  void tapThrough(const std::function<Report(size_t from)>& tapOn,
                  const std::function<void(size_t button, const std::string& said)>& hear) {
    for (size_t next = 0; next < buttons_.size();) {
      const auto text = inACopy(r_, [&] {
        const Report report = tapOn(next);
        return strf("%zu ", report.next) + report.said;
      });
      if (!text) found_ += buttons_[next] + " or one after it crashes, hangs or fails\n";
      next = text ? std::stoul(*text) : next + 1;
      const std::string said = text ? text->substr(text->find(' ') + 1) : "";
      if (!said.empty()) hear(next - 1, said);
    }
  }

  // ---- The first tap

  Report firstTaps(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      const Weak<MenuItem> item = findButton(buttons_[i]);
      if (!item && i > from) return {i, ""};
      if (!item) continue;
      const std::string before = look();
      found_.clear();
      r_.forgetSent();
      const Vec at = item->worldBox().centre();
      touchAt(at);
      tapAgainInHaste(i, at);
      confirmBoxes();
      out_ = r_.sentBytes();
      if (out_.empty() && look() == before) continue;
      if (std::ranges::any_of(out_, isOrder) && !hasLeft(window_)) tapInAStall(i), tapAnotherMeanwhile(i);
      return {i + 1, found_};
    }
    return {buttons_.size(), ""};
  }

  void tapAgainInHaste(size_t button, Vec at) {
    const MenuItem* under = director().ended() ? nullptr : buttonUnder(at);
    if (!under || signatureOf(under) == buttons_[button]) return;
    found_ += inACopy(r_, [&] {
                r_.run(kMoment, kStep).forgetSent();
                touchAt(at);
                const std::string order = namesOf(r_.sentBytes());
                return order.empty() ? "" : buttons_[button] + ", tapped twice, orders unseen " + order + "\n";
              }).value_or("");
  }

  void tapInAStall(size_t button) {
    found_ += inACopy(r_, [&]() -> std::string {
                r_.run(kStall, kStallStep).forgetSent();
                MenuItem* item = findButton(buttons_[button]);
                if (!item) return "";
                touchAt(item->worldBox().centre());
                confirmBoxes();
                const Texts again = r_.sentBytes();
                if (again != out_) return "";
                const std::string once = costOf(out_), twice = costOf(again);
                return twice.empty() ? "" : buttons_[button] + " pays" + once + " and, in a stall," + twice + "\n";
              }).value_or("");
  }

  // ---- The second tap, while the answer to the first is out

  void tapAnotherMeanwhile(size_t first) {
    tapThrough([this](size_t from) { return secondTaps(from); },
               [&](size_t second, const std::string& atOnce) {
                 const std::string later = inACopy(r_, [&] {
                                             answer(out_);
                                             r_.run(kReading, kStep);
                                             confirmBoxes();
                                             MenuItem* item = findButton(buttons_[second]);
                                             return item ? orderBy(item, {}) : "";
                                           }).value_or("");
                 if (atOnce == later) return;
                 found_ += buttons_[first] + " (" + namesOf(out_) + "), then " + buttons_[second] + ": " + atOnce +
                           "\n    had he waited: " + later + "\n";
               });
  }

  Report secondTaps(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      MenuItem* item = findButton(buttons_[i]);
      if (!item && i > from) return {i, ""};
      if (!item) continue;
      const std::string before = look();
      const std::string order = orderBy(item, out_);
      if (!order.empty() || look() != before) return {i + 1, order};
    }
    return {buttons_.size(), ""};
  }

  // Taps the button, confirms what it asks, and tells what was said, ordered and paid. The answers to `out` come while
  // he reads.
  std::string orderBy(MenuItem* item, const Texts& out) {
    r_.forgetSent();
    touchAt(item->worldBox().centre());
    if (director().ended()) return "";
    FramedBox* box = boxOver();
    const std::string told = box ? wordsOf(box) : "no question";
    Texts orders = r_.sentBytes();
    if (!box && std::ranges::none_of(orders, isOrder)) return "";
    r_.forgetSent();
    answer(out);
    r_.run(kReading, kStep);
    if (director().ended()) return "";
    if (box) confirmBoxes(), orders = r_.sentBytes();
    std::erase_if(orders, std::not_fn(isOrder));
    if (orders.empty()) return "";
    std::string bytes;
    for (const std::string& order : orders) bytes += " " + inHex(order);
    return told + " | " + namesOf(orders) + bytes + costOf(orders);
  }

  // ---- Hands and eyes

  void touchAt(Vec at) {
    const Vec inView{at.x, winSize().height - at.y};
    director().postTouches(TouchDispatcher::Phase::Began, {{0, inView}});
    director().postTouches(TouchDispatcher::Phase::Ended, {{0, inView}});
    r_.frame();
  }

  MenuItem* buttonUnder(Vec at) const {
    for (MenuItem* item : buttonsInReach(window_)) {
      if (item->ancestor<Menu>()->itemAt(at) == item) return item;
    }
    return nullptr;
  }

  MenuItem* findButton(const std::string& signature) const {
    for (MenuItem* item : buttonsInReach(window_)) {
      if (signatureOf(item) == signature) return item;
    }
    return nullptr;
  }

  FramedBox* boxOver() const {
    auto* box = r_.find<FramedBox>();
    return box && box != window_ ? box : nullptr;
  }

  void confirmBoxes() {
    for (int boxes = 0; boxes < 2 && boxOver(); ++boxes) confirmBox(r_, window_), r_.frame();
  }

  std::string wordsOf(const Node* box) const {
    std::string words;
    for (const TextNode* label : r_.all<TextNode>()) {
      if (isWithin(label, box)) words += label->text() + "/";
    }
    static const std::regex timeLeft("[0-9]+:[0-9:]+|\n");
    return std::regex_replace(words, timeLeft, "");
  }

  // What a tap may have changed so that the next one would find another screen.
  std::string look() const {
    if (hasLeft(window_)) return "left";
    std::string look;
    for (const MenuItem* item : buttonsInReach(window_)) look += signatureOf(item);
    return look;
  }

  void answer(const Texts& requests) {
    for (const std::string& request : requests) {
      for (const std::string& each : r_.sampleAnswersTo(request)) {
        if (!director().ended()) deliverBytes(each), r_.frame();
      }
    }
  }

  std::map<int, i64> purse() const {
    std::map<int, i64> owned;
    for (XmlRecord kind : config::uncheckedTypes("Cost")) owned[kind.ident()] = r_.lord().owns(kind.ident());
    return owned;
  }

  // What the server takes for these requests, as "10 of kind 2".
  std::string costOf(const Texts& requests) {
    const auto before = purse();
    for (const std::string& request : requests) r_.sampleAnswersTo(request);
    std::string text;
    for (auto [kind, amount] : purse()) {
      if (amount < before.at(kind)) text += strf(" %lld of kind %d", (long long)(before.at(kind) - amount), kind);
    }
    return text;
  }

  const TourStop& stop_;
  mutable Robot r_;
  Weak<Node> window_;
  std::vector<std::string> buttons_;  // by their signatures
  std::string found_;
  Texts out_;  // what the first tap has sent
};

}  // namespace

void visitHastily(const TourStop& stop) { HastyVisit(stop).run(); }
