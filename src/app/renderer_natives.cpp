// The natives of the Java class com.vorn.jni.tool.GameRenderer, which owns the surface and runs the frames.
// Touches and the back key may come from any thread; all else comes from the one that calls `frame`, on which the
// surface's OpenGL ES 2 context is current.
//
// In return, the tools class shows what only the platform can: "showAlert" (text, title), "showKeyboard" (the text
// to start with) and "hideKeyboard".

#include "app/entry.h"
#include "engine/director.h"
#include "engine/keyboard.h"
#include "platform/java.h"
#include "platform/java_machine.h"

namespace {

using Phase = TouchDispatcher::Phase;

constexpr jint kBackKey = 4, kEnterKey = 66, kDeleteKey = 67;  // Android's key codes

void showAlert(const std::string& text, const std::string& title) {
  java::call(java::kTools, "showAlert", {text, title});
}

void toggleKeyboard(bool shown) {
  shown ? java::call(java::kTools, "showKeyboard", {keyboard::editBuffer()}) : java::call(java::kTools, "hideKeyboard");
}

}  // namespace

extern "C" {

// Called again whenever the surface has been made anew; the game then just runs on.
JNIEXPORT void Java_com_vorn_jni_tool_GameRenderer_start(JNIEnv* env, jclass, jint width, jint height,
                                                         jstring packageFolder) {
  if (director().application()) return;
  director().showAlert = showAlert;
  keyboard::onToggle = toggleKeyboard;
  app::start({width, height}, java::toUtf8(env, packageFolder));
}

// Draws into the current context and presents nothing. False once the game has ended.
JNIEXPORT jboolean Java_com_vorn_jni_tool_GameRenderer_frame(JNIEnv*, jclass) {
  director().frame();
  return !director().ended();
}

// `phase`: 0 down, 1 moved, 2 up, 3 cancelled. The point counts from the top left.
JNIEXPORT void Java_com_vorn_jni_tool_GameRenderer_touch(JNIEnv*, jclass, jint phase, jint finger, jfloat x, jfloat y) {
  if (phase >= jint(Phase::Began) && phase <= jint(Phase::Cancelled)) {
    director().postTouches(Phase(phase), {{finger, {x, y}}});
  }
}

// Whether the game has a use for the key.
JNIEXPORT jboolean Java_com_vorn_jni_tool_GameRenderer_key(JNIEnv*, jclass, jint code) {
  switch (code) {
    case kBackKey: director().postBackKey(); return true;
    case kEnterKey: keyboard::type("\n"); return true;
    case kDeleteKey: keyboard::backspace(); return true;
    default: return false;
  }
}

// What the player has typed; null when the player has put the keyboard away.
JNIEXPORT void Java_com_vorn_jni_tool_GameRenderer_text(JNIEnv* env, jclass, jstring typed) {
  typed ? keyboard::type(java::toUtf8(env, typed)) : keyboard::dismissed();
}

JNIEXPORT void Java_com_vorn_jni_tool_GameRenderer_pause(JNIEnv*, jclass) {
  if (Application* game = director().application()) game->enteredBackground();
}

JNIEXPORT void Java_com_vorn_jni_tool_GameRenderer_resume(JNIEnv*, jclass) {
  if (Application* game = director().application()) game->returnedToForeground();
}

}  // extern "C"
