#include "host/server/game_service.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>

#include <thread>

#include "host/server/sample_book.h"
#include "host/server/session.h"
#include "net/frames.h"

namespace practice {
namespace {

constexpr std::string_view kGreeting = "practice";
constexpr int kEndOfRunMs = 50;  // of silence after which a run of requests counts as over

bool moreIsComing(const Socket& link) {
  pollfd watched{link.fd(), POLLIN, 0};
  return poll(&watched, 1, kEndOfRunMs) > 0;
}

std::optional<frames::ClientMessage> readMessage(Socket& link) {
  const auto length = frames::readLength(link);
  const auto body = length ? frames::readBody(link, *length) : std::nullopt;
  return body ? frames::openFromClient(*body) : std::nullopt;
}

}  // namespace

int GameService::listen(int port) {
  const int on = 1;
  setsockopt(listener_.fd(), SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  auto* generic = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  const bool good = bind(listener_.fd(), generic, size) == 0 && ::listen(listener_.fd(), SOMAXCONN) == 0 &&
                    getsockname(listener_.fd(), generic, &size) == 0;
  return good ? ntohs(address.sin_port) : 0;
}

void GameService::start() {
  std::thread([this] {
    for (int fd; (fd = accept(listener_.fd(), nullptr, nullptr)) >= 0;) {
      auto link = std::make_shared<Socket>(fd);
      const std::lock_guard guard(linksLock_);
      std::erase_if(links_, [](const auto& old) { return old.expired(); });
      links_.push_back(link);
      std::thread([this, link] { serve(*link); }).detach();
    }
  }).detach();
}

void GameService::cutLinks() {
  const std::lock_guard guard(linksLock_);
  for (const auto& each : links_) {
    if (const auto link = each.lock()) link->shutdown();
  }
}

void GameService::creditPayment(u32 gold, int what) {
  const std::scoped_lock guard(world_.lock, linksLock_);
  if (!world_.lastEntered) return;
  Reply reply(*world_.lastEntered, world_);
  reply.lord.recharge(gold);
  reply.account();
  const auto& sales = sampleBook().byPurchase;
  if (const auto sale = sales.find(what); sale != sales.end()) sale->second(reply);
  if (const auto link = links_.back().lock()) send(*link, reply.finish());
}

bool GameService::send(Socket& link, const std::vector<std::string>& answers) {
  std::string bytes;
  for (const std::string& answer : answers) bytes += frames::fromServer(answer);
  const std::lock_guard guard(writing_);
  return link.writeAll(bytes);
}

void GameService::serve(Socket& link) {
  if (link.readExactly(frames::kPreamble.size()) != frames::kPreamble || !link.writeAll(kGreeting)) return;
  Session session(world_);
  u32 lastSequence = 0;
  while (const auto message = readMessage(link)) {
    if (std::exchange(lastSequence, message->sequence) >= message->sequence) return;  // a replay
    Dedude::Buffer request;
    request.copyIn(message->payload.data(), message->payload.size());

    const Faults::Kind fault = faults_.meet(std::to_string(request.commandId()));
    if (fault == Faults::kCut) return;
    const bool goesOn = session.serve(request);
    if (fault == Faults::kLose) return;

    if (faults_.reversed && goesOn && moreIsComing(link)) continue;
    std::vector<std::string> answers = session.takeAnswers();
    if (faults_.reversed) std::reverse(answers.begin(), answers.end());
    if (!send(link, answers) || !goesOn) return;
  }
}

}  // namespace practice
