#pragma once

#include "chat/channels.h"
#include "chat/line_composer.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

class CCGeneralInfoPanel;
class ItemInfoPanel;
class ResStorageItemInfoPanel;
class TextFieldTTFDefaultTest;

namespace chat {

class CCShowHorseLayer;
class CChatDialog1;
class ChatScrollPanel;

// The cards that links fill. One shows at a time.
struct ShowPanels {
  void showOnly(const Node* card) const;  // null hides them all

  ItemInfoPanel* item;
  ResStorageItemInfoPanel* stored;
  CCGeneralInfoPanel* general;
  CCShowHorseLayer* horse;
  MenuItem* close;
};

// The chat: the lines of each channel under a tab, and the line that the player types.
class CCChatDialog : public ModalLayer, private LineComposer {
 public:
  CCChatDialog(bool battlefieldMode, bool crossBattleMode);
  static CCChatDialog* sharedChatDialog() { return s_chatDialog; }

  void menuAllCallBack(Object* = nullptr) { showTab(kAll); }
  void menuCountryCallBack(Object* = nullptr) { showTab(kCountry); }
  void menuCropsCallBack(Object* = nullptr) { showTab(kGuild); }
  void menuAreaCallBack(Object* = nullptr) { showTab(kArea); }
  void menuPrivateCallBack(Object* = nullptr) { showTab(kPrivate); }
  void menuShiliCallBack(Object* = nullptr) { showTab(kFaction); }
  void menuCloseItemShowback(Object* = nullptr) { panels_.showOnly(nullptr); }
  void menuCloseCallback(Object* sender = nullptr) override;

  // ---- Reading.
  void loadSingleMsg(const Protocol::Packet_S2C_ChatMsg& line);
  void preLoadChatMsg(float);
  void waitInfo(float);

  // ---- Writing.
  static std::string checkChatMsg(std::string text);
  void menuSendCallBack(Object* sender = nullptr);
  void setSendFlag(float);
  void menuEmojiCallback(Object* sender = nullptr);
  void addEmoji(const std::string& name);
  void textLenCheck(float);
  void showTargetField(bool shown);
  void whisperTo(const std::string& name);  // not on a battlefield, which has no private channel

  // The arena's line names two reports: the second follows when the first is closed.
  void playArenaPair(Replay challenge, const Replay& duel);
  void OnGeneralBattleClose(Object* sender);

  void onLeave() override;

  static inline Weak<CCChatDialog> s_chatDialog;
  const Mode mode;

 private:
  void addShowPanels();
  void addTabs();
  void addInputLine();
  void showTab(int tab);

  ShowPanels panels_{};
  std::map<int, ChatScrollPanel*> lists_;  // by channel
  std::map<int, MenuItem*> tabs_;
  TextFieldTTFDefaultTest *messageField_, *targetField_;
  Sprite *longFrame_, *shortFrame_;
  CChatDialog1* chooser_;
  std::list<Protocol::Packet_S2C_ChatMsg> replayList_;
  size_t linesSeen_ = linesPushed();  // with those of the replay list
  std::string duelHost_;
  bool sendFlag_ = true;
};

}  // namespace chat
