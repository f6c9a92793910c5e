#include "city/hud/phone_status.h"

#include "config/xml_data.h"
#include "platform/clock.h"
#include "platform/java_tools.h"
#include "ui/kit/kit.h"

namespace city {
namespace {

const Door kDoor = door("MobilePhoneInfoLayer", [](const Open&) -> Node* { return MobilePhoneInfoLayer::create(); });

constexpr const char* kNetworkFrames[] = {"d1304_1.png", "d1304_2.png", "d1304_3.png", "d1307_1.png",
                                          "d1307_2.png", "d1307_3.png", "d1307_4.png"};

Vec rightOf(const Node* node) { return node->position() + Vec{node->width() / 2 + 15, 0}; }

// Hides the gauge when the phone has no answer.
std::optional<int> readGauge(Node* gauge, const std::string& method) {
  const std::string answer = JavaTools::getToolInfo(method);
  gauge->setVisible(!answer.empty());
  return answer.empty() ? std::nullopt : std::optional(config::toInt(answer));
}

}  // namespace

MobilePhoneInfoLayer* MobilePhoneInfoLayer::create() {
  auto* layer = make<MobilePhoneInfoLayer>();
  layer->initUI();
  return layer;
}

void MobilePhoneInfoLayer::initUI() {
  Sprite* strip = picture(this, "UI/a/a1245.png", {});
  clock_ = label(strip, std::string("00:00"), {720, strip->height() / 2}, 14, {236, 231, 188});
  Sprite* battery = picture(strip, "d1305.png", rightOf(clock_));
  charge_ = picture(battery, "d1306.png", {0, battery->height() / 2}, kLeft);
  network_ = picture(strip, kNetworkFrames[0], rightOf(battery));
  setMobileInfo(0);
  schedule(&MobilePhoneInfoLayer::setMobileInfo, 1);
}

void MobilePhoneInfoLayer::setMobileInfo(float) {
  const std::tm time = clocks::local(clocks::phoneTime());
  clock_->setText(strf("%d:%02d", time.tm_hour, time.tm_min));
  if (const auto percent = readGauge(charge_, "getbatteryState"))
    charge_->setScaleX(std::clamp(*percent, 0, 100) / 100.f);
  const auto state = readGauge(network_, "getWifiState");
  if (state && size_t(*state) < std::size(kNetworkFrames)) network_->setFrameNamed(kNetworkFrames[*state]);
}

}  // namespace city
