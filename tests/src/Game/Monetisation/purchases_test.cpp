/*
 * Plays purchases for real money against a store that takes payment at once, with signed receipts
 * and real save files in a temporary folder. A purchase puts a receipt into paid and calls onPaid,
 * which raises purchaseCompleted; the game then checks the receipt, gives the diamonds, saves, and
 * finishes the transaction, which removes the receipt. Tests replace onPaid to step in between the
 * payment and the news of it, and call frame to let the rest of the work go on.
 */
#include "tests/src/Game/Monetisation/ShopTest.h"

#include "Data/Signals/GameSignals.h"
#include "Database/RemoteDatabaseInitializer.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "engine/services/services.h"
#include "engine/services/signature.h"

#include <filesystem>

using namespace nightlatch;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The store below signs with the first, and the game is given the second as its setting storeKey.
// Replace them only together.
constexpr char SigningKey[] = "Hc/Xe8tn38IScJlMozZooC4cZHwh3alJ227z/+4f3X0=";
constexpr char StoreKey[] = "5C+1D0j21JgGMAFkOScn7DyjIWWaaw9QmtrXD5UGdH8=";

/// Takes the money at once.
struct FakeStore final : Store
{
    // Paid for and not finished yet. An empty list after a purchase tells that the game has closed
    // it.
    std::vector<Receipt> paid;
    Product product{"diamonds", "Diamonds", "", "4.99", "4.99 $", "USD", 4.99};

    Task<> start() override { return doneTask(); }
    bool isReady() const override { return true; }
    const Product* find(const std::string& id) const override { return id == product.id ? &product : nullptr; }
    void purchase(const std::string& id, const std::string& note) override
    {
        Receipt receipt{"transaction " + std::to_string(++count), id, note};
        receipt.isPurchased = true;
        // The signature covers this text and not the fields beside it. A test that changes a field
        // alone gets a receipt that disagrees with what was signed.
        receipt.json = toJson(Value::Map{{"transaction", receipt.transaction}, {"product", id}, {"note", note}});
        receipt.signature = sign(SigningKey, receipt.json);
        // Stored before onPaid runs, since the tests already read the list in there.
        paid.push_back(receipt);
        onPaid();
    }
    std::vector<Receipt> receipts() const override { return paid; }
    void finish(const std::string& transaction) override
    {
        std::erase_if(paid, [&](const Receipt& receipt) { return receipt.transaction == transaction; });
    }

    std::function<void()> onPaid = [this] { purchaseCompleted.raise(product); };
    int count = 0;
};

class Purchases : public Shopping
{
protected:
    Purchases()
    {
        std::filesystem::remove_all(folder);
        the<Folders>().player = folder;
        the<Settings>().set("storeKey", StoreKey);
        auto owned = std::make_unique<FakeStore>();
        store = owned.get();
        the<Services>().store = std::move(owned);
        // Turns the game's request for a save into a real one, which is detached; a test that
        // needs the file has to let the workers finish.
        bus.Subscribe<SaveGameSignal>(owner, [](const SaveGameSignal&) { saveGame(); });
        diamonds = makeOffer(50);
        diamonds->IAP = IAPKey("diamonds");
    }
    ~Purchases() override { std::filesystem::remove_all(folder); }

    static void saveGame() { DB::Save(IRemoteDatabaseInitializer::OfflineSaveGame, true).detach(); }
    void frame()
    {
        the<Workers>().settle();
        the<Frame>().advance(0.02f);
    }

    /// All that a sudden end leaves behind.
    struct Remains
    {
        Bytes save;
        std::vector<Store::Receipt> receipts;
    };
    Remains remains() const { return {readFileNow(file), store->paid}; }
    // Plays a restart. The old manager is disposed before receipts and file are exchanged, and the
    // new start comes after both, so that it meets exactly what the sudden end left. The player is
    // fetched anew from the loaded database, and the ten frames give an open receipt time to be
    // delivered, saved and finished.
    void startFrom(const Remains& left)
    {
        purchases->Dispose();
        store->paid = left.receipts;
        replaceFile(file, left.save);
        const Task<bool> loading = DB::Load(IRemoteDatabaseInitializer::OfflineSaveGame);
        the<Workers>().finish();
        ASSERT_TRUE(loading.get());
        player = save.player = DB::Dynamic().GetModels<Player>().at(0);
        purchases->Initialize().get();
        for (int i = 0; i < 10; ++i)
            frame();
    }

    const std::string folder = testing::TempDir() + "purchases_test." + std::to_string(getpid());
    const std::string file = folder + "/DefaultSavegame.bin";
    // Owned by the Services. It must not be used once a test has taken the store away from them.
    FakeStore* store;
    ModelPtr<ShopOfferTemplate> diamonds;
};

} // namespace

TEST_F(Purchases, WhoeverHasPaidGetsItExactlyOnceWhereverTheGameIsKilled)
{
    startShop();
    saveGame();
    // The file has to be written before the purchase, because remains() reads it at each point.
    the<Workers>().finish();
    std::vector<Remains> points;
    store->onPaid = [&] {
        // This becomes points[0]: the receipt is there, and the save is still the one from before
        // the purchase.
        points.push_back(remains()); // nobody has heard of it yet
        store->purchaseCompleted.raise(store->product);
        store->purchaseCompleted.raise(store->product); // some stores say it twice
        points.push_back(remains());
    };
    buy(diamonds);
    for (int i = 0; i < 10; ++i) {
        frame();
        points.push_back(remains());
    }
    EXPECT_EQ(player->diamonds.get(), 50);
    ASSERT_THAT(store->paid, IsEmpty());

    bool wasSavedButNotFinished = false;
    for (const Remains& point : points) {
        startFrom(point);
        EXPECT_EQ(player->diamonds.get(), 50);
        EXPECT_THAT(store->paid, IsEmpty());
        // A save that differs from points[0] beside an open receipt means that the diamonds are
        // saved already. The restart must then close the receipt and not give another 50.
        wasSavedButNotFinished |= !point.receipts.empty() && point.save != points[0].save;
    }
    EXPECT_TRUE(wasSavedButNotFinished) << "the point between the two writes is among them";
}

TEST_F(Purchases, OnlyGenuineReceiptsForKnownProductsCount)
{
    startShop();
    store->onPaid = [&] {
        store->paid[0].transaction = "another"; // than what was signed
        store->purchaseCompleted.raise(store->product);
    };
    buy(diamonds);
    EXPECT_EQ(player->diamonds.get(), 0);
    EXPECT_THAT(toasts.texts, Contains(text("UI.purchase_failed")));

    store->paid.clear();
    // The store still has the product, but no offer delivers it any more, so the purchase must
    // stop before the store takes money.
    diamonds->IAP = IAPKey("other");
    shop->PurchaseProduct("diamonds");
    EXPECT_THAT(store->paid, IsEmpty()) << "he would have paid for nothing";
    EXPECT_THAT(toasts.texts.back(), HasSubstr("diamonds"));

    the<Services>().store = nullptr;
    shop->PurchaseProduct("diamonds");
    EXPECT_THAT(toasts.texts.back(), text("UI.purchase_begin_failed"));
}

TEST_F(Purchases, TheOfferThatWasChosenIsTheOneDelivered)
{
    // Both offers name the same product, so the product alone can't tell which was meant; 80
    // diamonds rather than 50 show that the choice was kept.
    const auto larger = makeOffer(80);
    larger->IAP = IAPKey("diamonds");
    startShop();
    buy(larger);
    EXPECT_EQ(player->diamonds.get(), 80);
}
