#include "generals/stage/stage_data.h"

#include "config/lookups/general_lookups.h"
#include "config/xml_config.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"

namespace generals {
namespace {

XmlRecords positions(const char* section) {
  return config::table(XML_NAME::InheritActivation).section(section, "ActivationPos");
}

}  // namespace

XmlRecord GeneralAppointData::getGeneralAppointData(int stageLevel) {
  return GeneralLookups::getGeneralAppointData(stageLevel);
}

int GeneralAppointData::getMaxLv() {
  int highest = 0;
  for (XmlRecord level : config::table(XML_NAME::PointGeneralLvUp).children("Requirement"))
    highest = std::max(highest, level.integer("level"));
  return highest;
}

XmlRecords GeneralAppointData::getMainGeneralData() { return positions("Generals"); }
XmlRecords GeneralAppointData::getAdviserData() { return positions("Counsellors"); }

int GeneralAppointData::getPosLvNeed(int posType, int posIndex) {
  if (posType != kMainGeneral && posType != kAdviser) return 0;
  return (posType == kMainGeneral ? getMainGeneralData() : getAdviserData())[posIndex].integer("level");
}

Protocol::InheritGeneralCell GeneralAppointData::getInheritCell(int posType, int posIndex) {
  for (const auto& cell : GlobelValue::s_generalAppointmentStage.inheritCells) {
    if (cell.posType == u32(posType) && cell.posIndex == u32(posIndex)) return cell;
  }
  return {};
}

i64 GeneralAppointData::getClearCDCost(i64 seconds) { return (seconds + 599) / 600; }

i64 GeneralAppointData::getCdLeftTime(u32 endTime) { return i64{endTime} - now(Clock::Device); }

}  // namespace generals
