#include "support/report_service.h"

#include "net/my_thread.h"
#include "platform/log.h"
#include "platform/settings.h"

ReportService::ReportService() {
  settings::set("link.report_port", std::to_string(port()));
  MyThread::REPORT_IP = "127.0.0.1";
  MyThread::REPORT_SEA_IP.clear();
}

ReportService::~ReportService() {
  release();
  std::lock_guard downloadsAreOver(MyThread::s_mutexBattle);
}

std::string ReportService::putBytes(std::string body) {
  std::string id = strf("262b60770%04d", ++reports_);
  answer(reports::path(id), {std::move(body)});
  return id;
}

std::string ReportService::host() const { return strf("127.0.0.1:%d", port()); }
