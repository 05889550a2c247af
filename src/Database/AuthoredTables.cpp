/*
 * Finds authored models by key or by name. Ids are computed from the key instead of being stored,
 * so content can be compiled again without breaking references to it.
 */
#include "Database/AuthoredTables.h"

#include "engine/core/bytes.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"

#include <algorithm>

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
    // The table's name is hashed too: one key gives different ids in Static and Templates.
    // Renaming a table or a key changes the id.
    Guid guid;
    std::ranges::copy(fromHex(hashOf(DatabaseName() + ('/' + std::string(key)))), guid.bytes.begin());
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
