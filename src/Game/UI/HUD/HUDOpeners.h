#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IInput;
class IInventoryManager;
class ISavegameManager;
class XPopup;

/// The backpack on the screen: it fills up with its weight, and is opened and closed by its key or a tap.
class InventoryButtonHandler final : public ArchitectureBehaviour
{
public:
    void SetBarFill(int itemsWeight);
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void OnOpenInventory();

    Inject<ISavegameManager> _savegameManager;
    Inject<IInventoryManager> _inventoryManager;
    Inject<IInput> _input;
    Ref<Image> barFill;
    Ref<XPopup> _backpack; // while it is open
};

/// What the SimpleFrameShowButton beside it shows comes and goes by a key, too, while the player has his hands free.
class FrameShownByKey final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IInput> _input;
    std::string action; // by its name
};

/// Stops the game: by a tap, or by the back button when there is nothing else to go back from.
class PauseButton final : public ArchitectureBehaviour
{
public:
    void Show();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    bool _isComing = false;
};

/// A button to the skills.
class SkillTreeOpener final : public ArchitectureBehaviour
{
public:
    void OnClick();
    void describe(Description& d);
};

} // namespace nightlatch
