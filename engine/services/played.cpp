/*
 * Plays a store and advertisements whose outcomes are written in a file. playServices() reads it
 * into a Play, applies its settings and gives each service a copy, so that each uses up its own
 * list of outcomes. A purchase or an advertisement takes the next word, waits in real time and
 * answers through the events of Store or Ads. Receipts stay in a file of the player's until
 * finish() is called, and are there again at the next start.
 */
#include "engine/services/played.h"

#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "engine/scene/scenes.h"
#include "engine/services/ads.h"
#include "engine/services/signature.h"
#include "engine/services/store.h"

namespace engine {

namespace {

struct PlayedProduct
{
    std::string name, description, price, priceText, currency;
    double localPrice = 0;
    void describe(Description& d) { d.authored(NAMED(name, description, price, priceText, currency, localPrice)); }
};

struct KeptReceipt
{
    std::string transaction, product, note;
    DateTime date{};
    void describe(Description& d) { d.authored(NAMED(transaction, product, note, date)); }
};

struct Play
{
    Value settings;
    std::string signingKey;
    std::map<std::string, PlayedProduct> products;
    std::vector<std::string> purchases, advertisements;
    // How long a purchase or a watched advertisement takes, in real time.
    float seconds = 2;
    void describe(Description& d)
    {
        d.authored(NAMED(settings, signingKey, products, purchases, advertisements, seconds));
    }
};

/// The next word of a list; the last one stays.
std::string next(std::vector<std::string>& words, const char* otherwise)
{
    // From "failed", "completed" the first call gets "failed" and all later ones "completed".
    if (words.empty())
        return otherwise;
    const std::string word = words.front();
    if (words.size() > 1)
        words.erase(words.begin());
    return word;
}

// ------------------------------------------------------------------------------------------------------------ store

class PlayedStore final : public Store
{
public:
    explicit PlayedStore(const Play& play) : play(play)
    {
        for (const auto& [id, about] : play.products)
            products.push_back(
                {id, about.name, about.description, about.price, about.priceText, about.currency, about.localPrice});
        // Read as a whole before `unfinished` is touched. The file has neither the signature nor
        // whether a receipt was paid; start() makes both anew.
        mayWrite = restoreJson(path, [this](const Value& file) {
            std::vector<KeptReceipt> kept;
            readValue(typeOf<std::vector<KeptReceipt>>, &kept, file, path, "");
            for (const KeptReceipt& each : kept)
                unfinished.push_back({each.transaction, each.product, each.note, each.date});
        });
    }

    Task<> start() override
    {
        for (Receipt& receipt : unfinished)
            pay(receipt); // also those that were deferred the last time
        ready = true;
        return doneTask();
    }
    bool isReady() const override { return ready; }

    const Product* find(const std::string& id) const override
    {
        const auto found = std::ranges::find(products, id, &Product::id);
        // Points into `products`, which doesn't change after the constructor, so sell() can hold
        // on to it while it waits.
        return found == products.end() ? nullptr : &*found;
    }

    void purchase(const std::string& product, const std::string& note) override { sell(product, note).detach(); }
    std::vector<Receipt> receipts() const override { return unfinished; }

    void finish(const std::string& transaction) override
    {
        std::erase_if(unfinished, [&](const Receipt& receipt) { return receipt.transaction == transaction; });
        keep();
    }

private:
    Task<> sell(std::string id, std::string note)
    {
        const Product* const product = find(id);
        // Raised for an unknown id as well, with null and the reason, and then no other event
        // follows.
        purchaseStarted.raise(product, product ? "" : "there is no " + id);
        if (!product)
            co_return;
        // Taken before the wait, so purchases that overlap get their words in the order in which
        // they began.
        const std::string result = next(play.purchases, "completed");
        co_await engine::seconds(play.seconds, Pace::Real);
        if (result == "cancelled" || result == "failed")
            co_return purchaseFailed.raise(*product, result == "failed" ? "The card was refused" : "User cancelled");

        Receipt receipt{newGuid(), id, note};
        receipt.date = the<Clock>().utcNow();
        // A deferred receipt is kept unpaid, without text or signature, until start() pays it in
        // the next run.
        if (result != "deferred")
            pay(receipt);
        unfinished.push_back(std::move(receipt));
        // Stored before the events below, as a handler may call finish() at once and has to find
        // the receipt.
        keep();
        // "silent" leaves a paid receipt without any event, and "twice" reports one purchase two
        // times. Any other word counts as completed.
        if (result == "deferred")
            purchaseDeferred.raise(*product);
        else if (result != "silent")
            purchaseCompleted.raise(*product);
        if (result == "twice")
            purchaseCompleted.raise(*product);
    }

