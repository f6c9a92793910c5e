#include "support/hasty_tour.h"

#include <filesystem>
#include <regex>

#include "config/xml_config.h"
#include "engine/files.h"
#include "host/server/lord.h"
#include "support/in_a_copy.h"
#include "support/paths.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

using namespace tour;

namespace {

using Texts = std::vector<std::string>;

constexpr double kHaste = 0.1, kReading = 0.6, kStall = 31, kStep = 0.05, kStallStep = 1;
constexpr size_t kMostButtons = 40;
constexpr int kMostBoxes = 3;
constexpr char kFails[] = " or one after it crashes, hangs or fails\n";

struct Declaration {
  std::string name;
  bool isOrder;  // else it only looks something up
};

// The requests as their headers declare them: `Query<Packet_C2S_X, 12` or `BARE(Packet_C2S_Y, 13`.
const std::map<u32, Declaration>& declarations() {
  static const auto& byId = *[] {
    auto* found = new std::map<u32, Declaration>;
    constexpr std::string_view kPrefix = "Packet_C2S_";
    for (const auto& file : std::filesystem::directory_iterator(paths::source() + "src/protocol/requests")) {
      const std::string text = *files::read(file.path().string());
      for (size_t at = 0; (at = text.find(kPrefix, at)) != text.npos; ++at) {
        const size_t name = at + kPrefix.size(), end = text.find_first_of(" ,:;>)", name);
        const u32 id = text[end] == ',' ? std::strtoul(&text[end + 1], nullptr, 10) : 0;
        const std::string base = text.substr(at - 6, 5);
        if (id > 0) (*found)[id] = {text.substr(name, end - name), base != "Query" && base != "QUERY"};
      }
    }
    return found;
  }();
  return byId;
}

const Declaration& declarationOf(const std::string& request) {
  u32 id = 0;
  std::memcpy(&id, request.data(), sizeof id);
  const auto found = declarations().find(id);
  static const Declaration unknown{"an undeclared request", true};
  return found == declarations().end() ? unknown : found->second;
}

Texts ordersAmong(Texts requests) {
  std::erase_if(requests, [](const std::string& request) { return !declarationOf(request).isOrder; });
  return requests;
}

std::string namesOf(const Texts& orders) {
  std::string names;
  for (const std::string& order : orders) names += (names.empty() ? "" : " ") + declarationOf(order).name;
  return names;
}

std::string fieldsOf(const std::string& order) {
  std::string text;
  for (u8 each : order.substr(sizeof(u32), order.find_last_not_of('\0'))) text += strf("%02x", each);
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
    r_.answered().run(0.5, kStep).answered();
    if (stop_.tour.serve) stop_.tour.serve(r_, stop_.window);
    r_.serveByHand();
    for (MenuItem* item : buttonsInReach(window_)) {
      const std::string signature = signatureOf(item);
      if (buttons_.size() < kMostButtons && std::ranges::count(buttons_, signature) == 0) buttons_.push_back(signature);
    }
    declarations();  // once for all copies
    tapThrough([this](size_t from) { return tapFirst(from); },
               [this](size_t, const std::string& said) { found_ += said; });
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
      if (!text) found_ += buttons_[next] + kFails;
      next = text ? std::stoul(*text) : next + 1;
      const std::string said = text ? text->substr(text->find(' ') + 1) : "";
      if (!said.empty()) hear(next - 1, said);
    }
  }

  // Runs `work` in a copy, and notes what it has found.
  void lookInACopy(size_t button, const std::function<std::string()>& work) {
    found_ += inACopy(r_, work).value_or(buttons_[button] + kFails);
  }

  // ---- The first tap

  Report tapFirst(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      MenuItem* item = findButton(buttons_[i]);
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
      if (!ordersAmong(out_).empty() && !hasLeft(window_)) tapInAStall(i), tapAnotherMeanwhile(i);
      return {i + 1, found_};
    }
    return {buttons_.size(), ""};
  }

  void tapAgainInHaste(size_t button, Vec at) {
    const MenuItem* under = buttonUnder(at);
    if (!under || signatureOf(under) == buttons_[button]) return;
    lookInACopy(button, [&] {
      r_.run(kHaste, kStep).forgetSent();
      touchAt(at);
      const std::string orders = namesOf(ordersAmong(r_.sentBytes()));
      return orders.empty() ? "" : buttons_[button] + ", tapped twice, orders unseen " + orders + "\n";
    });
  }

  void tapInAStall(size_t button) {
    lookInACopy(button, [&]() -> std::string {
      r_.run(kStall, kStallStep).forgetSent();
      MenuItem* item = findButton(buttons_[button]);
      if (!item) return "";
      touchAt(item->worldBox().centre());
      confirmBoxes();
      const Texts again = r_.sentBytes();
      if (ordersAmong(again) != ordersAmong(out_)) return "";
      const std::string once = costOf(out_), twice = costOf(again);
      return twice.empty() ? "" : buttons_[button] + " costs" + once + " and, tapped again in a stall," + twice + "\n";
    });
  }

  // ---- The second tap, while the answer to the first is out

  void tapAnotherMeanwhile(size_t first) {
    const auto compare = [&](size_t second, const std::string& atOnce) {
      const std::string later = inACopy(r_, [&] {
                                  answer(out_);
                                  r_.run(kReading, kStep);
                                  confirmBoxes();
                                  MenuItem* item = findButton(buttons_[second]);
                                  return item ? orderBy(item, {}).value_or("") : "";
                                }).value_or("");
      if (atOnce == later) return;
      found_ += buttons_[first] + " orders " + namesOf(ordersAmong(out_)) + ", and " + buttons_[second] +
                " meanwhile " + atOnce + "; had he waited: " + (later.empty() ? "nothing" : later) + "\n";
    };
    tapThrough([this](size_t from) { return tapSecond(from); }, compare);
  }

  Report tapSecond(size_t from) {
    for (size_t i = from; i < buttons_.size(); ++i) {
      MenuItem* item = findButton(buttons_[i]);
      if (!item && i > from) return {i, ""};
      if (!item) continue;
      const std::string before = look();
      const auto order = orderBy(item, out_);
      if (order || look() != before) return {i + 1, order.value_or("")};
    }
    return {buttons_.size(), ""};
  }

  // Taps the button, confirms what it asks, and tells what was asked, ordered and paid; nothing if it is dead. The
  // answers to `out` come while he reads the question. To say the same once more is no other order, if it costs
  // nothing.
  std::optional<std::string> orderBy(MenuItem* item, const Texts& out) {
    r_.forgetSent();
    touchAt(item->worldBox().centre());
    const bool asks = boxOver();
    Texts orders = ordersAmong(r_.sentBytes());
    if (!asks && orders.empty()) return std::nullopt;
    r_.forgetSent();
    answer(out);
    r_.run(kReading, kStep);
    const std::string question = asks ? confirmBoxes() : "";
    if (asks) orders = ordersAmong(r_.sentBytes());
    if (orders.empty() || director().ended()) return "";
    const std::string cost = costOf(orders);
    if (cost.empty() && orders == ordersAmong(out_)) return "";
    std::string fields;
    for (const std::string& order : orders) fields += " " + fieldsOf(order);
    return namesOf(orders) + fields + cost + (asks ? " (" + question + ")" : "");
  }

  // ---- Hands

  void touchAt(Vec at) {
    const Vec inView{at.x, winSize().height - at.y};
    director().postTouches(TouchDispatcher::Phase::Began, {{0, inView}});
    director().postTouches(TouchDispatcher::Phase::Ended, {{0, inView}});
    r_.frame();
  }

  // Returns what the last of them said.
  std::string confirmBoxes() {
    std::string said;
    for (int boxes = 0; boxes < kMostBoxes && boxOver(); ++boxes) {
      said = wordsOf(boxOver());
      confirmBox(r_, window_);
      r_.frame();
    }
    return said;
  }

  // ---- Eyes

  MenuItem* findButton(const std::string& signature) const {
    for (MenuItem* item : buttonsInReach(window_)) {
      if (signatureOf(item) == signature) return item;
    }
    return nullptr;
  }

  MenuItem* buttonUnder(Vec at) const {
    for (MenuItem* item : buttonsInReach(window_)) {
      if (item->ancestor<Menu>()->itemAt(at) == item) return item;
    }
    return nullptr;
  }

  const FramedBox* boxOver() const {
    const auto* box = director().ended() ? nullptr : r_.find<FramedBox>();
    return box == window_ ? nullptr : box;
  }

  std::string wordsOf(const Node* box) const {
    std::string words;
    for (const TextNode* text : r_.all<TextNode>()) {
      if (isWithin(text, box)) words += (words.empty() ? "" : "/") + text->text();
    }
    static const std::regex timeLeft("[0-9]+:[0-9:]+|\n");
    return std::regex_replace(words, timeLeft, "");
  }

  // What shows that a tap has changed the window.
  std::string look() const {
    if (hasLeft(window_)) return "left";
    std::string look;
    for (const MenuItem* item : buttonsInReach(window_)) look += signatureOf(item);
    return look;
  }

  // ---- The server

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

  // What he takes for these requests, as " 10 of kind 2".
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
  Texts out_;                         // what the first tap has sent
  std::string found_;
};

}  // namespace

void visitHastily(const TourStop& stop) { HastyVisit(stop).run(); }
