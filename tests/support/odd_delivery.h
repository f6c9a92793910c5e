#pragma once

// True while bytes are read that need not fit their record: answers and reports that a test has made, and requests.
inline bool misfitsAllowed = false;

// True while a server gives odd answers. What the client reckons from them is not held against the practice server.
inline bool answersAreOdd = false;
