#pragma once

#include "host/server/reply.h"

namespace practice {

struct WebRequest {
  std::string target;  // path and query, as they were sent
  std::string body;
  std::map<std::string, std::string> parameters;

  std::string param(const std::string& name) const { return parameters.contains(name) ? parameters.at(name) : ""; }
};

// All that the sample files have registered.
struct SampleBook {
  // Of the samples for one request only those of the highest rank speak.
  enum Rank { kFallback, kFeature, kTest };
  using Answerer = void (*)(Dedude::Buffer& fields, Reply&);
  using WebAnswerer = std::string (*)(const WebRequest&, Lord&);
  struct Page {
    Rank rank = kFallback;
    std::vector<Answerer> answerers;
  };

  static constexpr Rank rankOf(std::string_view file) {
    return file.find("host/server/") == file.npos ? kTest : kFeature;
  }
  template <class Request>
  bool add(Rank rank, Answerer answerer) {
    if constexpr (!std::is_void_v<typename Request::AnsweredBy>)
      namedAnswers[Request::kId] = [] { return Request().answeredBy(); };
    return add(Request::kId, rank, answerer);
  }
  WebAnswerer forTarget(std::string_view target) const;  // that of the longest part which it holds; or null

  std::map<u32, Page> byRequest;
  std::map<u32, u32 (*)()> namedAnswers;  // of the requests that name the answer which always follows: its id
  std::map<std::string, WebAnswerer> byWebPart;
  std::vector<void (*)(Reply&)> atLogin, atEveryLogin;
  std::map<int, void (*)(Reply&)> byPurchase;  // with money
  std::vector<void (*)(Lord&)> ofVeteran;

 private:
  bool add(u32 requestId, Rank rank, Answerer answerer);
};

SampleBook& sampleBook();

}  // namespace practice
