// What players say of generals and formations.

#include "protocol/evaluation.h"
#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

void sortTags(std::vector<GeneralEvaluateInfo>& tags) {
  std::stable_sort(tags.begin(), tags.end(), GlobelValue::generalEvaluateCmp);
}

}  // namespace

KEEP(general_evaluate, s_generalEvaluate)
KEEP(formation_evaluate_back, s_formationEvaluateBack)
KEEP(formation_evaluate_praise_back, s_formationEvaluatePraiseBack)
KEEP(formation_evaluate_request_back, s_formationEvaluateRequestBack)

ON_QUIET(general_used_info, Packet_S2C_GeneralUsedInfo) {
  constexpr i32 kLastPage = -1;
  auto& all = GlobelValue::s_allGeneralUsedInfo;
  GlobelValue::s_generalUsedInfo = m;
  for (const GeneralUsedInfo& entry : m.usage) upsert(all, &GeneralUsedInfo::generalId, entry);
  std::stable_sort(all.begin(), all.end(), GlobelValue::generalCmpExt);
  if (m.pageMark == kLastPage) raiseFlag(cmd);
}

KEEP_THEN(general_evaluate_add, s_generalEvaluateAdd) {
  auto& tags = GlobelValue::s_generalEvaluateInfo.tags;
  if (GeneralEvaluateInfo* tag = findBy(tags, &GeneralEvaluateInfo::tagId, m.tagId)) {
    ++tag->tagCount;
  } else {
    tags.push_back({m.tagId, 1});
  }
  sortTags(tags);
  if (!holds(GlobelValue::s_generalEvaluate.generalIds, m.generalId))
    GlobelValue::s_generalEvaluate.generalIds.push_back(m.generalId);
}

KEEP_THEN(general_evaluate_info, s_generalEvaluateInfo) { sortTags(m.tags); }

// Screens divide by it.
KEEP_THEN(general_user_num, s_generalUserNum) { m.userNum = std::max(m.userNum, 1u); }

RANGE(3857, 3876, generalEvaluate_process) { raiseFlag(cmd); }

}  // namespace Handlers
