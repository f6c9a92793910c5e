#pragma once

/// A real Java machine inside the test's process, with the application's classes of tests/platform/java.
namespace realJava {

/// Starts the machine, which checks every JNI call, and lets it load a library of the game.
void launch(const std::string& library);

/// Calls a static method of the main-game class that takes one text or none. Gives its text.
std::string call(const std::string& method, const std::string& argument = {});

}  // namespace realJava
