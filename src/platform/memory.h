#pragma once

namespace memory {

// Hands back to the system what is free between the blocks in use, which allocators keep for later. It can be several
// times what the game needs. Takes some milliseconds.
void giveBack();

}  // namespace memory
