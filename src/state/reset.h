#pragma once

// Clears what the client knows about the last login. The same player finds the rest again.
void forgetLastLogin();

// Clears all that belongs to the last player, with whatever he left running, before another one enters.
void forgetLastPlayer();
