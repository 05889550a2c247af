/*
 * Translates the game's reports into events for three analytics services. Analytics calls Report
 * or Custom on each target; the target finds parameters by name, builds a map and gives it to
 * Send, which adds the service's name and does nothing where the engine has no analytics. The
 * helpers at the top are shared by the targets. The app target mostly sends the converted
 * parameters under an event name, the gameplay target rearranges them into fixed events, and the
 * engine target passes on custom events alone.
 */
#include "Backend/Analytics/AnalyticsTargets.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "Backend/Store/Purchases.h"
#include "engine/core/enums.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/services/analytics.h"
#include "engine/services/services.h"

namespace nightlatch {

namespace {

using Parameters = std::vector<Parameter>;

/// Codes are sent as their numbers.
Value ValueOf(const Parameter& parameter)
{
    return std::visit(
        [](const auto& value) -> Value {
            using T = std::decay_t<decltype(value)>;
            // The number is the place in the enum's declaration, such as 2 for
            // AnalyticsAdType::RewardedVideo. Reordering those enums would therefore change what
            // the services receive.
            if constexpr (std::is_enum_v<T>)
                return int(value);
            else if constexpr (std::is_same_v<T, DateTime>)
                return shortOf(value);
            else if constexpr (std::is_same_v<T, std::monostate>)
                return {};
            else
                return value;
        },
        parameter.Value);
}

Value::Map MapOf(const Parameters& parameters)
{
    Value::Map map;
    for (const Parameter& parameter : parameters)
        map.emplace_back(parameter.Name, ValueOf(parameter));
    return map;
}

/// Of the parameter with that name; none if there is none.
Value Find(const Parameters& parameters, std::string_view name)
{
    // The first of several with the same name wins. A parameter that holds std::monostate also
    // yields an empty Value, so only Has can tell it from a missing one.
    const auto found = std::ranges::find(parameters, name, &Parameter::Name);
    return found == parameters.end() ? Value() : ValueOf(*found);
}

std::string FindText(const Parameters& parameters, std::string_view name, const std::string& otherwise = "")
{
    const Value value = Find(parameters, name);
    // Anything but text becomes its JSON, so the number 12 gives "12". The fallback is for a
    // parameter that is missing or has no value; a text that is there but empty stays empty.
    return value.isNone() ? otherwise : value.as<std::string>() ? value.text() : toJson(value);
}

bool Has(const Parameters& parameters, std::string_view name)
{
    return std::ranges::find(parameters, name, &Parameter::Name) != parameters.end();
}

// The product name of a transaction that is only beginning. The app target sends nothing for it,
// and the gameplay target sends it without a receipt.
constexpr char BeginTransaction[] = "BEGIN_TRANSACTION";

} // namespace

Task<> AbstractAnalyticsTarget::Initialize()
{
    try {
        const IAuthorizationService::User& user = _authorizationService->CurrentUser();
        // With nobody signed in no user is set, but events are still sent, as Send does not ask
        // for one.
        if (the<Services>().analytics && _authorizationService->IsAuthenticated().get())
            the<Services>().analytics->setUser(service, user.Id, user.DisplayName);
    } catch (...) {
        logException("analytics"); // the game starts without
    }
    return doneTask();
}

void AbstractAnalyticsTarget::Send(const std::string& event, Value::Map parameters) const
{
    if (the<Services>().analytics)
        the<Services>().analytics->send(service, event, std::move(parameters));
}

// -------------------------------------------------------------------------------------------------------------- app

void AppAnalyticsTarget::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{1});
}

namespace {

/// This service knows texts and numbers; anything else is sent as the text of its JSON.
Value::Map Convert(const Parameters& parameters)
{
    Value::Map map;
    for (const Parameter& parameter : parameters) {
        Value value = ValueOf(parameter);
        // Indices 0 to 2 of the variant are text, whole number and real number. A code such as
        // AnalyticsAdAction::Show becomes the number 2 and then the text "2". A new type placed
        // before these three would shift the limit.
        if (parameter.Value.index() > 2)
            value = toJson(value);
        map.emplace_back(parameter.Name, std::move(value));
    }
    return map;
}

std::string SceneClass()
{
    const std::string scene = the<Scenes>().current().name;
    const GameStateManager* const manager = GameStateManager::Instance();
    // While the scene has no name the game state's name is used; without a state manager the
    // result stays empty.
    return !scene.empty() || !manager ? scene : textOf(manager->CurrentState());
}

} // namespace

