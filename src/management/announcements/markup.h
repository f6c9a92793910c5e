#pragma once

#include "engine/geometry.h"

namespace management {

struct Announcement {
  struct Paragraph {
    std::vector<std::string> texts;
    std::vector<Colour> colours;  // one for each text
  };

  std::string title;
  std::string markup;  // the body as it came
  std::vector<Paragraph> paragraphs;
};

// Headers and bodies alternate between lines of hyphens. Of a body only the spans inside paragraphs count; reading a
// paragraph stops where its markup breaks.
std::vector<Announcement> readAnnouncements(std::string_view content);

}  // namespace management
