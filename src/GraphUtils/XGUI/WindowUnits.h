#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"
#include "XGUI/Names/XNames.h"

/// Windows and other parts of the interface, in graphs.
namespace nightlatch {

enum class QueueMode {
    Default, // after the popups that wait already
    NoQueue, // at once, whatever else is open
    Custom,  // after those of the queue that "Popup Queue" names, which is made when it is first named
};

/// Asks for a popup and waits until it is on the screen. Texts are written as everywhere, "TABLE.KEY" or "=Text":
///
///     { "Show X Popup": "Generic Yes Dismiss", "as": "question", "Labels Text": ["Tutorial.ready",
///     "Tutorial.ready_text"] }
class ShowXPopupWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    QueueMode queueMode = QueueMode::Default;
    ValueInput popupName, popupQueue;
    ValueInput labelsText, labelsVisibility, imagesSprite, imagesVisibility, buttonsInteractivity, buttonsVisibility;
    ValueOutput popup; // none if it could not be made

    void define(Ports& ports) override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

/// Waits for the player's answer:
///
///     { "Wait for X Popup": "{question}", "buttonsCount": 2, "Button 1": [...], "Popup Closed Otherwise": [...] }
class WaitXPopupWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    int buttonsCount = 0;
    ValueInput popup;
    std::vector<ControlOutput> buttons; // `exit` stands for a popup that was closed otherwise

    void define(Ports& ports) override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

/// { "Show X Frame": "Computer" }
class ShowXFrameWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    bool useDefaultContainer = true;
    ValueInput frameName, frameContainer;
    ValueOutput frame; // none if another frame was asked for before this one was there

    void define(Ports& ports) override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

/// An element of the interface, as soon as there is one of this name:
///
///     { "Get X Identifier": "Popups/RewardsSummary", "as": "rewards" }, "rewards.XPopup.Hide()"
class GetXIdentifierWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    bool waitIfNotExistsYet = true;
    bool includeInactive = false;
    ValueInput identifierName;
    ValueOutput identifier;

    void define(Ports& ports) override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

/// Begins a flow each time that a view shows another model, with the model:
///
///     { "On Model Bound": "{Object.card}", "as": "shown" }
class OnModelBound final : public EventUnit
{
public:
    ValueInput view;
    ValueOutput model;

    void define(Ports& ports) override;
    void listen(GraphRun& run) const override;
    void describe(Description& d) { d.mark(UnitTitle{"On Model Bound"}); }
};

/// A name that stands in one place of the graph: "values": { "shop": { "XFrameName Literal": "Shop" } }
template <class Name>
class XNameLiteralBase : public AbstractArchitectureUnit
{
public:
    Name name;
    ValueOutput output;

    void define(Ports& ports) override { ports.add(output, "Name"); }
    Value read(Flow&, const ValueOutput&) const override { return name.Name(); }

protected:
    void describeAs(Description& d, const char* title)
    {
        d.mark(UnitTitle{title});
        d.authored(NAMED(name));
    }
};

struct XCanvasNameLiteral : XNameLiteralBase<XCanvasName>
{
    void describe(Description& d) { describeAs(d, "XCanvasName Literal"); }
};
struct XFrameNameLiteral : XNameLiteralBase<XFrameName>
{
    void describe(Description& d) { describeAs(d, "XFrameName Literal"); }
};
struct XIdentifierNameLiteral : XNameLiteralBase<XIdentifierName>
{
    void describe(Description& d) { describeAs(d, "XIdentifierName Literal"); }
};
struct XPopupNameLiteral : XNameLiteralBase<XPopupName>
{
    void describe(Description& d) { describeAs(d, "XPopupName Literal"); }
};
struct XTooltipNameLiteral : XNameLiteralBase<XTooltipName>
{
    void describe(Description& d) { describeAs(d, "XTooltipName Literal"); }
};
struct XNametagNameLiteral : XNameLiteralBase<XNametagName>
{
    void describe(Description& d) { describeAs(d, "XNametagName Literal"); }
};

} // namespace nightlatch
