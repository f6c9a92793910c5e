#pragma once

#include "ui/kit/rules.h"

namespace Protocol {
struct exclusiveWeaponInfo;
struct SGeneralInfo;
}  // namespace Protocol

namespace generals {

struct decomposeReturnInfo {
  std::string icon, text;
  Reward thing;
};

// Works out what decomposing a general gives back, part by part, as lines for the player.
class DecomposeReturns {
 public:
  explicit DecomposeReturns(int rate) : rate_(rate) {}  // in percent; without one, all is returned

  void getReturnExploitsById(const Protocol::SGeneralInfo& general);  // and the price of his soldiers
  void getReturnAttInfoById(const Protocol::SGeneralInfo& general);   // and the cards of his skill
  void addAward(u32 level, u32 exp);
  void addSoldierMaterials(const std::vector<int>& reinforcedKinds);
  void addEpiphany(int generalId, const std::array<u32, 12>& eaten);
  std::string addWeapon(const Protocol::exclusiveWeaponInfo& weapon);  // gives the same in one line

  static i64 getExpBeginAToB(i64 a, i64 b);
  const std::vector<decomposeReturnInfo>& lines() const { return lines_; }

 private:
  i64 share(i64 amount) const;
  std::string getDesStr(const char* key, i64 amount) const;  // of its share
  void pushReturnInfo(std::string icon, std::string text, Reward thing) {
    lines_.push_back({std::move(icon), std::move(text), thing});
  }
  void pushShare(std::string icon, const char* key, int kind, i64 amount) {
    pushReturnInfo(std::move(icon), getDesStr(key, amount), {kind, 0, share(amount)});
  }
  void getSkillCardInfo(int skillId, u32 level);

  int rate_;
  std::vector<decomposeReturnInfo> lines_;
};

}  // namespace generals
