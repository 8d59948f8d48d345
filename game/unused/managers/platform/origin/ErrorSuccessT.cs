namespace QuenbyCore.Platforms;

/// <summary>A response without content.</summary>
public sealed class ErrorSuccessT;
