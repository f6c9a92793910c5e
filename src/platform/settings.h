#pragma once

// Keys, hosts and waits, from "settings.ini". A name is "section.name". Any thread may ask.
namespace settings {

// Lines "name = value" below "[section]"; "#" starts a comment line. Later values replace earlier ones.
void load(std::string_view fileText);
void loadDefaults(std::string_view fileText);  // the same, but names that have a value keep it
void set(std::string_view name, std::string_view value);

// An unknown name is an error in the log and reads as "" or 0.
std::string text(std::string_view name);
double number(std::string_view name);

}  // namespace settings
