#include "engine/view/gl/FrameValues.h"

#include <epoxy/gl.h>

#include "engine/view/gl/Shader.h"

namespace Engine {

void FrameBlock::Fill(const FrameValues& values)
{
    if (!_buffer.IsGood())
        _buffer = GlBuffer::Make();
    glBindBufferBase(GL_UNIFORM_BUFFER, FRAME_BLOCK, _buffer.Id());
    glBufferData(GL_UNIFORM_BUFFER, sizeof(values), &values, GL_STREAM_DRAW);
}

} // namespace Engine
