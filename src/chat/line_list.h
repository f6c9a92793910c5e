#pragma once

#include "ui/flows/links.h"
#include "ui/kit/kit.h"

namespace chat {

class CCShowMadalInfo;
class ChatScrollPanel;
class ContentList;
struct ShowPanels;

// The lines of one tab, from the top down, and what a tap on them does.
class CotentPanel : public Layer, public LinkHost {
 public:
  explicit CotentPanel(ContentList* owner);

  void addLabel(Label* label) { addLabels({&label, 1}); }
  void addLabels(std::span<Label* const> labels);
  float totalHeight() const { return totalHeight_; }

  void menuLinkCallback(Object* sender);
  void menuNameCallback(Object* sender);
  Node* linkNode() override { return this; }
  void closeChat() override;

  void askForTeam(const Link& invitation);
  void waitMutiNpcBattleQuery(float);
  void waitWishLantern(float);
  void cityBattleResource(bool ok, int code);

  ContentList* const contentList;
  ShowPanels* panels = nullptr;  // the window's; the faction's list has none

 private:
  struct Part {
    Node* node;
    float lineBottom;  // from the top of the content
  };

  Node* addPart(Label* label);
  void joinCampaignTeam(int members);

  Menu* itemMenu_;
  std::deque<Part> parts_;
  float totalHeight_ = 0;
  Link invitation_;
};

// The view on the lines. It is itself what moves when the player drags.
class ContentList : public Layer {
 public:
  static constexpr Rect kView{32, 77, 685, 345};
  static constexpr float kMostKept = 3000;

  ContentList(Vec origin, ChatScrollPanel* owner);

  void addContent(Label* label) { addContents({&label, 1}); }
  void addContents(std::span<Label* const> labels);
  void addShowMedal(CCShowMadalInfo* card);

  float range() const;  // how far it can be scrolled back
  float scrolledBack() const { return origin_.y - position().y; }
  void scrollBack(float points);
  Vec movedSinceAim() const;  // in screen points, by new lines

  std::optional<Rect> clipRect() const override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;

  CotentPanel* content;

 private:
  Vec origin_;
  ChatScrollPanel* owner_;
  std::map<double, float> moves_;  // the latest, by their time
};

// One tab's lines with their scroll bar.
class ChatScrollPanel : public Layer {
 public:
  ChatScrollPanel();

  void addContent(Label* label) { contentList->addContent(label); }
  void addContents(std::span<Label* const> labels) { contentList->addContents(labels); }
  void showThumb();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

  ContentList* contentList;

 private:
  Sprite *bar_, *thumb_;
};

}  // namespace chat
