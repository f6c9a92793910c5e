#pragma once

// Pictures for a game without art, painted after the rows in sample/stand_ins/.
namespace standIns {

// Makes them the engine's stand-ins; files::setStandIns switches them on and off.
void install();

// The pictures that the game has asked for and that neither a row nor a default gives a size.
const std::set<std::string>& unsized();

}  // namespace standIns
