/*
 * Runs single SQL statements on one SQLite file that stays open as long as the object. run()
 * prepares, binds, steps to the end and finalizes, and errors in these steps meet in fail().
 */
#include "engine/files/sql_file.h"

#include <algorithm>
#include <cctype>
#include <sqlite3.h>
#include <stdexcept>

namespace engine {

std::string sqlName(std::string_view name)
{
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    if (std::all_of(name.begin(), name.end(), isPlain) && !sqlite3_keyword_check(name.data(), int(name.size())))
        return std::string(name);
    return '"' + std::string(name) + '"';
}

SqlFile::SqlFile(const std::string& path) : path(path), file(nullptr, sqlite3_close)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(path.c_str(), &opened);
    // SQLite usually gives a handle even on failure. It is kept before the check, so that fail()
    // can read the reason and it still gets closed.
    file.reset(opened);
    if (result != SQLITE_OK)
        fail();
}

void SqlFile::run(const std::string& statement, const std::map<std::string, std::string>& parameters)
{
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(file.get(), statement.c_str(), -1, &prepared, nullptr) != SQLITE_OK)
        fail();
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> ends(prepared, sqlite3_finalize);
    // A name that the statement lacks has index 0, which fails to bind. SQLITE_STATIC spares a
    // copy: the values outlive the statement.
    for (const auto& [name, value] : parameters)
        if (sqlite3_bind_text(prepared, sqlite3_bind_parameter_index(prepared, name.c_str()), value.data(),
                              int(value.size()), SQLITE_STATIC) != SQLITE_OK)
            fail();
    int result = SQLITE_ROW;
    while (result == SQLITE_ROW)
        result = sqlite3_step(prepared);
    if (result != SQLITE_DONE)
        fail();
}

void SqlFile::fail() const
{
    throw std::runtime_error(path + ": " + sqlite3_errmsg(file.get()));
}

} // namespace engine
