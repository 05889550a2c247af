#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class AudioClip;
class Sprite;
} // namespace engine

/// How models and configurations name pictures, sounds, scenes and object templates without holding them. Content
/// writes the address below content/: "pictures/crowbar".
namespace nightlatch {

/// Any asset: a scene, an object template, a graph.
class AssetReference
{
public:
    AssetReference() = default;
    explicit AssetReference(std::string guid) : guid(std::move(guid)) {}

    /// Its address; empty for none.
    std::string guid;
    bool isSet() const { return !guid.empty(); }
    bool operator==(const AssetReference& other) const { return guid == other.guid; }
    void describe(Description& d) { d.authored(NAMED(guid)); }
};

// The callbacks below come at once if there is nothing to wait for, and not at all if the owner ends before.

class AudioClipRef : public AssetReference
{
public:
    using AssetReference::AssetReference;
    /// A sound that cannot be had is logged, and `onCancel` called.
    void Load(const Owner& owner, std::function<void(const std::shared_ptr<const AudioClip>&)> onSpawn,
              std::function<void()> onCancel = {}) const;
};

/// A picture or an icon.
class SpriteRef : public AssetReference
{
public:
    using AssetReference::AssetReference;
    /// It shows itself as soon as it is loaded.
    Sprite Get() const;
    /// For who must know when. A picture that cannot be had is logged, and `onCancel` called.
    void Load(const Owner& owner, std::function<void(const Sprite&)> onSpawn,
              std::function<void()> onCancel = {}) const;
};

/// The same, or a picture of the web: content writes its address, "https://...". It is downloaded once and kept in the
/// player's folder.
class RemoteSpriteRef : public SpriteRef
{
public:
    using SpriteRef::SpriteRef;
    /// Empty unless it is one of the web.
    std::string Url() const;
    /// A picture of the web that cannot be had is logged, and none given.
    void Load(const Owner& owner, std::function<void(const Sprite&)> onSpawn,
              std::function<void()> onCancel = {}) const;
};

inline void readShort(AssetReference& reference, std::string_view address)
{
    reference.guid = address;
}
inline std::string shortOf(const AssetReference& reference)
{
    return reference.guid;
}

} // namespace nightlatch
