#pragma once

#include "ui/kit/catalogue.h"

// A page of the tabbed activity centre. Its origin is the middle of its area of about 600 x 380. It stays, hidden and
// with its timers running, while another tab is chosen.
//
//   class NewActivitySevenSpin : public NewActivityDialogBaseEx<NewActivitySevenSpin> {
//    public:
//     void addDownloadFiles() override { withFiles(this, {{"UI/a/a1199.png"}}, &NewActivityDialogBase::resCheck); }
//     void initUI() override { picture(this, "UI/a/a1199.png", {}); … }
//   };
//   static const Door kDoor = activityPage<NewActivitySevenSpin>("NewActivitySevenSpin");
//
// The centre knows the name of each tab's page and nothing else of it.
class NewActivityDialogBase : public Layer {
 public:
  static constexpr Vec kPlace{480, 220};  // in the centre

  NewActivityDialogBase();

  virtual void addDownloadFiles() { resCheck(true, 0); }
  virtual void resCheck(bool ok, int code);  // builds the page, or removes it
  virtual void initUI() = 0;
  virtual void onShown() {}  // its tab has been chosen again

  void registerTouches() override { claimTouches(0, false); }
  bool onTouchBegan(const Touch&) override { return visible(); }

  // The page itself for the centre, which is its opener; for anybody else, on a layer that puts it in its place.
  Node* openedAs(const Open& open);
};

template <class T>
class NewActivityDialogBaseEx : public NewActivityDialogBase {
 public:
  static T* create() {
    T* page = make<T>();
    static_cast<NewActivityDialogBase*>(page)->addDownloadFiles();
    return page;
  }
};

template <class T>
Door activityPage(const char* name, const char* file = __builtin_FILE()) {
  return door(
      name, [](const Open& open) -> Node* { return T::create()->openedAs(open); }, {}, file);
}
