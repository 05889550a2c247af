#pragma once

#include "Utils/ColorGradient.h"
#include "Utils/Engine.h"
#include "engine/core/content.h"
#include "engine/core/values.h"
#include "engine/scene/layers.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Collider;
class Object;
class RigidBody;
} // namespace engine

/// Tolvex is what makes somebody decide: a tree of nodes that is asked in every frame, and what he remembers meanwhile.
namespace nightlatch::Tolvex {

/// Something that the nodes of a tree tell each other.
class BlackboardKey
{
public:
    virtual ~BlackboardKey() = default;

    std::string name;

    virtual const Type& UnderlyingType() const = 0;
    virtual void* Data() = 0;
    const void* Data() const { return const_cast<BlackboardKey*>(this)->Data(); }

    /// Does nothing with a key of another type.
    virtual void CopyFrom(const BlackboardKey& other) = 0;
    /// Whether both have the same type and value.
    virtual bool Equals(const BlackboardKey& other) const = 0;
    virtual std::unique_ptr<BlackboardKey> MakeAlike() const = 0;

    /// "{name} : {value}"
    std::string ToString() const { return name + " : " + ValueText(); }
    std::string ValueText() const;
    /// As content writes it. Throws std::invalid_argument for another kind of value.
    virtual void Read(const Value& value, const std::string& file = "");
};

template <class T>
class BlackboardKeyOf : public BlackboardKey
{
public:
    T value{};

    const Type& UnderlyingType() const override { return typeOf<T>; }
    void* Data() override { return &value; }
    void CopyFrom(const BlackboardKey& other) override
    {
        if (const auto* const same = dynamic_cast<const BlackboardKeyOf*>(&other))
            value = same->value;
    }
    bool Equals(const BlackboardKey& other) const override
    {
        const auto* const same = dynamic_cast<const BlackboardKeyOf*>(&other);
        return same && value == same->value;
    }
    std::unique_ptr<BlackboardKey> MakeAlike() const override { return std::make_unique<BlackboardKeyOf>(); }

    void describe(Description&) {}
};

// The kinds that trees can have, by the names that content gives them.
struct BooleanKey : BlackboardKeyOf<bool>
{
};
struct IntKey : BlackboardKeyOf<int>
{
};
struct FloatKey : BlackboardKeyOf<float>
{
};
struct DoubleKey : BlackboardKeyOf<double>
{
};
struct StringKey : BlackboardKeyOf<std::string>
{
};
struct Vector2Key : BlackboardKeyOf<Vec2>
{
};
struct Vector3Key : BlackboardKeyOf<Vec3>
{
};
struct Vector4Key : BlackboardKeyOf<Vec4>
{
};
struct Vector2IntKey : BlackboardKeyOf<Vec2i>
{
};
struct Vector3IntKey : BlackboardKeyOf<Vec3i>
{
};
struct TagKey : BlackboardKeyOf<std::string>
{
};
struct LayerKey : BlackboardKeyOf<int>
{
};
struct ColorKey : BlackboardKeyOf<Color>
{
};
struct GradientKey : BlackboardKeyOf<ColorGradient>
{
};
struct CurveKey : BlackboardKeyOf<std::vector<Vec2>> // times and values
{
};
struct MaterialKey : BlackboardKeyOf<std::string> // its name in content/materials
{
};
/// Content names the layers: ["Interactables", "SmallItems"].
struct LayerMaskKey : BlackboardKeyOf<LayerMask>
{
    void Read(const Value& value, const std::string& file) override;
};

struct BoxBounds
{
    Vec3 center, extents; // half its size
    bool operator==(const BoxBounds&) const = default;
    void describe(Description& d) { d.authored(NAMED(center, extents)); }
};
struct BoxBoundsInt
{
    Vec3i position, size;
    bool operator==(const BoxBoundsInt&) const = default;
    void describe(Description& d) { d.authored(NAMED(position, size)); }
};
struct BoundsKey : BlackboardKeyOf<BoxBounds>
{
};
struct BoundsIntKey : BlackboardKeyOf<BoxBoundsInt>
{
};

// What stands in the scene, which content can't name.
struct SceneObjectKey : BlackboardKeyOf<Ref<Object>>
{
};
struct RigidBodyKey : BlackboardKeyOf<Ref<RigidBody>>
{
};
struct ColliderKey : BlackboardKeyOf<Ref<Collider>>
{
};

class Blackboard
{
public:
    std::vector<std::unique_ptr<BlackboardKey>> keys;

    BlackboardKey* Find(std::string_view name) const; // or none

    /// One that is missing or has another type is logged, and none.
    template <class T>
    BlackboardKeyOf<T>* Find(std::string_view name) const
    {
        return dynamic_cast<BlackboardKeyOf<T>*>(FindOf(name, typeOf<T>));
    }
    template <class T>
    T GetValue(std::string_view name) const
    {
        const BlackboardKeyOf<T>* const key = Find<T>(name);
        return key ? key->value : T{};
    }
    template <class T>
    void SetValue(std::string_view name, const T& value)
    {
        if (BlackboardKeyOf<T>* const key = Find<T>(name))
            key->value = value;
    }

private:
    BlackboardKey* FindOf(std::string_view name, const Type& type) const;
};

// ---------------------------------------------------------------------------------------------- fields of nodes

/// A field of a node that may have to do with the blackboard, and so reads itself.
class BoundField
{
public:
    virtual ~BoundField() = default;
    virtual void Read(const Value& value, const Blackboard& blackboard, const std::string& file) = 0;
};

/// A key; content writes its name in braces, "{isSeeingPlayer}".
class NodeProperty : public BoundField
{
public:
    BlackboardKey* Reference() const { return _reference; } // or none
    virtual void SetReference(BlackboardKey* key) { _reference = key; }

    void Read(const Value& value, const Blackboard& blackboard, const std::string& file) override;
    void describe(Description&) {}

protected:
    virtual const Type* WantedType() const { return nullptr; } // none: any
    virtual void ReadDefault(const Value& value, const std::string& file);

private:
    BlackboardKey* _reference = nullptr;
};

/// A parameter of a node: what stands on the blackboard under its key, or else a value of its own.
template <class T>
class NodePropertyOf : public NodeProperty
{
public:
    T defaultValue{};

    NodePropertyOf() = default;
    NodePropertyOf(T value) : defaultValue(std::move(value)) {}

    const T& Value() const { return _typedKey ? _typedKey->value : defaultValue; }
    void SetValue(const T& value) { (_typedKey ? _typedKey->value : defaultValue) = value; }
    void SetReference(BlackboardKey* key) override
    {
        NodeProperty::SetReference(key);
        _typedKey = dynamic_cast<BlackboardKeyOf<T>*>(key);
    }

protected:
    const Type* WantedType() const override { return &typeOf<T>; }
    void ReadDefault(const engine::Value& value, const std::string& file) override
    {
        readValue(typeOf<T>, &defaultValue, value, file, "value");
    }

private:
    BlackboardKeyOf<T>* _typedKey = nullptr;
};

/// A key and a value to write into it or to compare it with: { "isSeeingPlayer": true }.
class BlackboardKeyValuePair : public BoundField
{
public:
    BlackboardKey* key = nullptr;
    std::shared_ptr<BlackboardKey> value;

    void WriteValue() const;
    void Read(const Value& pair, const Blackboard& blackboard, const std::string& file) override;
    void describe(Description&) {}
};

} // namespace nightlatch::Tolvex
