#pragma once

#include "game/world/model/scene/IModelVisualConverter.hpp"

#include <map>

namespace Quillmere {

/// Who shows which kind of model files, by their extensions: ".glb". Their letter case doesn't count.
class ModelConverterRegistry {
public:
    void Register(std::string_view extension, std::shared_ptr<IModelVisualConverter> converter);
    /// Null when nobody does.
    std::shared_ptr<IModelVisualConverter> Find(std::string_view extension) const;
    std::vector<std::string> Extensions() const;

private:
    std::map<std::string, std::shared_ptr<IModelVisualConverter>> _converters;
};

} // namespace Quillmere
