#pragma once

// The assistant's settings text: a saved copy, which the server has too, and a working copy that its screens edit.
namespace assistant {

// The keys of the settings, and what the server calls its chores.
enum Chore {
  kLevy = 0,
  kHarvest = 1,
  kDraft = 2,
  kTalk = 3,
  kPatrol = 4,
  kWorkshop = 5,
  kSeaTrade = 6,
  kSalary = 7,
  kHunt = 8,
  kJars = 10,
  kDonation = 16,
  kRepair = 17,
  kSmelting = 18,
  kDevelopment = 19,
  kOldCaravans = 20,
  kDraws = 21,
  kPirates = 22,
  kTower = 23,
  kHardStages = 24,
  kTavern = 26,
  kElite = 28,
  kCityBattle = 29,
  kCaravans = 30,
  kWorldBoss = 32,
};

enum Copy : bool { kSaved = false, kWorking = true };

bool isOn(int chore, Copy copy = kWorking);
int option(int chore, int slot, Copy copy = kWorking);  // 0 if it is not set
void switchOn(int chore, bool on);
void setOption(int chore, int slot, int value);

void beginEditing();  // the working copy starts anew from the saved one
// Makes the text the saved copy and sends it; true if it went out. One that the request would cut changes nothing.
bool save(const std::string& text);
bool saveEdits();
bool fits(const std::string& text);

}  // namespace assistant
