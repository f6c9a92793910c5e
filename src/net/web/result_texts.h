#pragma once

// The keys of the texts that tell a player why a login or a connect has failed.

inline constexpr int kNotConnected = 1007, kTooManyRoles = 1008, kBindRefused = 1009;

inline const char* loginFailureKey(int code) {
  constexpr int kWrongPassword = 1007, kNotAuthorised = 1010;
  if (code == kWrongPassword || code == kNotAuthorised) return "newlogin.accorpserror";
  return code == kTooManyRoles || code == kBindRefused ? "newlogin.binderror" : "newlogin.loginfaith";
}

// Screens differ in what they say to an unknown code.
inline const char* connectFailureKey(int code, const char* otherwise = "newlogin.linkerror") {
  if (code == kNotConnected) return "newlogin.linkerror";
  if (code == kTooManyRoles) return "newlogin.bindover";
  return code == kBindRefused ? "newlogin.binderror" : otherwise;
}
