#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

enum class ImageType : uint8_t {
    Simple,
    Sliced, ///< The sprite's borders keep their width.
    Tiled, ///< The sprite repeats in its own size.
    Filled, ///< Only as much is seen as the fill amount says.
};

/// An image is filled along a side, or around a corner, the middle of a side or the middle of all.
enum class FillMethod : uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

/// The place where the filling begins. For one around a corner they are, in order, the lower left, the lower right, the
/// upper right and the upper left corner.
enum class FillOrigin : uint8_t { Left, Bottom, Right, Top };

/// A sprite, or a plain rectangle where none was ever given. An image that was to get a missing picture shows nothing.
class Image final : public Graphic, public ILayoutItem {
public:
    const std::shared_ptr<Engine::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);
    void SetType(ImageType type);

    /// Gives the share of a filled image that is seen, from 0 to 1. Amounts beyond show like the nearest of these.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);
    void SetFill(FillMethod method, FillOrigin origin = FillOrigin::Left, bool clockwise = true);

    LayoutSize WantedSize(Axis axis) override;
    void OnDefault() override { _type = ImageType::Sliced; }

    FIELDS(FIELDS_OF(Graphic), OPTIONAL(_sprite), FIELD(_type), FIELD(_keepsAspect), FIELD(_fillMethod),
           FIELD(_fillOrigin), FIELD(_fillsClockwise), FIELD(_fillAmount))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;
    Rect PictureArea(Rect area) const;

    std::shared_ptr<Engine::Sprite> _sprite;
    bool _isPlain = true; ///< Nobody has chosen the image's sprite yet.
    ImageType _type = ImageType::Simple;
    bool _keepsAspect = false;
    FillMethod _fillMethod = FillMethod::Horizontal;
    FillOrigin _fillOrigin = FillOrigin::Left;
    bool _fillsClockwise = true;
    float _fillAmount = 1.0f;
};

/// Shows a texture, such as one that a camera or a video draws into.
class RawImage final : public Graphic {
public:
    const std::shared_ptr<Engine::Texture>& Texture() const { return _texture; }
    void SetTexture(std::shared_ptr<Engine::Texture> texture);

    FIELDS(FIELDS_OF(Graphic), OPTIONAL(_texture), FIELD(_part))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    std::shared_ptr<Engine::Texture> _texture;
    Rect _part{0.0f, 0.0f, 1.0f, 1.0f};
};

/// A disc or a ring as large as its rectangle.
class Circle final : public Graphic {
public:
    void SetFilled(bool filled);

    FIELDS(FIELDS_OF(Graphic), FIELD(_filled), FIELD(_thickness))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    bool _filled = true;
    float _thickness = 5.0f;
};

} // namespace Engine
