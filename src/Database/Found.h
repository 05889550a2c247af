#pragma once

#include "Database/ModelReference.h"

namespace nightlatch {

/// The models that a list of references points at, in its order, without those that are not found. The list may be an
/// authored one, which may be missing:
///
///     for (const auto& day : Found(event.Days)) ...
///
/// It is a copy: the list may change while one walks.
template <class References>
auto Found(const References& references)
{
    if constexpr (requires { references.List(); }) {
        const auto* const list = references.List();
        return list ? Found(*list) : decltype(Found(*list))();
    } else {
        std::vector<ModelPtr<typename References::value_type::Target>> models;
        for (const auto& reference : references)
            if (auto model = reference.Model())
                models.push_back(std::move(model));
        return models;
    }
}

/// A single one, if it is found, and then those of a list.
template <class Reference, class References>
auto Found(const Reference& first, const References& rest)
{
    auto models = Found(rest);
    if (auto model = first.Model())
        models.insert(models.begin(), std::move(model));
    return models;
}

} // namespace nightlatch
