#pragma once

#include "host/server/sample.h"
#include "protocol/assistant.h"

// How the challenge cup stands for him, as the daily hub shows it.
void tellCup(Reply& reply, Packet_S2C_DailyinfoReturn& today);
