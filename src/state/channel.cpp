#include "state/channel.h"

#include "state/containers.h"
#include "state/store/device.h"

bool onChannel(std::initializer_list<std::string_view> channels) {
  return holds(channels, DeviceStore::current_chanel_flag);
}

bool on360Channel() { return onChannel({"360tg", "ZADdhor360"}); }

bool isSmallPackage() { return DeviceStore::s_gameIsSamll == "true"; }
