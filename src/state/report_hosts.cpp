#include "state/report_hosts.h"

std::string ReportHosts::SERVER_IP_STR;
std::string ReportHosts::REPORT_SEA_IP;
