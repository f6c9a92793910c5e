#pragma once

namespace Protocol {
struct Packet_S2C_ActivityDailyNewFirstPay;
struct Packet_S2C_ActivityDailyNewFirstPayInfo;
struct Packet_S2C_ActivityVipButler;
}  // namespace Protocol

// A call into a room above, which does nothing until that room has filled it in.
template <class... Args>
class Hook {
 public:
  bool fill(void (*function)(Args...)) { return (function_ = function) != nullptr; }
  void operator()(Args... args) const {
    if (function_) function_(args...);
  }

 private:
  void (*function_)(Args...) = nullptr;
};

// Activities that keep data of their own must hear of an answer also while no window of theirs is open. Each fills its
// hook from its own folder:
//
//   static const bool hooked = ActivityHooks::passportContent.fill(PassportTZData::initData);
struct ActivityHooks {
  // The activity's content is in GlobelValue.
  static inline constinit Hook<> silkBagContent;      // ActivityJinNangData::initData
  static inline constinit Hook<> passportContent;     // PassportTZData::initData
  static inline constinit Hook<> eightMatrixContent;  // CCEightMatrixDialog::initData

  // ActivityVipButlerData::setInfo
  static inline constinit Hook<const Protocol::Packet_S2C_ActivityVipButler&> butlerInfo;
  // ActivityFirstChargeDoubleData::setPayInfo
  static inline constinit Hook<const Protocol::Packet_S2C_ActivityDailyNewFirstPay&> firstPayUsed;
  static inline constinit Hook<const Protocol::Packet_S2C_ActivityDailyNewFirstPayInfo&> firstPaysUsed;
};
