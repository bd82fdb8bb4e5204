#include "engine/view/gl/GlObject.h"

#include <epoxy/gl.h>

namespace Engine {

namespace {

uint32_t latestContext = 0;
uint32_t currentContext = 0; ///< The number is 0 without a context.

uint32_t MakeId(GlKind kind)
{
    GLuint id = 0;
    switch (kind) {
    case GlKind::Texture:
        glGenTextures(1, &id);
        break;
    case GlKind::Buffer:
        glGenBuffers(1, &id);
        break;
    case GlKind::VertexArray:
        glGenVertexArrays(1, &id);
        break;
    case GlKind::Framebuffer:
        glGenFramebuffers(1, &id);
        break;
    case GlKind::Renderbuffer:
        glGenRenderbuffers(1, &id);
        break;
    case GlKind::Program:
        id = glCreateProgram();
        break;
    }
    return id;
}

void Delete(GlKind kind, GLuint id)
{
    switch (kind) {
    case GlKind::Texture:
        glDeleteTextures(1, &id);
        break;
    case GlKind::Buffer:
        glDeleteBuffers(1, &id);
        break;
    case GlKind::VertexArray:
        glDeleteVertexArrays(1, &id);
        break;
    case GlKind::Framebuffer:
        glDeleteFramebuffers(1, &id);
        break;
    case GlKind::Renderbuffer:
        glDeleteRenderbuffers(1, &id);
        break;
    case GlKind::Program:
        glDeleteProgram(id);
        break;
    }
}

void Describe(GLuint place, GLint count, GLenum type, GLboolean asShare, size_t vertexSize, size_t offset)
{
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, asShare, static_cast<GLsizei>(vertexSize),
                          reinterpret_cast<const void*>(offset));
}

} // namespace

void DescribeFloats(uint32_t place, int count, size_t vertexSize, size_t offset)
{
    Describe(place, count, GL_FLOAT, GL_FALSE, vertexSize, offset);
}

void DescribeBytes(uint32_t place, int count, size_t vertexSize, size_t offset)
{
    Describe(place, count, GL_UNSIGNED_BYTE, GL_TRUE, vertexSize, offset);
}

void BeginGlContext() { currentContext = ++latestContext; }

void EndGlContext() { currentContext = 0; }

template <GlKind KIND>
GlObject<KIND> GlObject<KIND>::Make()
{
    GlObject made;
    made._id = MakeId(KIND);
    made._context = currentContext;
    return made;
}

template <GlKind KIND>
GlObject<KIND>::~GlObject()
{
    if (IsGood())
        Delete(KIND, _id);
}

template <GlKind KIND>
bool GlObject<KIND>::IsGood() const
{
    return _id != 0 && _context == currentContext;
}

template class GlObject<GlKind::Texture>;
template class GlObject<GlKind::Buffer>;
template class GlObject<GlKind::VertexArray>;
template class GlObject<GlKind::Framebuffer>;
template class GlObject<GlKind::Renderbuffer>;
template class GlObject<GlKind::Program>;

} // namespace Engine
