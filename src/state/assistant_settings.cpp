#include "state/assistant_settings.h"

#include "config/json_settings.h"
#include "platform/json_values.h"
#include "platform/log.h"
#include "protocol/requests/account.h"
#include "state/globel_value.h"

using Protocol::Packet_C2S_AssistantSetting;

namespace assistant {

bool isOn(int chore, Copy copy) { return JsonSettings::getAssistantSettingIsOpen(chore, copy) != 0; }
int option(int chore, int slot, Copy copy) {
  return intIn(JsonSettings::getAssistantSettingConfigById(chore, slot, copy));
}
void switchOn(int chore, bool on) { JsonSettings::setAssistantSettingIsOpen(chore, on, kWorking); }
void setOption(int chore, int slot, int value) {
  JsonSettings::setAssistantSettingConfigById(chore, slot, value, kWorking);
}

void beginEditing() {
  GlobelValue::assistantSetting_sendData_Temp = GlobelValue::assistantSetting_sendData;
  logDebug("GlobelValue::assistantSetting_sendData_Temp=%s", GlobelValue::assistantSetting_sendData_Temp.c_str());
}

bool fits(const std::string& text) { return text.size() < decltype(Packet_C2S_AssistantSetting::settings)::kRoom; }

bool save(const std::string& text) {
  if (!fits(text)) {
    logInfo("assistant settings of %zu bytes are too long to save", text.size());
    return false;
  }
  GlobelValue::assistantSetting_sendData = text;
  Answers::clear(Packet_C2S_AssistantSetting::kId);
  return Packet_C2S_AssistantSetting::of(text).send();
}

bool saveEdits() { return save(GlobelValue::assistantSetting_sendData_Temp); }

}  // namespace assistant
