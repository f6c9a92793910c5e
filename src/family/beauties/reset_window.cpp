#include "family/beauties/reset_window.h"

#include "config/colours.h"
#include "family/prices.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "ui/kit/kit.h"

namespace family {

namespace {

const Door kDoor = door(
    "BeautyResetDialog", [](const Open& open) -> Node* { return BeautyResetDialog::create(jsonInt(open.p, "id")); },
    R"({"id": 6})");

}  // namespace

BeautyResetDialog* BeautyResetDialog::create(int womanId, Callback<> resetIntimate) {
  auto* dialog = make<BeautyResetDialog>(womanId, std::move(resetIntimate));
  dialog->addDownloadFiles();
  return dialog;
}

BeautyResetDialog::BeautyResetDialog(int womanId, Callback<> resetIntimate)
    : beauty_(womanId), resetIntimate_(std::move(resetIntimate)) {}

void BeautyResetDialog::addDownloadFiles() {
  withFiles(this, {{"UI/a/a168.png", "UI/a/a173.png", "UI/a/a591.png", "UI/a/a773.png", "UI/a/a774.png"}},
            &BeautyResetDialog::resCheck);
}

void BeautyResetDialog::initUI() {
  addBackGround("UI/a/a173.png", true, true);
  const Vec middle = m_bgSize.centre();
  Sprite* frame = picture(m_pBackground, "UI/a/a168.png", {80, m_bgSize.height - 80});
  frame->add(beauty_.portrait(), frame->contentSize().centre())->setScale(0.8f);
  addLevels();
  label(m_pBackground, gameText("wifeandson.reset.ratio") + "80%", {200, 272}, 18, {255, 194, 5});

  Sprite* returned = picture(m_pBackground, "UI/a/a774.png", middle - Vec{0, 35});
  label(returned, "wifeandson.reset.get", {10, returned->height() - 10}, 16, kPaleYellow, kTopLeft);
  returned->add(sizedPicture("Image/Item/m009.jpg", {60, 60}), {50, 95});
  label(returned, gameText("seatrade.silk") + "*" + std::to_string(silkReturned(beauty_, beauty_.intimacy())),
        {150, 95}, 16);
  button(m_pMenu, {.looks = "c235", .text = "wifeandson.reset", .at = {middle.x, 35}, .size = 16},
         {this, &BeautyResetDialog::ItemResetCallback});
}

void BeautyResetDialog::addLevels() {
  Sprite* levels = picture(m_pBackground, "UI/a/a773.png", {m_bgSize.width / 2 + 50, m_bgSize.height - 70});
  picture(levels, "UI/a/a591.png", levels->contentSize().centre());
  for (const auto& [side, level] : {std::pair{-100, beauty_.intimacy().level}, {100, kIntimateFrom}}) {
    const float x = levels->width() / 2 + side;
    label(levels, beauty_.name(), {x, levels->height() * 0.75f - 5}, 18,
          ColourTools::getBeautyColor(beauty_.quality()));
    label(levels, std::to_string(level) + gameText("general.info.lvl"), {x, 13}, 18);
  }
}

void BeautyResetDialog::ItemResetCallback() {
  if (!beauty_.isWife()) {
    resetIntimate_();
    return removeFromParent();
  }
  askThen(this, Protocol::Packet_C2S_BosomFriendWifeReset(), [this] { removeFromParent(); });
}

}  // namespace family
