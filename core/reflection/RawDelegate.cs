namespace QuenbyCore.Reflection;

/// <summary>
/// Accesses a member with typed parameters. Parameters of type <see cref="Empty"/> are ignored, and so is the instance for static members.
/// </summary>
public delegate TReturn? RawDelegate<TReturn, in TParam1, in TParam2, in TParam3, in TParam4>(
    object? instance, TParam1? param1, TParam2? param2, TParam3? param3, TParam4? param4);
