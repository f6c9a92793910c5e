#pragma once

#include <optional>

#include "support/robot.h"

// Runs `work` in a copy of this process, and returns what it has to say. The game and its server stay here as they
// were, so that another copy can try something else. Nothing comes back from a copy that crashes, hangs or fails.
std::optional<std::string> inACopy(Robot& r, const std::function<std::string()>& work);

// Several texts as the one that a copy can say.
std::string packed(const std::vector<std::string>& texts);
std::vector<std::string> unpacked(const std::string& text);

// The same for a row of steps of which most change nothing: a copy goes on until one has changed something, and the
// next copy begins with the step after it. `hear` gets what was said of a step, if anything, or nothing when it has
// failed.
struct Steps {
  size_t next;
  std::string said;
};
void inCopies(Robot& r, size_t steps, const std::function<Steps(size_t from)>& work,
              const std::function<void(size_t step, const std::optional<std::string>& said)>& hear);
