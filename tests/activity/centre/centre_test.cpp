#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/centre");
