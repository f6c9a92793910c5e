#pragma once

#include "config/xml_parser.h"
#include "engine/geometry.h"
#include "engine/object.h"

class Sprite;

// Gets the "href" of the link that was tapped.
using LinkCallback = Callback<const std::string&>;

// Chat lines and notices written with <font color='#RRGGBB'> and <a href='…'>. Part of `CCDataTools`.
struct MarkupTexts {
  static constexpr int kLinkTag = 1004;  // the hidden label on a link's item that holds its "href"

  static std::vector<ChatCont> getChatXmlData(std::string_view markup);  // as far as it is well formed
  // The line that announces a battle report, from the server's comma-separated description of it.
  static std::vector<ChatCont> getReportData(std::string_view descriptor, int unused, int event);
  // The runs as wrapped lines of tappable labels. The node's size is that of the text.
  static Sprite* getChatSprite(const std::vector<ChatCont>& runs, float fontSize, LinkCallback onLink, float maxWidth,
                               float lineGap, Colour defaultColour);
};

// Routes the tap on a link to the screen that laid the text out.
struct hrefDispatcher {
  static void menuItemCallback(Object* item);
};
