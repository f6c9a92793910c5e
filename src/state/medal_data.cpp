/*
 * Works out what medals do from the config tables and words it for the screens. An effect travels
 * as a key and a value; the key packs the effect's type with a technology, so that values can be
 * summed by key and the key is taken apart again when worded. Level 0 reads the single effect of
 * an ordinary medal, while a higher level goes through the senior table, where the level picks the
 * value and may add a bonus. Slots and owned medals are read from MedalStore and left unchanged.
 */
#include "state/medal_data.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "platform/log.h"
#include "protocol/medals.h"
#include "state/containers.h"
#include "state/store/medal.h"

namespace {

constexpr int kAttributes = 4, kLevelsPerBonus = 10;

// "attrType", "attrType2", …
std::string numbered(const char* name, int number) { return name + (number > 1 ? std::to_string(number) : ""); }

std::vector<float> valuesOf(const std::string& text) {
  std::vector<float> values;
  for (const std::string& piece : TextTools::mySplit(text, '|')) values.push_back(std::atof(piece.c_str()));
  return values;
}

// Type 12 tied to technology 3 becomes 3 * 65536 + 12 = 196620; worded() splits it again.
int keyOf(int type, XmlRecord owner) { return type + (owner.integer("techId") << MedalEffct::kTechShift); }

std::vector<MedalEffct> bonusesOf(XmlRecord medal, int level) {
  std::vector<MedalEffct> bonuses;
  if (level < kLevelsPerBonus) return bonuses;
  for (int n = 1; !medal.text(numbered("actType", n)).empty(); ++n) {
    std::vector<float> steps = valuesOf(medal.text(numbered("actAttr", n)));
    // Each full ten levels releases one more step, and the released steps add up: level 25 with
    // "0.01|0.02|0.03" gives 0.03. The minimum keeps resize from padding the list with zeros.
    steps.resize(std::min<size_t>(steps.size(), level / kLevelsPerBonus));
    bonuses.push_back({medal.integer(numbered("actType", n)), std::accumulate(steps.begin(), steps.end(), 0.f)});
  }
  return bonuses;
}

// The level must be at least 1, or the index below would wrap round. Both callers see to that.
std::vector<MedalEffct> seniorEffects(XmlRecord medal, int level, bool withBonus) {
  const std::vector<MedalEffct> bonuses = bonusesOf(medal, withBonus ? level : 0);
  std::vector<MedalEffct> effects;
  for (int n = 1; n <= kAttributes; ++n) {
    const int type = medal.integer(numbered("attrType", n));
    if (type == 0) continue;
    const std::vector<float> values = valuesOf(medal.text(numbered("effectValue", n)));
    // Levels past the end of the list keep its last value: level 7 with 5 values takes the fifth.
    float value = values.empty() ? 0 : values[std::min<size_t>(level, values.size()) - 1];
    // Bonuses carry the bare type without a technology, so the match has to be made before keyOf
    // packs the key.
    const auto bonus = std::find_if(bonuses.begin(), bonuses.end(), [&](auto& each) { return each.key == type; });
    if (bonus != bonuses.end()) value += bonus->value;
    effects.push_back({keyOf(type, medal), value});
  }
  return effects;
}

// The count is clamped to the array, so a total below 0 or above its size can't make the span run
// outside it.
std::span<const i32> openSlots() {
  const auto& slots = MedalStore::newMedalPos;
  return std::span(slots).first(std::clamp<int>(MedalStore::s_totalMedalNum, 0, slots.size()));
}

}  // namespace

EffectInfo MedalData::worded(const MedalEffct& effect) {
  const int tech = effect.key >> MedalEffct::kTechShift;
  const bool percent = effect.isRate();
  const std::string prefix = tech != 0 ? "(" + StoreLookups::getGameTech(tech).text("name") + ")" : "";
  return {prefix + TypeLookups::getEffectType(effect.type()).text(percent ? "display" : "name"),
          percent ? strf("+%1.0f%%", effect.value * 100) : strf("+%1.0f", effect.value)};
}

int MedalData::getEmptyMedalPlace() {
  const auto slots = openSlots();
  const auto empty = std::find(slots.begin(), slots.end(), 0);
  return empty == slots.end() ? 0 : empty - slots.begin() + 1;
}

int MedalData::getToEquipMedalId() {
  const Protocol::MedalInfo* best = nullptr;
  for (const Protocol::MedalInfo* medal : MedalStore::medalList) {
    // With equal levels the later medal in the list wins, because of >=.
    if (medal->slot == 0 && (!best || medal->level >= best->level)) best = medal;
  }
  return best ? best->medalId : -1;
}

std::vector<MedalEffct> MedalData::getMedalEffectInfoByIdAndLv(int id, int level) {
  if (level > 0) return seniorEffects(StoreLookups::getSeniorMedalById(id), level, true);
  const XmlRecord effect = StoreLookups::getMedalInfo(id).child("Effects").child("Effect");
  if (!effect) return {};
  return {{keyOf(effect.integer("effectType"), effect), effect.real("value")}};
}

std::vector<MedalEffct> MedalData::getAllMedalEquipAttr() {
  // Effects of one type but different technologies have different keys and stay separate. The map
  // also returns the sums in order of key.
  std::map<int, float> sums;
  for (int id : openSlots()) {
    const Protocol::MedalInfo* medal = id > 0 ? findOwned(MedalStore::medalMap, id) : nullptr;
    if (!medal) continue;
    for (const auto& [key, value] : getMedalEffectInfoByIdAndLv(id, medal->level)) sums[key] += value;
  }
  std::vector<MedalEffct> effects;
  for (const auto& [key, value] : sums) effects.push_back({key, value});
  return effects;
}

std::vector<EffectInfo> MedalData::getMedalEffect(int id) {
  std::vector<EffectInfo> lines;
  if (const Protocol::MedalInfo* medal = findOwned(MedalStore::medalMap, id)) {
    for (const MedalEffct& effect : getMedalEffectInfoByIdAndLv(id, medal->level)) lines.push_back(worded(effect));
  }
  return lines;
}

std::vector<MedalEffct> MedalData::getMedalActInfoByIdAndLv(int id, int level) {
  return bonusesOf(StoreLookups::getSeniorMedalById(id), level);
}

std::vector<std::string> MedalData::getMedalInfoByIdAndLv(int id, int level, int mode) {
  const XmlRecord medal = StoreLookups::getSeniorMedalById(id);
  if (!medal) return {};
  level = std::max(level, 1);
  std::vector<std::string> lines{gameText("secondMedal.label.medalInfo", medal.text("name"), level)};
  for (const MedalEffct& effect : seniorEffects(medal, level, mode == kActivated)) {
    // In kOneLine mode a line is added just for the first effect, and the later ones are appended
    // to it; the other modes start a line for each effect.
    if (mode != kOneLine || lines.size() == 1) lines.emplace_back();
    const EffectInfo info = worded(effect);
    lines.back() += info.label + info.value;
  }
  return lines;
}
