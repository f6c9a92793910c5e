#pragma once

#include "family/school/children.h"
#include "host/server/sample.h"
#include "host/server/samples/family_children.h"
#include "protocol/requests/family.h"
#include "support/robot.h"

inline const family::Child& child(int position) { return *family::childAt(position); }

// Changes the veteran's children before he logs in.
inline Robot& logInWith(Robot& r, std::function<void(std::vector<family::Child>&)> change) {
  return r.logIn([&](Lord& lord) { change(lord.kept<Children>().all); });
}

inline Robot& press(Robot& r, std::string_view word) { return r.tap(word).answered().run(0.1); }
inline Robot& agree(Robot& r, std::string_view word) { return press(r.tap(word), "comfirm"); }
inline Robot& openSchool(Robot& r) { return r.open("SchoolDialog").answered().run(0.1); }
inline Robot& waveAway(Robot& r) { return r.tapAt({400, 200}); }

inline Robot& walkHome(Robot& r) {
  r.enterCity().tap("f174_1.png").answered();
  EXPECT_TRUE(r.untilSees("d857_2.png"));
  return r.settle().answered();
}
