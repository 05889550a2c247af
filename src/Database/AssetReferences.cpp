/*
 * Turns the addresses kept in references into loaded sounds and pictures. Sounds go to the
 * engine's loader, and shipped pictures wait in a coroutine until the sprite is ready. A picture
 * of the web is first looked for in the player's cache folder, then downloaded, decoded and kept
 * on a worker. Failures are logged here, so callers need only handle the callbacks.
 */
#include "Database/AssetReferences.h"

#include "Utils/Logger.h"
#include "engine/audio/audio.h"
#include "engine/core/frame.h"
#include "engine/net/http.h"
#include "engine/ui/sprite.h"

namespace nightlatch {

namespace {

// The query is cut off before the name is searched, so a slash or dot in it can't mislead:
// "cat.png?v=2" gives ".png". The hash covers the whole address, so another query gets another
// file. A name without a dot gets no extension; without the min(), substr() would throw for it.
std::string cachePathOf(const std::string& url)
{
    const std::string place = url.substr(0, url.find_first_of("?#"));
    const std::string file = place.substr(place.rfind('/') + 1);
    return the<Folders>().player + "/cache/" + hashOf(url) + file.substr(std::min(file.rfind('.'), file.size()));
}

// These run on workers.
std::optional<Picture> readKept(const std::string& path)
{
    if (!fileExists(path))
        return std::nullopt;
    try {
        return decodePicture(readFileNow(path));
    } catch (const std::exception&) {
        deleteFile(path); // so that it is downloaded again
        return std::nullopt;
    }
}

// Decoding comes first, so a download that is no picture throws before anything is written. The
// file holds PNG data whatever extension its path has.
Picture keep(const std::string& path, const Bytes& download)
{
    Picture picture = decodePicture(download);
    try {
        replaceFile(path, encodePng(picture));
    } catch (const std::runtime_error& error) { // it can be shown all the same
        logError(std::string("Unable to keep a picture: ") + error.what());
    }
    return picture;
}

// The texts and the callback are taken by value because the coroutine goes on after its caller has
// returned.
Task<> loadRemote(const Owner& owner, std::string url, std::function<void(const Sprite&)> onSpawn)
{
    const std::string path = cachePathOf(url);
    const Task<std::optional<Picture>> read = onWorker(owner, [path] { return readKept(path); });
    std::optional<Picture> picture = co_await read;
    if (!picture)
        try {
            const Task<HttpResult> download = httpGet(owner, url);
            HttpResult result = co_await download;
            if (!result)
                throw std::runtime_error(result.error);
            const Task<Picture> decoded =
                onWorker(owner, [path, bytes = std::move(result.bytes)] { return keep(path, bytes); });
            picture = co_await decoded;
        } catch (const std::runtime_error& error) {
            Logger::Log(Channel::Architecture, Priority::FatalError,
                        "Error while downloading " + url + ' ' + error.what());
        }
    // A failed download still reaches `onSpawn`, with an empty sprite; there is no cancel callback
    // on this path.
    if (onSpawn)
        onSpawn(picture ? Sprite(std::move(*picture)) : Sprite());
}

Task<> loadSprite(const Owner&, std::string address, std::function<void(const Sprite&)> onSpawn,
                  std::function<void()> onCancel)
{
    const Sprite sprite(address);
    // `sprite` can be captured by reference, as it lives in the coroutine's frame for the whole
    // wait.
    if (sprite && !sprite.isLoaded())
        co_await until([&sprite] { return sprite.isLoaded(); });
    // In the place of a missing picture stands an icon of another name.
    if (sprite && (!sprite.get()->icon || the<Styles>().icons.contains(address))) {
        if (onSpawn)
            onSpawn(sprite);
        co_return;
    }
    logError("Unable to load sprite asset = " + address);
    if (onCancel)
        onCancel();
}

} // namespace

void AudioClipRef::Load(const Owner& owner, std::function<void(const Asset<AudioClip>&)> onSpawn,
                        std::function<void()> onCancel) const
{
    if (!onSpawn) // it is loaded all the same
        onSpawn = [](const Asset<AudioClip>&) {};
    // The address is copied because the reference itself may be gone by the time a load fails.
    loadAsset<AudioClip>(owner, guid, std::move(onSpawn), [address = guid, onCancel = std::move(onCancel)] {
        logError("Unable to load AudioClip asset = " + address);
        if (onCancel)
            onCancel();
    });
}

Sprite SpriteRef::Get() const
{
    return Sprite(guid);
}

void SpriteRef::Load(const Owner& owner, std::function<void(const Sprite&)> onSpawn,
                     std::function<void()> onCancel) const
{
    loadSprite(owner, guid, std::move(onSpawn), std::move(onCancel)).detach();
}

std::string RemoteSpriteRef::Url() const
{
    return guid.starts_with("http://") || guid.starts_with("https://") ? guid : "";
}

void RemoteSpriteRef::Load(const Owner& owner, std::function<void(const Sprite&)> onSpawn,
                           std::function<void()> onCancel) const
{
    // Only addresses that are not of the web pass `onCancel` on.
    if (Url().empty())
        SpriteRef::Load(owner, std::move(onSpawn), std::move(onCancel));
    else
        loadRemote(owner, Url(), std::move(onSpawn)).detach();
}

} // namespace nightlatch
