/*
 * Hands out the pieces of GLSL from which `ShaderPass::Build` puts programs together. Each stage
 * gets the shared numbers, the switches for the wanted parts and the frame's block, in this order,
 * as the later pieces use the macros of the earlier ones. Then the use picks a vertex program and
 * the matching fragment header, and the shader's own text supplies `main` for the fragment stage.
 * The uniform names are a contract with the C++ side, which sets them by name and passes over
 * those it does not find, so a renamed uniform goes unset without any error.
 */
#include "engine/view/gl/ShaderTexts.h"

#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Font.h"
#include "engine/ui/Sunburst.h"

namespace Engine {

// A shader is the text of a fragment program behind the header of its use. Uniforms whose names begin with "_" are
// values of the material, or else of `Material::Global()`, or else as the text itself sets them; "_X_ST" is the scale
// and the offset of the texture "_X", "_X_Size" its size in pixels. A texture that nobody set is white if it is
// "_MainTex", and otherwise clear.
//
// Texts have two kinds of lines of their own. "#blend alpha" or "#blend add" lets through what is behind, and "#pass"
// begins the text of the next pass, after the part that all passes share.
//
// Parts that only some of the things drawn need stand behind "#ifdef" with the name of a `ShaderPart` in capitals.

namespace {

// Shaders reckon with light as it adds up, but pictures are stored as eyes see it.
constexpr std::string_view FRAME = R"(
layout(std140) uniform Frame {
    mat4 ViewProjection;
    mat4 WorldToShadow;
    vec4 ShadowBlur; // x and y are the reach of a soft edge in the shadow's picture; z is 1 with shadows.
    vec4 Eye;
    vec4 Viewport; // The corner and the size, in pixels.
    vec4 SunWay; // The way towards the sun.
    vec4 SunColor;
    vec4 Clock; // x is the seconds of game time, again and again from 0 to 20 pi.
};
)";

// The cross products give a normal matrix without an inverse. With x scaled by 2 the normal (1, 1,
// 0) becomes (1, 2, 0), still at right angles to the stretched surface; its length changes, so
// fragment programs must normalize it. Under `RIM` the mesh is drawn as instances, one for each
// layer. With three layers they reach 1/4, 2/4 and 3/4 of a pixel at opacities of 1/2, 1/3 and
// 1/4, which together cover 3/4, 1/2 and 1/4 from the inside out. The factor 2 is there because
// clip space is 2 wide, and w undoes the later division.
constexpr std::string_view MESH_VERTEX = R"(
layout(location = 0) in vec3 cornerPosition;
layout(location = 1) in vec3 cornerNormal;
layout(location = 2) in vec2 cornerTexture;
layout(location = 3) in vec4 cornerColor;
uniform mat4 ObjectToWorld;
out vec3 world;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main()
{
    world = (ObjectToWorld * vec4(cornerPosition, 1.0)).xyz;
    // The normal stays upright on the surface when the object is scaled unevenly.
    mat3 m = mat3(ObjectToWorld);
    normal = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1])) * cornerNormal;
    uv = cornerTexture;
    color = cornerColor;
    gl_Position = ViewProjection * vec4(world, 1.0);
#ifdef RIM
    // Each layer reaches further out than the last, up to a pixel. Where they lie over each other they fade evenly.
    vec4 ahead = ViewProjection * vec4(normal, 0.0);
    vec2 way = (ahead.xy - gl_Position.xy * (ahead.w / gl_Position.w)) * Viewport.zw;
    float layer = float(gl_InstanceID), pixels = (layer + 1.0) / (RIM_LAYERS + 1.0);
    gl_Position.xy += way * (2.0 * pixels * gl_Position.w / max(length(way), 1e-6)) / Viewport.zw;
    color.a /= layer + 2.0;
#endif
}
)";

