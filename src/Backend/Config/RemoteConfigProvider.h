#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Config/IConfigProvider.h"
#include "engine/core/bytes.h"
#include "engine/core/dates.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// Takes the values from where the setting "remoteConfiguration" says, when the program starts: an address of the web,
/// or the path of a file on this device. There they stand as one JSON object, { "BanTime": 20 }. What it lacks or
/// has wrong, and all without such a setting, has its built-in value.
///
/// Whoever does not answer soon is not waited for. Then, and when its values are fresh anyway, those of the last
/// time count.
class RemoteConfigProvider final : public Owner, public IConfigProvider, public ILifetime
{
public:
    static constexpr const char* AddressSetting = "remoteConfiguration";
    static constexpr TimeSpan CacheExpiration = TimeSpan::minutes(10);

    RemoteConfigProvider();
    /// Whatever goes wrong is logged and does not keep the program from starting.
    Task<> Initialize() override;
    void Dispose() override {}
    std::vector<std::string> GetKeysByPrefix(std::string_view prefix) const override;
    void describe(Description& d);

protected:
    const Value& GetValue(std::string_view key) const override;

private:
    /// Takes over what can be used of an object of values, and gives it back.
    Value Activate(const Value& fetched, const std::string& source);
    Task<Bytes> Fetch(std::string address);

    std::map<std::string, Value, std::less<>> values;
};

} // namespace nightlatch
