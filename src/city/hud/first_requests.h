#pragma once

namespace city {

// Asks for the generals, technologies and whatever else windows take to be there once a HUD has been shown.
void askWhatWindowsNeed();

}  // namespace city
