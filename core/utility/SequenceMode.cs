namespace QuenbyCore.Utility;

/// <summary>How a sequence goes from one element to the next. Authored data holds the numbers.</summary>
public enum SequenceMode
{
    SequentialCycle = 0,
    UniqueRandom = 1,
    Random = 2,
    Stay = 3,
    Sequential = 4,
    StatelessRandom = 5,
}
