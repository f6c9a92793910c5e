#include "state/channel.h"

#include "state/store/device.h"

bool onChannel(std::initializer_list<std::string_view> channels) {
  return std::find(channels.begin(), channels.end(), DeviceStore::current_chanel_flag) != channels.end();
}

bool on360Channel() { return onChannel({"360tg", "ZADdhor360"}); }
