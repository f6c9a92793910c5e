#pragma once

#include "engine/node.h"
#include "ui/kit/with_files.h"

// The way into a feature, the same from every button that leads there: gate, files, request, window or scene.
//
//   enter(Feature::Tavern, this);
//
// The host holds the file check and the wait; both end with it. A host may run the later steps through members of its
// own:
//
//   void Hud::loadTravelRes(Object*) { enter(Feature::Travel, this, {this, &Hud::travelCallback}); }
//   void Hud::travelCallback(bool ok, int) { afterFiles(Feature::Travel, this, ok, &Hud::travelEnter); }
//   void Hud::travelEnter(float) { afterAnswer(Feature::Travel, this); }

enum class Feature {
  // Maps. The first four do nothing while their scene runs.
  MainCity,
  WorldMap,
  AreaMap,
  ResourceMap,
  Campaign,          // the campaign last entered
  CampaignOrChoice,  // the same after its files; on a campaign map, the list of campaigns
  NewWorld,          // only asks; the answer changes the scene

  AncientBattle,
  AncientCity,
  Arena,
  ChallengeCup,
  CityBattle,       // its lobby; the caller checks the files
  CityBattleFight,  // back into a running battle; likewise
  Competition,
  CorpsBattleGift,
  CrossPlunder,
  DailyMission,
  Home,
  Investment,
  MilitaryOffice,
  MultiBattle,
  PlayerBack,
  Politics,
  Prison,
  PrisonFight,  // back to the player's team
  RedEnvelope,
  Rider,
  SevenDayDraw,
  Tavern,
  Travel,
  WorldBoss,
  WorldWar,
};

// False if the gate has turned the player away, and told him why.
bool enter(Feature feature, Node* host, CheckCallback checked = {});
// From the end of the file check on: sends the feature's request and waits, or opens it.
void afterFiles(Feature feature, Node* host, bool ok, std::optional<TimerId> poll = {});
// Opens the feature if its answer has come. The prison's may lead to a second request, which `nextPoll` waits for.
void afterAnswer(Feature feature, Node* host, std::optional<TimerId> nextPoll = {});

const Files& filesOf(Feature feature);
// Asks for the bag and the formations, unless they are known. Nobody waits for the answers.
void loadBagAndFormations();
