#pragma once

// True while an answer is dispatched that a test has made: it may be as odd as it likes. All others must fit.
inline bool deliveredByTest = false;
