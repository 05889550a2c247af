#pragma once

#include "Binder/View.h"
#include "Data/Shops/Resource.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IAPKey;
class ItemsConfiguration;
class ShopOfferTemplate;

/// A price, or so much of something: "<sprite name=cash> 1,200".
class ResourceView final : public View<Resource>
{
public:
    using View::Bind;
    void Bind(ResourceType type, int amount);
    /// What the store wants for a product.
    void Bind(const IAPKey& key);
    /// What an offer costs, in whatever way.
    void BindPrice(const ShopOfferTemplate& offer);
    /// Any text in place of a price.
    void Custom(const std::string& text) { Text.set(text); }
    /// Which resource colours the bar above the price.
    void SetTitleBarType(ResourceType type);

    void describe(Description& d);

    Property<std::string> Text;
    bool isSignTinted = false; // like the text beside it, where its own colour can't be seen

protected:
    void ModelBound(const ModelPtr<Resource>& resource) override;

private:
    void RefreshPriceColorBar();

    Inject<ItemsConfiguration> _itemsConfiguration;
    Ref<Image> titleBar;
    ResourceType titleBarType = ResourceType::Experience;
};

} // namespace nightlatch
