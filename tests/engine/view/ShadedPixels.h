#pragma once

#include <cstdint>

#include <epoxy/gl.h>

/// Answers whether the driver can count shaded pixels, which not all can.
inline bool CanCountShadedPixels() { return epoxy_has_gl_extension("GL_ARB_pipeline_statistics_query"); }

/// Counts how often the graphics chip works out a pixel's colour while `draw` runs.
uint64_t CountShadedPixels(const auto& draw)
{
    GLuint query = 0;
    glGenQueries(1, &query);
    glBeginQuery(GL_FRAGMENT_SHADER_INVOCATIONS, query);
    draw();
    glEndQuery(GL_FRAGMENT_SHADER_INVOCATIONS);
    uint64_t pixels = 0;
    glGetQueryObjectui64v(query, GL_QUERY_RESULT, &pixels);
    glDeleteQueries(1, &query);
    return pixels;
}
