#pragma once

#include "ui/resources/resource_download.h"

// Files first, then build:
//
//   Shop::Shop() { withFiles(this, {{"UI/a/a107.png", "Image/Anim/coins*"}}, &Shop::resCheck); }
//   void Shop::resCheck(bool ok, int) {
//     if (!loaded(this, ok)) return;
//     sheets_.load("Image/Anim/coins.plist");
//     …
//   }
//
// When nothing is missing the callback comes at once, inside the constructor; otherwise on a later frame.

struct Files {
  std::vector<std::string> list;  // "x*" is x.plist and x.pvr.ccz; "x{1..9}.png" counts, "x{01..12}.png" with zeros
  const char* caption = "";       // the key of a title in place of the usual one
  bool compact = true;

  std::vector<std::string> paths() const;
};

void withFiles(const Files& files, CheckCallback then);
template <class S>
void withFiles(S* self, const Files& files, void (std::type_identity_t<S>::*resCheck)(bool ok, int code)) {
  withFiles(files, {self, resCheck});
}

// What a screen does when its files could not be fetched. A layer that takes touches must not stay.
enum class Fail { Nothing, Say, Remove, RemoveSay, Leave /* for the main city */ };

// The first line of a `resCheck`. False: it failed, and that has been dealt with.
bool loaded(Node* self, bool ok, Fail fail = Fail::RemoveSay, int noticeZ = 100);

// The sheets of one screen, unloaded with the last screen that has them.
// Nodes that still show their frames come to no harm.
class Sheets {
 public:
  Sheets() = default;
  Sheets(const Sheets&) = delete;
  ~Sheets();

  void load(std::string plist);
  void unload(const std::string& plist);

 private:
  std::vector<std::string> plists_;
};
