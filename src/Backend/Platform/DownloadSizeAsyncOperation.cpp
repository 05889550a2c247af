/*
 * Asks for the size of each pack that is not downloaded yet and adds up the answers. The
 * constructor collects the requests and starts Ask, which ends in a single call of Complete. With
 * nothing to download the operation succeeds with 0 bytes.
 */
#include "Backend/Platform/DownloadSizeAsyncOperation.h"

#include "engine/core/enums.h"
#include "engine/core/runtime.h"
#include "engine/services/services.h"

#include <stdexcept>

namespace nightlatch {

void DownloadSizeAsyncOperation::Complete(OperationStatus status, std::exception_ptr exception)
{
    Status = status;
    OperationException = std::move(exception);
    // Set last, so that whoever sees it finds the status and exception in place.
    IsDone = true;
}

DownloadSizePackAsyncOperation::DownloadSizePackAsyncOperation(const std::vector<std::string>& assetPacks)
{
    if (AssetPacks* const packs = the<Services>().assetPacks.get()) // else all was shipped with the game
        for (const std::string& pack : assetPacks)
            if (!packs->isDownloaded(pack))
                assetPackSizeOperations.push_back(packs->sizeOf(pack));
    Ask().detach();
}

Task<> DownloadSizePackAsyncOperation::Ask()
{
    std::int64_t sum = 0;
    auto error = AssetPacks::Error::NoError;
    for (const Task<AssetPacks::Size>& operation : assetPackSizeOperations) {
        // Counts as failed beforehand, which stands if the await throws.
        AssetPacks::Size size{AssetPacks::Error::InternalError};
        try {
            size = co_await operation;
        } catch (const std::exception&) { // an answer as any other
        }
        sum += size.bytes;
        // The first error is kept and later ones do not replace it. One failed pack fails the
        // whole operation, and Result then stays 0.
        if (error == AssetPacks::Error::NoError)
            error = size.error;
    }
    if (error != AssetPacks::Error::NoError)
        co_return Complete(OperationStatus::Failed, std::make_exception_ptr(std::runtime_error(
                                                        "Failed to retrieve pending assetPack size " + textOf(error))));
    Result = sum;
    Complete(OperationStatus::Succeeded);
}

} // namespace nightlatch
