#pragma once

#include "state/store/rows.h"

// clang-format off
#define GUIDE_MEMBERS(M) \
  M(lessonSize,         {},   kept,  i32) /* lessons of the running guide */ \
  M(g_sJniGuideId,      {},   kept,  i32) \
  M(g_sJniLessonId,     {},   kept,  i32) \
  M(tutorialMap,        {},   kept,  std::map<i32, i32>) \
  M(newPlayerGuideList, {},   kept,  std::list<i32>) \
  M(guideIdMap,         {},   kept,  std::map<i32, i32>) \
  M(g_vGroupsInfo,      {},   kept,  std::vector<std::string>) \
  M(instanceId,         {},   kept,  i32) \
  M(passNPCId,          {},   kept,  i32) \
  M(guideId4lesson1,    {},   kept,  i32) \
  M(guideId5lesson1,    {},   kept,  i32) \
  M(guideId6lesson1,    {},   kept,  i32)
// clang-format on

// How far the tutorial has come.
struct GuideStore {
  GUIDE_MEMBERS(DECLARE_MEMBER)
};
