#pragma once

#include "config/store_lookups.h"
#include "config/texts.h"
#include "config/type_lookups.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/markup_text.h"

// Every question that a screen may put to the configuration, one base a topic. Rooms below ui/ call the topic itself.
struct CCDataTools : StoreLookups,  //
                     TextTools,
                     TypeLookups,
                     MarkupTexts,
                     UiBuilders {
  CCDataTools() = delete;
};
