/// <summary>The game's worlds. Saves store the numeric values.</summary>
public enum World
{
    None = 0,
    ZevezozIziva = 1,
    ClockworkTown = 2,
    MountainOfStress = 3,
    TheHollow = 4,
    Thehub = 5,
}
