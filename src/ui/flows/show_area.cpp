#include "ui/flows/show_area.h"

#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace {

constexpr int kGuildMember = 2, kWorldChatLevel = 40;

struct Channel {
  int tag;
  const char* caption;
  u8 value;
  bool (*isOpen)();
};
constexpr Channel kChannels[] = {
    {1, "chat.area", 4, [] { return true; }},
    {2, "chat.country", 2, [] { return player::country() != 0; }},
    {3, "chat.crops", 3, [] { return player::guildState() == kGuildMember; }},
    {4, "chat.all", 1, [] { return player::cityLevel() >= kWorldChatLevel; }},
};

}  // namespace

ShowArea::ShowArea(const char* titleKey, float titleY) : back_(picture(this, "UI/a/a382.png", {}, kBottomLeft)) {
  setVisible(false);
  Menu* menu = addMenuTo<InScrollView<MyMenuNotPass>>(this);
  Vec at{middle(), 180};
  label(this, titleKey, {at.x, titleY}, 16, kCream);
  for (const Channel& channel : kChannels) {
    if (!channel.isOpen()) continue;
    button(menu, {"c47", channel.caption, at, channel.tag}, {this, &ShowArea::menuCallback});
    at.y -= 50;
  }
}

void ShowArea::showItem(int id) {
  shownId_ = id;
  setVisible(true);
}

void ShowArea::toggle(int id) { visible() ? setVisible(false) : showItem(id); }

void ShowArea::menuCallback(Object* sender) {
  if (GlobelValue::g_isShowCd()) return toast("wifeandson.showcd");
  const auto* item = dynamic_cast<Node*>(sender);
  for (const Channel& channel : kChannels) {
    if (item && item->tag() == channel.tag) send(channel.value, shownId_);
  }
  setVisible(false);
  shownId_ = 0;
}
