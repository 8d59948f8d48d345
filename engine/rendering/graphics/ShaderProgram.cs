/*
 * Compiles one pass and variant of a shader, lists the uniforms that the linked program reads, and
 * sends them their values before a draw call. Compile builds both stages and hands the linked
 * program to the constructor, which fills the sorted uniform list. Use then resolves each uniform
 * from the material, the global values or the shader's defaults, and puts the property block on
 * top. It remembers the last material, the version numbers and the overridden uniforms, so that
 * repeated calls only touch what differs.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A compiled variant of a shader pass. Uploads only changed values.</summary>
internal sealed unsafe partial class ShaderProgram
{
    /// <summary>Variant bit for meshes with bones. Keywords use the lower bits.</summary>
    public const int Skinned = 1 << 15;

    /// <summary>The texture unit for matrices. The shader's own textures use other units.</summary>
    public const int InstanceUnit = DrawState.TextureUnits - 1;

    private readonly GraphicsHandle handle;
    private readonly ShaderSource source;
    private readonly Uniform[] uniforms;
    /// <summary>
    /// Parallel to uniforms, so that an ID's index here is also its index there.
    /// </summary>
    private readonly int[] uniformIds;
    /// <summary>
    /// Indices of the uniforms that took their value from the property block in the previous call
    /// of Use.
    /// </summary>
    private readonly List<int> overridden = [];

    // Index of the first texture in the list of uniforms. Textures come after all other uniforms.
    private readonly int firstTexture;
    private Material? lastMaterial;
    private int lastMaterialVersion, lastGlobalVersion;

    private ShaderProgram(ShaderSource source, uint id)
    {
        // The source must be assigned before ReadUniforms runs, which looks up declared properties
        // and default textures in it.
        this.source = source;
        handle = new GraphicsHandle(GraphicsHandle.Kind.Program, id);
        uniforms = ReadUniforms(id);
        // Relies on the sorting in ReadUniforms. With the kinds Float, Matrix and Texture2D, the
        // last match is index 1 and the result 2; without a match, -1 + 1 gives 0.
        firstTexture = Array.FindLastIndex(uniforms, static uniform => uniform.Kind < UniformKind.Texture2D) + 1;
        uniformIds = Array.ConvertAll(uniforms, static uniform => uniform.Id);
    }

    /// <summary>Compiles a shader pass. Errors are logged with the shader's own file name and line number.</summary>
    public static ShaderProgram? Compile(ShaderSource source, int pass, int variant)
    {
        var gl = Graphics.Gl;
        // GLSL requires the version line before all other code. The second line turns the
        // "property" declarations of the shader text into uniforms.
        var head = new StringBuilder("#version 330 core\n#define property uniform\n");
        head.Append("#define PASS ").Append(pass).Append('\n');
        if ((variant & Skinned) != 0) head.Append("#define SKINNED\n");
        for (var i = 0; i < source.Keywords.Count; i++)
            if ((variant & 1 << i) != 0) head.Append("#define ").Append(source.Keywords[i]).Append('\n');

        // Switch bits follow the keyword bits, in the order that Shader.Variant uses. With two
        // keywords, the first switch is bit 2, which has the value 4.
        for (var i = 0; i < source.Switches.Count; i++)
            if ((variant & 1 << source.Keywords.Count + i) != 0) head.Append("#define ").Append(source.Switches[i].Keyword).Append('\n');

        // Both stages compile the same text. "varying" becomes an output in the vertex stage and
        // an input in the fragment stage, so one declaration serves both.
        var vertex = CompileStage(ShaderType.VertexShader, head + "#define VERTEX\n#define varying out\n" + source.Text, source);
        if (vertex == 0) return null;
        var fragment = CompileStage(ShaderType.FragmentShader, head + "#define varying in\n" + source.Text, source);
        if (fragment == 0)
        {
            gl.DeleteShader(vertex);
            return null;
        }

        var program = gl.CreateProgram();
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        // OpenGL only marks attached shaders for deletion here and keeps them as long as the
        // program needs them, so linking still works.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0) return new ShaderProgram(source, program);
        EngineLog.Error($"{source.Files[0]}: the shader can't be linked: {gl.GetProgramInfoLog(program).Trim()}");
        gl.DeleteProgram(program);
        return null;
    }

    /// <summary>
    /// Activates the program with the values for a draw call. The renderer's property block has priority over the material, and the
    /// material over the global values.
    /// </summary>
    public void Use(Material material, PropertyBlock? block)
    {
        // Must come first, because the uniform calls in Set write to the active program.
        DrawState.UseProgram(handle.Id);
        if (!ReferenceEquals(material, lastMaterial) || material.Values.Version != lastMaterialVersion
            || ShaderGlobals.Values.Version != lastGlobalVersion)
        {
            lastMaterial = material;
            lastMaterialVersion = material.Values.Version;
            lastGlobalVersion = ShaderGlobals.Values.Version;
            DrawState.Changes++;
            // The loop below resolves every uniform without the block, which also undoes earlier
            // overrides, so the list starts empty.
            overridden.Clear();
            for (var i = 0; i < uniforms.Length; i++) Set(ref uniforms[i], Resolve(uniforms[i], material.Values));
        }
        else if (overridden.Count > 0)
        {
            // Restores the material's values for everything that the previous property block has overridden, except for the values that the
            // new block overrides, too.
            foreach (var index in overridden)
                if (block is null || !Holds(block.Values, uniforms[index]))
                    Set(ref uniforms[index], Resolve(uniforms[index], material.Values));

            overridden.Clear();
        }

        // Runs after the material's values are in place, and refills the list that the next call
        // needs for restoring them.
        if (block is not null) Override(block.Values);
        // Textures are bound for every draw call, because they can change or be destroyed without a change of the material.
        foreach (ref readonly var uniform in uniforms.AsSpan(firstTexture)) BindTexture(in uniform);
    }

    /// <summary>Adds the IDs of all global values that the program reads, without duplicates.</summary>
    public void AddGlobals(List<int> ids)
    {
        foreach (ref readonly var uniform in uniforms.AsSpan())
            if (!uniform.Declared && !ids.Contains(uniform.Id)) ids.Add(uniform.Id);
    }

    private void Override(ShaderValues values)
    {
        Override(values, values.Numbers.Ids);
        Override(values, values.Vectors.Ids);
        Override(values, values.Matrices.Ids);
        Override(values, values.Textures.Ids);
    }

    private void Override(ShaderValues values, ReadOnlySpan<int> ids)
    {
        foreach (var id in ids)
        {
            // IDs that the program doesn't read give -1. Holds also skips values of the wrong
            // type, such as a number stored under the ID of a vector uniform.
            var index = uniformIds.AsSpan().IndexOf(id);
            if (index < 0 || !Holds(values, uniforms[index])) continue;
            Set(ref uniforms[index], values);
            overridden.Add(index);
        }
    }

    /// <summary>
    /// Returns the source of a value: the material if the shader declares the property, otherwise the global values. If the value isn't set
    /// there, the shader's defaults are used.
    /// </summary>
    private ShaderValues Resolve(in Uniform uniform, ShaderValues material)
    {
        var decides = uniform.Declared ? material : ShaderGlobals.Values;
        return Holds(decides, uniform) ? decides : source.Defaults;
    }

    /// <summary>
    /// The kind decides which list is searched: Float and Int share the numbers, and vectors of two
    /// to four components share one list.
    /// </summary>
    private static bool Holds(ShaderValues values, in Uniform uniform) => uniform.Kind switch
    {
        UniformKind.Float or UniformKind.Int => values.Numbers.IndexOf(uniform.Id) >= 0,
        UniformKind.Matrix => values.Matrices.IndexOf(uniform.Id) >= 0,
        UniformKind.Texture2D or UniformKind.Texture3D => values.Textures.IndexOf(uniform.Id) >= 0,
        _ => values.Vectors.IndexOf(uniform.Id) >= 0,
    };

    /// <summary>
    /// Sends a value to the active program. Numbers and vectors that equal the last one sent are
    /// skipped, matrices are sent each time, and textures are only stored until BindTexture runs.
    /// </summary>
    private static void Set(ref Uniform uniform, ShaderValues from)
    {
        var gl = Graphics.Gl;
        switch (uniform.Kind)
        {
            case UniformKind.Float:
                var number = (float)from.GetNumber(uniform.Id);
                if (!uniform.Remember(new Vector4(number, 0f))) return;
                gl.Uniform1(uniform.Location, number);
                break;
            case UniformKind.Int:
                var integer = from.GetInt(uniform.Id);
                // Reinterprets the bits instead of converting the number, since a conversion to
                // float would round 16777217 to 16777216 and the change would go unnoticed.
                if (!uniform.Remember(new Vector4(BitConverter.Int32BitsToSingle(integer), 0f))) return;
                gl.Uniform1(uniform.Location, integer);
                break;
            case UniformKind.Matrix:
                var matrix = from.GetMatrix(uniform.Id);
                gl.UniformMatrix4(uniform.Location, 1, false, &matrix.m00);
                break;
            case UniformKind.Texture2D:
            case UniformKind.Texture3D:
                uniform.Texture = from.GetTexture(uniform.Id);
                break;
            default:
                var vector = from.GetVector(uniform.Id);
                // Compares all four components, even if the uniform uses fewer. A change of only w
                // therefore sends a Vector3 uniform again.
                if (!uniform.Remember(vector)) return;
                if (uniform.Kind == UniformKind.Vector4) gl.Uniform4(uniform.Location, vector.x, vector.y, vector.z, vector.w);
                else if (uniform.Kind == UniformKind.Vector3) gl.Uniform3(uniform.Location, vector.x, vector.y, vector.z);
                else gl.Uniform2(uniform.Location, vector.x, vector.y);
                break;
        }
    }

    private static void BindTexture(in Uniform uniform)
    {
        var isFlat = uniform.Kind == UniformKind.Texture2D;
        var texture = uniform.Texture.OrNull() ?? uniform.Fallback;
        // True if the dimensions don't match: a Texture3D for a flat sampler (true == true), or
        // another texture for a 3D sampler (false == false). The fallback has the kind that the
        // sampler expects.
        if (texture is Texture3D == isFlat) texture = uniform.Fallback;
        DrawState.BindTexture(uniform.Unit, isFlat ? TextureTarget.Texture2D : TextureTarget.Texture3D, texture.Prepare());
    }

    private Uniform[] ReadUniforms(uint id)
    {
        var gl = Graphics.Gl;
        // The sampler units below are set with Uniform1, which needs this program to be active.
        DrawState.UseProgram(id);
        // The pattern only names the result. OpenGL returns the largest uint if the program has no
        // active block "Frame"; otherwise the block is connected to binding point 0.
        if (gl.GetUniformBlockIndex(id, "Frame") is var block && block != uint.MaxValue) gl.UniformBlockBinding(id, block, 0);
        var found = new List<Uniform>();
        gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms, out var count);
        var unit = 0;
        for (uint i = 0; i < count; i++)
        {
            var name = gl.GetActiveUniform(id, i, out _, out UniformType type);
            var location = gl.GetUniformLocation(id, name);
            // Members of uniform blocks have no location of their own and return -1. They get
            // their values from the block's buffer.
            if (location < 0) continue;
            // Buffer samplers always read from InstanceUnit. They stay out of the list, so neither
            // materials nor property blocks can set them.
            if (type == UniformType.SamplerBuffer)
            {
                gl.Uniform1(location, InstanceUnit);
                continue;
            }

            var property = ShaderProperty.Of(name);
            var uniform = new Uniform
            {
                Location = location, Id = property, Declared = source.Declared.Contains(property), Kind = KindOf(type)
            };
            if (uniform.Kind is UniformKind.Texture2D or UniformKind.Texture3D)
            {
                // Units count up from 0 in the order in which the driver lists the textures. Each
                // uniform carries its unit along, so the sorting below doesn't affect it.
                uniform.Unit = unit++;
                uniform.Fallback = uniform.Kind == UniformKind.Texture3D
                    ? PlainTextures.Cube : PlainTextures.Of(source.DefaultTextures.GetValueOrDefault(property, "white"));
                gl.Uniform1(location, uniform.Unit);
            }

            found.Add(uniform);
        }

        // Moves the textures to the end, which firstTexture depends on. The constructor derives
        // uniformIds afterwards, so both arrays have the same order.
        found.Sort(static (a, b) => a.Kind.CompareTo(b.Kind));
        return [.. found];
    }

    /// <summary>
    /// Types without a kind of their own, such as bool, are treated as Int.
    /// </summary>
    private static UniformKind KindOf(UniformType type) => type switch
    {
        UniformType.Float => UniformKind.Float,
        UniformType.FloatVec2 => UniformKind.Vector2,
        UniformType.FloatVec3 => UniformKind.Vector3,
        UniformType.FloatVec4 => UniformKind.Vector4,
        UniformType.FloatMat4 => UniformKind.Matrix,
        UniformType.Sampler3D => UniformKind.Texture3D,
        UniformType.Sampler2D => UniformKind.Texture2D,
        _ => UniformKind.Int,
    };

    /// <summary>
    /// Returns 0 after logging the errors if compiling fails. OpenGL never uses 0 for a real
    /// shader, so callers can test for it.
    /// </summary>
    private static uint CompileStage(ShaderType type, string text, ShaderSource source)
    {
        var gl = Graphics.Gl;
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0) return shader;
        EngineLog.Error(NameFiles(gl.GetShaderInfoLog(shader), source));
        gl.DeleteShader(shader);
        return 0;
    }

    /// <summary>
    /// Inserts file names into the error messages of drivers, which look like "0:17(5): error" or "0(17) : error". The file is encoded in
    /// the line number (see <see cref="ShaderSource.LinesPerFile"/>).
    /// </summary>
    private static string NameFiles(string log, ShaderSource source) => Place().Replace(log.Trim('\0', '\n', ' '), match =>
    {
        // Numbers that don't fit into an int, or that point past the list of files, leave the
        // message as it is. A line of 2 * LinesPerFile + 17 becomes the third file's name with
        // ":17".
        if (!int.TryParse(match.Groups[1].Value, NumberStyles.None, CultureInfo.InvariantCulture, out var line)) return match.Value;
        var file = line / ShaderSource.LinesPerFile;
        return file < source.Files.Count ? $"{source.Files[file]}:{line % ShaderSource.LinesPerFile}" : match.Value;
    });

    /// <summary>
    /// Group 1 is the line number. In "0:17(5): error" the match is "0:17", so the column "(5)"
    /// stays in the message; in "0(17) : error" it is "0(17)".
    /// </summary>
    [GeneratedRegex(@"^(?:ERROR: )?\d+[:(](\d+)\)?", RegexOptions.Multiline)]
    private static partial Regex Place();
}
