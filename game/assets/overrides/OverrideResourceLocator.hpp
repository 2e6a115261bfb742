#pragma once

#include "engine/assets/Asset.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Finds the file that takes the place of an old one: "SCX/TITLE.png" for "TITLE.SCX", "BMX/HEADS/3.png" for
/// "HEADS.BMX#3", "DDX/DIAL_Z01.json" for "DIAL_Z01.DDX". OverrideResourceProvider loads it.
class OverrideResourceLocator final : public IAssetLocator {
public:
    explicit OverrideResourceLocator(std::shared_ptr<const OverrideFiles> files) : _files(std::move(files)) {}

    std::string_view Name() const override { return "OverrideResourceLocator"; }
    /// Keys of replaced old files, and "NEWT.CREATURE" for a creature's new pictures. Replacements for the program's
    /// own pictures, fonts and sound bank aren't listed.
    std::vector<std::string> Keys() const override;
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override;

    /// Names of files that can replace the key, the best first. Empty when the key or the type can't be replaced.
    static std::vector<std::string> TryMapKey(std::string_view key, const TypeInfo& wanted);

private:
    const std::shared_ptr<const OverrideFiles> _files;
    const Logger _logger = Logger::For<OverrideResourceLocator>();
};

} // namespace Quillmere
