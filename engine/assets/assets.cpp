/*
 * Turns asset addresses into shipped files and back: findAsset() tries the endings in their order,
 * listAssets() strips them from the names in a folder.
 */
#include "engine/assets/assets.h"

namespace engine::detail {

AssetFile findAsset(const std::string& folder, std::string_view address, std::span<const char* const> endings)
{
    const std::size_t hash = std::min(address.find('#'), address.size());
    const std::string path = '/' + std::string(address.substr(0, hash));
    // With a slash at both ends one search finds ".." as a whole step anywhere: "../x" and "a/.."
    // throw, "a..b" passes.
    if ((path + '/').find("/../") != path.npos)
        throw std::invalid_argument("an asset lies below " + folder + ", and not at " + std::string(address));
    // For "icons/tools#lockpick" hash is 11 and the part "lockpick"; without a '#', min keeps
    // substr within the address.
    for (const char* ending : endings)
        if (fileExists(folder + path + ending))
            return {folder + path + ending, std::string(address.substr(std::min(hash + 1, address.size())))};
    return {};
}

std::vector<std::string> listAssets(std::string_view folder, std::span<const char* const> endings)
{
    std::vector<std::string> addresses;
    for (const std::string& name : filesIn(the<Folders>().shipped + '/' + std::string(folder)))
        for (const std::string_view ending : endings)
            if (name.ends_with(ending))
                addresses.push_back(std::string(folder) + '/' + name.substr(0, name.size() - ending.size()));
    return addresses;
}

} // namespace engine::detail
