#pragma once

#include "engine/texture.h"

// PNG, JPEG, or an uncompressed PVR texture, also inside a zlib container: judged by the first bytes, not by the name.
// Nothing if it is broken or larger than a texture may be.
std::optional<Pixels> decodeImage(std::string_view bytes);

bool savePng(const Pixels& pixels, const std::string& path);
