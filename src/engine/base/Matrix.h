#pragma once

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace Engine {

/// Four columns that turn places of one space into places of another: `world = object * local`.
struct Matrix {
    Vector4 Columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    /// Makes a matrix that scales, then turns, then moves.
    static Matrix Placement(Vector3 position, Quaternion rotation, Vector3 scale = Vector3::ONE);
    /// Makes the view of a camera, which looks down its own -z. Depth goes from -1 near to 1 far, and the field of view
    /// is in degrees from bottom to top.
    static Matrix Perspective(float verticalFieldOfView, float aspect, float near, float far);
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);

    Vector3 Point(Vector3 place) const; ///< Gives the new place of a point. It is for placements only.
    Vector3 Direction(Vector3 way) const; ///< Gives a direction turned and scaled, but not moved.
    Vector3 Project(Vector3 place) const; ///< Gives the new place of a point, with the division by w.
    Vector3 Position() const { return {Columns[3].x, Columns[3].y, Columns[3].z}; }
    /// Gives the way back. It is all zero when the matrix flattens space and cannot be undone.
    Matrix Inverse() const;

    /// Gives the numbers column by column, as graphics libraries want them.
    const float* Data() const { return &Columns[0].x; }

    friend Matrix operator*(const Matrix& a, const Matrix& b);
    friend Vector4 operator*(const Matrix& a, Vector4 b);
    friend bool operator==(const Matrix&, const Matrix&) = default;
};

} // namespace Engine
