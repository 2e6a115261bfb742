#pragma once

#include "game/world/model/scene/IModelVisualConverter.hpp"

#include <map>

namespace Quillmere {

/// The converters of model files by extension, such as ".glb". Letter case doesn't count.
class ModelConverterRegistry {
public:
    void Register(std::string_view extension, std::shared_ptr<IModelVisualConverter> converter);
    /// Null when no converter reads such files.
    std::shared_ptr<IModelVisualConverter> Find(std::string_view extension) const;
    std::vector<std::string> Extensions() const;

private:
    std::map<std::string, std::shared_ptr<IModelVisualConverter>> _converters;
};

} // namespace Quillmere
