#include "protocol/children.h"

#include "config/lookups/store_lookups.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

// Cut, not rounded. The small addition keeps 12.3, which a double holds a hair too low, from becoming 12.2.
std::string oneDecimal(double value) { return strf("%.1f", std::trunc(value * 10 + 1e-6) / 10); }

// The general's table record is what every screen shows of the child.
void writeIntoGeneral(const GeneralSchoolChild& child) {
  logDebug("nr.wepi generalId=%d", child.generalId);
  CCXMLData* general = StoreLookups::getGeneralInfo(child.generalId).get();
  if (!general) return;
  general->setAttribute("name", child.name);
  general->setAttribute("leader", oneDecimal(child.leader));
  general->setAttribute("strength", oneDecimal(child.strength));
  general->setAttribute("intellect", oneDecimal(child.intellect));
  general->setAttribute("leaderIncrease", oneDecimal(child.leaderIncrease));
  general->setAttribute("strengthIncrease", oneDecimal(child.strengthIncrease));
  general->setAttribute("intellectIncrease", oneDecimal(child.intellectIncrease));
  general->setAttribute("occupationType", std::to_string(child.occupationType));
}

}  // namespace

KEEP_THEN(3207, general_school_children_info, generalSchoolChildren) {
  for (const auto& child : m.children) writeIntoGeneral(child);
}

KEEP_THEN(3213, general_school_child_info, generalSchollChildInfo) {
  writeIntoGeneral(m.child);
  if (auto* known = findBy(GlobelValue::generalSchoolChildren.children, &GeneralSchoolChild::slot, m.child.slot))
    *known = m.child;
}

KEEP(3208, general_child_name, generalSchoolChildName)
KEEP(3209, general_school_child_create, generalSchoolChildCreate)
KEEP(3210, general_school_project_info, generalSchoolProjectInfo)
KEEP(3211, general_school_project_train, generalSchoolProjectTrain)
KEEP(3212, general_school_child_head, generalSchoolChildHead)
KEEP(3214, general_school_child_rebuild, generalSchoolRebuild)
KEEP(3215, general_school_child_old_info, generalSchoolChildOldInfo)
KEEP(3216, general_school_child_rename, generalSchoolChildRename)
KEEP(3217, general_school_awake_info, generalSchoolAwakeInfo)
KEEP(3218, general_school_awake_train, generalSchoolAwakeTrain)

}  // namespace Handlers
