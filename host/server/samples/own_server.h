#pragma once

// The practice server as players of other servers know it.
inline constexpr char kOwnServerId[] = "1", kOwnServerName[] = "桃园结义";
