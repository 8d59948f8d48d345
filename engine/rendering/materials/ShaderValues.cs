using System;

namespace Engine;

/// <summary>
/// Shader values, in separate tables for numbers, vectors, matrices and textures. Integers are stored as numbers, colours as vectors.
/// </summary>
[Serializable]
internal sealed class ShaderValues
{
    // Doubles represent all floats and integers exactly, so that values can be read back and compared.
    [Serialized] private ValueTable<double> numbers = new();
    [Serialized] private ValueTable<Vector4> vectors = new();
    [Serialized] private ValueTable<Matrix4x4> matrices = new();
    [Serialized] private ValueTable<Texture?> textures = new();

    public ValueTable<double> Numbers => numbers;
    public ValueTable<Vector4> Vectors => vectors;
    public ValueTable<Matrix4x4> Matrices => matrices;
    public ValueTable<Texture?> Textures => textures;

    /// <summary>Increases with each change, so that only new values are uploaded.</summary>
    public int Version { get; private set; }

    public bool IsEmpty => numbers.Count == 0 && vectors.Count == 0 && matrices.Count == 0 && textures.Count == 0;

    public int[] Ids => [.. numbers.Ids, .. vectors.Ids, .. matrices.Ids, .. textures.Ids];

    public double GetNumber(int id) => numbers.TryGet(id, out var value) ? value : 0.0;
    public Vector4 GetVector(int id) => vectors.TryGet(id, out var value) ? value : default;
    public Matrix4x4 GetMatrix(int id) => matrices.TryGet(id, out var value) ? value : Matrix4x4.Identity;
    public Texture? GetTexture(int id) => textures.TryGet(id, out var value) ? value.OrNull() : null;

    /// <summary>Returns a number without its fractional part.</summary>
    public int GetInt(int id) => (int)GetNumber(id);

    public bool Has(int id) =>
        numbers.IndexOf(id) >= 0 || vectors.IndexOf(id) >= 0 || matrices.IndexOf(id) >= 0 || textures.IndexOf(id) >= 0;

    /// <summary>Whether a value is set and differs from its default.</summary>
    public bool DiffersFrom(ShaderValues defaults, int id) =>
        (numbers.TryGet(id, out var number) && number != defaults.GetNumber(id))
            || (vectors.TryGet(id, out var vector) && !vector.Equals(defaults.GetVector(id))) ||
        (textures.TryGet(id, out var texture) && texture.Exists());

    public void SetNumber(int id, double value)
    {
        numbers.Set(id, value);
        Version++;
    }

    public void SetVector(int id, Vector4 value)
    {
        vectors.Set(id, value);
        Version++;
    }

    public void SetMatrix(int id, in Matrix4x4 value)
    {
        matrices.Set(id, value);
        Version++;
    }

    public void SetTexture(int id, Texture? value)
    {
        textures.Set(id, value);
        Version++;
    }

    public void Clear()
    {
        numbers.Clear();
        vectors.Clear();
        matrices.Clear();
        textures.Clear();
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        numbers.CopyFrom(other.numbers);
        vectors.CopyFrom(other.vectors);
        matrices.CopyFrom(other.matrices);
        textures.CopyFrom(other.textures);
        Version++;
    }
}
