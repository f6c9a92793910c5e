#include "protocol/children.h"

#include "config/lookups/store_lookups.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/child_stage.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

GeneralSchoolChild* childAt(u32 position) {
  auto& children = GlobelValue::generalSchoolChildren.children;
  return position < children.size() ? &children[position] : nullptr;
}

// Cut, not rounded. The small addition keeps 12.3, which a double holds a hair too low, from becoming 12.2.
std::string oneDecimal(double value) { return strf("%.1f", std::trunc(value * 10 + 1e-6) / 10); }

using Attributes = std::map<std::string, std::string>;

void write(XmlRecord general, const Attributes& attributes) {
  for (const auto& [name, value] : attributes) general.set(name, value);
}

// The general's table record is what every screen shows of the child, until another player enters.
void writeIntoGeneral(const GeneralSchoolChild& child) {
  logDebug("nr.wepi generalId=%d", child.generalId);
  const XmlRecord general = StoreLookups::getGeneralInfo(child.generalId);
  if (!general) return;
  const Attributes attributes = {{"name", child.name},
                                 {"leader", oneDecimal(child.leader)},
                                 {"strength", oneDecimal(child.strength)},
                                 {"intellect", oneDecimal(child.intellect)},
                                 {"leaderIncrease", oneDecimal(child.leaderIncrease)},
                                 {"strengthIncrease", oneDecimal(child.strengthIncrease)},
                                 {"intellectIncrease", oneDecimal(child.intellectIncrease)},
                                 {"occupationType", std::to_string(child.occupationType)}};
  static std::set<CCXMLData*> written;
  if (written.insert(general.get()).second) {
    Attributes asLoaded = {{"skillId", general.text("skillId")}};  // which the roster changes
    for (const auto& [name, value] : attributes) asLoaded[name] = general.text(name);
    atPlayerChange([general, asLoaded] { write(general, asLoaded); });
  }
  write(general, attributes);
}

}  // namespace

KEEP_THEN(general_school_children_info, generalSchoolChildren) {
  for (const auto& child : m.children) writeIntoGeneral(child);
}

KEEP_THEN(general_school_child_info, generalSchollChildInfo) {
  writeIntoGeneral(m.child);
  if (auto* known = findBy(GlobelValue::generalSchoolChildren.children, &GeneralSchoolChild::slot, m.child.slot))
    *known = m.child;
}

// Noted here, for he may have given up before a late answer.
KEEP_THEN(general_school_child_create, generalSchoolChildCreate) {
  GeneralSchoolChild* child = m.result == 0 ? childAt(m.childIndex) : nullptr;
  if (child) child->name = m.childName, child->stage = ChildStage::kFirstPeriod;
}

KEEP_THEN(general_school_child_head, generalSchoolChildHead) {
  GeneralSchoolChild* child = childAt(m.childIndex);
  if (child) child->generalId = m.headId, child->stage = ChildStage::kSecondPeriod, child->trainCount = 0;
}

KEEP(general_child_name, generalSchoolChildName)
KEEP(general_school_project_info, generalSchoolProjectInfo)
KEEP(general_school_project_train, generalSchoolProjectTrain)
KEEP(general_school_child_rebuild, generalSchoolRebuild)
KEEP(general_school_child_old_info, generalSchoolChildOldInfo)
KEEP(general_school_child_rename, generalSchoolChildRename)
KEEP(general_school_awake_info, generalSchoolAwakeInfo)
KEEP(general_school_awake_train, generalSchoolAwakeTrain)

}  // namespace Handlers
