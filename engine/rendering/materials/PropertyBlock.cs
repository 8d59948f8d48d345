/*
 * Wraps a set of shader values and passes typed reads and writes on to it by property ID.
 * ShaderProgram.Use applies these values over those of the material, and Shader.Variant also
 * checks them: a value for a declared property can turn on a shader switch.
 */
namespace Engine;

/// <summary>
/// Shader values of a single renderer, which have priority over its materials. To change them, read the renderer's block, modify it and set
/// it again.
/// </summary>
public sealed class PropertyBlock
{
    internal ShaderValues Values { get; } = new();

    public bool IsEmpty => Values.IsEmpty;

    public float GetFloat(ShaderProperty property) => (float)Values.GetNumber(property.Id);
    public int GetInt(ShaderProperty property) => Values.GetInt(property.Id);
    public Vector4 GetVector(ShaderProperty property) => Values.GetVector(property.Id);
    public Color GetColor(ShaderProperty property) => Values.GetVector(property.Id);
    public Matrix4x4 GetMatrix(ShaderProperty property) => Values.GetMatrix(property.Id);
    public Texture? GetTexture(ShaderProperty property) => Values.GetTexture(property.Id);

    /// <summary>
    /// Floats and integers go into the same list of numbers, so SetFloat and SetInt with one
    /// property replace each other's value.
    /// </summary>
    public void SetFloat(ShaderProperty property, float value) => Values.SetNumber(property.Id, value);
    public void SetInt(ShaderProperty property, int value) => Values.SetNumber(property.Id, value);
    public void SetVector(ShaderProperty property, Vector4 value) => Values.SetVector(property.Id, value);
    /// <summary>
    /// Colours are stored as vectors, so GetVector also returns them.
    /// </summary>
    public void SetColor(ShaderProperty property, Color value) => Values.SetVector(property.Id, value);
    public void SetMatrix(ShaderProperty property, in Matrix4x4 value) => Values.SetMatrix(property.Id, value);
    public void SetTexture(ShaderProperty property, Texture? value) => Values.SetTexture(property.Id, value);

    /// <summary>
    /// After this, the next ShaderProgram.Use with the block restores the material's values.
    /// </summary>
    public void Clear() => Values.Clear();
}
