#pragma once

#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

#include <span>

/// What was shipped with the game, by address: the path below content/ without the file's ending, such as
/// "icons/lockpick". An asset is read once for all who ask, and stays until it is released. After a failure the next
/// one who asks tries again.
///
/// A kind of asset says how it is read. Only the first step runs on a worker, the second may be left out:
///
///     template <>
///     struct AssetLoader<Texture>
///     {
///         static constexpr const char* endings[] = {".png", ".jpg"};
///         static Picture read(const std::string& file) { return decodePicture(readFileNow(file)); }
///         static std::shared_ptr<const Texture> finish(Picture picture);
///     };
///
/// If read() takes a second text, addresses may name a part of a file: "icons/tools#lockpick".
namespace engine {

template <class T>
struct AssetLoader;

template <class T>
using Asset = std::shared_ptr<const T>;

namespace detail {

struct AssetFile
{
    std::string file; // empty if there is none
    std::string part;
};
/// Throws std::invalid_argument for an address that leaves content/.
AssetFile findAsset(const std::string& folder, std::string_view address, std::span<const char* const> endings);
std::vector<std::string> listAssets(std::string_view folder, std::span<const char* const> endings);

/// The assets of one kind.
template <class T>
class Assets : public Owner
{
public:
    Task<Asset<T>> load(const std::string& address)
    {
        if (const Asset<T> asset = loaded(address))
            return doneTask(asset);
        if (const auto known = loads.find(address); known != loads.end())
            return known->second;
        return loads.emplace(address, read(address)).first->second;
    }

    Asset<T> loadNow(const std::string& address)
    {
        if (const Asset<T> asset = loaded(address))
            return asset;
        const AssetFile found = findAsset(the<Folders>().shipped, address, Loader::endings);
        return found.file.empty() ? nullptr : assets[address] = finish(readFrom(found));
    }

    Asset<T> loaded(const std::string& address) const
    {
        const auto known = assets.find(address);
        return known == assets.end() ? nullptr : known->second;
    }

    void release(const std::string& address)
    {
        assets.erase(address);
        loads.erase(address);
    }

private:
    using Loader = AssetLoader<T>;

    static auto readFrom(const AssetFile& found)
    {
        if constexpr (requires { Loader::read(found.file, found.part); })
            return Loader::read(found.file, found.part);
        else if (found.part.empty())
            return Loader::read(found.file);
        else
            throw std::invalid_argument(found.file + " has no parts, so no " + found.part);
    }
    using Data = decltype(readFrom({}));

    static Asset<T> finish(Data data)
    {
        if constexpr (requires { Loader::finish(std::move(data)); })
            return Loader::finish(std::move(data));
        else
            return std::make_shared<const T>(std::move(data));
    }

    Task<Asset<T>> read(std::string address)
    {
        Task<Data> data = onWorker(*this, [folder = the<Folders>().shipped, address] {
            const AssetFile found = findAsset(folder, address, Loader::endings);
            if (found.file.empty())
                throw std::runtime_error(folder + '/' + address + ": no such asset");
            return readFrom(found);
        });
        Asset<T> asset;
        try {
            asset = finish(co_await std::move(data));
        } catch (...) {
            loads.erase(address);
            throw;
        }
        if (loads.erase(address)) // else it was released meanwhile
            assets.emplace(address, asset);
        co_return asset;
    }

    std::unordered_map<std::string, Asset<T>> assets;
    std::unordered_map<std::string, Task<Asset<T>>> loads;
};

template <class T>
Task<> tell(const Owner&, Task<Asset<T>> load, std::string address, std::function<void(const Asset<T>&)> onLoaded,
            std::function<void()> onFailure)
{
    Asset<T> asset;
    try {
        asset = co_await std::move(load);
    } catch (...) {
        logException(address);
    }
    if (asset)
        onLoaded(asset);
    else if (onFailure)
        onFailure();
}

} // namespace detail

/// Done at once if it is loaded. Throws what is wrong with it.
template <class T>
Task<Asset<T>> loadAsset(const std::string& address)
{
    return the<detail::Assets<T>>().load(address);
}

/// Calls `onLoaded` with the asset, or logs what is wrong and calls `onFailure`. At once if it is loaded.
template <class T>
void loadAsset(const Owner& owner, const std::string& address, std::function<void(const Asset<T>&)> onLoaded,
               std::function<void()> onFailure = {})
{
    detail::tell<T>(owner, loadAsset<T>(address), address, std::move(onLoaded), std::move(onFailure)).detach();
}

/// Keeps the main thread waiting. None if there is no such file; throws if there is one that is wrong.
template <class T>
Asset<T> loadAssetNow(const std::string& address)
{
    return the<detail::Assets<T>>().loadNow(address);
}

/// None unless it is loaded.
template <class T>
Asset<T> loadedAsset(const std::string& address)
{
    return the<detail::Assets<T>>().loaded(address);
}

/// Forgets it; it ends with the last who holds it.
template <class T>
void releaseAsset(const std::string& address)
{
    the<detail::Assets<T>>().release(address);
}

/// The addresses of all files of this kind in a folder below content/, sorted.
template <class T>
std::vector<std::string> assetsIn(std::string_view folder)
{
    return detail::listAssets(folder, AssetLoader<T>::endings);
}

/// An asset as a field of a model or component. Content writes its address, or "" for none.
template <class T>
struct AssetRef
{
    std::string address;

    explicit operator bool() const { return !address.empty(); }
    bool operator==(const AssetRef&) const = default;

    Task<Asset<T>> load() const { return loadAsset<T>(address); }
    Asset<T> loaded() const { return loadedAsset<T>(address); }
    void release() const { releaseAsset<T>(address); }

    void describe(Description& d) { d.authored(NAMED(address)); }
};
template <class T>
void readShort(AssetRef<T>& reference, std::string_view address)
{
    reference.address = address;
}
template <class T>
std::string shortOf(const AssetRef<T>& reference)
{
    return reference.address;
}

} // namespace engine
