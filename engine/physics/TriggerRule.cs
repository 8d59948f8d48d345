namespace Engine;

/// <summary>Whether a query reports triggers. The global rule is to ignore them.</summary>
public enum TriggerRule
{
    Global = 0,
    Ignore = 1,
    Report = 2,
}
