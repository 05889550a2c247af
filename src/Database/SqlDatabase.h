#pragma once

#include "Utils/Engine.h"
#include "engine/files/sql_file.h"

#include <optional>

namespace nightlatch {

/// A statement with its parameters, "@p0" and so on.
struct SqlQuery
{
    std::string text;
    std::map<std::string, std::string> parameters;
};

/// A file of models for tools that ask with SQL; SqlModelConverter writes the statements.
class SqlDatabase
{
public:
    virtual ~SqlDatabase() = default;

    bool isReadOnly = true;
    /// The folder, with a slash at the end.
    virtual std::string DbPath() const { return ""; }

    /// Names the file "DBNAME.db". It is opened with the first statement.
    void Open(const std::string& dbName, bool isReadOnly);
    void End() { _file.reset(); }
    /// False, with an entry in the log unless it is to be silent, if that fails.
    bool Execute(const SqlQuery& query, bool silent = false);

private:
    std::string _path;
    std::optional<SqlFile> _file;
};

} // namespace nightlatch
