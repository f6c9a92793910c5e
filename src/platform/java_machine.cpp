/*
 * Answers calls to Java through JNI. `useMachine` looks up the known classes on its own thread and
 * installs a `Machine`, whose call operator then runs on whichever thread asks. A call gets that
 * thread's environment, opens a frame for its local references, finds class and method, converts
 * the arguments and picks the JNI function by the end of the signature. When Java throws, the
 * exception is cleared and the call ends without a value. Texts cross as UTF-16 in both
 * directions.
 */
#include "platform/java_machine.h"

#include <map>

#include "platform/java.h"
#include "platform/log.h"
#include "platform/utf8.h"

namespace java {
namespace {

// UTF-16 writes characters from `kFirstPair` on as a high and a low half of ten bits each.
constexpr char32_t kFirstPair = 0x10000, kHighHalf = 0xd800, kLowHalf = 0xdc00;

// Drops the ten payload bits and compares the rest: 0xd83d without them is 0xd800, a high half.
bool isHalf(char32_t unit, char32_t half) { return (unit & ~0x3ffu) == half; }

/// Attaches a native thread to the machine, and detaches it when the thread ends: Android aborts otherwise.
class Attachment {
 public:
  ~Attachment() {
    // Set only if this object did the attaching; a thread that was attached already is left as it
    // was.
    if (m_attachedTo) m_attachedTo->DetachCurrentThread();
  }

  JNIEnv* environment(JavaVM* machine) {
    JNIEnv* env = nullptr;
    if (machine->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_4) == JNI_OK) return env;
#ifdef __ANDROID__
    // Android's jni.h declares this parameter as `JNIEnv**`, the desktop's as `void**`.
    JNIEnv** const result = &env;
#else
    void** const result = reinterpret_cast<void**>(&env);
#endif
    if (machine->AttachCurrentThread(result, nullptr) != JNI_OK) return nullptr;
    m_attachedTo = machine;
    return env;
  }

 private:
  JavaVM* m_attachedTo = nullptr;
};

JNIEnv* environment(JavaVM* machine) {
  // One for each thread, destroyed as the thread ends, which is what detaches it.
  thread_local Attachment attachment;
  return attachment.environment(machine);
}

/// Clears a pending exception, which would abort the next JNI call, and tells whether there was one.
bool threw(JNIEnv* env) {
  if (!env->ExceptionCheck()) return false;
  env->ExceptionClear();
  return true;
}

/// The pending exception's own words, such as "java.lang.IllegalStateException: no network". Clears it; the stack goes
/// to the system's log.
std::string takeException(JNIEnv* env) {
  // Few JNI calls are allowed while an exception is pending, so it is fetched first and cleared
  // before `toString` is looked up.
  const jthrowable thrown = env->ExceptionOccurred();
  env->ExceptionDescribe();
  env->ExceptionClear();
  const jmethodID toString = env->GetMethodID(env->GetObjectClass(thrown), "toString", "()Ljava/lang/String;");
  const auto words = static_cast<jstring>(env->CallObjectMethod(thrown, toString));
  return threw(env) ? "" : toUtf8(env, words);
}

// At most one of these matches, and `Void` leaves the zeroed value. A text becomes a local
// reference, which the caller's frame releases.
jvalue toArgument(JNIEnv* env, const Value& value) {
  jvalue argument{};
  if (const auto* flag = std::get_if<bool>(&value)) argument.z = *flag;
  if (const auto* number = std::get_if<std::int32_t>(&value)) argument.i = *number;
  if (const auto* number = std::get_if<std::int64_t>(&value)) argument.j = *number;
  if (const auto* number = std::get_if<float>(&value)) argument.f = *number;
  if (const auto* text = std::get_if<std::string>(&value)) argument.l = toJava(env, *text);
  return argument;
}

// `resultCode` is the last character of the signature: "(I)J" gives 'J', while a text result ends
// in ";" and falls to the default.
Value callByResultType(JNIEnv* env, jclass type, jmethodID method, char resultCode, const jvalue* arguments) {
  switch (resultCode) {
    case 'V': env->CallStaticVoidMethodA(type, method, arguments); return Void{};
    case 'Z': return env->CallStaticBooleanMethodA(type, method, arguments) != JNI_FALSE;
    case 'I': return std::int32_t{env->CallStaticIntMethodA(type, method, arguments)};
    case 'J': return std::int64_t{env->CallStaticLongMethodA(type, method, arguments)};
    case 'F': return env->CallStaticFloatMethodA(type, method, arguments);
    default: {
      const jobject text = env->CallStaticObjectMethodA(type, method, arguments);
      // A text must not be read while an exception is pending; `findAndCall` then sees the
      // exception and drops this empty result.
      return env->ExceptionCheck() ? std::string() : toUtf8(env, static_cast<jstring>(text));
    }
  }
}

// The global class references are never deleted, so copies of a `Machine`, such as the one inside
// the installed `Side`, can share them.
class Machine {
 public:
  explicit Machine(JavaVM* machine) : m_machine(machine) {
    JNIEnv* env = environment(machine);
    if (!env) return;
    for (const char* path : {kMainGame, kTools, kMainTools}) {
      const jclass type = env->FindClass(path);
      if (threw(env)) continue;
      // A local reference is valid only on this thread and until the native method returns; a
      // global one serves later calls from any thread.
      m_classes[path] = static_cast<jclass>(env->NewGlobalRef(type));
      env->DeleteLocalRef(type);
    }
  }

