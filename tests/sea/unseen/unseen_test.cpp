#include "support/window_tour.h"

TOUR_WINDOWS("src/sea/port/unseen", .drawn = false);
