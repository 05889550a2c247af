#pragma once

#include "Utils/Engine.h"
#include "engine/services/asset_packs.h"

#include <exception>

namespace nightlatch {

/// Finds out how much there is still to be downloaded. Whoever wants to know looks at IsDone once a frame.
class DownloadSizeAsyncOperation : public Owner
{
public:
    enum class OperationStatus { None, Succeeded, Failed };

    bool IsDone = false;
    std::int64_t Result = 0; // in bytes
    OperationStatus Status = OperationStatus::None;
    std::exception_ptr OperationException;

protected:
    void Complete(OperationStatus status, std::exception_ptr exception = nullptr);
};

/// For packs that the store delivers.
class DownloadSizePackAsyncOperation final : public DownloadSizeAsyncOperation
{
public:
    explicit DownloadSizePackAsyncOperation(const std::vector<std::string>& assetPacks);

private:
    Task<> Ask();
    std::vector<Task<AssetPacks::Size>> assetPackSizeOperations; // of those that are not there yet
};

} // namespace nightlatch
