#include "support/odd_server.h"

#include "engine/observed_names.h"
#include "host/server/reply.h"
#include "state/answer_interest.h"
#include "support/odd_delivery.h"

namespace odd {
namespace {

// A window that asks on because the server keeps telling it to is not at fault, so these run out.
constexpr int kMostGuesses = 8, kMostBends = 3;
constexpr size_t kMostUnasked = 6;

Server* current = nullptr;

}  // namespace

Server::Server(Robot& r, const TourStop& stop) : r_(r), stop_(stop) {
  current = this;
  answersAreOdd = true;
  onInterestInAnswer = [](u32 id) { current->await(id); };
  if (!r.loggedIn()) return;
  r.serveByHand();
  purse_ = answersDuring([&] { r.tell([](practice::Reply& reply) { reply.account(), reply.purse(); }); });
}

Server::~Server() {
  onInterestInAnswer = nullptr;
  answersAreOdd = false;
}

void Server::await(u32 id) {
  if (awaitedNow_.insert(id).second) awaited_.insert(id);
}

void Server::begin(Mood mood) {
  mood_ = mood;
  dice_ = Dice(mood.seed);
  guessesLeft_ = kMostGuesses, bendsLeft_ = kMostBends;
  timesAsked_.clear(), awaitedNow_.clear(), toldOddly_.clear();
  r_.online().forgetSent();
  if (learning_) return;
  for (const std::string& answer : purse_) deliverBytes(answer);
}

std::vector<u32> Server::serve() {
  for (std::string_view name : notifications::observedNames()) {
    if (const int id = std::atoi(name.data()); id > 0) await(id);  // a view of a whole string
  }
  Answers answers;
  if (stop_.tour.serve) answers = answersDuring([&] { stop_.tour.serve(r_, stop_.window); });
  const std::vector<u32> asked = r_.sentIds();
  for (const std::string& request : std::vector(r_.sentBytes())) {
    for (std::string& answer : answersTo(request)) answers.push_back(std::move(answer));
  }
  r_.forgetSent();
  if (learning_) heard.insert(heard.end(), answers.begin(), answers.end());
  for (const std::string& answer : inMood(std::move(answers))) {
    if (director().ended()) break;
    deliverBytes(answer);
    r_.frame();
  }
  return asked;
}

void Server::sayUnasked(u32 id, Dice& dice) {
  if (!director().ended()) deliverBytes(answer(id, dice));
}

Server::Answers Server::answersTo(const std::string& request) {
  if (!r_.loggedIn()) return {};
  if (learning_) return replies_[request].emplace_back(r_.sampleAnswersTo(request));
  if (const auto same = replies_.find(request); same != replies_.end()) {
    return same->second[std::min(timesAsked_[request]++, same->second.size() - 1)];
  }
  const auto alike = replies_.lower_bound(request.substr(0, sizeof(u32)));
  if (alike == replies_.end() || idOf(alike->first) != idOf(request) || guessesLeft_-- <= 0) return {};
  return alike->second.back();
}

Server::Answers Server::inMood(Answers answers) {
  Answers said;
  switch (mood_.soundAtFirst ? Way::Sound : mood_.way) {
    case Way::Sound: return answers;
    case Way::Never: return {};
    case Way::Reversed: return {answers.rbegin(), answers.rend()};
    case Way::Twice:
      for (const std::string& each : answers) said.insert(said.end(), 2, each);
      return said;
    case Way::Refused:
      for (const std::string& each : answers) {
        if (awaited_.contains(idOf(each)) || &each == &answers.back()) said.push_back(refused(each, mood_.seed % 4));
      }
      return said;
    case Way::Bent:
      for (std::string& each : answers) {
        if (idOf(each) == mood_.bentId && bendsLeft_-- > 0) each = bent(each, {mood_.bentSpot, mood_.seed});
      }
      return answers;
    case Way::Odd:
      for (std::string& each : answers) {
        const u32 id = idOf(each);
        if (!awaited_.contains(id) && &each != &answers.back()) continue;
        toldOddly_.insert(id);
        each = answer(id, dice_);
      }
      addAwaited(answers);
      return answers;
  }
  return {};
}

// What the window waits for and no sample has brought.
void Server::addAwaited(Answers& answers) {
  std::vector<u32> open;
  std::set_difference(awaitedNow_.begin(), awaitedNow_.end(), toldOddly_.begin(), toldOddly_.end(),
                      std::back_inserter(open));
  toldOddly_.insert(open.begin(), open.end());
  for (size_t n = 0; n < kMostUnasked && !open.empty(); ++n) {
    const auto chosen = open.begin() + dice_.below(open.size());
    answers.push_back(answer(*chosen, dice_));
    open.erase(chosen);
  }
}

}  // namespace odd