// The program draws one triangle that covers everything.
constexpr std::string_view PICTURE_VERTEX = R"(
out vec2 uv;
void main()
{
    uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Hands on each corner in two spaces: `local` is in the graphic's own units, in which boxes and
// looks are reckoned, and `world` is what masks turn into their own space. `ToPicture` does the
// whole projection here, so the frame's `ViewProjection` plays no part and the same text serves
// graphics wherever they are drawn.
constexpr std::string_view UI_VERTEX = R"(
layout(location = 0) in vec2 cornerPosition;
layout(location = 1) in vec2 cornerTexture;
layout(location = 2) in vec4 cornerColor;
uniform mat4 ObjectToWorld;
uniform mat4 ToPicture;
out vec3 world;
out vec2 local;
out vec2 uv;
out vec4 color;
void main()
{
    local = cornerPosition;
    world = (ObjectToWorld * vec4(cornerPosition, 0.0, 1.0)).xyz;
    uv = cornerTexture;
    color = cornerColor;
    gl_Position = ToPicture * vec4(world, 1.0);
}
)";

// `toLight` squares and `toPicture` takes the root, so they cancel out up to a light of 0.7. Above
// it the curve bends: a light of 1 becomes 0.7 + 0.3 * 0.5 = 0.85 before the root, and no light
// gets beyond 1. In `sunlight` the first four places must stay spread to the left, right, bottom
// and top, as their agreement skips the other eight; with 3 of 4 and then 5 of 8 lit, the answer
// is 8/12. Places outside the shadow's picture count as sunny. Texts have to say `LAMPS` and not
// `COUNT`, because `ShaderLibrary::Find` searches for that word.
constexpr std::string_view MESH_HEADER = R"(
in vec3 world;
in vec3 normal;
in vec2 uv;
in vec4 color;
out vec4 fragment;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
uniform vec4 _Color = vec4(1.0);

uniform sampler2DShadow Shadows;

#define LAMPS COUNT
uniform vec4 LampPlaces[MAX_LAMPS]; // x, y and z are the place, and w is the range.
uniform vec4 LampColors[MAX_LAMPS];

// Gives the surface's own colour, as pictures hold it.
vec4 surface() { return texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw) * _Color * color; }

vec3 toLight(vec3 seen) { return seen * seen; }

// Turns light into a colour. Light that is brighter than the screen turns white softly.
vec3 toPicture(vec3 light)
{
    vec3 above = max(light - 0.7, 0.0) / 0.3;
    return sqrt(min(light, 0.7) + 0.3 * above / (1.0 + above));
}

// The first four places stand for all where they agree, which is almost everywhere.
const vec2 AROUND[12] = vec2[](
    vec2(-0.840, -0.074), vec2(0.962, -0.195), vec2(0.185, -0.893), vec2(0.219, 0.867), vec2(-0.326, -0.406),
    vec2(-0.696, 0.457), vec2(-0.203, 0.621), vec2(0.473, -0.480), vec2(0.507, 0.064), vec2(0.896, 0.412),
    vec2(-0.322, -0.933), vec2(-0.792, -0.598));

// Gives 1 in the sun and 0 behind something.
float sunlight(vec3 facing)
{
#ifdef SHADOWED
    vec3 place = (WorldToShadow * vec4(world + facing * 0.012, 1.0)).xyz * 0.5 + 0.5;
    if (any(lessThan(place, vec3(0.0))) || any(greaterThan(place, vec3(1.0))))
        return 1.0;
    float lit = 0.0;
    for (int i = 0; i < 4; ++i)
        lit += texture(Shadows, vec3(place.xy + AROUND[i] * ShadowBlur.xy, place.z));
    if (lit == 0.0 || lit == 4.0)
        return lit / 4.0;
    for (int i = 4; i < 12; ++i)
        lit += texture(Shadows, vec3(place.xy + AROUND[i] * ShadowBlur.xy, place.z));
    return lit / 12.0;
#else
    return 1.0;
#endif
}
)";

// `SetMaterial` fills `_MainTex_Size` with the width, the height and one divided by each, so a
// text can step to the next pixel by adding `_MainTex_Size.zw` to `uv`. The preset here is not
// used for that, as an unset texture also gets a size of 1 by 1.
constexpr std::string_view PICTURE_HEADER = R"(
in vec2 uv;
out vec4 fragment;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_Size = vec4(1.0);
)";

