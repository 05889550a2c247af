#pragma once

#include "Utils/Engine.h"

#include <cstddef>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {
class Value;
}

namespace nightlatch {

class Model;

namespace detail {

// Not inline, so that a mere declaration of the model's class is enough to hold it.
void hold(const Model* model);
void release(const Model* model);
bool areSame(const Model* a, const Model* b);
[[noreturn]] void throwNoModel();
void show(const Model* model, Value& value);
bool take(const Value& value, const std::type_info& pointerToWanted, Model*& model);

} // namespace detail

/// Keeps a model alive, in a table or out of it. Tables, references and all code that needs a model longer than for one
/// call hold it by this:
///
///     const ModelPtr<Item> lockpick = DB::Dynamic().Instantiate(*kind);
///
/// It can be none; using none throws std::logic_error. Two are equal when both are none or their models have the same
/// id.
template <class T>
class ModelPtr
{
public:
    using Target = T;

    ModelPtr(std::nullptr_t = nullptr) {}
    ModelPtr(T* model) : model(model) { detail::hold(this->model); }
    ModelPtr(const ModelPtr& other) : model(other.model) { detail::hold(model); }
    ModelPtr(ModelPtr&& other) noexcept : model(std::exchange(other.model, nullptr)) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) ModelPtr(const ModelPtr<U>& other)
        : ModelPtr(other.get())
    {
    }
    /// For whoever knows that the model is a T, which may be a mere declaration.
    static ModelPtr trust(ModelPtr<Model> model)
    {
        ModelPtr trusted;
        std::swap(trusted.model, model.model);
        return trusted;
    }
    ModelPtr& operator=(ModelPtr other) noexcept { return std::swap(model, other.model), *this; }
    ~ModelPtr() { detail::release(model); }

    T* get() const { return static_cast<T*>(model); }
    T* operator->() const { return model ? get() : (detail::throwNoModel(), nullptr); }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return model != nullptr; }

    /// None when the model is no U.
    template <class U>
    ModelPtr<U> as() const
    {
        return dynamic_cast<U*>(get());
    }

    template <class U>
    bool operator==(const ModelPtr<U>& other) const
    {
        return detail::areSame(model, other.get());
    }
    bool operator==(const Model* other) const { return detail::areSame(model, other); }
    bool operator==(std::nullptr_t) const { return !model; }

    // Graphs see the model itself.
    friend void showTarget(const ModelPtr& pointer, Value& value) { detail::show(pointer.model, value); }
    friend bool setTarget(ModelPtr& pointer, const Value& value)
    {
        Model* found = nullptr;
        const bool fits = detail::take(value, typeid(T*), found);
        pointer = trust(fits ? found : nullptr);
        return fits;
    }

private:
    template <class U>
    friend class ModelPtr;
    Model* model = nullptr;
};

} // namespace nightlatch
