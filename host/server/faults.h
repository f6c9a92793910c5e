#pragma once

#include <condition_variable>

namespace practice {

// What is to go wrong on purpose. A request is named by its command id, or by the beginning of its web path.
class Faults {
 public:
  enum Kind {
    kNone,
    kCut,    // the link ends before the request is served
    kLose,   // it is served, and the link ends before the answer
    kStall,  // it waits for `resume`
  };

  // For the next such request only.
  void plan(std::string request, Kind kind);
  bool pending();  // a planned fault has not been met yet
  void resume();
  int timesSeen(const std::string& request);

  // Counts an arriving request and gives what is to happen to it. A stall is sat out here.
  Kind meet(const std::string& request);

  std::atomic<bool> reversed = false;  // the answers to a run of requests go out last first

 private:
  std::mutex lock_;
  std::condition_variable resumed_;
  std::vector<std::pair<std::string, Kind>> planned_;
  std::map<std::string, int> seen_;
  int resumes_ = 0;
};

}  // namespace practice
