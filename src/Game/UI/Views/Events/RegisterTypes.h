#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What there is for those who come every day, and the events.
void RegisterEventViews(engine::Types& types);

} // namespace nightlatch
