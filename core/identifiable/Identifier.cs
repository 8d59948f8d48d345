namespace QuenbyCore.Identifiable;

/// <summary>The identifiers that no authored component has.</summary>
public enum Identifier : short
{
    /// <summary>Neither registered nor saved.</summary>
    Ignore = -1,

    /// <summary>Not set yet.</summary>
    None = 0,

    Error = -32768,
    AudioManager = -100,
}
