#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Platform/IPlatformSaveGameManager.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAuthorizationService;

/// Keeps the copy where the device keeps saved games. It is only written: the program starts with its own save, or a
/// new game.
class AndroidSaveGameManager final : public Owner, public IPlatformSaveGameManager, public ILifetime
{
public:
    static constexpr char SaveFileName[] = "Default.dat";

    Task<> Initialize() override;
    void Dispose() override {}

    bool IsAvailable() const override;
    Task<bool> Save(Bytes save, std::string game) override;
    Task<std::optional<Bytes>> Load() override { return doneTask(std::optional<Bytes>()); }
    void describe(Description& d);

private:
    Inject<IAuthorizationService> _authorization;
    bool _isOpen = false, _isWriting = false;
};

} // namespace nightlatch
