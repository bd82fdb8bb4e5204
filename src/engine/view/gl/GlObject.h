#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

namespace Engine {

enum class GlKind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

/// A number by which OpenGL knows something of ours. The thing on the card ends with this object or with its context,
/// whichever is first.
template <GlKind KIND>
class GlObject final {
public:
    GlObject() = default;
    GlObject(GlObject&& other) noexcept
        : _id(std::exchange(other._id, 0))
        , _context(std::exchange(other._context, 0))
    {
    }
    GlObject& operator=(GlObject other) noexcept
    {
        std::swap(_id, other._id);
        std::swap(_context, other._context);
        return *this;
    }
    ~GlObject();

    static GlObject Make();

    uint32_t Id() const { return _id; }
    /// Answers whether the number is known in the context that draws now.
    bool IsGood() const;

private:
    uint32_t _id = 0;
    uint32_t _context = 0;
};

using GlTexture = GlObject<GlKind::Texture>;
using GlBuffer = GlObject<GlKind::Buffer>;
using GlVertexArray = GlObject<GlKind::VertexArray>;
using GlFramebuffer = GlObject<GlKind::Framebuffer>;
using GlRenderbuffer = GlObject<GlKind::Renderbuffer>;
using GlProgram = GlObject<GlKind::Program>;

/// Describes one member of the vertices in the bound buffer, for the bound array: a number of floats, or of bytes that
/// are shares of 255.
void DescribeFloats(uint32_t place, int count, size_t vertexSize, size_t offset);
void DescribeBytes(uint32_t place, int count, size_t vertexSize, size_t offset);

/// `BeginGlContext` is called when a context has become current, and `EndGlContext` before it ends.
void BeginGlContext();
void EndGlContext();

} // namespace Engine