void AppAnalyticsTarget::Custom(const std::string& eventName, const Parameters& parameters)
{
    Send(eventName, Convert(parameters));
}

void AppAnalyticsTarget::Report(EventTypes type, const Parameters& parameters)
{
    Value::Map converted = Convert(parameters);
    switch (type) {
    case EventTypes::Ads:
        return Send("ad_action", std::move(converted));
    case EventTypes::Impression:
        return Send("ad_impression", std::move(converted));
    case EventTypes::Resource: {
        const Value flow = Find(parameters, "flow_type");
        const std::string id = FindText(parameters, "id");
        // Source and id are joined into item_name: "Missions" and "12" give "Missions_12",
        // "Missions" without an id stays as it is, and a missing source becomes "default".
        return Send(flow == Value(int(AnalyticsFlowType::Source)) ? "earn_virtual_currency"
                    : flow == Value(int(AnalyticsFlowType::Sink)) ? "spend_virtual_currency"
                                                                  : "",
                    {{"virtual_currency_name", FindText(parameters, "currency")},
                     {"value", Find(parameters, "amount").real()},
                     {"item_name", FindText(parameters, "source", "default") + (id.empty() ? "" : '_' + id)}});
    }
    case EventTypes::Progress: {
        std::string what = FindText(parameters, "type");
        // The letter is taken as unsigned because std::tolower is undefined for most negative
        // values, which a plain char may hold. Lower case lets "LevelUp" and "levelup" both pass
        // as a level-up below.
        std::ranges::transform(what, what.begin(), [](unsigned char letter) { return std::tolower(letter); });
        if (what != "levelup")
            return Send("progress", std::move(converted));
        converted.emplace_back("character", "default");
        // The level is added under the name this event uses; the original "value" stays in the map
        // beside it.
        converted.emplace_back("level", Find(parameters, "value"));
        return Send("level_up", std::move(converted));
    }
    case EventTypes::UI:
        // Checked first, so a report that names both a selectable and a screen counts as an
        // interaction.
        if (Has(parameters, "selectable_name"))
            return Send("ui_interaction", std::move(converted));
        if (Has(parameters, "screen_current_name"))
            converted.emplace_back("screen_name", Find(parameters, "screen_current_name"));
        converted.emplace_back("screen_class", SceneClass());
        return Send("screen_view", std::move(converted));
    case EventTypes::Transaction: {
        const std::string product = FindText(parameters, "product_name");
        // Only a finished purchase is sent: no error, a product name that is neither empty nor the
        // opening mark, and an id that IsPurchased confirms. Other transactions end here without
        // an event.
        if (!Has(parameters, "purchase_error") && !product.empty() && product != BeginTransaction &&
            IsPurchased(FindText(parameters, "product_id")))
            Send("purchase_completed", std::move(converted));
        return;
    }
    case EventTypes::Design:
        return;
    }
}

// --------------------------------------------------------------------------------------------------------- gameplay

void GameplayAnalyticsTarget::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{1});
}

namespace {

// Groups many error codes into a few reasons, which are sent as numbers: 1023 becomes NoFill, so
// 3. Codes not listed, 0 among them, become Unknown.
AnalyticsAdError NoAdReason(std::int64_t error)
{
    switch (error) {
    case 508:
        return AnalyticsAdError::InternalError;
    case 509:
    case 524:
    case 526:
    case 1023:
        return AnalyticsAdError::NoFill;
    // AdsService reports this code for each rewarded ad that is unavailable, so all of those
    // arrive as Offline.
    case 520:
    case 1055:
        return AnalyticsAdError::Offline;
    case 1007:
    case 1022:
    case 1056:
        return AnalyticsAdError::InvalidRequest;
    default:
        return AnalyticsAdError::Unknown;
    }
}

/// What the service takes as the id of an item: 16 characters without a dollar.
std::string ItemId(std::string id)
{
    // The minimum keeps a shorter id from being filled up with null characters. The cut counts
    // bytes: "premium$pack_large" ends as "premiumdpack_lar".
    id.resize(std::min<std::size_t>(id.size(), 16));
    std::ranges::replace(id, '$', 'd');
    return id;
}

Value::Map Business(const Parameters& parameters)
{
    const Value price = Find(parameters, "product_price"), local = Find(parameters, "product_localized_price");
    return {{"currency", Find(parameters, "product_currency")},
            {"amount", local.isNone() ? price : local},
            {"item_type", Find(parameters, "product_name")},
            {"item_id", Find(parameters, "product_id")},
            {"cart_type", "DEFAULT"}};
}

} // namespace

