#include "support/window_tour.h"

TOUR_WINDOWS("src/daily/target_button", .drawn = false);
