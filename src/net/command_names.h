#pragma once

#include "platform/types.h"

// The names of requests and answers by command id, for the debug log. Not every id has one.
std::map<u32, std::string_view> commandNames();
