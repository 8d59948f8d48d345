public partial struct ObjectiveData
{
    /// <summary>
    /// Selects the action that PlayerAction returns; saves store these numbers, so keep them.
    /// </summary>
    public enum InputType
    {
        None = 0,
        Dodge = 1,
        Attack = 2,
        Interact = 3,
        Inventory = 4,
        Pause = 5,
        Move = 6,
    }
}
