/*
 * Counts down a general's two trainings from start times noted on this device.
 */
#include "protocol/general.h"

namespace Protocol {

int SGeneralInfo::getTrainLeftTime() const {
  return static_cast<int>(Countdown{trainLeftSeconds, trainStartTime}.left());
}

int SGeneralInfo::getTrainNavyLeftTime() const {
  return static_cast<int>(Countdown{navyTrainLeftSeconds, navyTrainStartTime}.left());
}

// Runs after each read, since the wire carries the seconds left but no start.
void SGeneralInfo::stampTraining() {
  Stamp now;
  now.setNow();
  trainStartTime = trainLeftSeconds ? now.at : 0;
  navyTrainStartTime = navyTrainLeftSeconds ? now.at : 0;
  trainFlag = 0;
}

}  // namespace Protocol
