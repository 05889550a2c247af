/*
 * Checks a single value of the content while it is read: a localized text must exist in its table,
 * and an asset's address must lead to a shipped file or a known style. Values of other types pass
 * unchecked.
 */
#include "Database/ContentChecks.h"

#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Utils/EnginePath.h"
#include "engine/ui/sprite.h"

#include <filesystem>
#include <set>

namespace nightlatch {

namespace {

/// Files by their addresses, and folders, which films are made of.
struct Shipped
{
    Shipped()
    {
        namespace fs = std::filesystem;
        // Extensions are dropped, as content writes addresses without them: "pictures/crowbar.png"
        // is found as "pictures/crowbar".
        const fs::path content = EnginePath::StreamingAssets();
        for (const auto& file :
             fs::recursive_directory_iterator(content, fs::directory_options::follow_directory_symlink))
            addresses.insert(file.path().lexically_relative(content).replace_extension());
    }
    std::set<std::string> addresses;
};

bool IsAsset(const Type& type)
{
    // An address is read through `toText`, so a type without it can't be checked. Classes derived
    // from AssetReference count as well.
    return type.kind == Kind::Record && type.toText &&
           (&type == &typeOf<Sprite> || type.record().view(idOf<AssetReference>()) ||
            type.record().name.starts_with("AssetRef<"));
}

} // namespace

void CheckReferences(const Type& type, const void* value)
{
    if (&type == &typeOf<LocalizedThing>) {
        const auto& text = *static_cast<const LocalizedThing*>(value);
        // A lookup that gives back "table.key" itself is taken as a missing text. Empty and custom
        // texts have no entry to look for.
        if (!text.IsEmpty() && !text.UseCustom() && text.GetLocalizedString() == text.table + '.' + text.key)
            throw std::invalid_argument("there is no text " + text.table + '.' + text.key);
    } else if (IsAsset(type)) {
        const Value written = type.toText(value);
        const std::string& address = written.text();
        const Styles& styles = the<Styles>();
        const bool isOfTheWeb =
            &type == &typeOf<RemoteSpriteRef> && !static_cast<const RemoteSpriteRef*>(value)->Url().empty();
        // An empty address means no asset and passes. What follows a '#' names a part inside the
        // file, so for "sheet#3" only "sheet" is looked up.
        const bool isThere = address.empty() || isOfTheWeb || styles.icons.contains(address) ||
                             styles.boxes.contains(address) || styles.frames.contains(address) ||
                             the<Shipped>().addresses.contains(address.substr(0, address.find('#')));
        if (!isThere)
            throw std::invalid_argument("there is no picture, sound or other file " + address);
    }
}

} // namespace nightlatch
