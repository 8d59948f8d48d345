namespace Engine;

/// <summary>Which faces are left out.</summary>
internal enum CullMode
{
    None,
    Back,
    Front,
}
