/*
 * Reads the table of each kind of window from its JSON file and answers which template belongs to
 * a name. A lookup of an unknown name throws. CheckWindowNames applies the same tables to names
 * found in content, so that a wrong one is reported before a window is asked for.
 */
#include "XGUI/Internal/XInternalDatabases.h"

#include "Utils/EnginePath.h"
#include "engine/core/content.h"

#include <stdexcept>

namespace nightlatch {

XInternalDatabase::XInternalDatabase(const char* kind) : kind(kind)
{
    // The kind gives the file by a plain "s": "popup" reads ui/windows/popups.json.
    const std::string file = EnginePath::StreamingAssets() + "ui/windows/" + kind + "s.json";
    if (fileExists(file))
        readValue(typeOf<XInternalDatabase>, this, readJson(file), file, this->kind + 's');
}

void XInternalDatabase::describe(Description& d)
{
    d.authored(NAMED(targetCanvas, Entries));
}

const std::string& XInternalDatabase::PrefabAsset(const std::string& name) const
{
    const auto found = Entries.find(name);
    if (found == Entries.end())
        throw std::out_of_range("Cannot find " + kind + ": " + name);
    return found->second;
}

namespace {

template <class Name, class Windows>
void CheckName(const Type& type, const void* value)
{
    if (&type != &typeOf<Name>)
        return;
    const std::string& name = static_cast<const Name*>(value)->Name();
    // An empty name passes, as a field may name no window. The first check for a kind also loads
    // its table.
    if (!name.empty() && !the<Windows>().Entries.contains(name))
        throw std::invalid_argument("no window is called " + name);
}

} // namespace

void CheckWindowNames(const Type& type, const void* value)
{
    // At most one of these acts on a value, since the types of names differ; the others return at
    // once.
    CheckName<XFrameName, XFrameInternalDatabase>(type, value);
    CheckName<XPopupName, XPopupInternalDatabase>(type, value);
    CheckName<XTooltipName, XTooltipInternalDatabase>(type, value);
    CheckName<XNametagName, XNametagInternalDatabase>(type, value);
}

} // namespace nightlatch
