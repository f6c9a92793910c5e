/*
 * Answers real HTTP requests by rules that a test sets, and keeps what was asked. Each request
 * passes through `serve`, which copies it, and `respond`, which records it, waits while the server
 * is held and then runs the matching handler; after that the response is cut to the range asked
 * for, if any, and written. The test and the server's threads share the rules, the requests and
 * the holding flag, so these are touched only under the lock.
 */
#include "support/web_server.h"

#include <httplib.h>

#include "platform/settings.h"

namespace {

constexpr int kPartialContent = 206, kNotFound = 404, kRangeNotSatisfiable = 416;

std::string lowerCase(std::string text) {
  for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return text;
}

/// Cuts the response to the bytes from `from` on.
void applyRange(WebServer::Response& response, size_t from) {
  // Taken first, because the whole response is replaced if the range lies outside the body.
  const std::string total = std::to_string(response.body.size());
  // Also catches an empty body, for which size() - 1 below would wrap round.
  if (from >= response.body.size()) {
    response = {"no such range", {{"Content-Range", "bytes */" + total}}, kRangeNotSatisfiable};
    return;
  }
  response.status = kPartialContent;
  // For a body of 10 bytes and `from` 4 this is "bytes 4-9/10", and 6 bytes are left.
  response.headers["Content-Range"] =
      "bytes " + std::to_string(from) + "-" + std::to_string(response.body.size() - 1) + "/" + total;
  response.body.erase(0, from);
}

void write(const WebServer::Response& response, httplib::Response& out) {
  out.status = response.status;
  for (const auto& [name, value] : response.headers) out.set_header(name, value);
  // By default the limit is npos, so the body goes out whole.
  if (response.breakOffAfter >= response.body.size()) return out.set_content(response.body, "text/plain");
  // The full length is announced, but with a limit of 4 for 10 bytes only 4 follow; returning
  // false then ends the connection. The response is captured by value, because the library calls
  // this after `write` has returned.
  out.set_content_provider(response.body.size(), "text/plain", [response](size_t, size_t, httplib::DataSink& sink) {
    sink.write(response.body.data(), response.breakOffAfter);
    return false;
  });
}

}  // namespace

struct WebServer::State {
  Response respond(const Request& request) {
    std::unique_lock guard(lock);
    // Recorded before the wait, so that a test can see a request that is still held.
    requests.push_back(request);
    // Waiting gives up the lock, so other requests can be recorded and `release` can get in.
    released.wait(guard, [this] { return !holding; });
    // Searched from the back, and only after the wait: a rule added during the hold still counts.
    const auto rule = std::find_if(rules.rbegin(), rules.rend(), [&](const auto& rule) {
      return request.target.find(rule.first) != std::string::npos;
    });
    if (rule == rules.rend()) return {.status = kNotFound};
    // Copied and run without the lock, so a handler may add rules or read the requests without
    // blocking itself.
    const Handler handler = rule->second;
    guard.unlock();
    return handler(request);
  }

  void serve(const httplib::Request& in, httplib::Response& out) {
    Request request{in.method, in.target, in.body};
    for (const auto& [name, value] : in.headers) request.headers[lowerCase(name)] = value;
    Response response = respond(request);
    // The library would cut every response to the range, error pages too.
    const httplib::Ranges ranges = std::exchange(const_cast<httplib::Request&>(in).ranges, {});
    // Only the start of the first range is used. Errors and other special statuses keep their
    // whole body.
    if (!ranges.empty() && response.honoursRange && response.status == 200) applyRange(response, ranges[0].first);
    write(response, out);
  }

  httplib::Server server;
  std::thread listener;
  int port = 0;
  std::mutex lock;
  std::condition_variable released;
  bool holding = false;
  std::vector<std::pair<std::string, Handler>> rules;
  std::vector<Request> requests;
};

WebServer::WebServer() : m_state(std::make_unique<State>()) {
  httplib::Server& server = m_state->server;
  const httplib::Server::Handler serve = [this](const auto& in, auto& out) { m_state->serve(in, out); };
  // Unlike ".*", this matches line breaks too.
  constexpr char kAnyPath[] = "[\\s\\S]*";
  server.Get(kAnyPath, serve).Post(kAnyPath, serve).Put(kAnyPath, serve).set_keep_alive_max_count(1);
  // The library refuses a second "?", which a query may hold. Such a request is served without its headers.
  server.set_error_handler(httplib::Server::Handler([serve](const httplib::Request& in, httplib::Response& out) {
    // The library calls this for error statuses in general, the 404 of `respond` among them. Empty
    // headers tell the refused requests from those that were served already.
    if (in.headers.empty() && std::count(in.target.begin(), in.target.end(), '?') > 1) serve(in, out);
  }));
  // Bound before the thread starts, so the port is known for the settings below.
  m_state->port = server.bind_to_any_port("127.0.0.1");
  if (m_state->port < 0) throw std::runtime_error("no port for the web server");
  m_state->listener = std::thread([&server] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::yield();

  for (const char* host : {"accountHost", "updateHost", "forumHost", "awardHost", "advertiserHost"})
    settings::set(std::string("web.") + host, url());
  settings::set("older_login.feedback_host", url());
  settings::set("web.playerDataPort", std::to_string(port()));
}

WebServer::~WebServer() {
  // Must come first: a held request would keep its thread waiting, and the join below would never
  // end.
  release();
  m_state->server.stop();
  m_state->listener.join();
}

std::string WebServer::Request::header(std::string name) const {
  const auto found = headers.find(lowerCase(std::move(name)));
  // A header that is missing and one that is empty look the same.
  return found == headers.end() ? "" : found->second;
}

WebServer& WebServer::answer(std::string part, Response response) {
  return answerWith(std::move(part), [response](const Request&) { return response; });
}

WebServer& WebServer::answerWith(std::string part, Handler handler) {
  const std::lock_guard guard(m_state->lock);
  m_state->rules.emplace_back(std::move(part), std::move(handler));
  return *this;
}

WebServer& WebServer::hold() {
  const std::lock_guard guard(m_state->lock);
  m_state->holding = true;
  return *this;
}

WebServer& WebServer::release() {
  const std::lock_guard guard(m_state->lock);
  m_state->holding = false;
  m_state->released.notify_all();
  return *this;
}

std::string WebServer::url() const { return "http://127.0.0.1:" + std::to_string(port()); }

int WebServer::port() const { return m_state->port; }

std::vector<WebServer::Request> WebServer::requests() const {
  const std::lock_guard guard(m_state->lock);
  return m_state->requests;
}

WebServer::Request WebServer::last() const {
  // `requests` takes the lock itself, so it must not be held here.
  const std::vector<Request> all = requests();
  return all.empty() ? Request{} : all.back();
}

WebServer& WebServer::forgetRequests() {
  const std::lock_guard guard(m_state->lock);
  m_state->requests.clear();
  return *this;
}
