#pragma once

namespace nightlatch {

/// The outline of a thing: one while the player aims at it, another one while something wants it noticed.
class ISelectionProvider
{
public:
    virtual ~ISelectionProvider() = default;

    virtual bool Selected() const = 0;
    virtual void Select() = 0;
    virtual void Deselect() = 0;

    virtual bool Highlighted() const = 0;
    virtual void SetHighlight(bool highlighted) = 0;
};

/// A thing that pulses in colour, to lead the player to it.
class IColorFill
{
public:
    virtual ~IColorFill() = default;

    virtual void Highlight() = 0;
    /// Also where the outline is switched off.
    virtual void ForceHighglight() = 0;
    virtual void StopHighlight() = 0;
};

} // namespace nightlatch
