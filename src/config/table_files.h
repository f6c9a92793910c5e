#pragma once

#include <array>
#include <map>
#include <string>

// The id of a configuration table. A table is called like its file: XML_NAME::Horses is Horses.xml.
enum class XML_NAME : int {
#define TABLE(id, name, folder, file) name = id,
#include "config/table_list.inc"
#undef TABLE
  FirstTowerFloor = 85,
  FirstCampaignMap = 435,
  FirstEliteMap = 721,
  UpdateList = 828,  // plain XML on the storage, without an entry in XML_FILE_NAME
};

// Floors, areas and maps have consecutive ids: XML_NAME::AreaDQ1 + (area - 1).
constexpr XML_NAME operator+(XML_NAME first, int offset) { return XML_NAME(unsigned(first) + unsigned(offset)); }

constexpr int kTableFileCount = 827;

extern const std::string xmlPath;         // the folder of client-side texts and layouts
extern const std::string staticDataPath;  // the folder of game rules and data
extern const std::string mapPath;         // the folder of maps, stages and tower floors

// The path of each table below the resource root, by table id.
extern const std::array<std::string, kTableFileCount> XML_FILE_NAME;

namespace config {

// Files with a newer copy under "Update/": path to the game version that the copy is for. The start-up update check
// fills it before any table is loaded.
std::map<std::string, std::string>& updatedFiles();

}  // namespace config
