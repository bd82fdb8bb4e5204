/*
 * Puts meshes into OpenGL buffers and draws them one material at a time. `OnCard` looks for the
 * copy kept in the mesh's `Uploaded`, makes the array and buffers when the current context does
 * not know them, and fills them again when the version differs. `Draw` relies on `Starts`, which
 * `OnCard` fills along with the indices.
 */
#include "engine/view/gl/GpuMesh.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/view/Mesh.h"

namespace Engine {

namespace {

void DescribeVertices()
{
    constexpr size_t SIZE = sizeof(MeshVertex);
    DescribeFloats(0, 3, SIZE, offsetof(MeshVertex, Position));
    DescribeFloats(1, 3, SIZE, offsetof(MeshVertex, Normal));
    DescribeFloats(2, 2, SIZE, offsetof(MeshVertex, Texture));
    DescribeBytes(3, 4, SIZE, offsetof(MeshVertex, Color));
}

} // namespace

void GpuMesh::Draw(size_t material, int times) const
{
    // With `Starts` as {0, 6, 18}, material 1 begins at index 6, which is byte 24, and has 12
    // indices.
    const uint32_t start = Starts[material];
    glBindVertexArray(Layout.Id());
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(Starts[material + 1] - start), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(start * sizeof(uint32_t)), times);
}

const GpuMesh& OnCard(const Mesh& mesh)
{
    auto* onCard = static_cast<GpuMesh*>(mesh.Uploaded.get());
    if (onCard && onCard->Layout.IsGood() && onCard->Version == mesh.Version())
        return *onCard;
    // A changed version alone keeps the array and buffers, as the array remembers the vertex
    // layout.
    if (!onCard || !onCard->Layout.IsGood()) {
        const auto made = std::make_shared<GpuMesh>();
        mesh.Uploaded = made;
        onCard = made.get();
        onCard->Layout = GlVertexArray::Make();
        onCard->Vertices = GlBuffer::Make();
        onCard->Triangles = GlBuffer::Make();
        glBindVertexArray(onCard->Layout.Id());
        glBindBuffer(GL_ARRAY_BUFFER, onCard->Vertices.Id());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, onCard->Triangles.Id());
        DescribeVertices();
    }
    onCard->Version = mesh.Version();

    // `built` lives until the function ends, so that `whole` stays valid during the upload.
    const Mesh built = mesh.Vertices.empty() ? mesh.Built() : Mesh();
    const Mesh& whole = mesh.Vertices.empty() ? built : mesh;
    std::vector<uint32_t> triangles;
    onCard->Starts = {0};
    for (const auto& ofMaterial : whole.Triangles) {
        triangles.insert(triangles.end(), ofMaterial.begin(), ofMaterial.end());
        onCard->Starts.push_back(static_cast<uint32_t>(triangles.size()));
    }
    const auto bytes = [](const auto& items) { return static_cast<GLsizeiptr>(items.size() * sizeof(items[0])); };
    // The binding of the index buffer belongs to the array, so the array is bound before the
    // indices are filled.
    glBindVertexArray(onCard->Layout.Id());
    glBindBuffer(GL_ARRAY_BUFFER, onCard->Vertices.Id());
    glBufferData(GL_ARRAY_BUFFER, bytes(whole.Vertices), whole.Vertices.data(), GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(triangles), triangles.data(), GL_DYNAMIC_DRAW);
    return *onCard;
}

} // namespace Engine
