namespace QuenbyCore.Reflection;

/// <summary>Placeholder type for unused parameters of a <see cref="RawDelegate{TReturn,TParam1,TParam2,TParam3,TParam4}"/>.</summary>
public readonly struct Empty;
