#pragma once

// Where the chosen server keeps its battle reports, as chat links name it. `MyThread` inherits these.
struct ReportHosts {
  static std::string SERVER_IP_STR;  // the server's address as the gateway is told it
  static std::string REPORT_SEA_IP;  // host and port of the report service
};
