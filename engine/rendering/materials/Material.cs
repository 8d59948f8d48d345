using System;
using System.Collections.Concurrent;
using System.Collections.Generic;

namespace Engine;

/// <summary>A shader with the values that give a surface its look. Assets are shared; a renderer makes its own copies on demand.</summary>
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

    /// <summary>An empty material, to be filled from a stored asset.</summary>
    public Material()
    {
    }

    public Material(Shader shader) => Shader = shader;

    public Material(string shaderName)
        : this(Shader.Find(shaderName)
            ?? throw new ArgumentException($"There is no shader {shaderName}. There are {string.Join(", ", ShaderLibrary.Names)}.",
                nameof(shaderName)))
    {
    }

    /// <summary>Makes an independent copy with the same name.</summary>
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

    /// <summary>When the material is drawn; the shader's queue unless set. Below 2500 solid, from
    /// there on transparent, far to near.</summary>
    public int RenderQueue
    {
        get => queue >= 0 ? queue : Shader?.RenderQueue ?? Engine.RenderQueue.Geometry;
        set => queue = value;
    }

    /// <summary>Wins over the test that the shader brings.</summary>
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

    /// <summary>True when the shader declares the property; values of others can be set and read, and change nothing.</summary>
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

    /// <summary>How often a texture repeats: the first half of the vector that is named after it with "_ST" at the end.</summary>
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

    /// <summary>Materials move their textures in every frame, and names shall not be joined anew each time.</summary>
    private static ShaderProperty PlacementOf(string texture) => Placements.GetOrAdd(texture, static texture => texture + "_ST");

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (HasKeyword(keyword) == on) return;
        if (on) keywords.Add(keyword);
        else keywords.Remove(keyword);
    }

    /// <summary>A tag's value for replacement shaders: the material's own, else the shader's.</summary>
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

    /// <summary>Notes how far something with this material is, and answers how near the nearest was in the frame before.</summary>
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
