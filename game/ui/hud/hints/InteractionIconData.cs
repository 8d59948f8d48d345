using Engine;

/// <summary>A picture for each way to use a thing, found by the words of its prompt.</summary>
public sealed class InteractionIconData : DataAsset
{
    public Sprite? GenericInteractionSprite;
    public Sprite? KnockOnDoorSprite;
    public Sprite? PickUpSprite;
    public Sprite? ExamineSprite;
    public Sprite? TalkSprite;
    public Sprite? PushPullSprite;
    public Sprite? KickSprite;
    public Sprite? ExitAreaSprite;

    public Sprite? GetInteractionSprite(string useTitle) => useTitle switch
    {
        "ACTION_KICK" => KickSprite,
        "ACTION_PUSHPULL" => PushPullSprite,
        "ACTION_EXAMINE" => ExamineSprite,
        "ACTION_TALK" => TalkSprite,
        "ACTION_PICK_UP" => PickUpSprite,
        "ACTION_KNOCK" => KnockOnDoorSprite,
        "ACTION_EXITLEVEL" => ExitAreaSprite,
        _ => GenericInteractionSprite,
    };
}
