#pragma once

#include "platform/java_tools.h"

// How far the player has followed the guides, as the phone keeps it for his account and server.
namespace guide::progress {

inline constexpr char kGuideKey[] = "guideIding", kLessonKey[] = "lessonIding";
inline constexpr int kSkipped = 0;        // the number whose stage tells that he has skipped one
inline constexpr int kHighest = 999'999;  // so that any stored number can be counted on from

// A phone that has never been told answers 0, and a new player is at guide 1.
inline int guide() { return std::clamp(JavaTools::jniGetValue(kGuideKey), 1, kHighest); }
inline int lesson() { return std::clamp(JavaTools::jniGetValue(kLessonKey), 0, kHighest); }
inline void moveTo(int guide, int lesson) {
  JavaTools::jniSetValue(kGuideKey, guide);
  JavaTools::jniSetValue(kLessonKey, lesson);
}

// How many parts of a guide have been started.
inline int stageOf(int guide) { return JavaTools::jniGetValue(std::to_string(guide)); }
inline void setStage(int guide, int stage) { JavaTools::jniSetValue(std::to_string(guide), stage); }

}  // namespace guide::progress
