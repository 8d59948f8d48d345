using Engine;

public sealed class OrbPaths : Component;
