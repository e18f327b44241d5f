/*
 * Builds one OpenGL program from a shader's text and fills its uniforms whenever it is to draw.
 * The constructor puts fixed text before the shader's own, compiles and links both stages, and
 * notes the place and type of each default value that the linked program still has; text that
 * fails to compile or link ends in an AssetException. Use then makes the program current and looks
 * up a value for each noted place anew on every call. The order matters, because uniforms are
 * written to whichever program is current.
 */
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>A shader as the graphics card runs it, with the places of its values.</summary>
sealed unsafe partial class CardProgram
{
    const string VertexText = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uvIn;
        layout(location = 2) in vec4 colorIn;
        layout(location = 3) in vec2 spotIn;
        layout(location = 4) in float edgeIn;
        uniform mat4 toScreen;
        out vec2 uv;
        out vec4 color;
        out vec2 spot;
        out vec2 place;
        #ifdef LETTERS
        flat out float edge;
        #endif
        void main()
        {
            uv = uvIn;
            color = colorIn;
            spot = spotIn;
            place = position.xy;
            #ifdef LETTERS
            edge = edgeIn;
            #endif
            gl_Position = toScreen * vec4(position, 1.0);
        }
        """;

    // What every shader file may use. Colours are multiplied with their opacity throughout.
    const string Prelude = """
        in vec2 uv;          // place in the texture page
        in vec4 color;       // the corner's colour
        in vec2 spot;        // place in the picture, 0 to 1 from its lower left corner
        in vec2 place;       // place in the world
        out vec4 seen;
        uniform sampler2D page;
        uniform vec2 screen; // in pixels
        uniform float time;  // seconds of game time
        uniform int pass;

        // Letters have a program of their own, so that no other pixel pays for them.
        #ifdef LETTERS
        flat in float edge;
        uniform float letterScale;
        vec4 look(vec2 at)
        {
            float soft = max(length(vec2(dFdx(uv.x), dFdy(uv.x))) * letterScale, 1e-5);
            return color * clamp((edge - texture(page, at).r) / soft + 0.5, 0.0, 1.0);
        }
        #else
        vec4 look(vec2 at) { return texture(page, at) * color; }
        #endif

        // The picture, letter or plain colour, tinted by the corners' colour.
        vec4 picture() { return look(uv); }

        // The same picture at another place of it; nothing lies outside. For shaders marked "// whole".
        vec4 pictureAt(vec2 at)
        {
            vec2 changeX = vec2(dFdx(spot.x), dFdy(spot.x)), changeY = vec2(dFdx(spot.y), dFdy(spot.y));
            vec2 perSpot = vec2(dot(vec2(dFdx(uv.x), dFdy(uv.x)), changeX) / max(dot(changeX, changeX), 1e-12),
                dot(vec2(dFdx(uv.y), dFdy(uv.y)), changeY) / max(dot(changeY, changeY), 1e-12));
            if (any(lessThan(at, vec2(0.0))) || any(greaterThan(at, vec2(1.0))))
                return vec4(0.0);
            return look(uv + (at - spot) * perSpot);
        }

        // Smooth chance, 0 to 1.
        float chance(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }
        float noise(vec2 at)
        {
            vec2 cell = floor(at), part = fract(at);
            part = part * part * (3.0 - 2.0 * part);
            return mix(mix(chance(cell), chance(cell + vec2(1.0, 0.0)), part.x), mix(chance(cell + vec2(0.0, 1.0)), chance(cell + vec2(1.0, 1.0)), part.x), part.y);
        }

        vec4 tint(vec4 base, vec4 by) { return vec4(base.rgb * by.rgb * by.a, base.a * by.a); }

        // Takes the opacity out of a colour and puts it back.
        vec3 plain(vec4 base) { return base.a > 0.0 ? base.rgb / base.a : base.rgb; }
        vec4 covered(vec3 base, float alpha) { return vec4(base * alpha, alpha); }