// `graphic` picks letters, a box or a picture, then applies masks, then the look. `Box` is a fixed
// layout: 0 is the corner and size, 1 the corner radii, 2 the run of colours, 3 the counts of
// shadows, 4 and 5 the outline, 6 to 11 the colours, 12 and 13 their stops, and from 14 on two
// values for each shadow. So a box takes six colours at most, and inner shadows come before outer
// ones. An outline with x = 2 and y = 1 in `Box[4]` runs from 1 unit inside the edge to 1 outside.
constexpr std::string_view UI_HEADER = R"(
in vec3 world;
in vec2 local;
in vec2 uv;
in vec4 color;
out vec4 fragment;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
uniform vec4 Tint;
uniform vec4 Box[BOX_VALUES]; // The values of a `DrawBox`.
#define COLORS COUNT

// --- Letters
uniform vec4 Letter; // Letters are stronger by x, and their edge fades over y.
uniform vec4 ShadowWay; // The way of a `LetterShadow`.
uniform vec4 ShadowColor;

uniform int ClipCount;
uniform mat4 WorldToClip[MAX_CLIPS];
uniform vec4 ClipAreas[MAX_CLIPS]; // The corner and the size of each area.
uniform vec4 ClipCorners[MAX_CLIPS]; // The radii of each area's corners.

uniform vec4 Area; // The corner and the size of the graphic.
uniform vec4 TargetHsv; // w is the range.
uniform vec4 HsvShift; // w is the gray.
uniform vec4 Shine; // The band's place and width, and the cosine and sine of its angle.
uniform vec4 ShineLook; // The band's softness and brightness, and the share of the graphic that is shown.

vec3 toHsv(vec3 c)
{
    float high = max(c.r, max(c.g, c.b)), low = min(c.r, min(c.g, c.b)), range = high - low;
    float hue = range == 0.0 ? 0.0 : high == c.r ? (c.g - c.b) / range : high == c.g ? 2.0 + (c.b - c.r) / range
                                                                                     : 4.0 + (c.r - c.g) / range;
    return vec3(fract(hue / 6.0), high == 0.0 ? 0.0 : range / high, high);
}

