public sealed partial class PlayerInteract
{
    public enum InteractionType
    {
        None = 0,
        Use = 1,
        UseItem = 2,
    }
}
