/*
 * Lists the states of an intel; Hidden is the zero value.
 */
#pragma once

namespace nightlatch {

enum class IntelState { Hidden, Normal, Archived, Disposed };

} // namespace nightlatch
