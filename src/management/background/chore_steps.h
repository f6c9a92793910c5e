#pragma once

#include "state/assistant_settings.h"
#include "ui/kit/rules.h"

namespace Protocol {
struct AppointItem;
}

// The rules of the chores that the client performs itself, for the background assistant and the simple mode.
namespace management::steps {

bool silverFits(double more);
int leviesLeft();
bool levyFits();
bool levyEventWaits();
void chooseInLevyEvent(assistant::Copy settings);  // sends the choice for the first that waits
bool settleLevyEvent();                            // after the answer; false if the server refused the choice

bool harvestFits();
int harvestsPerDay();
inline constexpr int kWorkshopOptionGold[] = {0, 1, 3};  // by option: none, the first, the second
u8 workshopOption();                                     // the chosen one, if he can pay for it

bool salaryDue();
bool salaryFits();
bool officeHasSalary();
bool officeSalaryDue();
void settleOfficeSalary();  // after the answer

i64 donationLimit();
i64 donationLeft();
bool guildTechnologyFull();

void settleSmelting();  // after a run that succeeded
Reward drawnReward(const Protocol::AppointItem& drawn);
void develop(assistant::Copy settings);

}  // namespace management::steps
