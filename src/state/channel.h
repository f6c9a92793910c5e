#pragma once

// Which sales channel this package was built for, and how much it brings along.

bool onChannel(std::initializer_list<std::string_view> channels);
// The two channels whose SDK has its own account switch, payment and role report.
bool on360Channel();

// The package that holds only what the first screens need and downloads the rest.
bool isSmallPackage();
