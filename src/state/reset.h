#pragma once

// Clears what the client knows about the last login.
void forgetLastLogin();
