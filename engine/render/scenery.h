#pragma once

#include "engine/core/owner.h"
#include "engine/core/runtime.h"
#include "engine/render/drawn.h"
#include "engine/render/renderer.h"

namespace engine {

class Outline;

/// The picture of the world in each frame: what the components have put on the tableau, seen by the main camera, in the
/// light of the day.
class Scenery : public Owner
{
public:
    Scenery();

    Tableau tableau;
    Renderer renderer;

    // ---------------------------------------------------------------------------------------------- time of day
    const Look& look() const { return now; }
    /// The light of this hour of the day, from 0 to 24. It may be called in every frame.
    void setHour(float hour, float blendSeconds = 0);
    /// A look of content/looks/ by name.
    void setLook(const std::string& name, float blendSeconds = 0);

    /// Metres until the haze has swallowed everything; 0 leaves it to the look.
    float fogEnd = 0;

    /// While a window covers all of the screen, there is no need to draw the world.
    bool isCovered = false;

private:
    friend class Drawn;
    friend class Outline;
    void changeTo(const Look& look, float blendSeconds);
    void draw();

    DrawnList drawn;
    std::uint32_t changes = 0; // whenever something comes, goes or gets another parent
    std::vector<Outline*> outlines;
    Look now, from, to;
    float blended = 1, blendSeconds = 0;
};

/// The light that a scene begins with: of an hour, or a certain one.
class Daylight : public Component
{
public:
    std::string look;
    float hour = 12; // where no look is named

    // These may be called by name.
    void setHour(float hour);
    void setLook(const std::string& name);

    void describe(Description& d);

protected:
    void onEnabled() override;
};

void registerRenderTypes(Types& types);

} // namespace engine
