#include "protocol/activity_schedule.h"
#include "shops/jade/jade_merchant.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"

namespace shops {
namespace {

enum Tag { kBuy = 100, kConvert = 101 };
constexpr int kItemIds[] = {205, 206, 303, 304}, kFirstPicture = 27;

// Sells four treasures for jade until his time is up.
class CPariteBusinessDialog : public JadeMerchant {
 public:
  CPariteBusinessDialog()
      : JadeMerchant({"UI/a/a114.png", "d755_1.png", "paritebusiness.describe", 295, 610, kBuy, kConvert, 500, 50,
                      Question::Line, ""}) {
    static constexpr Piece kLayout[] = {
        picture("d782.png", {400, 440}),
        label("paritebusiness.title", {400, 440}, 20, kPaleYellow),
    };
    addPieces(this, kLayout);
    countdown(
        label(this, {}, kScreenCentre, 20, kBrightYellow), [] { return GlobelValue::pariteBusiness.getLeftTime(); },
        getTimeDayStr, {}, 0.1f);
    std::vector<Good> goods;
    for (int id : kItemIds) goods.push_back({id, strf("Image/Item/BW0%2d.jpg", kFirstPicture + int(goods.size()))});
    showGoods(goods);
  }

  static std::string getTimeDayStr(i64 seconds) {
    const auto part = [](i64 number, const char* unit) { return strf("%02d", int(number)) + gameText(unit); };
    return gameText("paritebusiness.time") + std::to_string(seconds / 86400) + gameText("paritebusiness.day") +
           part(seconds / 3600 % 24, "paritebusiness.hour") + part(seconds / 60 % 60, "paritebusiness.minute") +
           part(seconds % 60, "paritebusiness.second");
  }
};

const Door kDoor = door<CPariteBusinessDialog>("CPariteBusinessDialog");

}  // namespace
}  // namespace shops
