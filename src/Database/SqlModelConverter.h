#pragma once

#include "Database/ModelProcessor.h"

namespace nightlatch {

/// A statement with its parameters, "@p0" and so on.
struct SqlQuery
{
    std::string text;
    std::map<std::string, std::string> parameters;
};

/// Writes models as statements for a database of one's own. Nothing here runs them.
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