void GameplayAnalyticsTarget::Custom(const std::string& eventName, const Parameters& parameters)
{
    // MapOf keeps codes as numbers, where the app target sends them as texts.
    Send("design", {{"event_id", eventName}, {"fields", MapOf(parameters)}});
}

void GameplayAnalyticsTarget::Report(EventTypes type, const Parameters& parameters)
{
    switch (type) {
    case EventTypes::Resource:
        return Send("resource", {{"flow_type", Find(parameters, "flow_type")},
                                 {"currency", Find(parameters, "currency")},
                                 {"amount", Find(parameters, "amount").real()},
                                 {"item_type", FindText(parameters, "source", "default")},
                                 {"item_id", ItemId(FindText(parameters, "id"))},
                                 {"fields", MapOf(parameters)}});
    case EventTypes::Progress: {
        Value::Map event{{"status", Find(parameters, "status")}, {"progression01", Find(parameters, "type")}};
        const std::string second = FindText(parameters, "sub_type"), third = FindText(parameters, "sub_type2");
        // A third part without a second still gets an empty progression02, so progression03 never
        // stands alone: with only sub_type2 "B" the two are "" and "B".
        if (!second.empty() || !third.empty())
            event.emplace_back("progression02", second);
        if (!third.empty())
            event.emplace_back("progression03", third);
        // Only a whole number becomes the score. A real number or a text is found in fields alone,
        // which carry all parameters in any case.
        if (const Value score = Find(parameters, "value"); score.as<std::int64_t>())
            event.emplace_back("score", score);
        event.emplace_back("fields", MapOf(parameters));
        return Send("progression", std::move(event));
    }
    case EventTypes::Ads: {
        Value::Map event{{"ad_action", Find(parameters, "ad_action")},
                         {"ad_type", Find(parameters, "ad_type")},
                         {"ad_sdk_name", Find(parameters, "ad_sdk_name")},
                         {"ad_placement", Find(parameters, "ad_placement")}};
        const Value reason = Find(parameters, "ad_fail_show_reason");
        // A reason takes the place of the details: segment, country and instance id are sent only
        // when no reason was given.
        if (!reason.isNone())
            event.emplace_back("no_ad_reason", int(NoAdReason(reason.integer())));
        else
            event.emplace_back("fields", Value::Map{{"ad_segment", Find(parameters, "ad_segment")},
                                                    {"country", Find(parameters, "country")},
                                                    {"ad_instance_id", Find(parameters, "ad_instance_id")}});
        return Send("ad", std::move(event));
    }
    case EventTypes::UI:
        // Goes through Custom and so becomes a design event, under the same two names that the app
        // target uses.
        return Custom(Has(parameters, "selectable_name") ? "ui_interaction" : "screen_view", parameters);
    case EventTypes::Transaction: {
        const std::string id = FindText(parameters, "product_id"), name = FindText(parameters, "product_name");
        // Checked before all else, so a failed purchase goes out as an error and never as
        // business, even when its product name is the opening mark.
        if (Has(parameters, "purchase_error"))
            return Send("error", {{"severity", "Critical"},
                                  {"message", "IAP_FAILED [" + id + ' ' + name +
                                                  "] = " + FindText(parameters, "purchase_error")}});
        Value::Map event = Business(parameters);
        // The opening mark is sent at once. Any other name needs IsPurchased to confirm the id, or
        // nothing is sent, and then carries the receipt; a missing signature becomes an empty
        // text.
        if (name != BeginTransaction) {
            if (!IsPurchased(id))
                return;
            event.emplace_back("receipt", Find(parameters, "receipt_json"));
            event.emplace_back("signature", FindText(parameters, "receipt_signature"));
        }
        return Send("business", std::move(event));
    }
    case EventTypes::Impression: // the service hears of these from the advertisements themselves
    case EventTypes::Design:
        return;
    }
}

// ----------------------------------------------------------------------------------------------------------- engine

void EngineAnalyticsTarget::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{1});
}

void EngineAnalyticsTarget::Custom(const std::string& eventName, const Parameters& parameters)
{
    Send(eventName, MapOf(parameters));
}

void EngineAnalyticsTarget::Dispose()
{
    // The call names no service, and it is made from this target alone: the other two keep the
    // empty Dispose.
    if (the<Services>().analytics)
        the<Services>().analytics->flush();
}

} // namespace nightlatch
