#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

#include <set>

/// What only one flow at a time may do, such as to show a message:
///
///     { "Enter Exclusive Flow": "Messages" }, ..., "Exit Exclusive Flow"
namespace nightlatch {

/// Held by the flow that has entered and by those that split off it. It is free again when one of them exits, or when
/// the last of them has ended, however that came.
class ExclusiveKey
{
public:
    ExclusiveKey(std::string name, std::shared_ptr<std::set<std::string>> locks)
        : name(std::move(name)), locks(std::move(locks))
    {
    }
    ExclusiveKey(const ExclusiveKey&) = delete;
    ~ExclusiveKey() { Release(); }

    const std::string name;
    void Release();

private:
    std::shared_ptr<std::set<std::string>> locks; // none once it is released
};

class ExclusiveLocker
{
public:
    static constexpr const char* KEY_HOLDER_NAME = "ExclusiveLocker.KEY_HOLDER_NAME";

    /// None while somebody else has it.
    std::shared_ptr<ExclusiveKey> TryLock(const std::string& key);

private:
    const std::shared_ptr<std::set<std::string>> locks = std::make_shared<std::set<std::string>>();
};

class EnterExclusiveFlowUnit final : public AbstractArchitectureWaitUnit
{
public:
    ValueInput key;

    void define(Ports& ports) override;
    void describe(Description& d) { d.mark(UnitTitle{"Enter Exclusive Flow"}); }

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

class ExitExclusiveFlowUnit final : public ActionUnit
{
public:
    void act(Flow& flow) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Exit Exclusive Flow"}); }
};

} // namespace nightlatch
