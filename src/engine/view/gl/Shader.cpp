/*
 * Turns shader texts into linked OpenGL programs and gives them their values.
 * `ShaderLibrary::Find` looks up a cached shader or has `Build` cut its text into passes, each of
 * which `ShaderPass::Build` compiles and links. `Describe` then sorts the uniforms of the finished
 * program by name: those with a leading underscore are for `SetMaterial`, the others for `Set` and
 * `SetAll`. These setters write to whatever program OpenGL has in use, so `Use` has to come first.
 * A shader without passes stands for a failure, and `Find` answers it with the plain one.
 */
#include "engine/view/gl/Shader.h"

#include <epoxy/gl.h>

#include <array>

#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/view/gl/GpuTexture.h"

namespace Engine {

namespace {

constexpr std::string_view VERSION = "#version 330 core\n";

/// Compiles a text into the program. The answer is false, with one line in the log, when it has a fault.
bool Compile(GLuint program, GLenum kind, std::string_view name, std::initializer_list<std::string_view> texts)
{
    const GLuint shader = glCreateShader(kind);
    std::vector<const char*> starts;
    std::vector<GLint> lengths;
    for (const std::string_view text : texts) {
        starts.push_back(text.data());
        lengths.push_back(static_cast<GLint>(text.size()));
    }
    glShaderSource(shader, static_cast<GLsizei>(starts.size()), starts.data(), lengths.data());
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) {
        glAttachShader(program, shader);
    } else {
        std::array<char, 1024> fault{};
        glGetShaderInfoLog(shader, fault.size(), nullptr, fault.data());
        Log::Error("The shader {0} is broken: {1}", name, fault.data());
    }
    glDeleteShader(shader); // The shader ends once the program lets go of it.
    return isGood != 0;
}

/// Lets go of a program's parts. Drivers keep what they compiled as long as a program holds it, which takes more than
/// the program itself.
void LetGoOfParts(GLuint program)
{
    std::array<GLuint, 2> shaders{};
    GLsizei count = 0;
    glGetAttachedShaders(program, shaders.size(), &count, shaders.data());
    for (GLsizei i = 0; i < count; ++i)
        glDetachShader(program, shaders[static_cast<size_t>(i)]);
}

/// Gives the texture that stands for one that nobody set: white where it is multiplied, and otherwise clear.
const Texture* Unset(std::string_view name)
{
    static const Texture clear = [] {
        Texture made;
        made.SetPixels(1, 1, TextureFormat::Color, std::vector<uint8_t>(4));
        return made;
    }();
    return name == Material::MAIN_TEXTURE ? nullptr : &clear;
}

// Cuts a suffix off in place: "_Wall_ST" with "_ST" becomes "_Wall" and gives true. Without the
// suffix the name stays as it is.
bool TakeSuffix(std::string& name, std::string_view suffix)
{
    if (!name.ends_with(suffix))
        return false;
    name.resize(name.size() - suffix.size());
    return true;
}

} // namespace

const MaterialProperty* FindValue(const Material& material, std::string_view name)
{
    const MaterialProperty* own = material.Find(name);
    return own ? own : Material::Global().Find(name);
}

bool HasValue(const Material& material, std::string_view name)
{
    const MaterialProperty* found = FindValue(material, name);
    return found && (found->Texture || found->Value.x != 0.0f || found->Value.y != 0.0f);
}

std::unique_ptr<ShaderPass> ShaderPass::Build(std::string_view name, ShaderUse use, ShaderParts parts,
                                              const std::string& text)
{
    auto pass = std::make_unique<ShaderPass>();
    pass->_program = GlProgram::Make();
    const GLuint program = pass->_program.Id();
    // The numbers and parts come before the headers, which use them as macros. The text from
    // `TextOf` is a temporary that lives until the whole condition is done, so the views of it
    // hold. After a faulty vertex text the fragment text is not tried, which keeps the log to one
    // line.
    if (!Compile(program, GL_VERTEX_SHADER, name, {VERSION, NumbersText(), TextOf(parts), FrameText(), VertexText(use)})
        || !Compile(program, GL_FRAGMENT_SHADER, name,
                    {VERSION, NumbersText(), TextOf(parts), FrameText(), FragmentHeader(use), text}))
        return nullptr;
    glLinkProgram(program);
    LetGoOfParts(program);
    GLint isGood = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        std::array<char, 1024> fault{};
        glGetProgramInfoLog(program, fault.size(), nullptr, fault.data());
        Log::Error("The shader {0} is broken: {1}", name, fault.data());
        return nullptr;
    }
    pass->Describe();
    return pass;
}

