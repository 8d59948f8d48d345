using Engine;

/// <summary>Keeps a sign of the display at a thing of the level.</summary>
public class TargetMatcher : Component;
