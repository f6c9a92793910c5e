#pragma once

// The tours all log the same veteran in. Tests that say so beforehand begin in copies of a process that has loaded the
// sample world and logged him in once for all of them; `logIn` then only takes him over.
namespace headStart {

void want(const std::string& test);  // by the last part of its name, while tests are registered
bool isWanted(const std::string& test);

// Makes this process the one that is copied. What goes wrong meanwhile fails the test of every copy.
void take();
// In a test's own process, whether it is such a copy or not.
void begin();

enum class Stage { None, UnderWay, Taken };
Stage stage();

}  // namespace headStart
