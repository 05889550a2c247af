/*
 * Adds graph units, helper objects and variable holders to the registry that the caller passes in,
 * then names the root objects for graphs. These are two separate registrations: units go by the
 * titles that their describe methods mark, while roots such as Global or Saved go by the names
 * that NameVariablesForGraphs adds.
 */
#include "GraphUtils/RegisterTypes.h"

#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "GraphUtils/Concurrency/ExclusiveFlows.h"
#include "GraphUtils/Concurrency/SubFlows.h"
#include "GraphUtils/Database/DatabaseUnits.h"
#include "GraphUtils/DebugOptions.h"
#include "GraphUtils/Input/InputHelpers.h"
#include "GraphUtils/Input/InputUnits.h"
#include "GraphUtils/Localization/LocalizedThingUnit.h"
#include "GraphUtils/Macro/CoroutineFlowUnits.h"
#include "GraphUtils/Macro/Macros.h"
#include "GraphUtils/Strings/StringNameUnits.h"
#include "GraphUtils/Units/ValueUnits.h"
#include "GraphUtils/Units/VariableUnits.h"
#include "GraphUtils/Variables/Config.h"
#include "GraphUtils/Variables/KnownObjects.h"
#include "GraphUtils/XGUI/WindowUnits.h"

namespace nightlatch {

void RegisterGraphUtilsTypes(Types& types)
{
    types.add<CoroutineFlowRegisterUnit, CoroutineFlowUnregisterUnit>();
    types.add<SplitCoroutineUnit, JoinCoroutineWaitUnit, CancelCoroutineUnit, SubFlowHandle>();
    types.add<EnterExclusiveFlowUnit, ExitExclusiveFlowUnit>();
    types.add<GetModelUnit, GetModelPropertyUnit, SetModelPropertyUnit, DatabaseUnit>();
    types.add<GetInputUnit, WaitForInputUnit, PlayerHelper, ControllerHelper, MapHelper>();
    types.add<LocalizedThingUnit>();
    types.add<StringNameUnit, SelectOnStringNameUnit, SwitchOnStringNameUnit>();
    types.add<CreateListEx, GetItemEx, PropertyGetUnit, PropertySetUnit>();
    types.add<GetConstantUnit, SetReactiveVariableUnit, OnReactivePropertyChanged>();
    types.add<ShowXPopupWaitUnit, WaitXPopupWaitUnit, ShowXFrameWaitUnit, GetXIdentifierWaitUnit>();
    types.add<OnModelBound>();
    // Each literal is added as a type of its own, because XNameLiteralBase gets its title only
    // from the struct that derives from it.
    types.add<XCanvasNameLiteral, XFrameNameLiteral, XIdentifierNameLiteral>();
    types.add<XPopupNameLiteral, XTooltipNameLiteral, XNametagNameLiteral>();
    types.add<SignalMacroRunner, DebugOptions>();
    types.add<GlobalVariables, SavedFlags>();
    types.add<BackButtonHelper, EnumExtensions, MissionObjectiveExHelper, LessonsHelper, LoadingScreenHelper>();
    // A new helper object needs both steps: its type in the list above and a name in
    // NameVariablesForGraphs, which FindVariable searches.
    NameVariablesForGraphs();
}

} // namespace nightlatch
