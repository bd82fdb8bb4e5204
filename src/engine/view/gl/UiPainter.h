#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/ui/DrawList.h"
#include "engine/view/LetterShadow.h"
#include "engine/view/SeenParts.h"
#include "engine/view/gl/GlObject.h"
#include "engine/view/gl/Shader.h"

namespace Engine {

/// Draws the graphics of the user interface, one after the other.
class UiPainter final {
public:
    explicit UiPainter(ShaderLibrary& shaders)
        : _shaders(shaders)
    {
    }

    /// Call before drawing any of these, with what turns the world's places into those of the picture. Of the items
    /// only those stay that can be seen.
    void Begin(const DrawList& list, std::vector<const DrawItem*>& items, const Matrix& toPicture, Vector2 pixels);
    void Draw(const DrawItem& item, bool isBehindThings);

private:
    /// Of triangles in the buffers.
    struct Place {
        int FirstVertex;
        uint32_t FirstIndex;
        uint32_t IndexCount;
    };

    /// Puts what is seen of it into the buffers. False when there is nothing.
    bool AddSeen(const DrawItem& item);
    /// Of several windows that darken all behind them, each with an even veil, those further back darken only by what
    /// the front ones lack: a stack of them is as dark as one, also while one fades. Gives the opacity that is left.
    float VeilLeft(const DrawItem& item, const Rect& area);
    void Add(const DrawMesh& mesh);
    void AddParts(const DrawItem& item);
    void Upload();
    void DrawMeshOf(const ShaderPass& pass, const DrawMesh& mesh, const Place& place, const Matrix& toWorld,
                    Color tint);
    bool IsMasked(int clip) const;
    void SetClips(const ShaderPass& pass, int clip) const;
    /// Marks where the shapes of these masks let things be seen, and has only that drawn on.
    void UseStencil(int clip);

    ShaderLibrary& _shaders;
    const DrawList* _list = nullptr;
    Matrix _toPicture;
    std::vector<Rect> _clipAreas; ///< in the picture
    std::unordered_map<const DrawItem*, Rect> _rooms; ///< of those that masks cut off, in the picture
    std::optional<Color> _veil; ///< that lies over all that comes next
    std::unordered_map<const DrawItem*, float> _thinVeils; ///< by which their opacity is multiplied
    std::unordered_map<const DrawItem*, LetterShadow> _shadows; ///< of letters that draw their own
    SeenParts _seen;
    int _stencilClip = -1; ///< whose shapes are marked

    GlVertexArray _layout;
    GlBuffer _vertices;
    GlBuffer _indices;
    std::vector<DrawVertex> _allVertices;
    std::vector<uint32_t> _allIndices;
    std::unordered_map<const void*, Place> _places; ///< of meshes, and of items that are drawn in parts
};

} // namespace Engine
