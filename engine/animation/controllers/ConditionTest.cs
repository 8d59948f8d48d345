namespace Engine;

/// <summary>The comparison that a transition condition applies to its parameter.</summary>
public enum ConditionTest
{
    IsTrue = 0,
    IsFalse = 1,
    Above = 2,
    Below = 3,
    Equal = 4,
    NotEqual = 5,
}
