#pragma once

#include "support/odd_answers.h"
#include "support/window_tour.h"

namespace odd {

enum class Way { Sound, Never, Refused, Twice, Reversed, Bent, Odd };

// How the server behaves for one opening of a window.
struct Mood {
  Way way = Way::Sound;
  u64 seed = 0;
  bool soundAtFirst = false;  // until the first tap, so that there are buttons to tap
  u32 bentId = 0;
  size_t bentSpot = 0;
};

// First it listens to the samples and learns what the window waits for; then it says what it has heard, in a mood.
// So the samples never meet a request that an odd answer has caused.
class Server {
 public:
  Server(Robot& r, const TourStop& stop);
  Server(const Server&) = delete;
  ~Server();

  void stopLearning() { learning_ = false; }
  void begin(Mood mood);
  void noteTap() { mood_.soundAtFirst = false; }
  // Answers what was sent since the last call, and gives the ids of those requests.
  std::vector<u32> serve();
  void sayUnasked(u32 id, Dice& dice);

  bool windowListens() const { return !awaited_.empty() || !replies_.empty() || stop_.tour.serve; }
  std::vector<std::string> heard;  // from the samples, oldest first

 private:
  using Answers = std::vector<std::string>;

  Answers answersTo(const std::string& request);
  Answers inMood(Answers answers);
  void addAwaited(Answers& answers);
  void await(u32 id);

  Robot& r_;
  const TourStop& stop_;
  bool learning_ = true;
  Answers purse_;
  std::map<std::string, std::vector<Answers>> replies_;  // to each request, in their order
  std::set<u32> awaited_;

  // Of this opening.
  Mood mood_;
  Dice dice_{0};
  std::map<std::string, size_t> timesAsked_;
  std::set<u32> awaitedNow_, toldOddly_;
  int guessesLeft_ = 0, bendsLeft_ = 0;
};

}  // namespace odd
