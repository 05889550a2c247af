/*
 * Hangs see-through sheets, boxes and wire balls on objects of the scene as their children.
 * Update() goes through the scene in each frame and asks New() for a mark by kind and look. New()
 * gives an object only when there is something to build, so a mark is filled once and then left
 * alone. Flat marks share the two sprites of Looks, while balls are glowing meshes.
 */
#include "marks.h"

#include "Game/Controllers/Items/Storages.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Map/PolicePatrolArea.h"
#include "Game/UI/Utility/DebugComponents.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/scenes.h"
#include "engine/sprites/sprite_renderer.h"

#include <cmath>

namespace nightlatch {

namespace {

constexpr float wire = 0.03f; // metres
constexpr float eyes = 1.5f;  // above the ground
constexpr float spawnRadius = 0.4f, trunkRadius = 0.2f;

/// White, and round or all of it.
Sprite plain(bool isRound)
{
    constexpr int size = 64;
    Picture picture(size, size);
    for (int i = 0; i < size * size; ++i) {
        // From the middle of the picture to the middle of the pixel. The first one gives (-31.5,
        // -31.5), which is about 44.5 long and so more than 32: the round sprite is clear there.
        const Vec2 from{float(i % size) - size / 2 + 0.5f, float(i / size) - size / 2 + 0.5f};
        std::uint8_t* const pixel = picture.pixels.data() + std::size_t(i) * 4;
        pixel[0] = pixel[1] = pixel[2] = 255;
        pixel[3] = isRound && length(from) > size / 2 ? 0 : 255;
    }
    return Sprite(std::move(picture));
}

// addSheet() compares addresses to know the round sprite, so callers must pass these very members
// and no copies.
struct Looks
{
    const Sprite round = plain(true), square = plain(false);
};

void addSheet(Object& mark, const Sprite& sprite, Vec3 position, Vec3 angles, Vec2 size, Color color)
{
    // Stays inactive until its renderer has all its values.
    Object& sheet = Object::create("Sheet", &mark, false);
    sheet.setLocalPosition(position);
    sheet.setLocalRotation(Quat::euler(angles));
    auto& renderer = sheet.add<SpriteRenderer>();
    renderer.sprite = sprite;
    renderer.size = size;
    renderer.color = color;
    // A disc has to look round from everywhere. The sides of a box must keep their own angles.
    renderer.facesCamera = &sprite == &the<Looks>().round;
    sheet.setActive(true);
}

// Two sheets for each axis, half the size away from the middle. A size of (4, 2, 6) gives sheets
// of 4 x 2 at z = -3 and 3, of 6 x 2 at x = -2 and 2, and of 4 x 6 at y = -1 and 1.
void addBox(Object& mark, Vec3 size, Color color)
{
    const Sprite& square = the<Looks>().square;
    for (const float side : {-0.5f, 0.5f}) {
        addSheet(mark, square, {0, 0, side * size.z}, {}, {size.x, size.y}, color);
        addSheet(mark, square, {side * size.x, 0, 0}, {0, 90, 0}, {size.z, size.y}, color);
        addSheet(mark, square, {0, side * size.y, 0}, {90, 0, 0}, {size.x, size.z}, color);
    }
}

Part glowing(const std::string& shape, const std::string& color)
{
    Part part;
    part.shape = shape;
    part.color = color;
    part.glow = 1;
    return part;
}

/// Three rings.
std::vector<Part> ball(Assembly& assembly, float radius, const std::string& color)
{
    LathePiece ring{{}, 64, true};
    // The first corner comes again at the end to close the outline. With a radius of 5, the wire
    // reaches from 4.985 to 5.015.
    for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}, Vec2{-1, -1}})
        ring.profile.push_back(Vec2{radius, 0} + corner * (wire / 2));
    // The parts refer to the ring by this name, so it has to be in the same assembly that gets
    // them.
    assembly.shapes["ring"].lathes = {ring};
    std::vector<Part> parts(3, glowing("ring", color));
    parts[1].rotation = {90, 0, 0};
    parts[2].rotation = {0, 0, 90};
    return parts;
}