        vec4 paint();
        void main() { seen = paint(); }
        #line 1
        """;

    /// <summary>
    /// Unit counts for samplers only and is 0 for other types. Samplers get 1 and up, as unit 0
    /// belongs to "page".
    /// </summary>
    readonly record struct Uniform(int Id, int Location, UniformType Type, int Unit);

    readonly Shader shader;
    readonly uint program;
    readonly List<Uniform> uniforms = [];
    /// <summary>
    /// A place is -1 when the linked program has no such uniform, as with a shader that never reads
    /// time. OpenGL ignores writes to -1, so Use sets them without asking.
    /// </summary>
    readonly int toScreen, screen, time, pass, letterScale;

    /// <param name="isForLetters">it draws letters, otherwise pictures</param>
    public CardProgram(Shader shader, bool isForLetters)
    {
        // Has to be set before Compile runs, which names this shader in its exception.
        this.shader = shader;
        var gl = Card.Gl;
        program = gl.CreateProgram();
        // GLSL wants #version before all else, so neither text has one. Both stages get the same
        // start, or "edge" would be declared in only one of them.
        var start = isForLetters ? "#version 330 core\n#define LETTERS\n" : "#version 330 core\n";
        var (vertex, fragment) = (Compile(ShaderType.VertexShader, start + VertexText), Compile(ShaderType.FragmentShader, start + Prelude + "\n" + shader.Text));
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new AssetException(shader.ShownAs, 1, gl.GetProgramInfoLog(program));
        // The linked program no longer needs the two parts. While they are attached, OpenGL only
        // marks them and frees them with the program.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        gl.UseProgram(program);
        (toScreen, screen, time) = (Find("toScreen"), Find("screen"), Find("time"));
        (pass, letterScale) = (Find("pass"), Find("letterScale"));
        gl.Uniform1(Find("page"), 0);
        // Only samplers that are found take a unit: a texture, a number and another texture get 1,
        // none and 2.
        var unit = 1;
        foreach (var item in shader.Defaults.Items)
        {
            var name = MaterialValues.NameOf(item.Id);
            var location = Find(name);
            // The linker drops what the shader doesn't use, so such a default needs neither an
            // entry nor a unit.
            if (location < 0)
                continue;
            var type = TypeOf(name);
            uniforms.Add(new(item.Id, location, type, type == UniformType.Sampler2D ? unit : 0));
            if (type == UniformType.Sampler2D)
                gl.Uniform1(location, unit++);
        }

        int Find(string name) => gl.GetUniformLocation(program, name);
    }

    /// <summary>
    /// Goes through the program's active uniforms, so it works only after linking. A name that
    /// isn't listed counts as Float.
    /// </summary>
    UniformType TypeOf(string name)
    {
        var gl = Card.Gl;
        gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms, out var count);
        for (uint i = 0; i < count; i++)
            if (gl.GetActiveUniform(program, i, out _, out var type) == name)
                return type;
        return UniformType.Float;
    }

    uint Compile(ShaderType type, string text)
    {
        var gl = Card.Gl;
        var part = gl.CreateShader(type);
        gl.ShaderSource(part, text);
        gl.CompileShader(part);
        if (gl.GetShader(part, ShaderParameterName.CompileStatus) != 0)
            return part;
        // The first line number in the log is taken, or 1 where there is none.
        var log = gl.GetShaderInfoLog(part);
        // Drivers write the line as 0:12 or 0(12).
        var line = LineNumber().Match(log) is { Success: true } match ? int.Parse(match.Groups[1].Value) : 1;
        throw new AssetException(shader.ShownAs, line, log.Trim());
    }

    /// <summary>
    /// "ERROR: 0:12: ..." gives 12. The 0 is the source string, of which there is just one; \b
    /// keeps "10:5" from matching.
    /// </summary>
    [GeneratedRegex(@"\b0[:(](\d+)")]
    private static partial Regex LineNumber();

    /// <summary>Makes it the current program with the values of a material; single ones may stand over them.</summary>
    public void Use(in Matrix4x4 view, Material material, MaterialValues? over, int passNumber = 0)
    {
        var gl = Card.Gl;
        gl.UseProgram(program);
        // Not transposed: the matrix keeps its shift in the last row, elements 12 to 14, which
        // OpenGL reads as the last column, as "toScreen * position" needs.
        fixed (Matrix4x4* at = &view)
            gl.UniformMatrix4(toScreen, 1, false, (float*)at);
        // The cast picks the float overload; two ints would call the integer one, which a vec2
        // refuses.
        gl.Uniform2(screen, Screen.Width, (float)Screen.Height);
        gl.Uniform1(time, (float)shader.Time);
        gl.Uniform1(pass, passNumber);
        gl.Uniform1(letterScale, LetterSheet.Scale);
        foreach (var uniform in uniforms)
        {
            // The first that has the value wins: the overriding values, the material, the globals,
            // then the shader's default. The list was made from the defaults, so the last step has
            // an entry for each.
            var item = over != null && over.Has(uniform.Id) ? over.Find(uniform.Id)
                : material.IsSet(uniform.Id) ? material.Find(uniform.Id)
                : Material.Globals.Has(uniform.Id) ? Material.Globals.Find(uniform.Id)
                : shader.Defaults.Find(uniform.Id);
            switch (uniform.Type)
            {
                case UniformType.Float:
                    gl.Uniform1(uniform.Location, item.Number.X);
                    break;
                // Numbers are kept as floats and cut towards zero: 2.9 becomes 2, and 0.5 makes a
                // Bool false.
                case UniformType.Int or UniformType.Bool:
                    gl.Uniform1(uniform.Location, (int)item.Number.X);
                    break;
                case UniformType.FloatVec2:
                    gl.Uniform2(uniform.Location, item.Number.X, item.Number.Y);
                    break;
                case UniformType.FloatVec3:
                    gl.Uniform3(uniform.Location, item.Number.X, item.Number.Y, item.Number.Z);
                    break;
                case UniformType.FloatVec4:
                    gl.Uniform4(uniform.Location, item.Number);
                    break;
                case UniformType.FloatMat4:
                    // A local copy has a fixed address, so its pointer needs no pinning.
                    var matrix = item.Matrix;
                    gl.UniformMatrix4(uniform.Location, 1, false, (float*)&matrix);
                    break;
                case UniformType.Sampler2D:
                    // The same unit that the constructor gave the sampler, so only the texture is
                    // bound here. The last unit chosen stays active afterwards.
                    gl.ActiveTexture(TextureUnit.Texture0 + uniform.Unit);
                    gl.BindTexture(TextureTarget.Texture2D, Card.TextureOf(item.Texture));
                    break;
            }
        }
    }
}
