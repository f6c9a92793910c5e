#pragma once

#include "config/texts.h"

struct CountryLook {
  const char *name, *flag;  // the key of its one character; a picture
};

// Countries are numbered from 1. Null for any other number.
inline const CountryLook* countryLook(i64 country) {
  static constexpr CountryLook kLooks[] = {
      {"tower.country.su", "d696.png"}, {"tower.country.wu", "d698.png"}, {"tower.country.wei", "d697.png"}};
  return country >= 1 && country <= std::ssize(kLooks) ? &kLooks[country - 1] : nullptr;
}

inline std::string countryName(i64 country) {
  const CountryLook* look = countryLook(country);
  return look ? gameText(look->name) : "";
}
