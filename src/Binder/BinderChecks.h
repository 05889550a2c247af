#pragma once

#include "Utils/Engine.h"
#include "engine/core/types.h"

namespace nightlatch {

class Binder;

/// A mark of views that show models of several classes, or stand beside another view that templates add. The others
/// show those of their field "model", or none.
struct ShowsAnyModel
{
};

/// Whether a view of this class has the member itself, or a model that it may show has it.
bool MayShow(const Class& view, std::string_view member);

/// Throws std::invalid_argument if what a binder reads from will never have its member. A part that stands below no
/// view yet is not known to be wrong.
void CheckSource(const Binder& binder);

} // namespace nightlatch
