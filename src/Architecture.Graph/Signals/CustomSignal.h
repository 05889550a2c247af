/*
 * A general signal made of a name and two optional parameters, with filters that graphs can call
 * as operations to tell one such signal from another.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"
#include "engine/core/describe.h"

#include <string>

namespace nightlatch {

/// For whatever a graph wants to tell others without a signal class of its own.
struct CustomSignal : ISignal
{
    explicit CustomSignal(std::string name = {}, std::string nameParam = {}, int intParam = 0)
        : name(std::move(name)), nameParam(std::move(nameParam)), intParam(intParam)
    {
    }
    void describe(Description& d)
    {
        d.authored(NAMED(name, nameParam, intParam));
        using Text = const std::string&;
        // EqualsFilter has three overloads, so each is picked by its full signature.
        d.operation<method<bool(Text) const>(&CustomSignal::EqualsFilter),
                    method<bool(Text, Text) const>(&CustomSignal::EqualsFilter),
                    method<bool(Text, Text, int) const>(&CustomSignal::EqualsFilter)>();
    }

    std::string name;
    std::string nameParam; // optional
    int intParam;          // optional

    bool EqualsFilter(const std::string& name) const { return this->name == name; }
    bool EqualsFilter(const std::string& name, const std::string& nameParam) const
    {
        // Each longer filter adds one exact comparison to the shorter one. An empty nameParam is
        // compared too: ("Tutorial", "") refuses a signal with "Tutorial" and "Step", which
        // ("Tutorial") alone accepts.
        return EqualsFilter(name) && this->nameParam == nameParam;
    }
    bool EqualsFilter(const std::string& name, const std::string& nameParam, int intParam) const
    {
        return EqualsFilter(name, nameParam) && this->intParam == intParam;
    }
};

} // namespace nightlatch
