#pragma once

namespace nightlatch {

class ICarManager;

/// The player gets out of the car that he sits in, if any, as if he had asked for it.
void LeaveCar(const ICarManager& cars);

} // namespace nightlatch
