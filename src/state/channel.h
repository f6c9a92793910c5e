#pragma once

// Which sales channel this package was built for.

bool onChannel(std::initializer_list<std::string_view> channels);
// The two channels whose SDK has its own account switch, payment and role report.
bool on360Channel();
