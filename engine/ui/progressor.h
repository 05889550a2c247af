#pragma once

#include "engine/scene/object.h"

namespace engine {

/// Something that shows how far a thing has come.
class ProgressTarget : public Component
{
public:
    /// From 0 to 1.
    virtual void onProgress(float progress) = 0;
};

/// Tells all its targets how far a thing has come: a bar, a number, a clock.
class Progressor final : public Component
{
public:
    std::vector<Ref<ProgressTarget>> targets; // if none are named, those on the object and below

    float progress() const { return now; }
    void setProgress(float progress)
    {
        now = clamp(progress, 0.f, 1.f);
        if (targets.empty())
            for (ProgressTarget* target : object().allBelow<ProgressTarget>())
                targets.emplace_back(target);
        for (const Ref<ProgressTarget>& target : targets)
            if (target)
                target->onProgress(now);
    }
    void describe(Description& d)
    {
        Component::describe(d);
        d.authored(NAMED(targets));
        d.operation<&Progressor::setProgress>();
    }

private:
    float now = 0;
};

} // namespace engine
