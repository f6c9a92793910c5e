#pragma once

// Where tests and benches find things. Folders end with "/".
namespace paths {

std::string source();    // the project's root
std::string build();     // the build folder: the library, bin/
std::string world();     // the packed sample world
std::string javaHome();  // holds bin/javac and lib/server/libjvm.so
std::string scratch();   // an empty folder of this test's own, removed after it

// After a fork: the copy writes into a folder of its own, which begins as the old one is and keeps that one's name.
void copyScratch();
void removeScratch();
void readSettings();

}  // namespace paths