vec3 fromHsv(vec3 c)
{
    vec3 pure = clamp(abs(fract(c.x + vec3(0.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    return c.z * mix(vec3(1.0), pure, c.y);
}

float speckle(vec2 place) { return fract(sin(dot(floor(place), vec2(12.9898, 78.233))) * 43758.5453); }

vec4 withLook(vec4 seen)
{
    vec2 share = (local - Area.xy) / max(Area.zw, vec2(1e-4));

    vec3 hsv = toHsv(seen.rgb);
    float away = abs(fract(hsv.x - TargetHsv.x + 0.5) - 0.5) * 2.0;
    if (away <= TargetHsv.w && TargetHsv.w > 0.0)
        seen.rgb = fromHsv(vec3(fract(hsv.x + HsvShift.x), clamp(hsv.yz + HsvShift.yz, 0.0, 1.0)));
    seen.rgb = mix(seen.rgb, vec3(dot(seen.rgb, vec3(0.299, 0.587, 0.114))), HsvShift.w);

    if (Shine.x >= 0.0) {
        float along = dot(share - 0.5, Shine.zw) / (abs(Shine.z) + abs(Shine.w)) + 0.5;
        float middle = mix(-Shine.y, 1.0 + Shine.y, Shine.x);
        float far = abs(along - middle) / max(Shine.y, 1e-4);
        seen.rgb += (1.0 - smoothstep(1.0 - max(ShineLook.x, 0.01), 1.0, far)) * ShineLook.y * 0.6;
    }
    if (ShineLook.z < 1.0) {
        // It appears from the left, behind a soft and slanting edge.
        float edge = mix(-0.2, 1.2, ShineLook.z);
        seen.a *= 1.0 - smoothstep(edge, edge + 0.2, share.x + 0.2 * share.y);
    }
    return seen;
}

vec4 over(vec4 front, vec4 back)
{
    float alpha = front.a + back.a * (1.0 - front.a);
    return vec4((front.rgb * front.a + back.rgb * back.a * (1.0 - front.a)) / max(alpha, 1e-4), alpha);
}

// Tells how far a place is outside of a box around the middle, which is below 0 inside. Corners go round from the upper
// left one.
float fromBox(vec2 place, vec2 reach, vec4 corners)
{
    vec2 side = place.y > 0.0 ? corners.xy : corners.wz;
    float corner = place.x > 0.0 ? side.y : side.x;
    vec2 beyond = abs(place) - reach + corner;
    return min(max(beyond.x, beyond.y), 0.0) + length(max(beyond, 0.0)) - corner;
}

// Gives the units that a pixel takes.
float pixelOf(vec2 place) { return max(length(vec2(dFdx(place.x), dFdy(place.x))), 1e-6); }

float cover(float outside, float pixel) { return clamp(0.5 - outside / pixel, 0.0, 1.0); }

vec4 boxShadow(int i, vec2 place, float pixel, float grows)
{
    vec4 at = Box[14 + 2 * i];
    vec2 reach = Box[0].zw * 0.5 + at.w * grows;
    // A blur rounds corners.
    vec4 corners = min(max(Box[1] + at.w * grows * step(0.01, Box[1]), vec4(at.z * 0.8)), vec4(min(reach.x, reach.y)));
    float outside = fromBox(place - at.xy, reach, max(corners, 0.0));
    float seen = at.z > 0.0 ? 1.0 - smoothstep(-at.z, at.z, outside) : cover(outside, pixel);
    return Box[15 + 2 * i] * (grows > 0.0 ? seen : 1.0 - seen);
}

vec4 boxColor(vec2 place)
{
    float along = Box[3].w > 0.0 ? length((place - Box[2].zw) * Box[2].xy) : dot(place, Box[2].xy) + Box[2].z;
    vec4 seen = Box[6];
    for (int i = 1; i < COLORS; ++i) {
        float from = Box[12 + (i - 1) / 4][(i - 1) % 4], to = Box[12 + i / 4][i % 4];
        seen = mix(seen, Box[6 + i], clamp((along - from) / max(to - from, 1e-4), 0.0, 1.0));
    }
    return seen;
}

// Gives 1 on a dash of the line and 0 between two. Dashes lie alike on all quarters of the box.
float dashes(vec2 place, vec2 reach, float corner, float dash, float pixel)
{
    vec2 straight = reach - corner, at = abs(place), beyond = at - straight;
    float bend = corner * 1.5708, all = straight.x + straight.y + bend;
    float way = beyond.x <= 0.0 && beyond.y > beyond.x ? at.x
              : beyond.y <= 0.0 ? straight.x + bend + straight.y - at.y : straight.x + corner * atan(beyond.x, beyond.y);
    float period = all / max(floor(all / (2.0 * dash) + 0.5), 1.0);
    return clamp(0.5 + (period * 0.25 - abs(mod(way + period * 0.5, period) - period * 0.5)) / pixel, 0.0, 1.0);
}

// Gives the colour of a box. All parts of it hold its opacity until the end, as colours then mix without dark edges.
vec4 box()
{
    vec2 reach = Box[0].zw * 0.5, place = local - Box[0].xy - reach;
    float pixel = pixelOf(local), outside = fromBox(place, reach, Box[1]);
    vec4 inner = boxColor(place), outer = vec4(0.0);
#ifdef SHADED
    for (int i = int(Box[3].y) - 1; i >= 0; --i) {
        vec4 shade = boxShadow(i, place, pixel, -1.0);
        inner = shade + inner * (1.0 - shade.a);
    }
    for (int i = int(Box[3].z) - 1; i >= int(Box[3].y); --i) {
        vec4 shade = boxShadow(i, place, pixel, 1.0);
        outer = shade + outer * (1.0 - shade.a);
    }
#endif
    vec4 seen = mix(outer, inner, cover(outside, pixel));
#ifdef OUTLINED
    float line = cover(outside - Box[4].y, pixel) - cover(outside - Box[4].y + Box[4].x, pixel);
#ifdef DASHED
    line *= dashes(place, reach, max(Box[1].x, 0.0), Box[4].z, pixel);
#endif
    seen = mix(seen, vec4(0.0), Box[5].a * line) + Box[5] * line;
#endif
    // A little noise breaks up the steps that eyes see in a long dark run of colours.
    return vec4(seen.rgb / max(seen.a, 1e-4) + (speckle(gl_FragCoord.xy) - 0.5) / 255.0, seen.a);
}

// Tells how much of a letter covers a place when its edge is moved out. 0.5 is as far as its picture reaches.
float letter(vec2 place, float grown, float softness)
{
    float distance = texture(_MainTex, place).a;
    float soft = max(fwidth(distance) * 0.7, 1e-4) + softness * 0.4;
    return smoothstep(0.5 - soft, 0.5 + soft, distance + grown);
}

vec4 letters()
{
    vec4 seen = color * Tint;
    seen.a *= letter(uv, Letter.x, Letter.y / 0.4);
#ifdef SHADED
    vec4 shadow = ShadowColor * Tint;
    shadow.a *= letter(uv - ShadowWay.xy, 0.0, 0.0);
    seen = over(seen, shadow);
#endif
    return seen;
}

// Gives the graphic as it is without a material, cut off where a mask ends.
vec4 graphic()
{
#if defined LETTERS
    vec4 seen = letters();
#elif defined BOX
    vec4 seen = box() * color * Tint;
#else
    vec4 seen = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
#ifdef DRAWN
    seen.rgb /= max(seen.a, 0.004);
#endif
    seen *= color * Tint;
#endif
#ifdef MASKED
    float kept = 1.0;
    for (int i = 0; i < ClipCount; ++i) {
        vec2 reach = ClipAreas[i].zw * 0.5;
        vec2 place = (WorldToClip[i] * vec4(world, 1.0)).xy - ClipAreas[i].xy - reach;
        kept *= cover(fromBox(place, reach, ClipCorners[i]), pixelOf(place));
    }
    if (kept == 0.0)
        discard;
    seen.a *= kept;
#endif
#ifdef LOOK
    seen = withLook(seen);
#endif
    return seen;
}
)";

// Both views point at literals, which last as long as the program, so they can be handed out
// without a copy.
struct BuiltIn {
    std::string_view Name;
    std::string_view Text;
};

// Marker lines must start in the first column, as `ShaderLibrary::Build` looks at the start of
// each line. "Lit" works in squared colours: sun, lamps, hall, mirrored scene and glow are summed,
// and `toPicture` turns the sum into a colour once at the end. A lamp fades with the square of
// what is left of its range, so at half the range it gives 1/4. The mirrored scene is read from
// smaller mip levels as the surface gets rougher: a picture 256 wide at a roughness of 0.5 uses
// level 8 - 4 = 4. "UiStencil" discards what is less than half opaque, so those pixels leave no
// mark in the stencil.
constexpr BuiltIn BUILT_IN[] = {
    // The shader of a body in the light of a hall: one sun, some lamps, and a ceiling whose rows of lights shine in
    // glossy surfaces.
    {"Lit", R"(
uniform float _Glossiness = 0.5;
uniform float _Metallic = 0.0;
uniform float _FresnelExp = 5.0;
uniform vec4 _EmissionColor = vec4(0.0);
// These two are wound around a ball: its picture, and the part that glows. Both are clear for all other things.
uniform sampler2D _MainCube;
uniform sampler2D _EmissionCube;
uniform float _AmbientPower = 1.0;
uniform float _ReflectionPower = 0.0;
uniform float _LampGlint = 1.0; // This is 0 where lamps that nobody sees must not be seen in the surface either.
uniform sampler2D _SimplifiedPlanarReflection;

// Gives the light of the hall from one direction: it is dark below, and has two rows of lights on the ceiling.
vec3 hall(vec3 way, float rough)
{
    vec3 light = mix(vec3(0.05, 0.045, 0.06), vec3(0.20, 0.21, 0.27), smoothstep(-0.3 - rough, 0.7 + rough, way.y));
    float soft = 0.03 + rough * 0.6;
    float side = abs(abs(way.x / max(way.y, 0.1)) - 0.5);
    float strip = 1.0 - smoothstep(0.13 - soft * 0.5, 0.13 + soft, side);
    float ahead = smoothstep(0.25 - soft, 0.35 + soft, way.y);
    return light + vec3(1.7, 1.65, 1.55) * strip * ahead / (1.0 + 5.0 * rough);
}

// Gives the light of the hall that a dull surface gets from all sides.
vec3 hallLight(vec3 facing) { return mix(vec3(0.20, 0.19, 0.22), vec3(0.46, 0.46, 0.50), facing.y * 0.5 + 0.5); }

// Gives the surface's answer to light that comes straight from somewhere: the light that it scatters, and the glint on
// it.
vec3 lit(vec3 light, vec3 way, vec3 facing, vec3 toEye, vec3 scattered, vec3 glint, float rough)
{
    vec3 middle = normalize(way + toEye);
    float a = rough * rough;
    float spread = max(dot(facing, middle), 0.0);
    float d = spread * spread * (a * a - 1.0) + 1.0;
    float shine = a * a / (4.0 * d * d * max(dot(way, middle) * dot(way, middle), 0.1) * (rough + 0.5));
    return light * max(dot(facing, way), 0.0) * (scattered + glint * min(shine, 20.0));
}

void main()
{
    vec4 own = surface();
#ifdef WOUND
    vec4 skin = texture(_MainCube, uv);
    own.rgb *= mix(vec3(1.0), skin.rgb, skin.a);
#endif
    vec3 facing = normalize(normal);
    vec3 toEye = normalize(Eye.xyz - world);
#ifdef RIM
    facing = normalize(facing - toEye * dot(facing, toEye)); // The rim goes on as the outline ends.
#endif
    float rough = clamp(1.0 - _Glossiness, 0.04, 1.0);
    vec3 albedo = toLight(own.rgb);
    vec3 scattered = albedo * (1.0 - _Metallic);
    vec3 glint = mix(vec3(0.04), albedo, _Metallic);

    vec3 light = vec3(0.0);
    if (dot(SunColor.rgb, SunColor.rgb) > 0.0)
        light += lit(SunColor.rgb, SunWay.xyz, facing, toEye, scattered, glint, rough) * sunlight(facing);
    for (int i = 0; i < LAMPS; ++i) {
        vec3 way = LampPlaces[i].xyz - world;
        float near = clamp(1.0 - length(way) / max(LampPlaces[i].w, 1e-4), 0.0, 1.0);
        if (near > 0.0)
            light += lit(LampColors[i].rgb * near * near, normalize(way), facing, toEye, scattered, glint * _LampGlint,
                         rough);
    }
    light += scattered * hallLight(facing) * _AmbientPower;

    float edge = pow(1.0 - max(dot(facing, toEye), 0.0), _FresnelExp);
    vec3 mirrored = max(mix(glint, vec3(1.0), edge * _Glossiness * _Glossiness), vec3(_ReflectionPower * 0.4));
    light *= 1.0 - 0.3 * _ReflectionPower;
    vec3 around = hall(reflect(-toEye, facing), rough) * _AmbientPower;
#ifdef MIRRORING
    vec2 place = (gl_FragCoord.xy - Viewport.xy) / Viewport.zw;
    float blur = log2(float(textureSize(_SimplifiedPlanarReflection, 0).x)) - 8.0 * (1.0 - rough);
    vec4 scene = textureLod(_SimplifiedPlanarReflection, vec2(place.x, 1.0 - place.y), blur);
    around = mix(around, toLight(scene.rgb / max(scene.a, 0.01)), scene.a);
#endif
    light += around * mirrored * _Glossiness;
    vec3 shining = toLight(_EmissionColor.rgb);
#ifdef WOUND
    vec4 glow = texture(_EmissionCube, uv);
    shining *= mix(vec3(1.0), toLight(glow.rgb), glow.a);
#endif
    light += shining;
    fragment = vec4(toPicture(light), own.a);
}
)"},
    {"Unlit", R"(
#blend alpha
void main() { fragment = surface(); }
)"},
    {"Glow", R"(
#blend add
void main() { fragment = surface(); }
)"},
    // The shader of the sky shows a dark hall, lighter above.
    {"Sky", R"(
uniform vec4 _SkyColor = vec4(0.20, 0.24, 0.36, 1.0);
uniform vec4 _GroundColor = vec4(0.07, 0.07, 0.11, 1.0);
void main() { fragment = mix(_GroundColor, _SkyColor, smoothstep(0.1, 1.0, uv.y)); }
)"},
    {"Copy", R"(
void main() { fragment = texture(_MainTex, uv); }
)"},
    {"Ui", R"(
#blend alpha
void main() { fragment = graphic(); }
)"},
    {"UiStencil", R"(
void main()
{
    if (graphic().a < 0.5)
        discard;
    fragment = vec4(0.0);
}
)"},
    {"Shadow", R"(
void main() { }
)"},
};

} // namespace

// Writes the switches that the texts test with `#ifdef`. A part named `Shadowed` with a count of 4
// gives "#define COUNT 4" and "#define SHADOWED". `COUNT` is written even when it is 0, because
// the headers build on it: it is the number of lamps for meshes and of colours for boxes. Renaming
// an enumerator changes its macro, and an `#ifdef` with the old name would then be skipped without
// an error.
std::string TextOf(ShaderParts parts)
{
    std::string text = Format("#define COUNT {0}\n", parts.Count());
    // The loop relies on the enumerators running from 0 without gaps, with `Count` as the last.
    for (int i = 0; i < static_cast<int>(ShaderPart::Count); ++i)
        if (const auto part = static_cast<ShaderPart>(i); parts.Has(part))
            text += Format("#define {0}\n", ToUpper(EnumName(part)));
    return text;
}

// Carries constants of the C++ side over into GLSL, so that the sizes of uniform arrays agree with
// what is sent to them: `Box`, for example, has exactly `DrawBox::VALUES` elements. A number that
// a header or a built-in text needs from C++ belongs here and not as a second literal in the text.
const std::string& NumbersText()
{
    // The text is the same for every program, so it is built once, at the first call. Callers get
    // a reference to it, and views of it stay good.
    static const std::string text = [] {
        std::string lines;
        // Each number is written out as `Format` prints it and lands in the program word for word,
        // so it has to be something that GLSL reads as a number.
        const auto tell = [&](const char* name, auto number) { lines += Format("#define {0} {1}\n", name, number); };
        tell("MAX_LAMPS", MAX_LAMPS);
        tell("MAX_CLIPS", MAX_CLIPS);
        tell("RIM_LAYERS", RIM_LAYERS);
        tell("BOX_VALUES", DrawBox::VALUES);
        tell("SUNBURST_RAYS", Sunburst::RAYS);
        tell("TEXT_SPREAD", Font::SPREAD);
        return lines;
    }();
    return text;
}

// Uses other than `Mesh` and `Ui` get the picture's program, and so would a newly added one. That
// program reads no corner data: the corner numbers 0, 1 and 2 give the `uv` (0, 0), (2, 0) and (0,
// 2), which land at (-1, -1), (3, -1) and (-1, 3). The part of this triangle on the screen has
// `uv` from 0 to 1, so it takes a draw of three corners.
std::string_view VertexText(ShaderUse use)
{
    return use == ShaderUse::Mesh ? MESH_VERTEX : use == ShaderUse::Ui ? UI_VERTEX : PICTURE_VERTEX;
}

// The choice has to mirror that of `VertexText`, because each header takes in by name what its
// vertex program puts out. A mesh header behind the picture's vertex program, for example, would
// find no `world` or `normal`, and the program would not link once its text reads them.
std::string_view FragmentHeader(ShaderUse use)
{
    return use == ShaderUse::Mesh ? MESH_HEADER : use == ShaderUse::Ui ? UI_HEADER : PICTURE_HEADER;
}

// Both stages get this block, and `ShaderPass::Describe` looks it up by the name "Frame". Its
// members are whole matrices and vectors of four, so std140 adds no gaps: two matrices of 64 bytes
// and six vectors of 16 make 224 bytes. The buffer bound to `FRAME_BLOCK` has to keep the same
// order.
std::string_view FrameText() { return FRAME; }

// Finds a text by its exact name, capitals included. An empty answer means that the name is
// unknown, and `ShaderLibrary::TextOf` then turns to the content. A built-in shader therefore
// needs some text even when it draws no colour, as "Shadow" does with its empty `main`.
std::string_view BuiltInShader(std::string_view name)
{
    for (const BuiltIn& shader : BUILT_IN)
        if (shader.Name == name)
            return shader.Text;
    return {};
}

} // namespace Engine
