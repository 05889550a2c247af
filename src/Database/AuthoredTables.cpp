#include "Database/AuthoredTables.h"

#include "Database/Hash128.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"

#include <algorithm>
#include <cstring>

namespace nightlatch {

namespace {

// Independent of the language in use. Only plain letters have two cases.
bool equalIgnoringCase(std::string_view a, std::string_view b)
{
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

} // namespace

std::string Static::DbPath() const
{
    return the<Folders>().shipped;
}

std::string Static::IdOfKey(std::string_view key) const
{
    const Hash128 hash = Hash128::Of(DatabaseName() + ('/' + std::string(key)));
    nightlatch::Guid guid;
    std::memcpy(guid.bytes.data(), &hash, guid.bytes.size());
    return ShortGuid::Encode(guid);
}

ModelPtr<Model> Static::GetModelByName(const Class& type, std::string_view modelName) const
{
    if (IsLoaded())
        for (Model* model : modelsOf(type.id))
            if (model->name && equalIgnoringCase(model->name.get(), modelName))
                return model;
    return nullptr;
}

} // namespace nightlatch
