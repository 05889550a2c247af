#pragma once

#include "Database/Model.h"
#include "engine/core/value.h"

namespace nightlatch {

/// Turns models into rows of plain values and back, for tools that know no classes: a row has the model's id and the
/// fields of one kind by their names. References are ids, texts "TABLE.KEY", enumerations numbers, dates seconds since
/// 1970.
class ModelProcessor
{
public:
    using Row = Value::Map;

    explicit ModelProcessor(FieldKind kind) : kind(kind) {}

    std::vector<const Field*> GetFields(const Class& type) const;
    /// The saved fields, by their CustomName where they have one.
    static std::vector<std::string_view> GetListOfDynamicFields(const Class& type);

    Row ToDictionary(const Model& model) const;
    /// Values of a wrong kind are logged and left out. One that has a base model also gets that one's authored fields;
    /// none if the base model is unknown.
    ModelPtr<Model> Deserialize(const Row& row, const Class& type) const;

private:
    FieldKind kind;
};

/// All models of a table by the names of their classes.
using TableForm = std::map<std::string, std::vector<ModelProcessor::Row>>;

} // namespace nightlatch
