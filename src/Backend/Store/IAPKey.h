#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"

#include <string>

namespace nightlatch {

/// A product of the store, by the store's name for it. An offer with an empty key is not bought with real money.
class IAPKey
{
public:
    IAPKey() = default;
    explicit IAPKey(std::string id) : _id(std::move(id)) {}

    const std::string& Id() const { return _id; }
    bool IsEmpty() const { return _id.empty(); }

    bool operator==(const IAPKey&) const = default;
    void describe(Description& d) { d.authored(NAMED(_id)); }

private:
    std::string _id;
};

/// Some tables have written it with quotes of its own.
inline void readShort(IAPKey& key, std::string_view text)
{
    std::string id(text);
    std::erase(id, '"');
    key = IAPKey(std::move(id));
}
inline std::string shortOf(const IAPKey& key)
{
    return key.Id();
}

} // namespace nightlatch
