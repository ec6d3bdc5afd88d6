/*
 * Turns the GLSL of a shader into a linked program and hands it a material's values before
 * drawing. Compile joins the shader's text to the shared head and vertex code; the constructor
 * then looks up once where each uniform sits, so that Use only has to write values. ShaderText
 * keeps the result for each pass, so materials with the same shader share one program, and Use has
 * to run again whenever the material or the view changes.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Engine;

/// <summary>One pass of a shader on the graphics card.</summary>
sealed unsafe class ShaderProgram
{
    const int FragmentShader = 0x8B30;
    const int VertexShader = 0x8B31;

    readonly record struct Setting(string Name, int Location, ShaderUniformDataType Type, Material.Value Default);

    readonly uint _id;
    readonly List<Setting> _settings = [];
    readonly List<(string Name, int Location)> _matrices = [];
    /// <summary>
    /// Places of uniforms; time is below 0 in a shader that doesn't use it, while the vertex code
    /// always uses the other two.
    /// </summary>
    readonly int _viewX, _viewY, _time;

    ShaderProgram(uint id, ShaderText text)
    {
        // Has to come first, since Locate asks the program with this id.
        _id = id;
        _viewX = Locate("viewX");
        _viewY = Locate("viewY");
        _time = Locate("time");
        // A uniform that is declared but has no effect is dropped by the GLSL compiler and has no
        // location, so it is left out here.
        foreach (var (name, setting) in text.Settings)
            if (Locate(name) is not (>= 0 and var location))
                continue;
            else if (setting.Type == "mat4")
                _matrices.Add((name, location));
            else
                _settings.Add(new Setting(name, location, TypeOf(setting.Type), setting.Default));
    }

    public static ShaderProgram? Compile(ShaderText text, string code, int pass)
    {
        var vertex = CompilePart(VertexCode, VertexShader);
        var fragment = CompilePart(FragmentHead + $"#define PASS {pass}\n#line 1\n" + code, FragmentShader);
        var program = vertex != 0 && fragment != 0 ? Rlgl.LoadShaderProgram(vertex, fragment) : 0;
        if (program != 0)
            return new ShaderProgram(program, text);
        Log.Error($"The shader \"{text.Name}\" can't be compiled, pass {pass}.");
        return null;
    }

    /// <summary>Makes it the one that draws, with the settings of a material.</summary>
    public void Use(Material material, Vector3 viewX, Vector3 viewY, float time)
    {
        // Uniforms are written to the enabled program, so this precedes them all.
        Rlgl.EnableShader(_id);
        Rlgl.SetUniform(_viewX, &viewX, (int)ShaderUniformDataType.Vec3, 1);
        Rlgl.SetUniform(_viewY, &viewY, (int)ShaderUniformDataType.Vec3, 1);
        if (_time >= 0)
            Rlgl.SetUniform(_time, &time, (int)ShaderUniformDataType.Float, 1);

        // Slot 0 is left to _MainTex, whose sampler stays at its initial 0.
        var slot = 1;
        foreach (var (name, location) in _matrices)
            Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(Material.GlobalMatrices.GetValueOrDefault(name, Matrix4x4.Identity)));
        foreach (var setting in _settings)
        {
            // The program keeps its uniforms between calls; without the default, a value from the
            // previous material would remain.
            var value = material.Get(setting.Name) ?? setting.Default;
            if (setting.Type == ShaderUniformDataType.Sampler2D)
            {
                // Chosen before Id is read, because that may upload the picture, which binds it in
                // the active slot.
                Rlgl.ActiveTextureSlot(slot);
                Rlgl.EnableTexture(value.Texture?.Id ?? Rlgl.GetTextureIdDefault());
                Rlgl.SetUniform(setting.Location, &slot, (int)ShaderUniformDataType.Int, 1);
                slot++;
            }
            else
            {
                var numbers = value.Numbers;
                // The type decides how many of the four numbers are read: a vec2 takes X and Y, a
                // float only X.
                Rlgl.SetUniform(setting.Location, &numbers, (int)setting.Type, 1);
            }
        }
        // Later texture calls expect slot 0 to be active.
        if (slot > 1)
            Rlgl.ActiveTextureSlot(0);
    }

    /// <summary>
    /// "mat4" never arrives here; the constructor sorts it out before.
    /// </summary>
    static ShaderUniformDataType TypeOf(string type) => type switch
    {
        "sampler2D" => ShaderUniformDataType.Sampler2D,
        "vec2" => ShaderUniformDataType.Vec2,
        "vec3" => ShaderUniformDataType.Vec3,
        "vec4" => ShaderUniformDataType.Vec4,
        _ => ShaderUniformDataType.Float,
    };

    static uint CompilePart(string code, int type)
    {
        // The graphics library reads up to a zero byte, which C# strings don't bring along.
        fixed (byte* bytes = Encoding.UTF8.GetBytes(code + "\0"))
            return Rlgl.CompileShader((sbyte*)bytes, type);
    }

    int Locate(string name)
    {
        fixed (byte* bytes = Encoding.UTF8.GetBytes(name + "\0"))
            return Rlgl.GetLocationUniform(_id, (sbyte*)bytes);
    }

    /// <summary>
    /// viewX and viewY are the rows of a 2 x 3 matrix. With viewX = (0.1, 0, -0.5), a position of x
    /// = 10 lands at 0.5 between -1 and 1, which is 0.75 in screen.
    /// </summary>
    const string VertexCode = """
        #version 330
        layout(location = 0) in vec2 vertexPosition;
        layout(location = 1) in vec2 vertexUv;
        layout(location = 2) in vec4 vertexTint;
        layout(location = 3) in vec2 vertexExtra;
        uniform vec3 viewX;
        uniform vec3 viewY;
        out vec2 position;
        out vec2 uv;
        out vec4 tint;
        out vec2 extra;
        out vec2 screen;

        void main()
        {
            position = vertexPosition;
            uv = vertexUv;
            tint = vertexTint;
            extra = vertexExtra;
            vec3 place = vec3(vertexPosition, 1.0);
            gl_Position = vec4(dot(viewX, place), dot(viewY, place), 0.0, 1.0);
            screen = gl_Position.xy * 0.5 + 0.5;
        }
        """;

    /// <summary>What every shader has at hand. Positions are those of the world; the screen runs from 0 to 1.</summary>
    const string FragmentHead = """
        #version 330
        in vec2 position;
        in vec2 uv;
        in vec4 tint;
        in vec2 extra;
        in vec2 screen;
        uniform sampler2D _MainTex;
        uniform float time;
        out vec4 color;

        float brightness(vec3 rgb)
        {
            return dot(rgb, vec3(0.299, 0.587, 0.114));
        }

        """;
}
