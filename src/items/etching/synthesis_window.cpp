#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace items {
namespace {

constexpr int kCloseTag = 1, kFirstRowTag = 2, kDownloadFailed = 1, kMenuZ = 50;
constexpr Colour kYellow{255, 255, 0};

struct SynthesisRow {
  float y;
  const char *caption, *choice;
};
constexpr SynthesisRow kRows[] = {
    {300, "etch.synthesis.text2", "etch.synthesis.text9"},
    {200, "etch.synthesis.text3", "etch.synthesis.text10"},
};

// The page of the etch synthesis. No request stands behind its rows, so only its close button acts.
class CCEtchSysthesisDialog : public CCDialogUiExt<CCEtchSysthesisDialog> {
 public:
  void OnInit() override { withFiles(this, {{"UI/a/a794.png"}}, &CCEtchSysthesisDialog::onResourceLoaded); }

  void onResourceLoaded(bool ok, int) {
    if (ok) return OnInitUi();
    addConfirmDialogToScene(kDownloadFailed, game_str("download.texttext1"), true, 16);
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }
  void OnConfirmDialog(int id) override {
    if (id == kDownloadFailed) Close();
  }

 private:
  void OnInitUi() {
    Sprite* back = addSprite(this, "UI/a/a794.png", kScreenCentre);
    const auto [width, height] = back->contentSize();
    addLabel(back, game_str("etch.synthesis.text1"), {width / 2, height - 15}, kYellow, Align::Centre, 20);
    addLabel(back, game_str("etch.synthesis.text7"), {width / 2, 100}, kYellow, Align::Centre, 20);
    Menu* menu = addMenuTo(back, kMenuZ);
    addTextBtn(menu, "c52_1.png", "c52_2.png", "", {width - 10, height - 10}, kYellow, kCloseTag);

    int tag = kFirstRowTag;
    for (const SynthesisRow& row : kRows) {
      addLabel(back, game_str(row.caption), {400, row.y}, kYellow, Align::Left, 20);
      addLabel(back, game_str("etch.synthesis.text4"), {600, row.y}, kYellow, Align::Left, 20);
      for (auto [key, x] : {std::pair{row.choice, 210}, {"etch.synthesis.text5", 450}, {"etch.synthesis.text6", 600}})
        addTextBtn(menu, "c72_1.png", "c72_2.png", game_str(key), {x, row.y}, kYellow, tag++, 16);
    }
  }
};

const Door kDoor = door<CCEtchSysthesisDialog>("CCEtchSysthesisDialog");

}  // namespace
}  // namespace items
