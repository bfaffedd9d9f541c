#pragma once

#include "display/drawing/BaseMeshSprite.h"
#include "display/drawing/MeshDisplay.h"

namespace game::display {

/// Draws a whole animated body as one mesh. Its quads are added once and then move, fade, hide and change their order
/// as they like; nothing of that is seen before updateMesh().
class MeshSprite : public BaseMeshSprite {
public:
    ~MeshSprite() override;

    /// Makes room for so many quads at once.
    void initMesh(int displayCount);
    /// On top of the others. One that belongs to a sprite already stays there.
    void add(const Ref<MeshDisplay>& display);

    int getDisplayIndex(const MeshDisplay* display) const;  ///< -1 for those of others
    /// An index of -1, or past the end, is the top.
    void setDisplayIndex(const MeshDisplay* display, int index);

    /// Gives the mesh what changed since the last call.
    virtual void updateMesh();

protected:
    void UpdateColor() override;

    /// Since the last update.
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
