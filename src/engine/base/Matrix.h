#pragma once

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace Engine {

/// Four columns that turn places of one space into places of another: `world = object * local`.
struct Matrix {
    Vector4 Columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    /// Scales, then turns, then moves.
    static Matrix Placement(Vector3 position, Quaternion rotation, Vector3 scale = Vector3::ONE);
    /// Camera space looks down its own -z; depth goes from -1 near to 1 far. Degrees from bottom to top.
    static Matrix Perspective(float verticalFieldOfView, float aspect, float near, float far);
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);

    Vector3 Point(Vector3 place) const; ///< for placements
    Vector3 Direction(Vector3 way) const; ///< turned and scaled, not moved
    Vector3 Project(Vector3 place) const; ///< with the division by w
    Vector3 Position() const { return {Columns[3].x, Columns[3].y, Columns[3].z}; }
    /// All zero when the matrix flattens space and cannot be undone.
    Matrix Inverse() const;

    /// Column by column, as graphics libraries want it.
    const float* Data() const { return &Columns[0].x; }

    friend Matrix operator*(const Matrix& a, const Matrix& b);
    friend Vector4 operator*(const Matrix& a, Vector4 b);
    friend bool operator==(const Matrix&, const Matrix&) = default;
};

} // namespace Engine
