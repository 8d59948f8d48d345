using System;
using System.Collections.Concurrent;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A shader with values for its properties, which define how a surface looks. Material assets are shared; renderers create their own copies
/// on demand.
/// </summary>
public sealed class Material : DataAsset
{
    private static readonly int ColorId = ShaderProperty.Of("_Color");
    private static readonly int MainTextureId = ShaderProperty.Of("_MainTex");

    private static readonly ConcurrentDictionary<string, ShaderProperty> Placements = new();

    [Serialized] private string shaderName = "";
    [Serialized] private ShaderValues values = new();
    [Serialized] private List<string> keywords = [];
    [Serialized] private List<string> tags = [];
    [Serialized] private int queue = -1;
    [Serialized] private bool hasStencil;
    [Serialized] private StencilTest stencil = StencilTest.None;
    private Shader? shader;
    private float nearest, nearestBefore;
    private int nearestFrame;

    /// <summary>For loading a stored material, whose values are set afterwards.</summary>
    public Material()
    {
    }

    public Material(Shader shader) => Shader = shader;

    public Material(string shaderName)
        : this(Shader.Find(shaderName)
            ?? throw new ArgumentException($"Unknown shader: {shaderName}. Known shaders: {string.Join(", ", ShaderLibrary.Names)}.",
                nameof(shaderName)))
    {
    }

    /// <summary>Creates an independent copy with the same name.</summary>
    public Material(Material source)
    {
        Name = source.Name;
        shaderName = source.shaderName;
        shader = source.shader;
        values.CopyFrom(source.values);
        keywords.AddRange(source.keywords);
        tags.AddRange(source.tags);
        queue = source.queue;
        hasStencil = source.hasStencil;
        stencil = source.stencil;
    }

    public Shader? Shader
    {
        get => (shader ??= shaderName.Length > 0 ? Engine.Shader.Find(shaderName) : null).OrNull();
        set
        {
            CheckAlive();
            shader = value;
            shaderName = value?.Name ?? "";
        }
    }

    public int PassCount => Shader?.PassCount ?? 0;

    /// <summary>
    /// The position in the drawing order. By default, the position that the shader defines. Materials below 2500 are solid; all others are
    /// transparent and drawn from far to near.
    /// </summary>
    public int RenderQueue
    {
        get => queue >= 0 ? queue : Shader?.RenderQueue ?? Engine.RenderQueue.Geometry;
        set => queue = value;
    }

    /// <summary>The stencil test; null for the shader's own.</summary>
    public StencilTest? Stencil
    {
        get => hasStencil ? stencil : null;
        set
        {
            hasStencil = value is not null;
            stencil = value ?? StencilTest.None;
        }
    }

    public Color Color
    {
        get => GetColor(ColorId);
        set => SetColor(ColorId, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(MainTextureId);
        set => SetTexture(MainTextureId, value);
    }

    internal ShaderValues Values => values;

    /// <summary>Whether the shader declares a property. Other properties can also be set and read, but have no effect.</summary>
    public bool HasProperty(ShaderProperty property) => Shader?.Declares(property) == true;

    public float GetFloat(ShaderProperty property) =>
        values.Numbers.TryGet(property.Id, out var value) ? (float)value : (float)(Shader?.Defaults.GetNumber(property.Id) ?? 0.0);
    public int GetInt(ShaderProperty property) =>
        values.Numbers.TryGet(property.Id, out var value) ? (int)value : Shader?.Defaults.GetInt(property.Id) ?? 0;
    public Vector4 GetVector(ShaderProperty property) =>
        values.Vectors.TryGet(property.Id, out var value) ? value : Shader?.Defaults.GetVector(property.Id) ?? default;
    public Color GetColor(ShaderProperty property) => GetVector(property);
    public Matrix4x4 GetMatrix(ShaderProperty property) => values.GetMatrix(property.Id);
    public Texture? GetTexture(ShaderProperty property) => values.GetTexture(property.Id);

    public void SetFloat(ShaderProperty property, float value)
    {
        CheckAlive();
        values.SetNumber(property.Id, value);
    }

    public void SetInt(ShaderProperty property, int value)
    {
        CheckAlive();
        values.SetNumber(property.Id, value);
    }

    public void SetVector(ShaderProperty property, Vector4 value)
    {
        CheckAlive();
        values.SetVector(property.Id, value);
    }

    public void SetColor(ShaderProperty property, Color value) => SetVector(property, value);

    public void SetMatrix(ShaderProperty property, in Matrix4x4 value)
    {
        CheckAlive();
        values.SetMatrix(property.Id, value);
    }

    public void SetTexture(ShaderProperty property, Texture? value)
    {
        CheckAlive();
        values.SetTexture(property.Id, value);
    }

    /// <summary>
    /// Returns how often a texture repeats. Stored in x and y of the vector property with the texture's name and the suffix "_ST".
    /// </summary>
    public Vector2 GetTextureScale(string texture) => Half(GetVector(PlacementOf(texture)), 0);

    public Vector2 GetTextureOffset(string texture) => Half(GetVector(PlacementOf(texture)), 2);

    public void SetTextureScale(string texture, Vector2 scale)
    {
        var offset = GetTextureOffset(texture);
        SetVector(PlacementOf(texture), new Vector4(scale.x, scale.y, offset.x, offset.y));
    }

    public void SetTextureOffset(string texture, Vector2 offset)
    {
        var scale = GetTextureScale(texture);
        SetVector(PlacementOf(texture), new Vector4(scale.x, scale.y, offset.x, offset.y));
    }

    /// <summary>
    /// Returns the property with a texture's scale and offset. Cached, because some materials move their textures in every frame, and
    /// joining the names is slow.
    /// </summary>
    private static ShaderProperty PlacementOf(string texture) => Placements.GetOrAdd(texture, static texture => texture + "_ST");

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (HasKeyword(keyword) == on) return;
        if (on) keywords.Add(keyword);
        else keywords.Remove(keyword);
    }

    /// <summary>Returns a tag's value for replacement shaders: the material's own value, or otherwise the shader's value.</summary>
    public string GetTag(string tag)
    {
        for (var i = 0; i < tags.Count; i += 2)
            if (tags[i] == tag) return tags[i + 1];
        return Shader?.GetTag(tag) ?? "";
    }

    public void SetTag(string tag, string value)
    {
        for (var i = 0; i < tags.Count; i += 2)
        {
            if (tags[i] != tag) continue;
            tags[i + 1] = value;
            return;
        }

        tags.Add(tag);
        tags.Add(value);
    }

    /// <summary>
    /// Records the distance of an object with this material. Returns the smallest distance that was recorded in the previous frame.
    /// </summary>
    internal float NoteDistance(float distance)
    {
        if (nearestFrame != Time.FrameCount)
        {
            nearestFrame = Time.FrameCount;
            (nearestBefore, nearest) = (nearest, distance);
        }

        nearest = Math.Min(nearest, distance);
        return nearestBefore;
    }

    private static Vector2 Half(Vector4 both, int first) => new(both[first], both[first + 1]);

    private void CheckAlive() => ObjectDisposedException.ThrowIf(IsDestroyed, this);
}
