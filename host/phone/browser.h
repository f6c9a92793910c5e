#pragma once

class JavaSide;

// Stands in for the phone's browser, to which the game hands the links that a player taps. The link to a battle report
// is shown by the game's own replay; any other is written to the log, without its query.
void openLinksOf(JavaSide& phone);
