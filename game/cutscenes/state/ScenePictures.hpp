#pragma once

#include "game/cutscenes/state/ResourceSet.hpp"

namespace Quillmere {

struct IndexedTexture;

/// The image files from which a scene draws. Commands name them by their slots.
class ScenePictures {
public:
    explicit ScenePictures(std::shared_ptr<ResourceSet> resources) : _resources(std::move(resources)) {}

    int Slot = 0; // the slot that Fill and Empty change

    void Fill(std::string file) { _files[Slot] = std::move(file); }
    void Empty() { _files.erase(Slot); }
    std::string FileIn(int slot) const;

    std::shared_ptr<const IndexedTexture> Find(int slot, int number) const;
    void Preload(int slot, int number) const;
    /// Whether the slot's file ends before this picture. Some old scenes name such numbers; nothing is drawn then.
    bool IsPastTheEnd(int slot, int number) const;

private:
    const std::shared_ptr<ResourceSet> _resources;
    std::map<int, std::string> _files;
};

} // namespace Quillmere
