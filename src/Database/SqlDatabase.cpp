/*
 * Runs statements on one SQL file. Open drops the earlier file and only notes the new path; the
 * first Execute opens it and later ones share it. Execute turns runtime errors into false.
 */
#include "Database/SqlDatabase.h"

#include "engine/core/log.h"

#include <stdexcept>

namespace nightlatch {

void SqlDatabase::Open(const std::string& dbName, bool isReadOnly)
{
    End();
    this->isReadOnly = isReadOnly;
    _path = DbPath() + dbName + ".db";
}

bool SqlDatabase::Execute(const SqlQuery& query, bool silent)
{
    // This refusal is logged even when silent is set.
    if (isReadOnly) {
        logError("SqlDatabase is Read Only and you are trying to write to it! (Query: " + query.text + ')');
        return false;
    }
    try {
        if (!_file)
            _file.emplace(_path);
        _file->run(query.text, query.parameters);
        return true;
    } catch (const std::runtime_error& error) {
        if (!silent)
            logError(std::string(error.what()) + " (Query: " + query.text + ')');
        return false;
    }
}

} // namespace nightlatch
