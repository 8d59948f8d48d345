using System.Collections.Generic;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>
/// Sets shader values and remembers which, and what stood there before the first change: the former are saved, the latter
/// come back when a loaded state does not know of a change.
/// </summary>
public abstract class BaseMaterial : IMaterial
{
    public const string COLOR = "_Color";
    public const string MAIN_TEXTURE = "_MainTex";
    public const string SCALE_TRANSLATE = "_ST";
    public const string MAIN_TEXTURE_SCALE_TRANSLATE = MAIN_TEXTURE + SCALE_TRANSLATE;

    public static readonly int COLOR_HASH = ShaderProperty.Of(COLOR);
    public static readonly int MAIN_TEXTURE_HASH = ShaderProperty.Of(MAIN_TEXTURE);
    public static readonly int MAIN_TEXTURE_SCALE_TRANSLATE_HASH = ShaderProperty.Of(MAIN_TEXTURE_SCALE_TRANSLATE);

    // Most materials are never changed.
    private OrderedDictionary<int, ShaderValue>? shaderValues;
    private OrderedDictionary<int, ShaderValue>? defaultShaderValues;

    protected BaseMaterial()
    {
    }

    protected BaseMaterial(BaseMaterial baseMaterial)
    {
        if (baseMaterial.shaderValues is null) return;
        shaderValues = new(baseMaterial.shaderValues);
        defaultShaderValues = new(baseMaterial.defaultShaderValues!);
    }

    public abstract int PassCount { get; }
    public abstract int RenderQueue { get; }
    public abstract Material EngineMaterial { get; }

    public Color Color
    {
        get => GetColor(COLOR_HASH);
        set => SetColor(COLOR_HASH, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(MAIN_TEXTURE_HASH);
        set => SetTexture(MAIN_TEXTURE_HASH, value);
    }

    public Vector2 MainTextureOffset
    {
        get => OffsetOf(GetVector(MAIN_TEXTURE_SCALE_TRANSLATE_HASH));
        set => SetOffset(MAIN_TEXTURE_SCALE_TRANSLATE_HASH, value);
    }

    public Vector2 MainTextureScale
    {
        get => GetVector(MAIN_TEXTURE_SCALE_TRANSLATE_HASH);
        set => SetScale(MAIN_TEXTURE_SCALE_TRANSLATE_HASH, value);
    }

    public abstract bool HasProperty(int nameID);

    public Color GetColor(int nameID) => Get(nameID, ShaderValueType.Color).Color;
    public float GetFloat(int nameID) => Get(nameID, ShaderValueType.Float).Float;
    public int GetInt(int nameID) => Get(nameID, ShaderValueType.Int).Int;
    public Matrix4x4 GetMatrix(int nameID) => Get(nameID, ShaderValueType.Matrix).Matrix;
    public Texture? GetTexture(int nameID) => Get(nameID, ShaderValueType.Texture).Texture;
    public Vector4 GetVector(int nameID) => Get(nameID, ShaderValueType.Vector).Vector;
    public Vector2 GetTextureOffset(string propertyName) => OffsetOf(GetVector(ScaleTranslateOf(propertyName)));
    public Vector2 GetTextureScale(string propertyName) => GetVector(ScaleTranslateOf(propertyName));

    public void SetColor(int nameID, Color color) => Set(new ShaderValue(nameID, color));
    public void SetFloat(int nameID, float value) => Set(new ShaderValue(nameID, value));
    public void SetInt(int nameID, int value) => Set(new ShaderValue(nameID, value));
    public void SetMatrix(int nameID, Matrix4x4 matrix) => Set(new ShaderValue(nameID, matrix));
    public void SetTexture(int nameID, Texture? texture) => Set(new ShaderValue(nameID, texture));
    public void SetVector(int nameID, Vector4 vector) => Set(new ShaderValue(nameID, vector));
    public void SetTextureOffset(string propertyName, Vector2 offset) => SetOffset(ScaleTranslateOf(propertyName), offset);
    public void SetTextureScale(string propertyName, Vector2 scale) => SetScale(ScaleTranslateOf(propertyName), scale);

    /// <summary>The value that was set here, if it was and as this type.</summary>
    public bool GetShaderValue(int nameID, ShaderValueType type, out ShaderValue value)
    {
        value = default;
        if (shaderValues is null || !shaderValues.TryGetValue(nameID, out var found) || found.Type != type) return false;
        value = found;
        return true;
    }

    /// <summary>What the target shows now.</summary>
    public abstract ShaderValue GetShaderValue(int nameID, ShaderValueType type);

    /// <summary>Notes down a change without making it.</summary>
    public void StoreShaderValue(in ShaderValue value)
    {
        shaderValues ??= [];
        defaultShaderValues ??= [];
        // Only what stood there before the first change of all is the default, also after a load has begun a new record.
        if (!defaultShaderValues.ContainsKey(value.NameID)) defaultShaderValues.Add(value.NameID, GetShaderValue(value.NameID, value.Type));
        shaderValues[value.NameID] = value;
    }

    /// <summary>Takes all changes back.</summary>
    public void SetDefaultState()
    {
        shaderValues?.Clear();
        RestoreDefaults();
    }

    public void SetState(IReader reader)
    {
        shaderValues?.Clear();
        for (var count = reader.ReadByte(); count > 0 && reader.HasMore(); count--)
        {
            // A value of an unknown kind belongs to no property.
            if (ShaderValue.Read(reader) is { NameID: not 0 } value) Set(value);
        }

        RestoreDefaults();
    }

    public void GetState(IWriter writer)
    {
        var count = shaderValues?.Count ?? 0;
        if (count > byte.MaxValue)
        {
            EngineLog.Error($"{count} changed values of a material are more than can be saved; the last ones are left out.");
            count = byte.MaxValue;
        }

        writer.WriteByte(count);
        for (var i = 0; i < count; i++) shaderValues!.GetAt(i).Value.Write(writer);
    }

    protected abstract void InternalSetShaderValue(in ShaderValue shaderValue);

    private void Set(in ShaderValue value)
    {
        StoreShaderValue(value);
        InternalSetShaderValue(value);
    }

    private ShaderValue Get(int nameID, ShaderValueType type) =>
        GetShaderValue(nameID, type, out var value) ? value : GetShaderValue(nameID, type);

    private void RestoreDefaults()
    {
        if (defaultShaderValues is null) return;
        foreach (var (nameID, value) in defaultShaderValues)
            if (!shaderValues!.ContainsKey(nameID)) InternalSetShaderValue(value);
    }

    private void SetScale(int nameID, Vector2 scale)
    {
        var old = GetVector(nameID);
        SetVector(nameID, new Vector4(scale.x, scale.y, old.z, old.w));
    }

    private void SetOffset(int nameID, Vector2 offset)
    {
        var old = GetVector(nameID);
        SetVector(nameID, new Vector4(old.x, old.y, offset.x, offset.y));
    }

    private static Vector2 OffsetOf(Vector4 scaleTranslate) => new(scaleTranslate.z, scaleTranslate.w);
    private static int ScaleTranslateOf(string propertyName) => ShaderProperty.Of(propertyName + SCALE_TRANSLATE);
}
