namespace QuenbyCore.Platforms;

/// <summary>An answer without content.</summary>
public sealed class ErrorSuccessT;
