#include "battle/personal/buff_icon.h"

#include "engine/painter.h"
#include "ui/kit/pieces.h"
#include "ui/resources/resource_manager.h"

namespace battle {
namespace {

constexpr int kOutlineZ = 3;  // above all else on the icon

class Outline : public Node {
 public:
  void draw(Painter& painter) override {
    constexpr Vec kCorners[] = {{-20, -20}, {20, -20}, {20, 20}, {-20, 20}};
    painter.outline(kCorners, 2, colour());
  }
  Rect drawnArea() const override { return {-20, -20, 40, 40}; }
};

}  // namespace

NodeBuff* NodeBuff::create(std::string file, int isBuff) {
  auto* icon = make<NodeBuff>();
  icon->file = std::move(file);
  icon->isBuff = isBuff;
  icon->initUI();
  return icon;
}

void NodeBuff::initUI() {
  add(resources().spriteWithFile(file), {}, 1)->setScale(0.4f);
  if (const char* mark = isBuff == 1 ? "d1331_1.png" : isBuff == 0 || isBuff == 3 ? "d1331_2.png" : nullptr) {
    picture(this, mark, {-10, 10}, kCentre, 2)->setScale(0.8f);
  }
  add(make<Outline>(), {}, kOutlineZ)->setColour(isBuff == 2 || isBuff == 4 ? kRed : Colour(250, 255, 0));
}

}  // namespace battle
