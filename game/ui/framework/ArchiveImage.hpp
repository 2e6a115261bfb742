#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Shows a picture of the old game, such as "MAPICONS.BMX#4". It loads when the element comes onto a panel.
class ArchiveImage final : public Ui::Element {
public:
    enum class Size { OfImage, Own };

    explicit ArchiveImage(std::shared_ptr<IResourceProviderService> resources, std::string address = {},
                          Size size = Size::OfImage);
    std::string_view Kind() const override { return "ArchiveImage"; }

    const std::string& Address() const { return _address; }
    std::string WhenMissing; // what the log says when the picture can't be loaded; empty: the usual message
    void SetAddress(std::string address);

private:
    void Load();

    std::shared_ptr<IResourceProviderService> _resources;
    std::string _address;
    Size _size;
};

} // namespace Quillmere
