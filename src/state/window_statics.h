#pragma once

#include "state/for_player.h"

// Statics of windows that handlers read or fill. Each window inherits its base.

// Of CityBattleMenuLayer.
struct CityBattleMenuStatics {
  static inline ForPlayer<bool> isCanZB;  // the city defence battle lets the player draft
};

// Of CAssistantListennerLayer.
struct AssistantListenerStatics {
  static inline ForPlayer<bool> autoAppoint;  // the last automatic appointment draw has been answered
};

// Of CCGeneralsPanel and GeneralList. Closing a full-screen window resets them.
struct GeneralsPanelStatics {
  static inline ForPlayer<int> index_shared;  // the chosen general's place in the list
};
struct GeneralListStatics {
  static inline ForPlayer<bool> offset_clean;  // the list forgets its scroll position once
};

// Of GameAssistantDataNew: the result code of each action of the secretary's run, by action type.
struct AssistantResults {
  static inline ForPlayer<std::map<int, int>> assistResults;  // those not yet shown
  static inline ForPlayer<std::map<int, int>> assistLog;
};

// Of CCGameCampainSence.
struct CampaignSceneStatics {
  static inline ForPlayer<bool> isInActivity;  // the campaign map shows an activity's campaign
};

// Also of CCGameCampainSence, for its children, who reach it by a cast of their parent.
struct CampaignSceneKind {
  enum Kind { kNormal = 1, kActivity = 2, kSea = 3, kHard = 4, kSuper = 100 };
  int campaignKind = kNormal;
};

// Of CCResStorageDialog.
struct ResStorageStatics {
  static inline ForPlayer<bool> shouldAutoPopUp;  // the next HUD that enters opens it
};

// Of CCMedalDialog.
struct MedalDialogStatics {
  static inline ForPlayer<bool> s_isInMedalDialog;
};

// Of CCMilleniumPrisonLayer.
struct PrisonStatics {
  static inline ForPlayer<int> preBossIdent{1};  // the boss whose teams were last asked for
  static inline ForPlayer<int> m_bossLvl{240};   // the level at which that boss is fought
};

// Of WarFightMapLayer.
struct WarMapStatics {
  static inline ForPlayer<int> s_needOpenCity;  // the city that the war map opens next
};

// Of CCMainCtiyScene.
struct CitySceneStatics {
  static inline ForPlayer<bool> m_isEnterFinish;  // the city has been shown once
};

// Of CCDraftDialog.
struct DraftDialogStatics {
  static inline ForPlayer<bool> isAutoDraft;  // the result of the player's own battle drafts soldiers by itself
};

// Of CCItemCastDialog.
struct ItemCastStatics {
  static inline ForPlayer<int> castState;  // the tab last used: 0 casting, 1 enchanting
};

// Of PassportTZDialog.
struct PassportStatics {
  static inline ForPlayer<bool> toShowAnimUpgrade;  // it opens with the animation of an upgraded pass
};
