#pragma once

#include "host/server/sample.h"

// What he shows off: a line with a link, as "30,10,350". The client itself names medals, stones and horses.
void showInChat(Reply& reply, u8 channel, const std::string& link, const std::string& name = "");
