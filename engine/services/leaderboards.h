#pragma once

#include "engine/core/task.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// Who is the best, board by board, the highest score first.
class Leaderboards
{
public:
    virtual ~Leaderboards() = default;

    struct Score
    {
        std::string player;
        std::int64_t value = 0;
    };
    struct Page
    {
        std::vector<Score> scores;
        std::optional<Score> own; // wherever it stands
    };
    virtual Task<Page> load(std::string board, int from, int count) = 0;
    /// A lower score than the one there changes nothing.
    virtual void report(const std::string& board, std::int64_t score) = 0;
    /// Opens the platform's window with all boards; false where it has none.
    virtual bool show() = 0;
};

} // namespace engine
