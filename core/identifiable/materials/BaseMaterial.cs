/*
 * Puts a record of changes in front of a material's shader values. Setters end in Set, which
 * records the value and then applies it through InternalSetShaderValue; getters look in the record
 * first and ask the material otherwise. The record consists of two dictionaries keyed by property
 * ID: the changed values, which GetState saves, and the values from before the first change, which
 * SetState and SetDefaultState put back. Subclasses supply the access to the material, as
 * MaterialWrapper does.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>
/// Sets shader values and records both the changed and the original values. Changes are saved; original values are restored if a loaded
/// state doesn't contain a change.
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

    // Created on demand, because most materials are never changed.
    private OrderedDictionary<int, ShaderValue>? shaderValues;
    /// <summary>
    /// Has an entry for each key in shaderValues and may have more, because SetState and
    /// SetDefaultState clear only the other dictionary.
    /// </summary>
    private OrderedDictionary<int, ShaderValue>? defaultShaderValues;

    protected BaseMaterial()
    {
    }

    protected BaseMaterial(BaseMaterial baseMaterial)
    {
        // StoreShaderValue creates both dictionaries together, so this check covers the second one
        // too. Copying them lets the two records change independently afterwards.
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

    /// <summary>Gets the value of the given type that was set through this object. Returns false if there is none.</summary>
    public bool GetShaderValue(int nameID, ShaderValueType type, out ShaderValue value)
    {
        value = default;
        // A value recorded under another type counts as missing, so Get asks the material instead
        // of returning an unset property of the struct.
        if (shaderValues is null || !shaderValues.TryGetValue(nameID, out var found) || found.Type != type) return false;
        value = found;
        return true;
    }

    /// <summary>Returns the current value of the underlying material.</summary>
    public abstract ShaderValue GetShaderValue(int nameID, ShaderValueType type);

    /// <summary>Records a change without applying it.</summary>
    public void StoreShaderValue(in ShaderValue value)
    {
        shaderValues ??= [];
        defaultShaderValues ??= [];
        // The default is the value before the first change. It is never replaced, even if loading a save has cleared the list of changed
        // values.
        if (!defaultShaderValues.ContainsKey(value.NameID)) defaultShaderValues.Add(value.NameID, GetShaderValue(value.NameID, value.Type));
        // Replaces an earlier change of the same property, so five changes of one color still take
        // up one entry in the save.
        shaderValues[value.NameID] = value;
    }

    /// <summary>Restores the original shader values.</summary>
    public void SetDefaultState()
    {
        // Must come first, because RestoreDefaults skips properties that are still recorded as
        // changed.
        shaderValues?.Clear();
        RestoreDefaults();
    }

    public void SetState(IReader reader)
    {
        shaderValues?.Clear();
        // Stops early if the reader runs out of data; properties that weren't reached are then
        // treated as unchanged.
        for (var count = reader.ReadByte(); count > 0 && reader.HasMore(); count--)
        {
            // A value of an unknown type has no property ID and is skipped.
            if (ShaderValue.Read(reader) is { NameID: not 0 } value) Set(value);
        }

        // Runs after the loop, when the record holds just the loaded changes. If A and B had been
        // changed and the save contains only B, A returns to its original value and B keeps the
        // loaded one.
        RestoreDefaults();
    }

    public void GetState(IWriter writer)
    {
        var count = shaderValues?.Count ?? 0;
        // The count is saved as a single byte. With 300 changed properties, the 255 that entered
        // the record first are written and 45 are left out.
        if (count > byte.MaxValue)
        {
            EngineLog.Error(
                $"A material has {count} changed shader values, but a save can contain only {byte.MaxValue}. The others aren't saved.");
            count = byte.MaxValue;
        }

        // Written even if nothing has changed, because SetState expects a count; a 0 makes it
        // restore the defaults.
        writer.WriteByte(count);
        for (var i = 0; i < count; i++) shaderValues!.GetAt(i).Value.Write(writer);
    }

    /// <summary>
    /// Applies a value without recording it, so that RestoreDefaults can put an original back
    /// without it being saved as a change.
    /// </summary>
    protected abstract void InternalSetShaderValue(in ShaderValue shaderValue);

    private void Set(in ShaderValue value)
    {
        // Recording comes before applying: for a first change, it reads the default from the
        // material, which must still have the old value.
        StoreShaderValue(value);
        InternalSetShaderValue(value);
    }

    private ShaderValue Get(int nameID, ShaderValueType type) =>
        GetShaderValue(nameID, type, out var value) ? value : GetShaderValue(nameID, type);

    private void RestoreDefaults()
    {
        if (defaultShaderValues is null) return;
        // The record can't be null here, since it is created together with the defaults.
        foreach (var (nameID, value) in defaultShaderValues)
            if (!shaderValues!.ContainsKey(nameID)) InternalSetShaderValue(value);
    }

    private void SetScale(int nameID, Vector2 scale)
    {
        var old = GetVector(nameID);
        SetVector(nameID, new Vector4(scale.x, scale.y, old.z, old.w));
    }

    /// <summary>
    /// Scale and offset share one vector, with the scale in x and y and the offset in z and w.
    /// Setting the offset (0.1, 0.3) on (2, 2, 0.5, 0) gives (2, 2, 0.1, 0.3), so the scale
    /// survives.
    /// </summary>
    private void SetOffset(int nameID, Vector2 offset)
    {
        var old = GetVector(nameID);
        SetVector(nameID, new Vector4(old.x, old.y, offset.x, offset.y));
    }

    private static Vector2 OffsetOf(Vector4 scaleTranslate) => new(scaleTranslate.z, scaleTranslate.w);
    private static int ScaleTranslateOf(string propertyName) => ShaderProperty.Of(propertyName + SCALE_TRANSLATE);
}
