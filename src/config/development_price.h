#pragma once

// What developing an area costs: silver for strength 0, gold for 1.
int developmentPrice(int strength, int cityLevel);
