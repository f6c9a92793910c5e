#pragma once

#include "state/chat_lines.h"

// What the player says in the chat, and what features say for him.
namespace chat {

// Sends the text as it is; what does not fit a line is cut between characters.
void sendLine(u8 channel, std::string_view text, std::string_view target = {}, std::string_view serverId = {});

// A sentence that others read, and behind it the link that takes them to the team (ui/flows/links.h). Only the
// sentence is ever cut, and it loses its commas, at which links are split.
//
//   sendInvitation(kAll, sentence, 19, {std::to_string(boss), server, std::to_string(team)});
void sendInvitation(u8 channel, std::string sentence, int kind, const std::vector<std::string>& fields,
                    std::string_view serverId = {});

// Without blanks, "&" and "*", and with codes in place of the emoji's names.
std::string cleaned(std::string typed);
// Sends what the player has typed, cleaned and through the phone's word filter. False if there is no text, no private
// target, or he may not speak in that channel; a low level and a missing country are told.
bool sendTyped(u8 channel, const std::string& typed, const std::string& target = {});

}  // namespace chat
