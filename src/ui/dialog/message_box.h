#pragma once

#include "ui/dialog/box.h"

// The box that asks: OK, cancel and on request a tick. The caller fills it and adds it to the running scene; `question`
// and `spend` (ui/kit/notices.h) do both. It tells its receiver and then removes itself.
class CCOKDialog : public FramedBox {
 public:
  CCOKDialog(OnOk* receiver, bool withTick, const std::string& tickCaptionKey = "");
  // These two have no tick, and their OK reports true.
  CCOKDialog(OnOk* receiver, const std::string& title, const std::string& okText, const std::string& cancelText);
  CCOKDialog(OnOk* receiver, const std::string& line1, const std::string& line2);
  CCOKDialog(OnOk* receiver, const char* line1, const char* line2);
  // Tells of a prize won and asks for the winner's details.
  CCOKDialog(OnOk* receiver, int unused);

  void setOnCancel(OnCancel* receiver) { onCancelReceiver = receiver; }
  // Called besides the receivers.
  Callback<bool> whenOk;
  Callback<> whenCancelled;
  void closeWith(Object* owner);  // the box goes, telling nobody, when the owner dies

  // Writes the message with the setters below, and again when he taps OK: if it reads otherwise by then, the box stays
  // with the new one and waits for another OK.
  void say(std::function<void(CCOKDialog&)> message);

  // ---- The message. Each setter adds to what is there.
  void setStr(const std::string& text);   // one line
  void setStr1(const std::string& text);  // a left-aligned block
  void setStr2(const std::string& text);  // a centred block
  void setStrs(const std::vector<std::string>& lines, const std::vector<Colour>& colours, int fontSize);
  void setLabels(const std::vector<Node*>& nodes);
  void OkNoticeExt(const std::string& text);  // a red line below the message
  void OkNoticeExt1(const std::string& key);
  void OkNoticeExt2(const std::string& text);  // a red block
  void setItemOp(const std::string& key1, int itemId, const std::string& key2);
  void setGeneralOp(const std::string& key1, int generalId, const std::string& key2);

  // Prices. An empty unit key means gold.
  void costNotice(i64 amount);
  void costNoticeExt(const std::string& firstKey, i64 amount);
  void costNotice1(const std::string& key, i64 amount, int unitType);
  void buyNotice(const std::string& key, i64 price1, const std::string& unit1 = "", const std::string& lastKey = "",
                 i64 price2 = 0, const std::string& unit2 = "");
  void buyNoticeExt(const std::string& firstKey, const std::string& key, i64 price);

  // Fixed messages.
  void deletRoleNotice();
  void transferSoldier();
  void transferSoldier5();
  void prePayNotice();
  void towerFailed();

  void setOkStr(const std::string& text) { okLabel->setText(text); }
  void setCancelStr(const std::string& text) { cancelLabel->setText(text); }

  void menuOkCallBack(Object* sender);
  void menuOkCallBack1(Object* sender);
  void menuSelectCallback(Object* sender);

  Sprite* checkMark = nullptr;  // visible = ticked
  bool checkShown = false;
  Label* titleLabel = nullptr;
  Weak<OnOk> onOkReceiver;
  Weak<OnCancel> onCancelReceiver;
  Label* okLabel = nullptr;
  Label* cancelLabel = nullptr;

 private:
  Menu* addButtons(const Text& ok, const Text& cancel, float y, void (CCOKDialog::*handler)(Object*));
  void addTick(Menu* menu, const std::string& captionKey);
  void answer(int tag, bool ticked);
  void write();
  bool stillSays();
  void addLine(const Text& text, float y, Colour colour, float size = 20);
  void addBlock(const std::string& text, float y, Colour colour, TextBox box, float size = 20);
  void addPrice(const std::string& key, const std::string& price, Round round, const std::string& lastKey = "");
  void addNamed(const std::string& key1, const std::string& name, int quality, const std::string& key2, float x);
  void addTransfer(int titleNumber);
  void setTitle(const Text& title);

  static double now();

  const double askedAt_ = now();
  std::function<void(CCOKDialog&)> message_;
  std::vector<Weak<Node>> written_;
};
