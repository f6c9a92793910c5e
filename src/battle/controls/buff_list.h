#pragma once

#include "ui/dialog/dialog_view.h"

namespace battle {

// The pop-up that explains every buff. The battle goes on, and can be touched, behind it.
class CGameBufferShowLayer : public Layer {
 public:
  CGameBufferShowLayer();
  static CGameBufferShowLayer* create() { return make<CGameBufferShowLayer>(); }

  void resultRes(bool ok, int code);
  void menuCallBack(Object*) { setVisible(false); }

  MyMenu* closeMenu = nullptr;
};

// Its list.
class CGameBufferShow : public CCDialogViewUiExt {
 public:
  static CGameBufferShow* create();

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool& mask) override;
};

}  // namespace battle
