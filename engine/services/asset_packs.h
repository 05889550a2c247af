/*
 * Declares what the game asks of a store that delivers content in packs: whether one is there,
 * answered at once, and its size, which takes a task.
 */
#pragma once

#include "engine/core/task.h"

#include <cstdint>
#include <string>

namespace engine {

/// Parts of the content that the store delivers after the program.
class AssetPacks
{
public:
    virtual ~AssetPacks() = default;

    enum class Error {
        NoError,
        AppUnavailable,
        BundleUnavailable,
        NetworkError,
        AccessDenied,
        // Skips 5 and 6: AccessDenied is 4, and AppNotOwned ends up as 13.
        InsufficientStorage = 7,
        AssetBundleLoadingError,
        Canceled,
        InternalError,
        StoreNotFound,
        NetworkUnrestricted,
        AppNotOwned,
    };
    struct Size
    {
        Error error = Error::NoError;
        std::int64_t bytes = 0;
    };
    virtual bool isDownloaded(const std::string& pack) const = 0;
    virtual Task<Size> sizeOf(std::string pack) = 0;
};

} // namespace engine
