#include "support/empty_windows.h"

#include "ui/dialog/tabs.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/door_names.h"

namespace {

struct Opening {
  std::string_view name;
  Weak<Node> window;
};

constexpr size_t kMostNames = 512;
std::vector<std::string_view> names;
std::vector<Opening> openings;
Json::Value latestParameters;
std::vector<std::string> latestTabs;

struct EmptyWindow : CCDialogBase1 {
  EmptyWindow() : CCDialogBase1(true) { setVisible(false); }
  void setDialogTopTag(std::vector<std::string> ids, std::string current) override {
    latestTabs = std::move(ids);
    m_strCurTagId = std::move(current);
  }
};

bool isScene(std::string_view name) { return name.ends_with("Scene") || name.ends_with("Sence"); }

Node* makeNumber(size_t index, const Open& open) {
  Node* made = isScene(names[index]) ? static_cast<Node*>(make<Scene>()) : make<EmptyWindow>();
  openings.push_back({names[index], made});
  latestParameters = open.p;
  return made;
}

// A maker is a plain function, so each name needs one of its own.
template <size_t... Index>
constexpr std::array<Door::Maker, sizeof...(Index)> makers(std::index_sequence<Index...>) {
  return {[](const Open& open) { return makeNumber(Index, open); }...};
}

}  // namespace

EmptyWindows::EmptyWindows(std::initializer_list<std::string_view> except) {
  std::set<std::string_view> all = catalogue::wanted();
  for (int menuId = 1; menuId < 100; ++menuId) {
    if (const char* name = windowOfMenuId(menuId)) all.insert(name);
  }
  for (std::string_view name : except) all.erase(name);
  names.assign(all.begin(), all.end());

  static constexpr auto kMakers = makers(std::make_index_sequence<kMostNames>());
  for (size_t i = 0; i < names.size(); ++i) {
    catalogue::remove(names[i]);
    (isScene(names[i]) ? sceneDoor : static_cast<decltype(&sceneDoor)>(door))(names[i].data(), kMakers.at(i), {}, "");
  }
}

std::string EmptyWindows::opened() {
  std::string text;
  for (const auto& [name, window] : std::exchange(openings, {})) {
    text += (text.empty() ? "" : ", ") + std::string(name);
    auto* dialog = dynamic_cast<EmptyWindow*>(window.get());
    text += dialog ? " z" + std::to_string(dialog->z()) : " scene";
    if (dialog && !dialog->m_strCurTagId.empty()) text += " tab" + dialog->m_strCurTagId;
  }
  return text;
}

const Json::Value& EmptyWindows::parameters() const { return latestParameters; }
std::vector<std::string> EmptyWindows::tabs() const { return latestTabs; }
