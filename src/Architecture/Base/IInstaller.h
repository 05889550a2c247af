#pragma once

#include "Utils/Engine.h"

namespace engine {
class Scope;
}

namespace nightlatch {

/// Offers objects in a scope while that is made. As a component it serves the state or the local scope it stands below.
/// The root scope makes one of each class with the mark InstallWithProjectContext, in their Order, and keeps it, so
/// that it may own what it offers.
class IInstaller
{
public:
    IInstaller() = default;
    IInstaller(const IInstaller&) = delete;
    virtual ~IInstaller() = default;
    virtual void Install(Scope& scope) = 0;
    /// Called when all have installed.
    virtual void OnContainerBuilt(Scope&) {}
};

struct InstallWithProjectContext
{
};

} // namespace nightlatch