// An angle of 0 means no cone. Otherwise two edges show it from above, each turned by half of it:
// 90 degrees give -45 and 45.
void addBall(Object& mark, float radius, const std::string& color, float coneDegrees = 0)
{
    auto& renderer = mark.add<MeshRenderer>();
    renderer.parts = ball(renderer, radius, color);
    for (const float side : {-0.5f, 0.5f}) {
        if (coneDegrees == 0)
            break;
        Part edge = glowing("soft_box", color);
        edge.rotation = {0, coneDegrees * side, 0};
        // The box has its origin in its middle, so it moves out by half its length to begin at the
        // centre of the ball.
        edge.position = Quat::euler(edge.rotation) * Vec3{0, 0, radius / 2};
        edge.size = {wire, wire, radius};
        renderer.parts.push_back(edge);
    }
    renderer.refresh();
}

} // namespace

Marks::Marks()
{
    // Runs in each frame, so things that appear later get their marks too.
    the<Frame>().on(Phase::LateUpdate, *this, [this] { Update(); });
}

// The name of the child holds what it shows. If kind and look are both the same, nothing is to be
// done; if only the kind is, the old mark goes and a new one takes its place. So no kind may begin
// with the name of another, or the two would destroy each other on the same object.
Object* Marks::New(Object& of, const std::string& kind, const std::string& look)
{
    for (const auto& child : of.children())
        if (child->name == kind + look)
            return nullptr;
        else if (child->name.starts_with(kind))
            child->destroy();
    Object& mark = Object::create(kind + look, &of, _areShown);
    _marks.emplace_back(&mark);
    return &mark;
}

void Marks::Update()
{
    Scenes& scenes = the<Scenes>();
    for (const IEnterableController* way : scenes.all<IEnterableController>()) {
        // Either end may be null and then gets no mark. Where two ways share an end, the first one
        // found gives the colour.
        const std::pair<Object*, Color> ends[] = {{way->OutsideSpawnpoint(), {0.5f, 1, 1, 0.4f}},
                                                  {way->InsideSpawnpoint(), {1, 1, 0.5f, 0.4f}}};
        for (const auto& [end, color] : ends)
            if (Object* const mark = end ? New(*end, "Spawn point mark") : nullptr)
                addSheet(*mark, the<Looks>().round, {}, {}, Vec2{2, 2} * spawnRadius, color);
    }
    for (const CarTrunkInteractableController* trunk : scenes.all<CarTrunkInteractableController>())
        if (Object* const mark = New(trunk->object(), "Trunk mark")) {
            mark->setPosition(trunk->Center());
            addSheet(*mark, the<Looks>().round, {}, {}, Vec2{2, 2} * trunkRadius, {1, 1, 1, 0.4f});
            auto& pin = mark->add<MeshRenderer>(); // while the lid hides it
            pin.parts = {glowing("soft_box", "#ffffff")};
            pin.parts[0].size = {wire, 1, wire};
            pin.refresh();
        }
    for (INPCSensor* sensor : scenes.all<INPCSensor>(true)) {
        // Part of the name, so that a sensor whose distance or angle changes gets a new mark.
        const std::string look = ' ' + std::to_string(sensor->viewDistance) + ' ' + std::to_string(sensor->viewAngle);
        // The interface itself has no object. The cast throws std::bad_cast for a sensor that is
        // not a Component.
        if (Object* const mark = New(dynamic_cast<Component&>(*sensor).object(), "Sight mark", look)) {
            mark->setLocalPosition({0, eyes, 0});
            addBall(*mark, sensor->viewDistance, "#ffe060", sensor->viewAngle);
        }
    }
    for (PolicePatrolArea* area : scenes.all<PolicePatrolArea>())
        if (Object* const mark = New(area->object(), "Patrol mark")) {
            const engine::Bounds bounds = area->Bounds();
            const Vec3 at = bounds.center();
            mark->setRotation({}); // whichever way the area is turned
            // Keeps the colour between 0 and 1: 0 metres give 0.5. It depends on the place alone,
            // so an area looks the same in each run.
            const auto shade = [](float metres) { return 0.5f + 0.5f * std::sin(metres * 0.7f); };
            addBox(*mark, bounds.size(), {shade(at.x), shade(at.z), shade(at.x + at.z + 2), 0.4f});
        }
    for (WireSphereDrawer* ball : scenes.all<WireSphereDrawer>())
        if (Object* const mark = ball->_showGizmos ? New(ball->object(), "Wire mark") : nullptr)
            addBall(*mark, ball->_gizmoRadius, shortOf(ball->_gizmoColor));

    // Marks made later follow _areShown in New(). The list also holds marks that are gone by now,
    // hence the test of each reference.
    if (the<Input>().wentDown(Key::G)) {
        _areShown = !_areShown;
        for (const Ref<Object>& mark : _marks)
            if (mark)
                mark->setActive(_areShown);
    }
}

} // namespace nightlatch
