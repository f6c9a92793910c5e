#pragma once

namespace notifications {

// The events that somebody listens to now.
std::vector<std::string> observedNames();

}  // namespace notifications
