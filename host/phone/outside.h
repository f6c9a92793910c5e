#pragma once

class JavaSide;

// Stands in for what lies outside the game on a phone: browser, payment services, social networks and the phone's own
// toasts. Each shows as a line in the window, but for the link to a battle report, which the game's own replay plays.
// `pay` gets the gold of a payment, on the main thread, and what it buys: 0 for gold alone.
void showWhatLeavesTheGame(JavaSide& phone, std::function<void(int gold, int what)> pay = {});
