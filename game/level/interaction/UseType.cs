/// <summary>How the hero uses an object. Levels store the numeric values.</summary>
public enum UseType
{
    TurnHandle = 0,
    Grab = 1,
    Kick = 2,
    FastKick = 3,
    None = 4,
    Push = 5,
    Place = 6,
    Interact = 7,
    InteractHigh = 8,
    SwordPickup = 9,
    Knock = 10,
    TurnHandleSlow = 11,
}
