#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"

#include <string>

/// What windows and other parts of the interface are called. Each kind has names of its own, so that the name of a
/// popup cannot be taken for that of a frame. All are made from plain texts and compared by them. Those that the
/// content defines stand in tables beside this file: XFrameNames::Computer.
namespace nightlatch {

template <class Self>
class XName
{
public:
    /// A name in a table; it serves wherever the name is taken.
    struct Constant
    {
        const char* text;
    };

    XName() = default;
    XName(Constant name) : _name(name.text) {}
    XName(std::string name) : _name(std::move(name)) {}
    XName(const char* name) : _name(name) {}

    const std::string& Name() const { return _name; }
    operator const std::string&() const { return _name; }
    bool IsEmpty() const { return _name.empty(); }

    friend bool operator==(const Self& a, const Self& b) { return a.Name() == b.Name(); }
    void describe(Description& d) { d.authored(NAMED(_name)); }

private:
    std::string _name;
};

class XCanvasName : public XName<XCanvasName>
{
public:
    using XName::XName;
};

class XFrameName : public XName<XFrameName>
{
public:
    using XName::XName;
};

class XPopupName : public XName<XPopupName>
{
public:
    using XName::XName;
};

/// Of a single element: "HUD/Backpack".
class XIdentifierName : public XName<XIdentifierName>
{
public:
    using XName::XName;
};

/// Of a kind of label that floats over things of the world.
class XNametagName : public XName<XNametagName>
{
public:
    using XName::XName;
};

/// Of a kind of tooltip.
class XTooltipName : public XName<XTooltipName>
{
public:
    using XName::XName;
};

// Content writes the plain text.
template <class Self>
void readShort(XName<Self>& name, std::string_view text)
{
    static_cast<Self&>(name) = Self(std::string(text));
}
template <class Self>
std::string shortOf(const XName<Self>& name)
{
    return name.Name();
}

} // namespace nightlatch
