#pragma once

#include <SDL_image.h>

#include "engine/files.h"
#include "platform/settings.h"
#include "support/robot.h"
#include "support/web_server.h"
#include "ui/resources/get_file.h"

// A game without stand-ins, whose two mirrors are the folders "/one/" and "/two/" of a real server.
struct WithMirrors : testing::Test {
  Robot r{{.standIns = false}};
  WebServer web;

  WithMirrors() {
    settings::set("resources.first_mirror", web.url() + "/one/");
    settings::set("resources.second_mirror", web.url() + "/two/");
  }

  bool settles(const std::string& path) {
    return r.until([&] { return GetFile::state(path) != GetFile::kQueued; });
  }

  std::vector<std::string> asked() const {
    std::vector<std::string> targets;
    for (auto& request : web.requests()) targets.push_back(request.target);
    return targets;
  }

  // An opaque picture of which the upper half is red and the lower half blue.
  std::string png(int width, int height) {
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_Rect upper{0, 0, width, height / 2};
    SDL_FillRect(picture, nullptr, SDL_MapRGB(picture->format, 0, 0, 255));
    SDL_FillRect(picture, &upper, SDL_MapRGB(picture->format, 255, 0, 0));
    std::string file = r.storage() + "/made.png";
    IMG_SavePNG(picture, file.c_str());
    SDL_FreeSurface(picture);
    return *files::read(file);
  }
};
