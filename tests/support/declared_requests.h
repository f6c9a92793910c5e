#pragma once

#include "platform/types.h"

// What src/protocol/requests/ says of a request, which the bytes of one don't tell.
struct DeclaredRequest {
  std::string name;     // without Packet_C2S_
  bool isOrder = true;  // else it only looks something up
};
DeclaredRequest declarationOf(const std::string& request);

std::vector<std::string> ordersAmong(std::vector<std::string> requests);
std::string namesOf(const std::vector<std::string>& requests);  // with spaces between
std::string fieldsOf(const std::string& request);               // in hexadecimal digits, without the last zeros
