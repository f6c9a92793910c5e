#pragma once

// A phone without a signal hears nothing, and then all at once. So whoever waits for an answer counts by this clock: of
// a silence of the server it counts the first seconds only. Main thread.
namespace patience {

double now();      // seconds
void heard();      // a message has been dispatched
double heardAt();  // the last of them, by clocks::steady

}  // namespace patience
