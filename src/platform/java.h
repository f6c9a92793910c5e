#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

/// Calls to the static methods of the application's Java side, from any thread.
namespace java {

inline constexpr char kGamePackage[] = "com/vorn/mopas/maingame/";
inline constexpr char kMainGame[] = "com/vorn/mopas/maingame/Zad_Vorn";
inline constexpr char kTools[] = "com/vorn/mopas/maingame/GameTools";
inline constexpr char kMainTools[] = "com/vorn/zadtools/MainTools";

/// The result of a `void` method.
using Void = std::monostate;
/// An argument or a result. Texts are UTF-8.
using Value = std::variant<Void, bool, std::int32_t, std::int64_t, float, std::string>;

/// One call of a static method.
struct Call {
  std::string classPath;
  std::string method;
  /// The JNI signature, such as "(Ljava/lang/String;I)V".
  std::string signature;
  std::vector<Value> arguments;

  /// The argument at `index` if it is a text, else empty.
  std::string text(size_t index = 0) const;
};

/// Whoever answers for Java: the virtual machine, or a stand-in. No value means that the method is missing or threw.
using Side = std::function<std::optional<Value>(const Call&)>;

/// Sends all further calls to `side`, once the running ones have returned. Without a side every method is missing.
void install(Side side);

std::optional<Value> invoke(const Call& call);

/// The JNI signature of a method with these arguments and a result of the same type as `result`.
std::string signatureOf(const std::vector<Value>& arguments, const Value& result);

/// Calls a static method, whose signature follows from the types. No value means that it is missing or threw.
template <class Result = Void>
std::optional<Result> call(std::string_view classPath, std::string_view method, std::vector<Value> arguments = {}) {
  std::string signature = signatureOf(arguments, Result{});
  const std::optional<Value> answer =
      invoke({std::string(classPath), std::string(method), std::move(signature), std::move(arguments)});
  const Result* result = answer ? std::get_if<Result>(&*answer) : nullptr;
  return result ? std::optional<Result>(*result) : std::nullopt;
}

}  // namespace java
