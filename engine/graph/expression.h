#pragma once

#include "engine/core/value.h"

#include <memory>

namespace engine {

class Flow;

/// What a graph computes, such as the text in the braces of "{player.level > 3 and not house.isOwned}":
///
///     1.5  'text'  true  false  none           values
///     lamp  Input  Saved.HasFinishedTutorial   steps, variables and what else has a name, and their members
///     door.open()  player.HasItem(crowbar)     operations
///     items[0]  signal['Handle 1']             an element by its place, from 0, or by its name
///     * / + -  == != < <= > >=  not  and  or   from the strongest to the weakest
///     isNight ? 2 : 1
///     round(x)  min(a, b)  max(a, b)  count(list)
///
/// Enumerations are compared by name: signal.Type == 'Item'. As a truth, an object counts as true while it exists.
class Expression
{
public:
    virtual ~Expression() = default;
    virtual Value read(Flow& flow) const = 0;
    /// Throws std::invalid_argument where there is nothing to write to.
    virtual void write(Flow& flow, const Value& value) const;
    /// The class of the object that it gives, if that is known beforehand; then mistakes are found early.
    virtual const Class* knownClass() const { return nullptr; }
    /// Its member, where that is more than one of the object that it gives; else none.
    virtual std::unique_ptr<const Expression> member(std::string_view) const { return nullptr; }
};
using ExpressionPtr = std::unique_ptr<const Expression>;

/// Who knows what a name stands for; none if nobody does.
using FindName = std::function<ExpressionPtr(std::string_view name)>;

/// Throws std::invalid_argument, which quotes the text.
ExpressionPtr parseExpression(std::string_view text, const FindName& find);
/// Also an assignment: "count = count + 1".
ExpressionPtr parseInstruction(std::string_view text, const FindName& find);
/// A value of content, in which texts may have parts in braces.
using ParseOther = std::function<ExpressionPtr(const Value&)>; // may answer none
ExpressionPtr parseContent(const Value& content, const FindName& find, const ParseOther& other);

/// As the graph sees it: false, none and an object that is gone are not true.
bool isTrue(const Value& value);

} // namespace engine
