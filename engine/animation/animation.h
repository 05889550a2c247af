#pragma once

#include "engine/assets/assets.h"

#include <map>

/// How a kind of figure moves: a content file such as content/animations/person.json. A figure is made of rigid parts,
/// which are the objects below its Animator, by name.
///
///     { "parameters": { "locomotion": 0 },
///       "motions": {
///         "Stand": { "seconds": 3, "keys": [{ "parts": { "Body": [2] } }, { "at": 0.5, "parts": { "Body": [3] } }] },
///         "Walk":  { ... }, "Sit": { ... } },
///       "states": {
///         "Move": { "choice": "locomotion", "motions": [[0, "Stand"], [0.5, "Walk"]] },
///         "Sit":  { "motions": [[0, "Sit"]] } },
///       "start": "Move",
///       "triggers": { "Sit": "Sit", "Get Up": "Move" } }
namespace engine {

/// How far a part is from its place in the figure at rest: turned by degrees around its own axes, moved by metres.
/// Content writes [turnX, turnY, turnZ, moveX, moveY, moveZ], and what is left out at the end is 0.
struct PartPose
{
    float turnX = 0, turnY = 0, turnZ = 0, moveX = 0, moveY = 0, moveZ = 0;
    void describe(Description& d);
};
PartPose lerp(const PartPose& a, const PartPose& b, float share);

/// A motion swings through its keys. A part that a key doesn't name is at rest.
struct Motion
{
    struct Key
    {
        float at = 0; // share of the motion
        std::map<std::string, PartPose> parts;
        std::vector<PartPose> poses; // the same, beside Animation::parts
        void describe(Description& d);
    };

    float seconds = 1;
    bool isLoop = true;
    std::vector<Key> keys;
    void describe(Description& d);

    PartPose poseOf(std::size_t part, float share) const;
};

/// What a figure does until a trigger or its own end leads to something else.
struct AnimationState
{
    struct Choice
    {
        float at = 0;
        std::string motion;
        const Motion* data = nullptr;
        void describe(Description& d);
    };

    /// The parameter that chooses among the motions. Values between two of them mix both; with `isExact` they don't.
    std::string choice;
    bool isExact = false;
    std::vector<Choice> motions; // the lowest first

    std::string speed;                           // a parameter that multiplies it; none is 1
    float fadeSeconds = 0.2f;                    // from what the figure did before
    std::string then;                            // where it leads when a motion is over that does not repeat
    std::map<std::string, std::string> triggers; // to states; they come before those of the figure
    void describe(Description& d);
};

struct Animation
{
    std::map<std::string, float> parameters; // with their first values
    std::map<std::string, Motion> motions;
    std::map<std::string, AnimationState> states;
    std::string start;
    std::map<std::string, std::string> triggers; // to states, whatever the figure does
    void describe(Description& d);

    std::vector<std::string> parts; // all that the motions name

    /// After the fields are read. Throws std::invalid_argument when a name leads nowhere.
    void prepare();
};

template <>
struct AssetLoader<Animation>
{
    static constexpr const char* endings[] = {".json"};
    static std::shared_ptr<Animation> read(const std::string& file);
    static Asset<Animation> finish(std::shared_ptr<Animation> animation) { return animation; }
};

} // namespace engine
