#pragma once

// True while bytes are read that need not fit their record: answers and reports that a test has made, and requests.
inline bool misfitsAllowed = false;
