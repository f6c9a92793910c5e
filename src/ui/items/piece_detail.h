#pragma once

#include "engine/node.h"
#include "protocol/bag.h"
#include "state/bag.h"

// The details of equipment come one by one, when they are asked for. A node waits for one thing at a time: a new call
// ends the earlier wait, so the late answer for a piece that is no longer shown does nothing.

// `then` runs at once if the detail is cached, else when it has come; never for a piece that is not in the bag.
void withDetail(Node* self, u32 uid, std::function<void(const bag::Detail&)> then);
// `then` runs when each of these pieces has its detail or is not in the bag.
void withDetails(Node* self, std::vector<u32> uids, std::function<void()> then);
void stopWaitingForDetail(Node* self);
