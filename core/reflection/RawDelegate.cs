namespace QuenbyCore.Reflection;

/// <summary>Reaches one member by a typed call. Slots of type <see cref="Empty"/> are not passed on; static
/// members ignore the instance.</summary>
public delegate TReturn? RawDelegate<TReturn, in TParam1, in TParam2, in TParam3, in TParam4>(
    object? instance, TParam1? param1, TParam2? param2, TParam3? param3, TParam4? param4);
