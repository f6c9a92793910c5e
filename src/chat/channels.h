#pragma once

#include "engine/geometry.h"
#include "state/chat_lines.h"

namespace chat {

inline constexpr u8 kCamp = 8, kFaction = 10, kTeam = 12;

// How a channel is called and coloured.
struct ChannelLook {
  int channel;
  const char* key;  // null for a channel without a name
  Colour colour;
};

inline constexpr ChannelLook kChannelLooks[] = {
    {kSystem, "chat.system", {0, 255, 0}},
    {kAll, "chat.all", {255, 247, 28}},
    {kCountry, "chat.country", {252, 255, 169}},
    {kGuild, "chat.crops", {122, 175, 254}},
    {kArea, "chat.area", {250, 239, 211}},
    {kPrivate, "chat.private", {255, 129, 192}},
    {kBattlefield, "chat.zhanchang", {250, 239, 211}},
    {kCamp, "chat.zhenying", {255, 129, 192}},
    {kFaction, "chat.shili", {0, 255, 255}},
    {kTeam, "chat.team", {255, 239, 211}},
};

constexpr ChannelLook lookOf(int channel) {
  for (const ChannelLook& look : kChannelLooks) {
    if (look.channel == channel) return look;
  }
  return {channel, nullptr, kWhite};
}

// Where the chat was opened. That decides what its fourth and fifth channel are.
struct Mode {
  bool battlefield = false, crossBattle = false;

  // What stands in the place of one of the five ordinary channels.
  constexpr int channelFor(int ordinary) const {
    if (ordinary == kArea) return battlefield ? int(kBattlefield) : crossBattle ? int(kTeam) : ordinary;
    return ordinary == kPrivate && battlefield ? int(kCamp) : ordinary;
  }

  // Its button keeps the ordinary channel's colour.
  constexpr ChannelLook buttonFor(int ordinary) const {
    return {channelFor(ordinary), lookOf(channelFor(ordinary)).key, lookOf(ordinary).colour};
  }
};

}  // namespace chat
