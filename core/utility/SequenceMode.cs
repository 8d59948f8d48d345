namespace QuenbyCore.Utility;

/// <summary>The order in which a sequence returns its elements. Content files contain the numbers.</summary>
public enum SequenceMode
{
    SequentialCycle = 0,
    UniqueRandom = 1,
    Random = 2,
    Stay = 3,
    Sequential = 4,
    StatelessRandom = 5,
}
