#include "crossserver/plunder/war.h"

namespace crossserver {
namespace {

using namespace plunder;

class CCCrossPlunderInstructionView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override {
    extent += 35 + textBlock(m_pContentNode, "crossplunder.instruction2", {30, 10}, 16, kWhite, {705, 0, Align::Left},
                             kTopLeft)
                       ->height();
  }
};

// The plunder war's rules.
class CCCrossPlunderInstructionDialog : public HoldsOpener<CCCrossPlunderInstructionDialog> {
 public:
  void OnInit() override {
    holdOpener();
    Sprite* frame = picture(this, "UI/a/a654.png", kScreenCentre);
    label(frame, "crossplunder.instruction1", {frame->width() / 2, frame->height() - 13}, 16, kSand);
    button(addMenuTo(this, kMenuZ), {.looks = "c272", .at = {768, 423}}, {this, &DialogCore::Close});
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {40, 60}, .size = {725, 340}, .pView = make<CCCrossPlunderInstructionView>()});
  }
};

const Door kDoor = door<CCCrossPlunderInstructionDialog>("CCCrossPlunderInstructionDialog");

}  // namespace
}  // namespace crossserver
