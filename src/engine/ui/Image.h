#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

enum class ImageType : uint8_t {
    Simple,
    Sliced, ///< the sprite's borders keep their width
    Tiled, ///< repeats in its own size
    Filled, ///< only as much as the fill amount says
};

/// Along a side, or around a corner, the middle of a side or the middle of all.
enum class FillMethod : uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

/// Where the filling begins. For one around a corner they are, in order, the lower left, the lower right, the upper
/// right and the upper left one.
enum class FillOrigin : uint8_t { Left, Bottom, Right, Top };

/// A sprite, or a plain rectangle where none was ever given. One that was to get a picture that is missing shows
/// nothing.
class Image final : public Graphic, public ILayoutItem {
public:
    const std::shared_ptr<Engine::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);
    void SetType(ImageType type);

    /// Of a filled one: 0 to 1. What is beyond shows like the nearest of these.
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
    bool _isPlain = true; ///< nobody has chosen its sprite yet
    ImageType _type = ImageType::Simple;
    bool _keepsAspect = false;
    FillMethod _fillMethod = FillMethod::Horizontal;
    FillOrigin _fillOrigin = FillOrigin::Left;
    bool _fillsClockwise = true;
    float _fillAmount = 1.0f;
};

/// A texture, such as one that a camera or a video draws into.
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
