#pragma once

#include "display/drawing/BaseMeshSprite.h"
#include "display/drawing/MeshDisplay.h"

namespace game::display {

/// Draws a whole armature as one mesh. Its quads are added once and then move, fade, hide and change their order
/// freely; no change is visible before updateMesh().
class MeshSprite : public BaseMeshSprite {
public:
    ~MeshSprite() override;

    /// Reserves capacity for this many quads.
    void initMesh(int displayCount);
    /// Adds the quad on top of the others. A quad that already belongs to a sprite stays there.
    void add(const Ref<MeshDisplay>& display);

    int getDisplayIndex(const MeshDisplay* display) const;  ///< -1 if the quad isn't in this sprite
    /// An index of -1, or past the end, is the top.
    void setDisplayIndex(const MeshDisplay* display, int index);

    /// Applies the changes since the last call to the mesh.
    virtual void updateMesh();

protected:
    void UpdateColor() override;

    /// What changed since the last update.
    struct Changes {
        bool triangles = false;  ///< which quads are drawn, or their order
        bool vertices = false;
        bool uvs = false;
        bool colors = false;
    };
    Changes _changed;

    // Four corners for each quad, in the order of adding
    std::vector<engine::Vec2> _vertices;
    std::vector<engine::Vec2> _uvs;
    std::vector<engine::VertexColor> _colors;

    std::vector<Ref<MeshDisplay>> _displays;  // in the order of drawing

private:
    friend class MeshDisplay;

    void updateTriangles();
};

}  // namespace game::display
