#include "state/cooldowns.h"

#include "protocol/character.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace {

constexpr std::pair<int, Slot> kKinds[] = {
    {1, Slot::Levy},     {2, Slot::Intensify}, {3, Slot::Appointment}, {4, Slot::SuddenFight}, {5, Slot::Technology},
    {6, Slot::Fight},    {7, Slot::Workshop},  {9, Slot::MoveCity},    {10, Slot::LeaveGuild}, {11, Slot::FreeDraft},
    {14, Slot::Unnamed}, {15, Slot::Merit},    {16, Slot::Harvest},    {30, Slot::Visit},      {32, Slot::Dice},
};

// Also while it holds nothing up.
bool isAlwaysShown(Slot slot) {
  return among(slot, {Slot::SuddenFight, Slot::Intensify, Slot::Appointment, Slot::FreeDraft, Slot::Visit, Slot::Dice});
}

Protocol::Countdown& countdownOf(Slot slot) { return GlobelValue::charTimeInfo.slots[static_cast<size_t>(slot)]; }

}  // namespace

void setCooldown(Slot slot, u32 seconds) { countdownOf(slot).start(seconds); }

i64 cooldownLeft(Slot slot) {
  constexpr u32 kHoldsNothingUp = 1u << 31;
  Protocol::Countdown countdown = countdownOf(slot);
  if (countdown.seconds & kHoldsNothingUp && !isAlwaysShown(slot)) return 0;
  countdown.seconds &= ~kHoldsNothingUp;
  return countdown.left();
}

std::optional<Slot> slotOfKind(int kind) {
  for (auto [each, slot] : kKinds) {
    if (each == kind) return slot;
  }
  return std::nullopt;
}
