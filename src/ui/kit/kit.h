#pragma once

// What nearly every window needs. Lists, text fields, file checks and the dialog bases have headers of their own.

#include "config/texts.h"
#include "platform/log.h"
#include "ui/dialog/waiting_layers.h"
#include "ui/kit/asking.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/modal_layer.h"
#include "ui/kit/navigation.h"
#include "ui/kit/notices.h"
#include "ui/kit/pieces.h"
#include "ui/kit/screen_name.h"
