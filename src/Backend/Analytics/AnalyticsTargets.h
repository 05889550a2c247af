#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Analytics/IAnalyticsTarget.h"
#include "engine/core/inject.h"
#include "engine/core/value.h"

namespace nightlatch {

class IAuthorizationService;

/// What the targets have in common: each starts with who plays, and sends nothing where no such service is to be had.
class AbstractAnalyticsTarget : public Owner, public IAnalyticsTarget, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

protected:
    explicit AbstractAnalyticsTarget(const char* service) : service(service) {}
    void Send(const std::string& event, Value::Map parameters) const;

private:
    const char* service;
    Inject<IAuthorizationService> _authorizationService;
};

/// Named events with typed parameters: what the player does and buys.
class AppAnalyticsTarget final : public AbstractAnalyticsTarget
{
public:
    AppAnalyticsTarget() : AbstractAnalyticsTarget("app") {}
    void Report(EventTypes type, const std::vector<Parameter>& parameters) override;
    void Custom(const std::string& eventName, const std::vector<Parameter>& parameters) override;
    void describe(Description& d);
};

/// Events of a few fixed kinds: how the game's economy and its levels work.
class GameplayAnalyticsTarget final : public AbstractAnalyticsTarget
{
public:
    GameplayAnalyticsTarget() : AbstractAnalyticsTarget("gameplay") {}
    void Report(EventTypes type, const std::vector<Parameter>& parameters) override;
    void Custom(const std::string& eventName, const std::vector<Parameter>& parameters) override;
    void describe(Description& d);
};

/// Custom events only.
class EngineAnalyticsTarget final : public AbstractAnalyticsTarget
{
public:
    EngineAnalyticsTarget() : AbstractAnalyticsTarget("engine") {}
    void Dispose() override;
    void Report(EventTypes, const std::vector<Parameter>&) override {}
    void Custom(const std::string& eventName, const std::vector<Parameter>& parameters) override;
    void describe(Description& d);
};

} // namespace nightlatch
