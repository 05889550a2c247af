/*
 * Turns model classes into SQL tables and models into rows. The schema and the column list walk
 * the same fields from GetFields, and InsertQuery joins that column list with values from
 * ToDictionary, handed over as parameters.
 */
#include "Database/SqlModelConverter.h"

#include "engine/core/dates.h"

namespace nightlatch {

namespace {

const char* columnType(const Type& type)
{
    // These two are told by address before the switch, which would make a byte INTEGER and a date
    // TEXT.
    if (&type == &typeOf<DateTime> || &type == &typeOf<std::uint8_t>)
        return "NUMERIC ";
    switch (type.kind) {
    case Kind::Boolean:
        return "NUMERIC ";
    case Kind::Integer:
    case Kind::Enumeration:
        return "INTEGER ";
    case Kind::Real:
        return "REAL ";
    case Kind::Observable:
        return columnType(*type.element);
    default:
        return "TEXT ";
    }
}

} // namespace

std::vector<std::string> SqlModelConverter::CreateTableSchema(const Class& type) const
{
    const std::string table = sqlName(type.name);
    std::vector<std::string> statements{"CREATE TABLE IF NOT EXISTS " + table + " (\"id\" TEXT UNIQUE);"};
    // In SQLite adding a column that exists is an error, so each field has a statement of its own
    // that can fail alone.
    for (const Field* field : modelProcessor.GetFields(type))
        statements.push_back("ALTER TABLE " + table + " ADD COLUMN " + sqlName(field->name) + ' ' +
                             columnType(*field->type) + ';');
    return statements;
}

std::string SqlModelConverter::Columns(const Class& type) const
{
    std::string columns = Model::IdKey;
    for (const Field* field : modelProcessor.GetFields(type))
        columns.append(", ").append(sqlName(field->name));
    return columns;
}

SqlQuery SqlModelConverter::InsertQuery(const Model& model) const
{
    SqlQuery query;
    std::string places;
    // SQL matches values to columns by position, so ToDictionary must give the id first and then
    // the fields in the order of Columns.
    for (const auto& [name, value] : modelProcessor.ToDictionary(model)) {
        const std::string place = "@p" + std::to_string(query.parameters.size());
        places.append(places.empty() ? "" : ", ").append(place);
        query.parameters[place] = value.as<std::string>() ? value.text() : toJson(value);
    }
    const Class& type = model.GetClass();
    query.text = "INSERT OR REPLACE INTO " + sqlName(type.name) + " (" + Columns(type) + ") VALUES (" + places + ");";
    return query;
}

} // namespace nightlatch
