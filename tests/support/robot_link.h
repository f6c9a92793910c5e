#pragma once

#include "protocol/wire.h"

class Robot;
namespace practice {
struct Lord;
class Reply;
}  // namespace practice

// The bytes of an answer: its id, then records, values or forms.
template <class... Fields>
std::string answerBytes(u32 id, const Fields&... fields) {
  Dedude::Buffer buffer;
  Protocol::write(buffer, id, fields...);
  return std::string(buffer.bytes());
}
// The same without an id.
template <class... Fields>
std::string bytesOf(const Fields&... fields) {
  return answerBytes(0, fields...).substr(sizeof(u32));
}
template <class T>
size_t wireSize() {
  return bytesOf(T{}).size();
}

// Passes a message through the dispatcher at once.
void deliverBytes(std::string_view message);
// Keeps from the game, and gives back, what `work` delivers.
std::vector<std::string> answersDuring(const std::function<void()>& work);
template <class... Fields>
void deliver(u32 id, const Fields&... fields) {
  deliverBytes(answerBytes(id, fields...));
}

// The robot's side of the link. The game starts out connected to nobody: what it sends stays here, and the test gives
// the answers, which go through the real dispatcher.
//
//   EXPECT_EQ(r.sent<Packet_C2S_AddTrainSolt>().count, 2);
//   r.answer(yes).run(0.1);      r.answer<Packet_S2C_AddTrainSoltRes>(u8{0}, Str<36>("Liu"));      r.answer(3194);
//
// A test without a robot may make a RobotLink of its own, and answers with `deliver`.
class RobotLink {
 public:
  RobotLink();
  RobotLink(const RobotLink&) = delete;
  ~RobotLink();

  // Every request of this class since the last forgetSent, oldest first.
  template <class T>
  std::vector<T> allSent() {
    std::vector<T> requests;
    for (const auto& buffer : sentWithId(T::kId)) requests.push_back(Protocol::read<T>(*buffer));
    return requests;
  }
  // The latest of them; the test fails when there is none.
  template <class T>
  T sent() {
    std::vector<T> requests = allSent<T>();
    if (requests.empty()) failNotSent(T::kId);
    return requests.empty() ? T{} : requests.back();
  }
  template <class T>
  int timesSent() {
    return timesSent(T::kId);
  }
  int timesSent(u32 id);
  std::vector<u32> sentIds();
  // Whole requests, each with its id in front.
  const std::vector<std::string>& sentBytes();
  Robot& forgetSent();

  // Dispatched at once; screens that poll see it in the next frames.
  template <class... Fields>
  Robot& answer(u32 id, const Fields&... fields) {
    deliver(id, fields...);
    return robot();
  }
  template <std::derived_from<Protocol::FromServer> Answer>
  Robot& answer(const Answer& record) {
    return answer(Answer::kId, record);
  }
  template <class Answer, class... Fields>
  Robot& answer(const Fields&... fields) {
    return answer(Answer::kId, fields...);
  }
  // Queued, as the read thread does it: one answer is dispatched a frame.
  template <class... Fields>
  Robot& answerLater(u32 id, const Fields&... fields) {
    return queue(answerBytes(id, fields...));
  }

  // ---- The veteran. To change him, include "host/server/sample.h".

  // Logs him in to a practice server in this process, and loads what the city would; the scene stays as it is. From
  // then on the samples answer every request, one answer a frame, and all web hosts are that server's (until the test
  // makes a WebServer of its own), which hears what the workers ask. `change` gets him before the game has heard of
  // him.
  //
  //   r.logIn([](Lord& lord) { lord.character.gold = 0; }).open("CCTrainDialog").answered();
  Robot& logIn(const std::function<void(practice::Lord&)>& change = {});
  bool loggedIn() const { return server_ != nullptr; }
  // Runs frames until no answer is on its way, and the screens that poll have seen the last one.
  Robot& answered();
  // The samples leave this request to the test, or take it up again.
  template <class T>
  Robot& withhold(bool withheld = true) {
    return withhold(T::kId, withheld);
  }
  Robot& withhold(u32 requestId, bool withheld = true);
  // The server speaks unasked, at once: r.tell([](Reply& reply) { reply.lord.character.gold = 5; reply.give(101); });
  Robot& tell(const std::function<void(practice::Reply&)>& news);
  // From now on the samples speak only when they are asked here, and the game does not hear them.
  void serveByHand() { byHand_ = true; }
  std::vector<std::string> sampleAnswersTo(const std::string& request);
  void serveWebInCopy();  // after a fork, which leaves the web service's threads behind
  practice::Lord& lord();
  std::set<u32>& unanswered();  // the requests that had no sample

  // The link goes down: requests are dropped. This is also how a test begins that connects to a real socket.
  Robot& offline();
  Robot& online();

  // Ends a real connection and waits for its threads.
  void hangUp();

 protected:
  void serveSent();
  void serveWeb();
  void stopServer();

 private:
  struct Server;

  void serve(const std::string& request);
  void deliverAll();
  Robot& robot();
  Robot& queue(std::string_view message);
  std::vector<std::unique_ptr<Dedude::Buffer>> sentWithId(u32 id);
  void failNotSent(u32 id);

  std::vector<std::string> sent_;
  std::set<u32> withheld_;
  bool byHand_ = false;
  std::shared_ptr<Server> server_;
};
