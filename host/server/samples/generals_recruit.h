#pragma once

#include "host/server/lord.h"

namespace Protocol {
struct GeneralSchoolChild;
}
namespace practice {
class Reply;
}

// The game's own table knows what the school has made of a child. A server that is a process of its own has another
// one.
void enrol(const Protocol::GeneralSchoolChild& child);

// It returns at the level that it has reached as a general.
void sendToSchool(practice::Lord& lord, const Protocol::GeneralSchoolChild& child);

// He stands in no formation any more.
void leaveService(practice::Lord& lord, u32 generalId);

// What he wears and leads follows him when an epiphany, or the way back, gives him another number.
void renumber(practice::Reply& reply, u32 from, u32 to);
void renumberArmy(practice::Reply& reply, u32 from, u32 to);  // in the world war

// His number in the stage that he has reached; 0 if he doesn't serve.
u32 presentNumber(practice::Lord& lord, u32 generalId);
