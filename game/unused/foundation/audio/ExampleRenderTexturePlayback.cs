using Engine;

/// <summary>Has no function. Still referenced by old scenes.</summary>
public sealed class ExampleRenderTexturePlayback : Component;
