#pragma once

#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class NoiseTemplate;
class SkillTemplate;

/// A door, window, safe or gate.
class Openable : public Model
{
public:
    LocalizedThing displayName;
    AssetReference visualPrefab;                   // what it looks like
    TemplateReference<SkillTemplate> openingSkill; // needed to open it
    TemplateReference<NoiseTemplate> openNoise, closeNoise, breakNoise;
    TemplateReference<NoiseTemplate> enterNoise, throwNoise; // of somebody, or something, that goes through
    // How it is in the beginning.
    bool disabled = false, opened = false, locked = false, broken = false;
    bool canBreak = false;
    bool openedAlertable = false, brokenAlertable = false; // whether residents are alarmed when they see it so
    bool seeThrough = false;

    // How it is now.
    Property<bool> isDisabled, isOpened, isLocked, isBroken;
    Property<bool> allowBreak;
    Property<bool> isOpenedAlertable, isBrokenAlertable;
    Property<bool> canSeeThrough;
    Property<bool> npcOpenedAlerted, npcBrokenAlerted; // a resident has seen it so

    void describe(Description& d);

    /// Makes it as in the beginning; who has seen it stays known.
    void Reset();
};

} // namespace nightlatch
