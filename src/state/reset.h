#pragma once

// Clears what the client knows about the last login.
void forgetLastLogin();

// What one player left running by itself must not spend the next one's goods.
void stopAutomaticRuns();
