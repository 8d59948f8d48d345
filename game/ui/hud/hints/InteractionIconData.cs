using Engine;

/// <summary>An icon for each type of interaction, by the text id of the prompt.</summary>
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
