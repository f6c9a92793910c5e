#pragma once

#include "config/xml_data.h"
#include "engine/sprite.h"
#include "protocol/beauties.h"

namespace family {

inline constexpr int kTopIntimacy = 180, kIntimateFrom = 15, kFreeTalks = 10;
inline constexpr int kMarriageFrom = 40, kChildrenFrom = 43;
inline constexpr int kFamousQuality = 3, kFirstFamousBeauty = 99;
inline constexpr int kPlainGift = 0, kTreasureGift = 1;  // the "famousType" of a gift
inline constexpr u32 kBeautiesAnswer = Protocol::Packet_S2C_BosomFriendInfo::kId,
                     kTalkAnswer = Protocol::Packet_S2C_BosomFriendTalk::kId;

struct Intimacy {
  int level = 0;
  i64 points = 0;  // within the level
};

// Somebody of the women's table, with what the player's state says of her. An unknown one reads as empty.
struct Beauty {
  explicit Beauty(int id);
  explicit operator bool() const { return bool(record); }

  std::string name() const { return record.text("name"); }
  int quality() const { return record.integer("iconType"); }
  bool isFamous() const { return quality() == kFamousQuality; }
  bool isOrdinaryPerson() const { return record.integer("type") == 2; }
  bool isWife() const;
  bool isIntimate() const;
  int happiness() const;
  std::string attribute(bool forDisplay) const;
  // Empty where her lists end.
  std::string effectAt(int level) const;
  std::string happyEffectAt(int happiness) const;

  Intimacy intimacy() const;
  void store(Intimacy intimacy) const;
  i64 pointsToLeave(int level) const;  // 0 where the table has no next level
  Intimacy grown(Intimacy from, i64 gain) const;

  std::string iconName() const;
  Sprite* portrait() const;
  Sprite* body() const;

  int id;
  XmlRecord record;
};

Sprite* tablePicture(const std::string& icon);  // of an "icon" attribute; the stand-by until it is there
Sprite* sizedPicture(const std::string& file, Size size);
void addNamePlate(Node* panel, const Beauty& beauty, Vec at);

// The moving body of a famous beauty. Its sheets must be loaded.
std::vector<std::string> bodyFiles(const std::vector<std::string>& sheets);
std::string bodySheet(const std::string& sheet);
Sprite* addMovingBody(Node* parent, const std::string& iconName, Vec at, float seconds);

}  // namespace family
