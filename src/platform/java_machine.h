#pragma once

#include <jni.h>

#include <string>

/// The real Java virtual machine as the side that answers `java::call`.
namespace java {

/// Keeps the machine and makes it answer all calls. Call it from the library's load hook: only that thread can find
/// the application's classes, so they are looked up here, once.
void useMachine(JavaVM* machine);

/// A Java string as UTF-8; null gives the empty text.
std::string toUtf8(JNIEnv* env, jstring text);

/// A new local reference to a Java string. Bytes that are not UTF-8 become U+FFFD.
jstring toJava(JNIEnv* env, const std::string& text);

}  // namespace java
