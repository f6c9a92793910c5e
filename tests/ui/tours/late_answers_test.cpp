// On a slow link the answer for a closed screen comes while the next one waits for its own. So every window is opened
// twice, the second time after a closed screen has asked the same about somebody else, and must show the same.

#include "host/server/sample.h"
#include "net/command_table.h"
#include "protocol/requests/ancient_city.h"
#include "support/in_a_copy.h"
#include "support/odd_answers.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

namespace {

using Texts = std::vector<std::string>;

constexpr int kGroups = 16;

bool countsDown(const std::string& words) { return words.find(':') != words.npos || words.find("秒") != words.npos; }

struct Outcome {
  Texts requests, words, late;  // `late`: the answers of which one came for a closed screen
};

struct ClosedScreen : Node {
  void read(float) {}
};

class Opening {
 public:
  explicit Opening(Robot& r) : r_(r) {}

  Outcome run(const std::string& window, const Texts& askedBefore) {
    for (const std::string& request : askedBefore) askAboutAnother(request);
    r_.frame().frame();
    tour::openAt({window, kDesignSize, {}}, r_);
    for (int quiet = 0, turns = 0; quiet < 4 && turns < 20 && !director().ended(); ++turns) {
      r_.run(0.12, 0.12);
      quiet = exchange() ? 0 : quiet + 1;
    }
    if (director().ended()) return seen_;
    r_.run(6, 0.5);
    for (Node* node : r_.nodes()) {
      auto* text = dynamic_cast<TextNode*>(node);
      if (text && !node->ancestor<CCNoticeLayer>() && !countsDown(text->text())) seen_.words.push_back(text->text());
    }
    return seen_;
  }

 private:
  void askAboutAnother(const std::string& request) {
    const Texts answers = answersAboutAnother(request);
    std::set<u32> ids;
    for (const std::string& answer : answers) ids.insert(odd::idOf(answer));
    // One late answer of a kind is enough: a second would come after the window's own.
    if (ids.empty() || std::any_of(ids.begin(), ids.end(), [this](u32 id) { return !kinds_.insert(id).second; }))
      return;
    Node* screen = r_.scene()->add(make<ClosedScreen>(), {});
    awaitAnswers(screen, std::vector(ids.begin(), ids.end()), &ClosedScreen::read);
    screen->removeFromParent();
    out_[request] = answers;
  }

  // The samples' answers to the same question with another number in it. None if it has no number, or is an order.
  Texts answersAboutAnother(const std::string& request) {
    const auto purse = [&] {
      const auto& has = r_.lord().character;
      return std::tuple(has.gold, has.silver, has.merit, has.orders, has.food);
    };
    const auto before = purse();
    const Texts own = r_.sampleAnswersTo(request);
    if (own.empty() || own.size() > 4 || odd::idOf(request) == Packet_C2S_EnterAncientCityScene::kId) return {};
    for (size_t at = 4; at < std::min<size_t>(request.size(), 16); ++at) {
      for (int by : {1, -1}) {
        if (at > 4 && request[at] == 0) continue;
        std::string other = request;
        other[at] = char(other[at] + by);
        const Texts answers = r_.sampleAnswersTo(other);
        if (r_.sampleAnswersTo(request) != own || purse() != before) return {};
        const auto sameId = [](const std::string& a, const std::string& b) { return odd::idOf(a) == odd::idOf(b); };
        if (answers != own && std::equal(answers.begin(), answers.end(), own.begin(), own.end(), sameId))
          return answers;
      }
    }
    return {};
  }

  // Whether the window has asked for something.
  bool exchange() {
    const Texts sent = r_.sentBytes();
    r_.forgetSent();
    for (const std::string& request : sent) {
      seen_.requests.push_back(request);
      if (const auto late = out_.extract(request)) {
        // Under a waiting layer nobody could have gone on to another.
        if (!r_.waiting()) seen_.late.push_back(CCCmdS_2_CProcess::nameOf(odd::idOf(late.mapped().front())));
        for (const std::string& answer : late.mapped()) say(answer);
        r_.run(0.6, 0.12);
      }
      for (const std::string& answer : r_.sampleAnswersTo(request)) say(answer);
    }
    return !sent.empty();
  }

  void say(const std::string& answer) {
    if (director().ended()) return;
    deliverBytes(answer);
    r_.frame();
  }

  Robot& r_;
  std::map<std::string, Texts> out_;  // the late answers, by the requests before whose own they come
  std::set<u32> kinds_;
  Outcome seen_;
};

std::optional<Outcome> openInACopy(Robot& r, const std::string& window, const Texts& askedBefore) {
  const auto said = inACopy(r, [&] {
    const Outcome seen = Opening(r).run(window, askedBefore);
    return packed({packed(seen.requests), packed(seen.words), packed(seen.late)});
  });
  if (!said) return std::nullopt;
  const Texts lists = unpacked(*said);
  return Outcome{unpacked(lists.at(0)), unpacked(lists.at(1)), unpacked(lists.at(2))};
}

std::string missing(const Texts& from, const Texts& in) {
  std::string text;
  for (const std::string& each : std::set(from.begin(), from.end())) {
    if (std::find(in.begin(), in.end(), each) == in.end() && text.size() < 120) text += " [" + each + "]";
  }
  return text.empty() ? " nothing" : text;
}

class LateAnswers : public testing::TestWithParam<int> {};

TEST_P(LateAnswers, AreNotShownByTheNextWindow) {
  Robot r({.window = kDesignSize});
  r.hush();
  r.logIn().serveByHand();
  tour::clearStage(r);
  r.forgetSent();
  int number = 0;
  for (const Door* door : catalogue::doors()) {
    if (number++ % kGroups != GetParam() || tour::isOutsideTheGame(*door)) continue;
    // It enters the battle once its pictures are there, so promptly answered it still stands empty.
    if (std::string_view(door->name) == "WarFightBattleFieldScene") continue;
    const auto prompt = openInACopy(r, door->name, {});
    const auto asksAboutSomebody = [](const std::string& request) { return request.size() > sizeof(u32); };
    if (prompt && std::none_of(prompt->requests.begin(), prompt->requests.end(), asksAboutSomebody)) continue;
    const auto late = prompt ? openInACopy(r, door->name, prompt->requests) : std::nullopt;
    if (!late) ADD_FAILURE() << door->name << " crashes or hangs";
    if (!late || late->late.empty()) continue;
    const std::string more = missing(late->words, prompt->words), less = missing(prompt->words, late->words);
    if (more == less) continue;
    ADD_FAILURE() << door->name << " takes a late " << late->late.front() << " for its own: it shows" << more
                  << " in place of" << less;
  }
}

INSTANTIATE_TEST_SUITE_P(All, LateAnswers, testing::Range(0, kGroups));

}  // namespace
