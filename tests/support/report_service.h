#pragma once

#include "host/reports/report_maker.h"
#include "support/web_server.h"

// The report service of the player's own server, on loopback. Make it after the Robot.
//
//   ReportService service;
//   playReport({.id = service.put(reports::fight())});
class ReportService : public WebServer {
 public:
  ReportService();
  ~ReportService();  // waits for the downloads that still run

  // Each gives the report's id.
  std::string putBytes(std::string body);
  template <class Report>
  std::string put(const Report& report) {
    return putBytes(reports::gzip(reports::bytes(report)));
  }
  template <class Report>
  std::string put(const reports::Group<Report>& group) {
    for (const auto& duel : group.duels) answer(reports::path(duel.reportId), {reports::gzip(reports::bytes(duel))});
    return put(group.report);
  }

  std::string host() const;  // with its port

 private:
  int reports_ = 0;
};
