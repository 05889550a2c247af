#pragma once

#include "engine/core/task.h"
#include "engine/scene/object.h"

namespace engine {

/// An object that content describes once and the game makes again and again: a door, a lamp, a resident. Its file is
/// read and understood once; it stays loaded while the program runs.
class ObjectTemplate : public Owner
{
public:
    /// By its path below content/, such as "props/door". Throws what is wrong with the file.
    static std::shared_ptr<const ObjectTemplate> load(const std::string& path);
    /// The same without file work on the main thread.
    static Task<std::shared_ptr<const ObjectTemplate>> load(const Owner& owner, std::string path);

    /// Without a parent at the top of the present scene. An inactive one has had no hooks yet; otherwise it is as
    /// authored.
    Object& instantiate(Object* parent = nullptr, bool isActive = true) const;
    /// To look at.
    const Object& object() const { return *prototype; }

    explicit ObjectTemplate(std::unique_ptr<Object> prototype) : prototype(std::move(prototype)) {}

private:
    std::unique_ptr<Object> prototype;
};

} // namespace engine
