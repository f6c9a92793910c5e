#pragma once

// Statics of windows that handlers read or fill. Each window inherits its base.

// Of CityBattleMenuLayer.
struct CityBattleMenuStatics {
  static inline bool isCanZB = false;  // the city defence battle lets the player draft
};

// Of CAssistantListennerLayer.
struct AssistantListenerStatics {
  static inline bool autoAppoint = false;  // the last automatic appointment draw has been answered
};
