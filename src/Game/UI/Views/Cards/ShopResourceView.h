#pragma once

#include "Binder/View.h"
#include "Data/Shops/Resource.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ItemsConfiguration;
class SpritesConfiguration;

/// What goods of a shop cost: so much of a resource, or a product of the store.
class ShopResourceView final : public View<Resource>
{
public:
    void Bind(const ModelPtr<Resource>& resource, const std::string& key);

    bool IsIAP() const { return !IAPKey.empty(); }
    /// The one or the other, as ResourceView shows it.
    std::string Text() const;
    // Its parts.
    SpriteRef Icon() const;
    std::string FormattedPrice() const; // "$ 1200", or the mere amount of what is no money
    const Property<std::string>& LocalizedPrice() const { return _localizedPrice; }

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<Resource>& resource) override;

private:
    Inject<ItemsConfiguration> _itemsConfiguration;
    Inject<SpritesConfiguration> _spritesConfiguration;
    std::string IAPKey;
    Property<std::string> _localizedPrice;
};

} // namespace nightlatch
