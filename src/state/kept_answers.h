#pragma once

// Where the handler of an answer keeps its record; null if it doesn't.
template <class Answer>
inline const Answer* keptAnswer = nullptr;
