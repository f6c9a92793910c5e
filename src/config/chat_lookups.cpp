/*
 * Finds the chat's emoji records by ident in the "Face" type table.
 */
#include "config/chat_lookups.h"

#include "config/xml_config.h"

XmlRecord ChatLookups::getEmojiCfg(int ident) { return config::types("Face").byIdent(ident); }
