#pragma once

#include "Database/ModelProcessor.h"
#include "Database/SqlDatabase.h"

namespace nightlatch {

/// Writes models as statements for an SqlDatabase.
class SqlModelConverter
{
public:
    explicit SqlModelConverter(ModelProcessor modelProcessor) : modelProcessor(modelProcessor) {}

    /// A table for the class, column after column.
    std::vector<std::string> CreateTableSchema(const Class& type) const;
    std::string Columns(const Class& type) const;
    SqlQuery InsertQuery(const Model& model) const;

private:
    ModelProcessor modelProcessor;
};

} // namespace nightlatch
