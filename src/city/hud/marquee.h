#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

namespace city {

// One public notice on its way through the marquee. Making it takes the next notice in turn.
class CCPublicNoticeMoveLayer : public Layer {
 public:
  static constexpr int kLinkTag = 325;  // the hidden label on the notice's item that holds its link

  CCPublicNoticeMoveLayer(Vec origin, float height);

  float getContentLen() const { return m_noticeLabel ? m_noticeLabel->width() : 0; }
  void menuHrefCallback(Object* item);

  Vec m_origin;
  float m_height;
  Menu* m_menu = nullptr;
  Label* m_noticeLabel = nullptr;
};

// The box near the top of the HUD through which the server's notices run. They live in the state, so that the marquee
// of the next scene goes on where this one stopped.
class CCPublicNoticeLayer : public Layer {
 public:
  static constexpr Vec m_boxOrigin{200, 375};
  static constexpr float m_boxWidth = 400;
  static inline bool s_isInRect = false;  // the last touch began inside the box

  CCPublicNoticeLayer();

  void listener(float);
  void animCallBack(Node* notice);

  void onEntranceFinished() override;
  void onLeave() override;
  bool onTouchBegan(const Touch& touch) override;
  std::optional<Rect> clipRect() const override;

  Sprite* m_background;
  float m_boxHeight;
  CCPublicNoticeMoveLayer* m_moveLayer = nullptr;

 private:
  void startNotice();
  void dropNotice();
};

}  // namespace city
