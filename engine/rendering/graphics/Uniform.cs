namespace Engine;

/// <summary>A value that a compiled shader reads, with what it holds now.</summary>
internal struct Uniform
{
    public int Location;
    public int Id;
    public UniformKind Kind;

    /// <summary>True for properties that materials set.</summary>
    public bool Declared;

    public int Unit;
    public Texture? Texture;

    /// <summary>What is read when no texture is set.</summary>
    public Texture Fallback;

    private Vector4 last;
    private bool isSet;

    /// <summary>False when the card has this value already.</summary>
    public bool Remember(Vector4 value)
    {
        if (isSet && value.Equals(last)) return false;
        last = value;
        return isSet = true;
    }
}
