#pragma once

#include "state/assistant_settings.h"
#include "ui/kit/rules.h"

namespace Protocol {
struct AppointItem;
}

// The rules of the chores that the client performs itself, for the background assistant and the simple mode.
namespace management::steps {

// What is left of a chore today, and how windows show it. One that nobody counts always has some left, and no text.
struct Today {
  i64 left = 1;
  std::string text;
};
Today today(int chore);

bool silverFits(double more);
bool levyFits();
bool levyEventWaits();
void chooseInLevyEvent(assistant::Copy settings);  // sends the choice for the first that waits
bool settleLevyEvent();                            // after the answer; false if the server refused the choice

bool harvestFits();
inline constexpr int kWorkshopOptionGold[] = {0, 1, 3};  // by option: none, the first, the second
u8 workshopOption();                                     // the chosen one, if he can pay for it

bool salaryDue();
bool salaryFits();
bool officeHasSalary();
bool officeSalaryDue();
void settleOfficeSalary();  // after the answer

i64 donationLeft();
bool guildTechnologyFull();

void settleSmelting();  // after a run that succeeded
Reward drawnReward(const Protocol::AppointItem& drawn);
void develop(assistant::Copy settings);

}  // namespace management::steps
