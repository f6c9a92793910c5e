#pragma once

#include "config/xml_data.h"
#include "protocol/appointment_stage.h"

namespace generals {

// What the tables and the last answer say about the appointment stage.
struct GeneralAppointData {
  static constexpr int kMainGeneral = 1, kAdviser = 2;  // the kinds of position

  static XmlRecord getGeneralAppointData(int stageLevel);
  static int getMaxLv();
  static XmlRecords getMainGeneralData();
  static XmlRecords getAdviserData();
  static int getPosLvNeed(int posType, int posIndex);  // of the main building; 0 for an unknown position
  static Protocol::InheritGeneralCell getInheritCell(int posType, int posIndex);  // all 0 if the server names none
  static i64 getClearCDCost(i64 seconds);                                         // gold that ends a wait
  static i64 getCdLeftTime(u32 endTime);  // by the device's clock: the caller takes the server's offset off
};

}  // namespace generals
