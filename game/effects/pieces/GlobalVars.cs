using Engine;

/// <summary>Gives objects of the first levels access to the hero.</summary>
public sealed class GlobalVars : Component
{
    public static Transform? player;

    static GlobalVars() => CleanStart.Register(static () => player = null);

    protected override void OnCreated() => player = TagUtility.FindWithTag(Tag.Player)?.Transform;
}
