#pragma once

#include "Database/ModelPtr.h"

namespace nightlatch {

/// Something that shows a model.
class IView
{
public:
    virtual ~IView() = default;
    virtual ModelPtr<Model> BoundModel() const = 0;
};

/// For components in or below a view that want to hear what it shows.
template <class T>
class ILocalViewListener
{
public:
    virtual ~ILocalViewListener() = default;
    virtual void ModelBound(const ModelPtr<T>& newModel) = 0;
};

} // namespace nightlatch
