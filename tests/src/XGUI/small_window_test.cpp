/*
 * Builds a complete window from a few lines: a bag of things, one view for each thing, a pool that
 * makes those views and a popup that shows them. The popup binds the bag to BagView, whose pool
 * follows the list and keeps one row for each thing. Pressing the button of a row raises OnSell
 * with its thing, BagView removes that thing from the model, and the row goes because the list
 * changed. The views do not remove rows themselves.
 */
#include "Binder/ModelPopup.h"
#include "Binder/RegisterTypes.h"
#include "Binder/ViewPool.h"
#include "WindowsTest.h"
#include "XGUI/XButton.h"
#include "engine/ui/text.h"

using namespace nightlatch;

namespace {

struct Thing : Model
{
    Property<int> price;
    void describe(Description& d)
    {
        Model::describe(d);
        d.saved(NAMED(price));
    }
};
struct Bag : Model
{
    PropertyList<ModelPtr<Thing>> things;
};

// The window of src/XGUI/README.md; its templates are content/bag.json and content/thing.json.

class ThingView final : public View<Thing>
{
public:
    // Reports which thing is to go and leaves the removal to the listener, since a row does not
    // know the bag it belongs to.
    void Sell() { OnSell.raise(Model()); }
    Event<const ModelPtr<Thing>&> OnSell;

    void describe(Description& d)
    {
        View::describe(d);
        // Registered so that Sell can be invoked from the authored window as well as from code.
        d.operation<&ThingView::Sell>();
    }
};

class ThingPool final : public ViewPool<ThingView, Thing>
{
};

class BagView final : public View<Bag>
{
public:
    void describe(Description& d)
    {
        View::describe(d);
        d.authored(NAMED(rows));
    }

protected:
    // May be called with null, and then no rows are followed. The callback connects each row it is
    // given to the removal of its thing; both this connection and the following of the list are
    // tied to Disposables.
    void ModelBound(const ModelPtr<Bag>& bag) override
    {
        if (bag)
            rows->Follow(Disposables, bag->things, [this](ThingView& row) {
                row.OnSell.connect(Disposables,
                                   [this](const ModelPtr<Thing>& thing) { Model()->things.remove(thing); });
            });
    }

private:
    Ref<ThingPool> rows;
};

TEST_F(WindowsTest, ASmallWindowTakesFewLines)
{
    // These types must be known before the popup is created, because its content is made from
    // templates that use them.
    RegisterBinderTypes(the<Types>());
    the<Types>().add<ThingView, ThingPool, BagView>();
    const ModelPtr<Bag> bag = Model::Create<Bag>();
    for (int i = 1; i <= 10; ++i) {
        const ModelPtr<Thing> thing = Model::Create<Thing>();
        thing->price.set(i);
        bag->things.add(thing);
    }
    CreatePopup(listener, "Bag", bag).AddToQueue();
    const auto prices = [] {
        std::string prices;
        // Joins the texts found below Popups, so the result shows the number of rows, their order
        // and their prices at once.
        for (const Text* const text : the<Scenes>().findPath("Popups")->allBelow<Text>(true))
            prices += text->text + ' ';
        return prices;
    };
    // Templates are read while frames pass, so the rows are awaited rather than checked directly.
    RunUntil([&] { return prices() == "1 $ 2 $ 3 $ 4 $ 5 $ 6 $ 7 $ 8 $ 9 $ 10 $ "; });
    // Index 1 is the second button, that of the row with price 2. No frame is run before the
    // check, so the row must vanish during the press itself.
    the<Scenes>().findPath("Popups")->allBelow<XButton>(true)[1]->ExecutePress();
    EXPECT_EQ(prices(), "1 $ 3 $ 4 $ 5 $ 6 $ 7 $ 8 $ 9 $ 10 $ ");
}

} // namespace
