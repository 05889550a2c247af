/*
 * Gives a shop's price to the interface as computed values, either an amount of a resource or the
 * store's price for a product. A key that isn't empty makes it a store price: ModelBound fetches
 * that text, and Text picks between it and the resource. Without a model, the icon and the
 * formatted amount are empty.
 */
#include "Game/UI/Views/Cards/ShopResourceView.h"

#include "Backend/Store/IAPKey.h"
#include "Configurations/ItemsConfiguration.h"
#include "Configurations/SpritesConfiguration.h"
#include "Game/UI/Views/Cards/StorePrice.h"

namespace nightlatch {

void ShopResourceView::describe(Description& d)
{
    View::describe(d);
    d.computed<&ShopResourceView::IsIAP>();
    d.computed<&ShopResourceView::Text>();
    d.computed<&ShopResourceView::Icon>();
    d.computed<&ShopResourceView::FormattedPrice>();
    d.computed<&ShopResourceView::LocalizedPrice>();
}

void ShopResourceView::Bind(const ModelPtr<Resource>& resource, const std::string& key)
{
    // Set before the model is bound, because ModelBound reads it through IsIAP.
    IAPKey = key;
    View::Bind(resource, true); // the key may be another one
}

void ShopResourceView::ModelBound(const ModelPtr<Resource>& resource)
{
    // With no model the previous price text stays. The type is written with its namespace because
    // the member IAPKey hides it here.
    if (resource)
        _localizedPrice.set(IsIAP() ? StorePrice(nightlatch::IAPKey(IAPKey)) : "OUT OF STOCK");
}

std::string ShopResourceView::Text() const
{
    const ModelPtr<Resource> resource = Model();
    return IsIAP() ? _localizedPrice.get() : resource ? _itemsConfiguration->ResourceText(*resource) : "";
}

SpriteRef ShopResourceView::Icon() const
{
    const ModelPtr<Resource> resource = Model();
    return resource ? _spritesConfiguration->GetSpriteForResourceType(resource->type) : SpriteRef();
}

std::string ShopResourceView::FormattedPrice() const
{
    const ModelPtr<Resource> resource = Model();
    if (!resource)
        return "";
    return (resource->type == ResourceType::SoftCurrency ? "$ " : "") + std::to_string(resource->amount);
}

} // namespace nightlatch