  std::optional<Value> operator()(const Call& call) const {
    JNIEnv* env = environment(m_machine);
    if (!env) return std::nullopt;
    constexpr jint kOwnReferences = 7;
    // Room for a reference for each argument, besides those for the class, the result and an
    // exception. On an attached native thread they would otherwise pile up until it detaches.
    if (env->PushLocalFrame(static_cast<jint>(call.arguments.size()) + kOwnReferences) != JNI_OK) {
      threw(env);
      return std::nullopt;
    }
    std::optional<Value> result = findAndCall(env, call);
    env->PopLocalFrame(nullptr);
    return result;
  }

 private:
  std::optional<Value> findAndCall(JNIEnv* env, const Call& call) const {
    const auto known = m_classes.find(call.classPath);
    // On a native thread `FindClass` sees only the system's classes, so the application's own must
    // come from the map there.
    const jclass type = known != m_classes.end() ? known->second : env->FindClass(call.classPath.c_str());
    if (threw(env)) return std::nullopt;
    const jmethodID method = env->GetStaticMethodID(type, call.method.c_str(), call.signature.c_str());
    if (threw(env)) return std::nullopt;

    std::vector<jvalue> arguments;
    for (const Value& argument : call.arguments) {
      arguments.push_back(toArgument(env, argument));
      if (threw(env)) return std::nullopt;
    }
    Value result = callByResultType(env, type, method, call.signature.back(), arguments.data());
    if (!env->ExceptionCheck()) return result;
    logInfo("Java method %s.%s threw %s", call.classPath.c_str(), call.method.c_str(), takeException(env).c_str());
    return std::nullopt;
  }

  JavaVM* m_machine;
  std::map<std::string, jclass> m_classes;
};

}  // namespace

void useMachine(JavaVM* machine) { install(Machine(machine)); }

// Both directions go through UTF-16: JNI's own "modified UTF-8" aborts on characters of four bytes, such as emoji.
std::string toUtf8(JNIEnv* env, jstring text) {
  if (!text) return {};
  std::u16string units(env->GetStringLength(text), u'\0');
  env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
  std::string result;
  for (size_t at = 0; at < units.size(); ++at) {
    char32_t character = units[at];
    // A high half followed by a low half is one character: 0xd83d 0xde00 gives 0x10000 + 0xf400 +
    // 0x200 = 0x1f600, and `++at` skips the second unit. A half on its own becomes U+FFFD.
    if (isHalf(character, kHighHalf) && at + 1 < units.size() && isHalf(units[at + 1], kLowHalf))
      character = kFirstPair + ((character - kHighHalf) << 10) + (char32_t(units[++at]) - kLowHalf);
    else if (isHalf(character, kHighHalf) || isHalf(character, kLowHalf))
      character = U'\uFFFD';
    utf8::append(result, character);
  }
  return result;
}

jstring toJava(JNIEnv* env, const std::string& text) {
  std::u16string units;
  for (size_t at = 0; at < text.size();) {
    const char32_t character = utf8::next(text, at);
    if (character < kFirstPair) {
      units += static_cast<char16_t>(character);
    } else {
      // The reverse split: 0x1f600 less 0x10000 is 0xf600, whose upper ten bits, 0x3d, give
      // 0xd83d; the lower ten, 0x200, give 0xde00.
      units += static_cast<char16_t>(kHighHalf + ((character - kFirstPair) >> 10));
      units += static_cast<char16_t>(kLowHalf + (character & 0x3ff));
    }
  }
  return env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

}  // namespace java
