#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

struct sqlite3;

namespace engine {

/// Of a table or column, in quotes if it needs them, as "Order" does.
std::string sqlName(std::string_view name);

/// A file of tables that SQL changes. Everything throws std::runtime_error with the path and the reason.
class SqlFile
{
public:
    /// Made if there is none.
    explicit SqlFile(const std::string& path);

    /// A single statement. Values never stand in its text, but come as parameters by their names there, such as "@p0".
    void run(const std::string& statement, const std::map<std::string, std::string>& parameters = {});

private:
    [[noreturn]] void fail() const;
    std::string path;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> file;
};

} // namespace engine
