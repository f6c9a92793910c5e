#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "ui/kit/rules.h"
#include "ui/kit/text.h"

class CCNoticeLayer;

// Rewards as the player sees them. How many he is told differs by screen: see `Show`.
//
//   for (const Reward& each : rewards("6x101x2,1x0x500")) row->add(rewardCell(rewardRow(each, Show::Dial)), at);
//   rewardToasts(rewardsOf(task), Show::Record, "festival.draw");

// From a record with "costType", "value", "multiplyLv" and "num". A thing counts "num", at least 1.
Reward rewardOf(XmlRecord record);
std::vector<Reward> rewardsOf(XmlRecord owner, std::string_view tag = "Reward");

// What the player gets of it by that rule: its id, if it is a thing, and how many. 0 for what the tables don't know.
Reward settled(Reward reward, Show rule, int cityLevel);

// When an amount of a resource is written "12W".
enum class Shorten { From10000, Above10000, Never };

struct RewardRow {
  std::string picture, name, count;  // all empty for what the tables don't know
  i64 amount = 0;
  bool thing = false;  // and no resource
  int quality = 0;     // of an item or a general

  explicit operator bool() const { return !name.empty(); }
  std::string text() const { return name + "*" + count; }
};

// A thing that was written with two numbers is one of that id.
RewardRow rewardRow(Reward reward, Show rule = Show::Plain, Shorten shorten = Shorten::From10000);
// Without those that the tables don't know.
std::vector<RewardRow> rewardRows(const std::vector<Reward>& rewards, Show rule = Show::Plain,
                                  Shorten shorten = Shorten::From10000);

struct CellStyle {
  enum CountPlace { Corner, AfterName, Nowhere };
  static constexpr int kIconTag = 1111, kNameTag = 1112, kCountTag = 1113;

  const char* frame = nullptr;  // behind the icon, in its own size
  bool name = true;             // below the icon
  CountPlace count = Corner;
  const char* countPrefix = "";  // in the corner, such as "x"
  float nameSize = 14, countSize = 14;
  std::optional<Colour> nameColour{};  // by default the quality's, else pale yellow
  Colour countColour = kWhite;
};

// As large as its icon, and placed by its centre.
Node* rewardCell(const RewardRow& row, Size icon = {60, 60}, CellStyle style = {});
MenuItem* rewardButton(const RewardRow& row, Size icon, CellStyle style, TapCallback tap);

std::string rewardsText(const std::vector<RewardRow>& rows, std::string_view separator = ",");  // name*count,…

struct ToastStyle {
  bool oneLine = false;
  const char* colour = "0x00ff00";
  Vec at{400, 240};
  CCNoticeLayer* on = nullptr;  // by default the scene's
  Shorten shorten = Shorten::From10000;
};

// A line "prefix name*count" for each. A prefix with {0} and {1} gets name and count there instead.
void rewardToasts(const std::vector<Reward>& rewards, Show rule, const Text& prefix, ToastStyle style = {});
