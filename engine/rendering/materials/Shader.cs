using System.Collections.Generic;

namespace Engine;

/// <summary>A program for the graphics card with its properties, passes and variants; one GLSL file each.</summary>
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

    /// <summary>False when the graphics card refuses the shader; without a window nothing is refused.</summary>
    public bool IsSupported => !IsDestroyed && (!Graphics.Open() || Program(0, 0) is not null);

    internal bool GrabsPicture => source.GrabsPicture;
    internal bool KeepsLook => source.KeepsLook;

    /// <summary>The values of declared properties that a material leaves out.</summary>
    internal ShaderValues Defaults => source.Defaults;

    /// <summary>The shader of this name, or nothing.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Makes a shader from GLSL text; the file's name appears in error messages.</summary>
    public static Shader FromText(string file, string text) => new(ShaderSource.Parse(file, text, ShaderLibrary.Read));

    /// <summary>Whether materials set this property.</summary>
    public bool Declares(ShaderProperty property) => source.Declared.Contains(property.Id);

    public string GetTag(string tag) => source.Tags.GetValueOrDefault(tag, "");

    internal ref readonly PassState Pass(int index) => ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(source.Passes)[index];

    /// <summary>The bits of the keywords and switches that are on for the renderer, its material or all.</summary>
    internal int Variant(Material material, PropertyBlock? block)
    {
        var bits = 0;
        for (var i = 0; i < source.Keywords.Count; i++)
            if (ShaderGlobals.HasKeyword(source.Keywords[i]) || material.HasKeyword(source.Keywords[i])) bits |= 1 << i;
        for (var i = 0; i < source.Switches.Count; i++)
        {
            var id = source.Switches[i].Property;
            // A material that has ever set a property keeps its variant: compiling in the middle of a fight would be seen.
            var isOn = source.Declared.Contains(id) ? material.Values.Has(id)
                || block?.Values.Has(id) == true : ShaderGlobals.Values.DiffersFrom(Defaults, id);
            if (isOn) bits |= 1 << source.Keywords.Count + i;
        }

        return bits;
    }

    /// <summary>Compiles every pass with each keyword and switch, alone and all together; false when the card refuses one.</summary>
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

    /// <summary>Whether a pass has been compiled for the present card.</summary>
    internal bool IsReady(int pass, int variant) => generation == Graphics.Generation && programs.ContainsKey(pass << 16 | variant);

    /// <summary>Adds the global values that a material with this shader reads at present.</summary>
    internal void AddGlobals(Material material, PropertyBlock? block, List<int> ids) =>
        Program(0, Variant(material, block))?.AddGlobals(ids);

    /// <summary>The compiled form of a pass, or nothing when the card refused it, which is logged once.</summary>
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
