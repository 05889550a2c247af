#pragma once

#include "engine/ui/rect_transform.h"

namespace engine {

class DrawList;

/// A sheet of the interface. One at the top covers the whole screen, in units of Interface::pixelsPerUnit(). One below
/// another belongs to it, but can take its own place in the order, and can be switched off as a whole.
class Canvas final : public UiComponent
{
public:
    Canvas();
    ~Canvas() override;

    /// Higher ones cover lower ones. Below another canvas it counts only with `overridesSorting`.
    int sortOrder = 0;
    bool overridesSorting = false;
    bool catchesPointer = true;
    /// Above 0 the canvas stands in the world, so many metres before the camera: what is nearer covers it. Its masks
    /// need to be upright and square.
    float planeDistance = 0;

    const Canvas& root() const;
    /// How many pixels one unit of the canvas has.
    float scaleFactor() const;

    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Interface;
    bool isDrawnAlone() const; // not as a part of the canvas above
    void fitScreen();

    std::unique_ptr<DrawList> list;
    std::uint64_t settledSum = 0;               // of what its layout followed from
    std::uint64_t shownSum = 0, paintedSum = 0; // of all that can be seen
};

/// Fades and blocks everything below it together.
class CanvasGroup final : public UiComponent
{
public:
    CanvasGroup() : UiComponent(Role::CanvasGroup) {}

    float alpha = 1;
    /// Whether fingers reach what is below.
    bool blocksPointer = true;
    /// Groups above this one do not count for those below it.
    bool ignoresParents = false;

    /// Whether the controls below can be used. They hear of a change at once: see CanvasGroupListener.
    bool isInteractable() const { return interactable; }
    void setInteractable(bool interactable);

    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    void onEnabled() override { tell(); }
    void onDisabled() override { tell(); }

private:
    void tell() const;
    bool interactable = true;
};

/// For components that look at the canvas groups above them.
class CanvasGroupListener
{
public:
    virtual ~CanvasGroupListener() = default;
    virtual void onCanvasGroupChanged() = 0;
};

/// Whether all groups that count for the object let its controls be used, and whether fingers reach it through them.
bool groupsAllowInteraction(const Object& object);
bool groupsAllowPointer(const Object& object);

/// Shows those below it only inside of its rectangle, with round corners where the image beside it has some.
class Mask final : public UiComponent
{
public:
    Mask() : UiComponent(Role::Mask) {}
    float radius() const;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d) { Component::describe(d); }
};

} // namespace engine
