#pragma once

#include "Database/Model.h"
#include "engine/core/value.h"
#include "engine/files/files.h"

#include <iosfwd>
#include <span>

/// Objects as bytes and back: the save and the compiled tables. The bytes carry the names and types of what they hold,
/// so a class may gain, lose and reorder fields: what it no longer has is skipped, with an entry in the log, and what
/// is missing keeps the value that the constructor gives. The same for a field that no longer takes what was stored.
///
/// The readers trust nothing: bytes that cannot have come from these writers throw std::runtime_error.
namespace nightlatch {

/// All that is left of a stream.
Bytes ReadAll(std::istream& stream);

/// A described record, such as the save itself.
Bytes WriteObject(ConstDescribed object);
void ReadObject(Described object, std::span<const std::uint8_t> bytes);

/// A value of any kind, such as a table of rows. Objects are written as none.
Bytes WriteAny(const Value& value);
Value ReadAny(std::span<const std::uint8_t> bytes);

/// Whole models with their fields of these kinds. Properties, lists and references that several models share are shared
/// again after reading.
Bytes WriteModels(const std::vector<ModelPtr<Model>>& models, FieldKind kinds);
/// A model whose class the program no longer has is logged and left out.
std::vector<ModelPtr<Model>> ReadModels(std::span<const std::uint8_t> bytes, FieldKind kinds);

} // namespace nightlatch
