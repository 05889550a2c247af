#pragma once

#include "engine/services/services.h"

namespace engine {

/// Fills in what a desktop really has.
void offerDesktop(Services& services);

} // namespace engine
