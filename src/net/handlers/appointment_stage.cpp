// The appointment stage. A general who steps on or off a cell changes his id.

#include "protocol/appointment_stage.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

void changeCell(u32 posType, u32 posIndex, const std::function<void(InheritGeneralCell&)>& change) {
  for (InheritGeneralCell& cell : GlobelValue::s_generalAppointmentStage.inheritCells) {
    if (cell.posType == posType && cell.posIndex == posIndex) change(cell);
  }
}

void transform(u32 oldId, const SGeneralInfo& general) {
  roster::replaceGeneral(oldId, general);
  GeneralData::updateGeneralFormations(static_cast<int>(oldId), static_cast<int>(general.generalId));
  FightPower::changeFormationAboutForce();  // he counts under his new id
  FightPower::refreshPower();
}

}  // namespace

KEEP_THEN(generalExtraAppointmentStageEntry, s_generalAppointmentStage) {
  GlobelValue::charInfo.appointStage = m.stageLevel;
}

KEEP_THEN(generalExtraAppointmentStageUp, s_generalAppointStageUp) {
  changeCell(m.cell.posType, m.cell.posIndex, [&](auto& cell) { cell = m.cell; });
  transform(m.cell.originGeneralId, m.general);
}

KEEP_THEN(generalExtraAppointmentStageDown, s_generalAppointStageDown) {
  changeCell(m.posType, m.posIndex, [&](auto& cell) {
    cell.generalId = 0;
    cell.cdEndTime = m.cdEndTime;
    cell.originGeneralId = m.oldGeneralId;
  });
  transform(m.oldGeneralId, m.general);
}

KEEP_THEN(generalExtraAppointmentStageUpgrade, s_generalAppointStageUpgrade) {
  GlobelValue::charInfo.appointStage = GlobelValue::s_generalAppointmentStage.stageLevel = m.stageLevel;
  FightPower::refreshPower();
}

KEEP_THEN(generalExtraAppointmentStageCd, s_generalAppointStageCd) {
  changeCell(m.posType, m.posIndex, [&](auto& cell) { cell.cdEndTime = m.cdEndTime; });
}

}  // namespace Handlers