void ShaderPass::Describe()
{
    const GLuint program = _program.Id();
    if (const GLuint block = glGetUniformBlockIndex(program, "Frame"); block != GL_INVALID_INDEX)
        glUniformBlockBinding(program, block, FRAME_BLOCK);
    // `glUniform1i` writes to the program in use, so this comes before the loop sets samplers. The
    // program is still in use when `Describe` returns.
    glUseProgram(program);

    // The first texture gets slot 1 and the next slot 2. OpenGL refuses to draw when samplers of
    // different types share a slot, so none may take that of the shadows.
    int slot = SHADOW_SLOT + 1;
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        std::array<char, 128> buffer{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, static_cast<GLuint>(i), buffer.size(), nullptr, &size, &type, buffer.data());
        const GLint place = glGetUniformLocation(program, buffer.data());
        std::string name = buffer.data();
        if (place < 0)
            continue; // This name belongs to the frame's block.
        if (!name.starts_with('_')) {
            // OpenGL lists an array as "LampPlaces[0]", so the name is cut at the bracket to let
            // callers say "LampPlaces". The place is that of the first element.
            _places.emplace(name.substr(0, name.find('[')), place);
            if (type == GL_SAMPLER_2D_SHADOW)
                glUniform1i(place, SHADOW_SLOT);
            continue;
        }
        Value value{name, Kind::Number, place};
        switch (type) {
        case GL_SAMPLER_2D:
            value.What = Kind::Texture;
            // The slot belongs to this texture for good, so the sampler is set once here and
            // `SetMaterial` only binds.
            value.Slot = slot++;
            glUniform1i(place, value.Slot);
            break;
        case GL_FLOAT_MAT4:
            value.What = Kind::Matrix;
            break;
        case GL_INT:
        case GL_BOOL: {
            GLint preset = 0;
            glGetUniformiv(program, place, &preset);
            value.What = Kind::Integer;
            value.Default.x = static_cast<float>(preset);
            break;
        }
        default:
            value.Components = type == GL_FLOAT ? 1 : type == GL_FLOAT_VEC2 ? 2 : type == GL_FLOAT_VEC3 ? 3 : 4;
            // Reads up to four floats into x and what follows it, so `Vector4` has to hold them
            // side by side. This must happen before the first material overwrites what the text
            // set.
            glGetUniformfv(program, place, &value.Default.x);
            // Without its suffix the name is that of the texture, whose property holds the scale
            // and the offset.
            if (TakeSuffix(value.Property, "_ST"))
                value.What = Kind::TextureScale;
            else if (TakeSuffix(value.Property, "_Size"))
                value.What = Kind::TextureSize;
            break;
        }
        _values.push_back(std::move(value));
    }
}

void ShaderPass::Use() const { glUseProgram(_program.Id()); }

// Writes every listed value at each call, unset ones too, as a uniform keeps what the last
// material gave it. `mainTexture` stands in for "_MainTex" alone, and the scale still comes from
// the property.
void ShaderPass::SetMaterial(const Material& material, const Texture* mainTexture) const
{
    for (const Value& value : _values) {
        const MaterialProperty* property = FindValue(material, value.Property);
        const Texture* texture = mainTexture && value.Property == Material::MAIN_TEXTURE ? mainTexture
            : property                                                                   ? property->Texture.get()
                                                                                         : nullptr;
        switch (value.What) {
        case Kind::Number: {
            const Vector4 number = property ? property->Value : value.Default;
            switch (value.Components) {
            case 1:
                glUniform1fv(value.Place, 1, &number.x);
                break;
            case 2:
                glUniform2fv(value.Place, 1, &number.x);
                break;
            case 3:
                glUniform3fv(value.Place, 1, &number.x);
                break;
            default:
                glUniform4fv(value.Place, 1, &number.x);
                break;
            }
            break;
        }
        case Kind::Integer:
            glUniform1i(value.Place, static_cast<GLint>(property ? property->Value.x : value.Default.x));
            break;
        case Kind::Matrix:
            glUniformMatrix4fv(value.Place, 1, GL_FALSE, (property ? property->Matrix : Matrix()).Data());
            break;
        case Kind::Texture:
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(value.Slot));
            glBindTexture(GL_TEXTURE_2D, OnCard(texture ? texture : Unset(value.Property)).Texture.Id());
            break;
        case Kind::TextureScale:
            if (property)
                glUniform4f(value.Place, property->Scale.x, property->Scale.y, property->Offset.x, property->Offset.y);
            else
                glUniform4f(value.Place, 1.0f, 1.0f, 0.0f, 0.0f);
            break;
        case Kind::TextureSize: {
            // A texture of 256 by 128 gives (256, 128, 1/256, 1/128). An unset one counts as 1 by
            // 1, which keeps the division finite.
            const Vector2 size = texture ? texture->Size() : Vector2{1.0f, 1.0f};
            glUniform4f(value.Place, size.x, size.y, 1.0f / size.x, 1.0f / size.y);
            break;
        }
        }
    }
}

