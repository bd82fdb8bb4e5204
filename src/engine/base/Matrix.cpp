/*
 * Builds, applies and inverts 4x4 transforms that are stored column by column. Each inner brace of
 * the builders is therefore one column, not a row. Applying a matrix means summing its columns
 * weighted by the vector's parts, and a product of two matrices does this once for each column of
 * the right one.
 */
#include "engine/base/Matrix.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {

Matrix Matrix::Placement(Vector3 position, Quaternion rotation, Vector3 scale)
{
    // Each axis is turned, then stretched by its own scale, to give the column where it lands.
    // Without a turn, scale (2, 1, 1) gives the first column (2, 0, 0, 0).
    const Vector3 right = rotation * Vector3::RIGHT * scale.x;
    const Vector3 up = rotation * Vector3::UP * scale.y;
    const Vector3 forward = rotation * Vector3::FORWARD * scale.z;
    return {{{right.x, right.y, right.z, 0.0f},
             {up.x, up.y, up.z, 0.0f},
             {forward.x, forward.y, forward.z, 0.0f},
             {position.x, position.y, position.z, 1.0f}}};
}

Matrix Matrix::Perspective(float verticalFieldOfView, float aspect, float near, float far)
{
    const float zoom = 1.0f / std::tan(verticalFieldOfView * 0.5f * DEGREES_TO_RADIANS);
    // The -1 makes w the distance ahead, -z, by which `Project` then divides. With near 1 and far
    // 3, z = -3 gives depth (6 - 3) / 3 = 1.
    return {{{zoom / aspect, 0.0f, 0.0f, 0.0f},
             {0.0f, zoom, 0.0f, 0.0f},
             {0.0f, 0.0f, (far + near) / (near - far), -1.0f},
             {0.0f, 0.0f, 2.0f * far * near / (near - far), 0.0f}}};
}

Matrix Matrix::Orthographic(float left, float right, float bottom, float top, float near, float far)
{
    return {{{2.0f / (right - left), 0.0f, 0.0f, 0.0f},
             {0.0f, 2.0f / (top - bottom), 0.0f, 0.0f},
             {0.0f, 0.0f, 2.0f / (near - far), 0.0f},
             {(right + left) / (left - right), (top + bottom) / (bottom - top), (far + near) / (near - far), 1.0f}}};
}

// The sum leaves w out, so it holds only while the last row is 0, 0, 0, 1.
Vector3 Matrix::Point(Vector3 place) const { return Direction(place) + Position(); }

Vector3 Matrix::Direction(Vector3 way) const
{
    const auto& [x, y, z, w] = Columns;
    return {x.x * way.x + y.x * way.y + z.x * way.z, x.y * way.x + y.y * way.y + z.y * way.z,
            x.z * way.x + y.z * way.y + z.z * way.z};
}

Vector3 Matrix::Project(Vector3 place) const
{
    const Vector4 projected = *this * Vector4{place.x, place.y, place.z, 1.0f};
    return Vector3(projected.x, projected.y, projected.z) / projected.w;
}

Matrix Matrix::Inverse() const
{
    // Rows are added up until the left half is the identity; the right half then is the inverse.
    float rows[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column)
            rows[row][column] = Data()[column * 4 + row];
        rows[row][4 + row] = 1.0f;
    }
    for (int column = 0; column < 4; ++column) {
        // The largest number left in the column becomes the divisor, which keeps rounding errors
        // small and gets past a zero on the diagonal.
        int pivot = column;
        for (int row = column + 1; row < 4; ++row)
            if (std::abs(rows[row][column]) > std::abs(rows[pivot][column]))
                pivot = row;
        // Only an exact zero counts as flat; a nearly flat matrix still gets an inverse, with very
        // large numbers.
        if (rows[pivot][column] == 0.0f)
            return {{{}, {}, {}, {}}};
        std::swap(rows[pivot], rows[column]);
        const float divisor = rows[column][column];
        for (float& value : rows[column])
            value /= divisor;
        for (int row = 0; row < 4; ++row) {
            const float factor = rows[row][column];
            if (row == column || factor == 0.0f)
                continue;
            for (int i = 0; i < 8; ++i)
                rows[row][i] -= factor * rows[column][i];
        }
    }
    Matrix inverse;
    for (int column = 0; column < 4; ++column)
        inverse.Columns[column] = {rows[0][4 + column], rows[1][4 + column], rows[2][4 + column], rows[3][4 + column]};
    return inverse;
}

Vector4 operator*(const Matrix& a, Vector4 b)
{
    const auto& [x, y, z, w] = a.Columns;
    return {x.x * b.x + y.x * b.y + z.x * b.z + w.x * b.w, x.y * b.x + y.y * b.y + z.y * b.z + w.y * b.w,
            x.z * b.x + y.z * b.y + z.z * b.z + w.z * b.w, x.w * b.x + y.w * b.y + z.w * b.z + w.w * b.w};
}

Matrix operator*(const Matrix& a, const Matrix& b)
{
    return {{a * b.Columns[0], a * b.Columns[1], a * b.Columns[2], a * b.Columns[3]}};
}

} // namespace Engine
