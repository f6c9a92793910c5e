#pragma once

#include <map>
#include <mutex>

#include "host/phone/preferences.h"
#include "platform/java.h"

/// Answers for the application's Java side while it exists: an ordinary phone on Wi-Fi, with the maker's own channel
/// and account login, and no SDK. Methods are known by their name alone; any other is missing.
///
///   java.answer("getChanelPlatForm", "xiaomi").remove("getSubStr");
///   EXPECT_EQ(java.lastTexts("toPay"), std::vector<std::string>{link});
class JavaSide {
 public:
  using Text = const std::string&;

  /// The preferences are kept in `storageFolder`, which is made if it is not there.
  JavaSide(Text storageFolder, Text packageFolder);
  JavaSide(const JavaSide&) = delete;
  ~JavaSide();

  /// From now on `method` gives this result and does nothing else.
  JavaSide& answer(Text method, java::Value result);
  JavaSide& answerWith(Text method, java::Side function);
  /// From now on `method` is missing.
  JavaSide& remove(Text method);

  /// The calls so far, oldest first, also those of missing methods.
  std::vector<java::Call> calls() const;
  std::vector<java::Call> calls(Text method) const;
  int timesCalled(Text method) const { return static_cast<int>(calls(method).size()); }
  /// The arguments of the method's latest call, numbers and truth values written out; none if it was never called.
  std::vector<std::string> lastTexts(Text method) const;
  JavaSide& forgetCalls();

 private:
  std::optional<java::Value> invoke(const java::Call& call);
  void addAccount();
  void addPreferences();
  void addFiles();
  void addTextHelpers();
  /// A pair of methods "get<Name>" and "set<Name>" around one preference.
  void addStored(Text name, Text otherwise = {});

  mutable std::recursive_mutex m_lock;
  std::string m_storage, m_package;
  Preferences m_preferences;
  std::map<std::string, java::Side> m_methods;
  std::deque<java::Call> m_calls;
  std::string m_numbersOwner;  ///< the account and server whose stored numbers are open
  std::string m_fileAskedAbout, m_encoded, m_clipboard;
};