int ShaderPass::PlaceOf(std::string_view name) const
{
    const auto found = _places.find(name);
    return found == _places.end() ? -1 : found->second; // OpenGL ignores the place -1.
}

void ShaderPass::Set(std::string_view name, int value) const { glUniform1i(PlaceOf(name), value); }

void ShaderPass::Set(std::string_view name, Vector4 value) const { glUniform4fv(PlaceOf(name), 1, &value.x); }

void ShaderPass::SetAll(std::string_view name, const Matrix* values, int count) const
{
    glUniformMatrix4fv(PlaceOf(name), count, GL_FALSE, values->Data());
}

void ShaderPass::SetAll(std::string_view name, const Vector4* values, int count) const
{
    glUniform4fv(PlaceOf(name), count, reinterpret_cast<const float*>(values));
}

std::string ShaderLibrary::TextOf(std::string_view name)
{
    if (const std::string_view text = BuiltInShader(name); !text.empty())
        return std::string(text);
    if (!World::HasCurrent() || name.empty())
        return {};
    return World::Current().Content().Read(Format("shaders/{0}", name)).value_or(std::string());
}

// Failures are kept too, as shaders without passes, so a broken text is read and logged once for
// each key and not at every draw. The reference stays good as long as the library does, since
// entries are not removed.
const Shader& ShaderLibrary::Find(std::string_view name, ShaderUse use, std::string_view plain, ShaderParts parts)
{
    const std::tuple key(use, parts, std::string(name));
    auto found = _shaders.find(key);
    if (found == _shaders.end()) {
        const std::string text = TextOf(name);
        std::shared_ptr<const Shader> shader;
        if (use == ShaderUse::Mesh && parts != ShaderParts() && text.find("LAMPS") == text.npos) {
            // The inner call leaves an entry without parts, and that entry is shared. What the
            // call returns is not used, as it may be the plain shader.
            Find(name, use, plain); // Shaders that look alike in any light have one program for all.
            shader = _shaders.at({use, {}, std::string(name)});
        } else {
            shader = std::make_shared<Shader>(Build(name, use, parts, text));
        }
        found = _shaders.emplace(key, std::move(shader)).first;
    }
    // The test of the name ends the search: a plain shader that is broken itself comes back
    // without passes.
    return found->second->Passes.empty() && name != plain ? Find(plain, use, plain, parts) : *found->second;
}

Shader ShaderLibrary::Build(std::string_view name, ShaderUse use, ShaderParts parts, std::string_view text)
{
    Shader shader;
    std::string shared;
    std::vector<std::string> passes;
    while (!text.empty()) {
        // Takes the line with its break. In "ab\ncd" the first end is 2 + 1 = 3; the rest, "cd",
        // has no break, so its end is min(npos, 1) + 1 = 2.
        const size_t end = std::min(text.find('\n'), text.size() - 1) + 1;
        const std::string_view line = text.substr(0, end);
        text.remove_prefix(end);
        // Both kinds of marker lines are left out, as GLSL does not know them. A pass begins as a
        // copy of the shared lines, so A, #pass, B, #pass, C gives the passes AB and AC.
        if (line.starts_with("#blend"))
            shader.Blend = line.find("add") != line.npos ? Blend::Add : Blend::Alpha;
        else if (line.starts_with("#pass"))
            passes.push_back(shared);
        else if (passes.empty())
            shared += line;
        else
            passes.back() += line;
    }
    // A text without "#pass" is one pass, and an empty text gives none.
    if (passes.empty() && !shared.empty())
        passes.push_back(shared);
    for (const std::string& pass : passes) {
        auto built = ShaderPass::Build(name, use, parts, pass);
        // One faulty pass voids the whole shader, so it is not drawn with some passes left out.
        if (!built)
            return {};
        shader.Passes.push_back(std::move(built));
    }
    return shader;
}

} // namespace Engine
