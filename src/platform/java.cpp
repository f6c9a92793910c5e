/*
 * Passes calls to Java on to the one installed side, and builds JNI signatures from the types of
 * the values.
 */
#include "platform/java.h"

#include <mutex>
#include <shared_mutex>

namespace java {
namespace {

struct Installed {
  std::shared_mutex lock;
  Side side;
};

/// Never destroyed: workers may still call while the process ends.
Installed& installed() {
  static auto* const one = new Installed;
  return *one;
}

const char* typeCode(const Value& value) {
  // In the order of the alternatives of `Value`, since the variant's index picks the code; both
  // lists must change together.
  constexpr const char* kCodes[std::variant_size_v<Value>] = {"V", "Z", "I", "J", "F", "Ljava/lang/String;"};
  return kCodes[value.index()];
}

}  // namespace

std::string Call::text(size_t index) const {
  const std::string* text = index < arguments.size() ? std::get_if<std::string>(&arguments[index]) : nullptr;
  return text ? *text : "";
}

void install(Side side) {
  const std::unique_lock guard(installed().lock);
  installed().side = std::move(side);
}

std::optional<Value> invoke(const Call& call) {
  // Shared, so that calls can run side by side. `install` waits for them, so a side must not call
  // it while answering.
  const std::shared_lock guard(installed().lock);
  return installed().side ? installed().side(call) : std::nullopt;
}

std::string signatureOf(const std::vector<Value>& arguments, const Value& result) {
  std::string signature = "(";
  for (const Value& argument : arguments) signature += typeCode(argument);
  return signature + ")" + typeCode(result);
}

}  // namespace java
