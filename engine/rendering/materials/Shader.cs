using System.Collections.Generic;

namespace Engine;

/// <summary>A program for the graphics card, with its properties, passes and variants. Each shader has its own GLSL file.</summary>
public sealed class Shader : EngineObject
{
    private readonly ShaderSource source;
    private readonly Dictionary<int, ShaderProgram?> programs = [];
    private int generation;

    private Shader(ShaderSource source)
    {
        this.source = source;
        Name = source.Name;
    }

    public int PassCount => source.Passes.Count;
    public int RenderQueue => source.Queue;

    /// <summary>Whether the graphics card can compile the shader. Always true without a window.</summary>
    public bool IsSupported => !IsDestroyed && (!Graphics.Open() || Program(0, 0) is not null);

    internal bool GrabsPicture => source.GrabsPicture;
    internal bool KeepsLook => source.KeepsLook;

    /// <summary>The values of properties that a material doesn't set.</summary>
    internal ShaderValues Defaults => source.Defaults;

    /// <summary>Returns the shader, or null.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Creates a shader from GLSL text. The file name is used in error messages.</summary>
    public static Shader FromText(string file, string text) => new(ShaderSource.Parse(file, text, ShaderLibrary.Read));

    public bool Declares(ShaderProperty property) => source.Declared.Contains(property.Id);

    public string GetTag(string tag) => source.Tags.GetValueOrDefault(tag, "");

    internal ref readonly PassState Pass(int index) => ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(source.Passes)[index];

    /// <summary>
    /// Returns the shader variant: a bit for each keyword and switch activated by the renderer, by its material or globally.
    /// </summary>
    internal int Variant(Material material, PropertyBlock? block)
    {
        var bits = 0;
        for (var i = 0; i < source.Keywords.Count; i++)
            if (ShaderGlobals.HasKeyword(source.Keywords[i]) || material.HasKeyword(source.Keywords[i])) bits |= 1 << i;
        for (var i = 0; i < source.Switches.Count; i++)
        {
            var id = source.Switches[i].Property;
            // Once a material has set the property, its switch stays on, whatever the value. Compiling another variant in the middle of a
            // fight would cause a visible delay.
            var isOn = source.Declared.Contains(id) ? material.Values.Has(id)
                || block?.Values.Has(id) == true : ShaderGlobals.Values.DiffersFrom(Defaults, id);
            if (isOn) bits |= 1 << source.Keywords.Count + i;
        }

        return bits;
    }

    /// <summary>
    /// Compiles each pass with every keyword and switch, individually and all together. Returns false if the graphics card rejects one of
    /// them.
    /// </summary>
    internal bool Check()
    {
        var bits = source.Keywords.Count + source.Switches.Count;
        var isRight = true;
        for (var pass = 0; pass < PassCount; pass++)
        {
            isRight &= Program(pass, 0) is not null && Program(pass, (1 << bits) - 1 | ShaderProgram.Skinned) is not null;
            for (var bit = 0; bit < bits; bit++) isRight &= Program(pass, 1 << bit) is not null;
        }

        return isRight;
    }

    /// <summary>Whether a pass has been compiled for the current graphics card.</summary>
    internal bool IsReady(int pass, int variant) => generation == Graphics.Generation && programs.ContainsKey(pass << 16 | variant);

    /// <summary>Adds the IDs of all global values that a material with this shader currently reads.</summary>
    internal void AddGlobals(Material material, PropertyBlock? block, List<int> ids) =>
        Program(0, Variant(material, block))?.AddGlobals(ids);

    /// <summary>Returns the compiled program of a pass, or null if compiling failed. Errors are logged only once.</summary>
    internal ShaderProgram? Program(int pass, int variant)
    {
        if (generation != Graphics.Generation)
        {
            programs.Clear();
            generation = Graphics.Generation;
        }

        var key = pass << 16 | variant;
        if (programs.TryGetValue(key, out var program)) return program;
        return programs[key] = ShaderProgram.Compile(source, pass, variant);
    }
}
