#pragma once
// What the family costs, in gold and before any discount, and what it gives back. The fee for a talk stands in
// talk/talk_fees.h.
#include "platform/types.h"

namespace family {

struct Beauty;
struct Intimacy;

inline constexpr int kFreeTrainings = 30, kFreeStudies = 30;  // a day

int highSearchPrice();
// The purse is tested against one price while the box names another; the server alone knows which it takes.
int testedTrainingPrice();
int quotedTrainingPrice(i64 trainedToday);
int studyPrice();
std::array<i64, 6> awakeningRefunds(u32 progress);  // for an awakening that is given up, by material
enum Dig : u32 { kFreeDig, kPaidDig, kGoldDig };
int digPrice(Dig dig, int paidDigs);                         // `paidDigs` have been made
i64 broughtHome(i64 seasonCost, u32 season);                 // by a child that leaves its city then
i64 silkReturned(const Beauty& woman, const Intimacy& now);  // for her way back to level 15

}  // namespace family
