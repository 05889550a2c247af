#pragma once

#include "XGUI/Names/XNames.h"

#include <map>

/// Which windows there are: a name leads to the object template that the window is made from, and to the canvas that it
/// stands on. Designers write them in content/ui/windows/; they are read at first use:
///
///     the<XPopupInternalDatabase>().PrefabAsset("Generic Ok")
namespace nightlatch {

class XInternalDatabase
{
public:
    XCanvasName targetCanvas;
    std::map<std::string, std::string> Entries; // paths of templates by names

    /// Throws std::out_of_range "Cannot find popup: NAME".
    const std::string& PrefabAsset(const std::string& name) const;

    XInternalDatabase() = default;
    void describe(Description& d);

protected:
    /// Without a file for it, there are no windows of the kind.
    explicit XInternalDatabase(const char* kind);

private:
    std::string kind;
};

/// These stand below the XFrameContainer that shows them, not on a canvas of their own.
struct XFrameInternalDatabase : XInternalDatabase
{
    XFrameInternalDatabase() : XInternalDatabase("frame") {}
};
struct XPopupInternalDatabase : XInternalDatabase
{
    XPopupInternalDatabase() : XInternalDatabase("popup") {}
};
struct XTooltipInternalDatabase : XInternalDatabase
{
    XTooltipInternalDatabase() : XInternalDatabase("tooltip") {}
};
struct XNametagInternalDatabase : XInternalDatabase
{
    XNametagInternalDatabase() : XInternalDatabase("nametag") {}
};

/// For the<ContentChecks>().value: throws std::invalid_argument for a window that content names and that is none.
void CheckWindowNames(const Type& type, const void* value);

} // namespace nightlatch
