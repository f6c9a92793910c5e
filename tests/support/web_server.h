#pragma once

/// A real HTTP server on loopback. While it exists, all hosts of the settings' section "web" point to it.
/// What it was not told to answer gets 404.
///
///   WebServer web;
///   web.answer("/restnew/player", WebServer::confirmed("[]"));
///   EXPECT_EQ(web.last().header("signature"), "...");
class WebServer {
 public:
  using Headers = std::map<std::string, std::string>;

  struct Request {
    std::string verb;
    std::string target;  ///< path and query as they were sent
    std::string body;
    Headers headers;  ///< by their names in lower case
    std::string header(std::string name) const;
  };

  struct Response {
    std::string body;
    Headers headers;
    int status = 200;
    size_t breakOffAfter = std::string::npos;  ///< closes the connection after so many bytes of the body
    bool honoursRange = true;                  ///< else a request for a part gets the whole body
  };
  using Handler = std::function<Response(const Request&)>;

  WebServer();
  ~WebServer();

  /// The way in which the account service says yes.
  static Response confirmed(std::string body = {}) { return {std::move(body), {{"ErrorCode", "1000"}}}; }

  /// For every target that holds `part`. The latest matching rule counts. Handlers run on the server's threads.
  WebServer& answer(std::string part, Response response);
  WebServer& answerWith(std::string part, Handler handler);
  /// Requests are taken but not answered until `release`, or the server's end.
  WebServer& hold();
  WebServer& release();

  /// "http://127.0.0.1:port"
  std::string url() const;
  int port() const;
  std::vector<Request> requests() const;
  /// An empty one if none has come.
  Request last() const;
  WebServer& forgetRequests();

 private:
  struct State;
  std::unique_ptr<State> m_state;
};
