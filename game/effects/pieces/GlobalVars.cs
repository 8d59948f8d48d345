using Engine;

/// <summary>Where the things of the first levels find the player.</summary>
public sealed class GlobalVars : Component
{
    public static Transform? player;

    static GlobalVars() => CleanStart.Register(static () => player = null);

    protected override void OnCreated() => player = TagUtility.FindWithTag(Tag.Player)?.Transform;
}
