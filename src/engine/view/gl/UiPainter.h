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

    /// Begins a picture, with the matrix that turns the world's places into those of the picture. It is called before
    /// drawing any of these items, and leaves only those that can be seen.
    void Begin(const DrawList& list, std::vector<const DrawItem*>& items, const Matrix& toPicture, Vector2 pixels);
    void Draw(const DrawItem& item, bool isBehindThings);

private:
    /// The place of a mesh's triangles in the buffers.
    struct Place {
        int FirstVertex;
        uint32_t FirstIndex;
        uint32_t IndexCount;
    };

    /// Puts the parts of an item that are seen into the buffers. The answer is false when there are none.
    bool AddSeen(const DrawItem& item);
    /// Gives the opacity that is left of a window's veil. Of several windows that darken all behind them, each with an
    /// even veil, those further back darken only by what the front ones lack: a stack of them is as dark as one, also
    /// while one fades.
    float VeilLeft(const DrawItem& item, const Rect& area);
    void Add(const DrawMesh& mesh);
    void AddParts(const DrawItem& item);
    void Upload();
    void DrawMeshOf(const ShaderPass& pass, const DrawMesh& mesh, const Place& place, const Matrix& toWorld,
                    Color tint);
    bool IsMasked(int clip) const;
    void SetClips(const ShaderPass& pass, int clip) const;
    /// Marks where the shapes of these masks let things be seen, and limits drawing to it.
    void UseStencil(int clip);

    ShaderLibrary& _shaders;
    const DrawList* _list = nullptr;
    Matrix _toPicture;
    std::vector<Rect> _clipAreas; ///< The areas of the masks in the picture.
    /// The rooms in the picture that masks leave to items which they cut off.
    std::unordered_map<const DrawItem*, Rect> _rooms;
    std::optional<Color> _veil; ///< The veil that lies over everything further back.
    std::unordered_map<const DrawItem*, float> _thinVeils; ///< The opacity of these items is multiplied by the number.
    std::unordered_map<const DrawItem*, LetterShadow> _shadows; ///< The shadows of letters that draw their own.
    SeenParts _seen;
    int _stencilClip = -1; ///< The shapes of this mask and those around it are marked.

    GlVertexArray _layout;
    GlBuffer _vertices;
    GlBuffer _indices;
    std::vector<DrawVertex> _allVertices;
    std::vector<uint32_t> _allIndices;
    std::unordered_map<const void*, Place> _places; ///< The places of meshes, and of items that are drawn in parts.
};

} // namespace Engine
