#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/values.h"

namespace engine {
class Canvas;
class RectTransform;
} // namespace engine

namespace nightlatch {

/// A sheet of the interface that others find by its name, to put popups, tooltips and other things on it. It lasts from
/// scene to scene and keeps what is on it within the part of the screen that no notch covers. It sits beside a Canvas.
class XCanvas final : public ArchitectureBehaviour
{
public:
    /// Throws std::out_of_range "Couldn't find canvas: NAME".
    static XCanvas& Get(const XCanvasName& name);
    /// None when there is none.
    static XCanvas* Find(const XCanvasName& name);

    XCanvasName canvasName;
    engine::Canvas& canvas() const;
    /// What everything on the canvas stands below. Content that has none gets one, with a warning.
    RectTransform& SafeAreaTransform();

    void describe(Description& d);

protected:
    /// A second canvas of a name is destroyed: a later scene may bring one that is here already.
    void onCreated() override;
    void onUpdate() override { ApplySafeArea(); }

private:
    void ApplySafeArea();

    Ref<RectTransform> safeAreaTransform;
    bool applySafeArea = true; // only on canvases with a sort order of up to 100
    bool dontDestroyOnLoad = true;
    Rect _lastSafeArea;
};

} // namespace nightlatch
