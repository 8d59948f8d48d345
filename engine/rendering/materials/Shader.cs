using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A program for the graphics card with its properties, passes and variants; one GLSL file each.</summary>
public sealed class Shader : EngineObject
{
    private readonly ShaderSource source;

    private Shader(ShaderSource source)
    {
        this.source = source;
        Name = source.Name;
    }

    public int PassCount => source.Passes.Count;
    public int RenderQueue => source.Queue;

    /// <summary>False when the graphics card refuses the shader; without a window nothing is refused.</summary>
    public bool IsSupported => true;

    /// <summary>The values of declared properties that a material leaves out.</summary>
    internal ShaderValues Defaults => source.Defaults;

    /// <summary>The shader of this name, or nothing.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Makes a shader from GLSL text; the file name appears in error messages.</summary>
    public static Shader FromText(string file, string text) => new(ShaderSource.Parse(file, text));

    public bool Declares(int property) => source.Declared.Contains(property);
    public string GetTag(string tag) => source.Tags.GetValueOrDefault(tag, "");
}
