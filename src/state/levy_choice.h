#pragma once

// Whether the server took the last choice in a levy event.
inline bool levyChoiceTaken = false;
