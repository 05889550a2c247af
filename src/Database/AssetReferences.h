#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"

#include <string>

/// How models and configurations name pictures, sounds, scenes and object templates without holding them. Content writes the
/// address in the asset catalog: "icons/lockpick".
namespace nightlatch {

/// Any asset: a scene, an object template.
class AssetReference
{
public:
    AssetReference() = default;
    explicit AssetReference(std::string guid) : guid(std::move(guid)) {}

    /// Its address in the catalog; empty for none.
    std::string guid;
    bool isSet() const { return !guid.empty(); }
    bool operator==(const AssetReference& other) const { return guid == other.guid; }
    void describe(Description& d) { d.authored(NAMED(guid)); }
};

class SpriteRef : public AssetReference
{
public:
    using AssetReference::AssetReference;
};

class AudioClipRef : public AssetReference
{
public:
    using AssetReference::AssetReference;
};

/// A picture of the catalog, or one of the web, which is downloaded once: content writes its address, "https://...".
class RemoteSpriteRef : public SpriteRef
{
public:
    using SpriteRef::SpriteRef;
};

inline void readShort(AssetReference& reference, std::string_view address) { reference.guid = address; }
inline std::string shortOf(const AssetReference& reference) { return reference.guid; }

} // namespace nightlatch