    void pay(Receipt& receipt) const
    {
        receipt.isPurchased = true;
        // The signature is of exactly this text, so a later change to it would need a new one.
        receipt.json = toJson(written(receipt));
        receipt.signature = play.signingKey.empty() ? "" : sign(play.signingKey, receipt.json);
    }

    static Value written(const Receipt& receipt)
    {
        return Value::Map{{"transaction", receipt.transaction},
                          {"product", receipt.product},
                          {"note", receipt.note},
                          {"date", shortOf(receipt.date)}};
    }

    void keep() const
    {
        Value::List file;
        for (const Receipt& receipt : unfinished)
            file.push_back(written(receipt));
        if (mayWrite)
            replaceFile(path, toJson(file, 4) + '\n');
    }

    const std::string path = the<Folders>().player + "/played_store.json";
    Play play;
    std::vector<Product> products;
    std::vector<Receipt> unfinished;
    bool ready = false, mayWrite = false;
};

// --------------------------------------------------------------------------------------------------- advertisements

class PlayedAds final : public Ads
{
public:
    explicit PlayedAds(const Play& play) : play(play) {}

    bool isReady(Kind kind) const override { return loaded[int(kind)]; }

    void load(Kind kind) override
    {
        // Sets the mark and tells whether it was set before, so two calls within the 0.1 seconds
        // get one answer.
        if (isReady(kind) || std::exchange(isLoading[int(kind)], true))
            return;
        the<Frame>().after(
            0.1f, *this, [this, kind] { answer(kind); }, Pace::Real);
    }

    void show(Kind kind) override
    {
        // Showing uses the advertisement up: the next needs another load(), and without one
        // nothing happens.
        if (std::exchange(loaded[int(kind)], false))
            run(kind, next(play.advertisements, "watched")).detach();
    }

private:
    static Ad about(Kind kind) { return {"played", kind == Kind::Rewarded ? "reward" : "travel", "1", "", "XX"}; }

    void answer(Kind kind)
    {
        isLoading[int(kind)] = false;
        // Only looks at the next word; show() takes it. Both kinds share the one list.
        loaded[int(kind)] = play.advertisements.empty() || play.advertisements.front() != "none";
        happened.raise(kind, isReady(kind) ? What::Ready : What::Unavailable, about(kind), isReady(kind) ? 0 : 509);
    }

    Task<> run(Kind kind, std::string result)
    {
        const Ad ad = about(kind);
        // Ends before the card is made, so neither Opened nor Closed is raised.
        if (result == "failed")
            co_return happened.raise(kind, What::ShowFailed, ad, 520);
        // A Ref, as the card may be destroyed by others during the wait.
        const Ref<Object> card = &showCard();
        happened.raise(kind, What::Opened, ad, 0);
        paid.raise({ad.network, ad.placement, "unit", 0.01});
        // With seconds = 2 a "closed" one ends after 1 second and brings no reward.
        co_await engine::seconds(result == "closed" ? play.seconds / 2 : play.seconds, Pace::Real);
        if (card)
            card->destroy();
        // Comes before Closed, so whoever hears of the closing can already know of the reward.
        if (kind == Kind::Rewarded && result != "closed")
            happened.raise(kind, What::Rewarded, ad, 0);
        happened.raise(kind, What::Closed, ad, 0);
    }

    static Object& showCard()
    {
        // Parsed at the first call and used again for each later card.
        static const Value card = parseJson(R"({
            "name": "Advertisement", "components": { "Canvas": { "sortOrder": 2000 } }, "children": [
                { "name": "Card", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": { "color": "#20242c" } } },
                { "name": "Text", "components": { "RectTransform": { "anchors": "center", "size": [700, 80] },
                    "Text": { "text": "Advertisement", "fontSize": 48, "align": "center", "color": "#ffffff" } } }] })");
        Object& object = createFrom(card, "advertisement", nullptr);
        // Otherwise a scene load during the advertisement would take the card away.
        object.surviveSceneLoads();
        return object;
    }

    Play play;
    // By the number of the Kind: 0 is Rewarded, 1 is Interstitial.
    bool loaded[2] = {}, isLoading[2] = {};
};

} // namespace

void playServices(Services& services, const std::string& file)
{
    Play play;
    readValue(typeOf<Play>, &play, readJson(file), file, "");
    // Set before the services are made, and only if the file has any.
    if (!play.settings.isNone())
        for (const auto& [key, value] : play.settings.map())
            the<Settings>().set(key, value);
    services.store = std::make_unique<PlayedStore>(play);
    services.ads = std::make_unique<PlayedAds>(play);
}

} // namespace engine
