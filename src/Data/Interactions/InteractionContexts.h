/*
 * Carries the kind of an interaction, and for some kinds the models involved, behind one
 * interface. Code that holds only an IInteractionContext can ask for the kind as text, while code
 * that knows the concrete class reads Type and the models directly. Contexts without models just
 * inherit the template's constructor; the others add their own constructor and describe.
 */
#pragma once

#include "Data/Signals/ContextPtr.h"
#include "Database/ModelPtr.h"
#include "engine/core/enums.h"
#include "engine/core/owner.h"

#include <string>

namespace engine {
class Description;
}

/// What exactly happened when the player used something: an InteractionSignal of type Item comes with an
/// ItemInteractionContext, and so on.
namespace nightlatch {

class Item;
class Openable;

class IInteractionContext : public Owner
{
public:
    /// The name of its Type: "PickUp".
    virtual std::string GetInteractionType() const = 0;
};

template <class E>
class InteractionContext : public IInteractionContext
{
public:
    // Without an argument the type is the enum's zero value, for example Enter for a car.
    explicit InteractionContext(E type = {}) : Type(type) {}
    // The text follows the enumerator's name, so renaming an enumerator changes what callers
    // receive.
    std::string GetInteractionType() const override { return textOf(Type); }
    // Defined in the .cpp file, so a new enum must be instantiated there or the program will not
    // link.
    void describe(Description& d);

    E Type;
};

enum class CarInteractionType { Enter, Exit };
class CarInteractionContext : public InteractionContext<CarInteractionType>
{
public:
    using InteractionContext::InteractionContext;
};

enum class OpenableInteractionType { Open, Close, Break, Unlock, Unlocked, NoSkill };
class OpenableInteractionContext : public InteractionContext<OpenableInteractionType>
{
public:
    // The prototype may be left out, which leaves OpenablePrototype as none.
    explicit OpenableInteractionContext(OpenableInteractionType type = {}, ModelPtr<Openable> prototype = {})
        : InteractionContext(type), OpenablePrototype(std::move(prototype))
    {
    }
    void describe(Description& d);

    ModelPtr<Openable> OpenablePrototype; // the authored one, or none
};

enum class EnterableInteractionType { Enter, Exit, Climb };
class EnterableInteractionContext : public InteractionContext<EnterableInteractionType>
{
public:
    using InteractionContext::InteractionContext;
};

// PickUp is zero, so an item context built without arguments reads as a pick-up; keep that in mind
// when reordering.
enum class ItemInteractionType {
    PickUp,
    Drop,
    PickUpToInventory,
    DropFromInventory,
    SelectTool,
    HideTool,
    ThrowThrough, // an Openable
    Destroy,
    Place,
    Replace,
};
class ItemInteractionContext : public InteractionContext<ItemInteractionType>
{
public:
    // The class name is qualified because the member Openable hides it inside this class. In the
    // initialiser list, Openable means the member.
    explicit ItemInteractionContext(ItemInteractionType type = {}, ModelPtr<nightlatch::Openable> openable = {},
                                    ModelPtr<Item> relatedItem = {})
        : InteractionContext(type), Openable(std::move(openable)), RelatedIten(std::move(relatedItem))
    {
    }
    void describe(Description& d);

    ModelPtr<nightlatch::Openable> Openable;
    ModelPtr<Item> RelatedIten;
};

enum class CarTrunkInteractionType { ItemPut, ItemTake };
class CarTrunkInteractionContext : public InteractionContext<CarTrunkInteractionType>
{
public:
    // Qualified for the same reason: here Item is also a member.
    explicit CarTrunkInteractionContext(CarTrunkInteractionType type = {}, ModelPtr<nightlatch::Item> item = {})
        : InteractionContext(type), Item(std::move(item))
    {
    }
    void describe(Description& d);

    ModelPtr<nightlatch::Item> Item;
};

enum class HidingSpotInteractionType { Enter, Exit };
class HidingSpotInteractionContext : public InteractionContext<HidingSpotInteractionType>
{
public:
    using InteractionContext::InteractionContext;
};

enum class ComputerInteractionType { Use };
class ComputerInteractionContext : public InteractionContext<ComputerInteractionType>
{
public:
    using InteractionContext::InteractionContext;
};

// With a single enumerator, a default-built context already says PawnShop.
enum class NPCInteractionType { PawnShop };
class NPCInteractionContext : public InteractionContext<NPCInteractionType>
{
public:
    using InteractionContext::InteractionContext;
};

using InteractionContextPtr = ContextPtr<IInteractionContext>;

} // namespace nightlatch
