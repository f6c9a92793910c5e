#pragma once

#include "login/form_rows.h"
#include "support/robot.h"

using namespace login;

// Types into the fields on the screen, from the top one down, in place of what they hold.
inline void fillIn(Robot& r, const std::vector<std::string>& entries) {
  const std::vector<InputField*> fields = r.run(0.4).all<InputField>();
  ASSERT_EQ(fields.size(), entries.size());
  for (size_t i = 0; i < fields.size(); ++i) {
    clearFields({fields[i]});
    const Vec at = fields[i]->toWorld(fields[i]->rect.centre());
    r.tapAt({at.x / screenScale().x, at.y / screenScale().y}).type(entries[i] + "\n");
  }
}

// Whether the message comes; the player then confirms it.
inline testing::AssertionResult told(Robot& r, const std::string& word) {
  if (!r.untilSees(word, 5)) return testing::AssertionFailure() << "not told " << word << "\n" << r.describe();
  r.tap("comfirm");
  return testing::AssertionSuccess();
}
