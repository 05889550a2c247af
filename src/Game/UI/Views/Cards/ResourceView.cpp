/*
 * Turns a resource amount, a store product or an offer into one line of text and colours the bar
 * above it. A resource goes through a model and ModelBound, while a store product writes its price
 * into Text directly. The bar's colour follows titleBarType and not the resource shown, so both
 * paths repaint it in the same way.
 */
#include "Game/UI/Views/Cards/ResourceView.h"

#include "Configurations/ItemsConfiguration.h"
#include "Data/Shops/ShopOffer.h"
#include "Game/UI/Views/Cards/StorePrice.h"
#include "engine/core/formats.h"
#include "engine/ui/image.h"

namespace nightlatch {

void ResourceView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(titleBar, isSignTinted));
    d.runtime(NAMED(Text));
}

void ResourceView::Bind(ResourceType type, int amount)
{
    const auto resource = Model::Create<Resource>();
    resource->type = type;
    resource->amount = amount;
    Bind(resource, true);
}

void ResourceView::Bind(const IAPKey& key)
{
    Text.set(StorePrice(key));
    RefreshPriceColorBar();
}

void ResourceView::BindPrice(const ShopOfferTemplate& offer)
{
    // Free is asked first, so such an offer shows no price even if it also has a store product.
    if (offer.isFree)
        Custom(LocalizedThing("UI.item_free"));
    else if (offer.IsIAP())
        Bind(offer.IAP);
    else
        Bind(offer.Price(), true);
}

void ResourceView::ModelBound(const ModelPtr<Resource>& resource)
{
    if (!resource)
        return;
    std::string sign = _itemsConfiguration->SpriteTagForResource(resource->type);
    // The attribute goes in before the last '>', so "<sprite name=cash>" becomes "<sprite
    // name=cash tint=1>"; a tag without one stays as it is.
    if (const auto end = sign.rfind('>'); isSignTinted && end != sign.npos)
        sign.insert(end, " tint=1");
    Text.set(sign + ' ' + numberText(resource->amount));
    RefreshPriceColorBar();
}

void ResourceView::SetTitleBarType(ResourceType type)
{
    titleBarType = type;
    RefreshPriceColorBar();
}

void ResourceView::RefreshPriceColorBar()
{
    const auto& colors = _itemsConfiguration->TitleBarColorsByResources;
    if (const auto color = colors.find(titleBarType); titleBar && color != colors.end())
        titleBar->color = color->second;
}

} // namespace nightlatch
