#pragma once

#include "Database/Model.h"
#include "engine/core/value.h"

namespace nightlatch {

/// Turns models into rows of plain values and back, for tools that know no classes: a row has the model's id and the
/// fields of one kind by their names. References are ids, texts "TABLE.KEY", enumerations numbers, dates seconds since
/// 1970; what people write in their place is changed into it, such as "5" and "false" for a number and a truth.
class ModelProcessor
{
public:
    using Row = Value::Map;

    explicit ModelProcessor(FieldKind kind) : kind(kind) {}

    /// Those with an Order first, then those of the most basic classes.
    std::vector<const Field*> GetFields(const Class& type) const;
    /// The saved fields, by their CustomName where they have one.
    static std::vector<std::string_view> GetListOfDynamicFields(const Class& type);

    Row ToDictionary(const Model& model) const;
    /// One that has a base model also gets that one's authored fields; none if the base model is unknown.
    ModelPtr<Model> Deserialize(const Row& row, const Class& type) const;

    /// As it stands in rows.
    static Value GetFieldValue(const Model& model, const Field& field);
    /// Takes a value of a row. One that can't become what the field holds is logged and leaves it empty, or 0. False
    /// for none, and for a field that the model lacks.
    static bool SetFieldValue(Model& model, const Field& field, const Value& value);
    static bool SetFieldValue(Model& model, std::string_view field, const Value& value);

private:
    FieldKind kind;
};

/// A mark for a class that people write in short, but rows have as the JSON text of its fields.
struct WholeInRows
{
};

/// All models of a table by the names of their classes.
using TableForm = std::map<std::string, std::vector<ModelProcessor::Row>>;

} // namespace nightlatch
