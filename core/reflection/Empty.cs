namespace QuenbyCore.Reflection;

/// <summary>Fills a slot of a <see cref="RawDelegate{TReturn,TParam1,TParam2,TParam3,TParam4}"/> that the member does not have.</summary>
public readonly struct Empty;
