namespace Engine;

/// <summary>A value that a compiled shader reads, with its current content.</summary>
internal struct Uniform
{
    public int Location;
    public int Id;
    public UniformKind Kind;

    /// <summary>Whether materials can set the value.</summary>
    public bool Declared;

    public int Unit;
    public Texture? Texture;

    /// <summary>The texture that is used if none is set.</summary>
    public Texture Fallback;

    private Vector4 last;
    private bool isSet;

    /// <summary>Stores a new value. Returns false if the graphics card already has it.</summary>
    public bool Remember(Vector4 value)
    {
        if (isSet && value.Equals(last)) return false;
        last = value;
        return isSet = true;
    }
}
