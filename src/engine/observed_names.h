#pragma once

namespace notifications {

// The events that somebody listens to now.
std::vector<std::string_view> observedNames();

}  // namespace notifications
