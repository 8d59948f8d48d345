namespace Vimbrel.Content;

/// <summary>The layouts of step floors. The values are indices into the saved layouts.</summary>
public enum StepLayout
{
    /// <summary>Three by two stones, of which one is wrong and one is missing.</summary>
    Practice = 0,

    /// <summary>All stones are correct. A second step on a stone undoes the first one.</summary>
    Open = 1,

    Drum = 2,
    Horn = 3,
    Clock = 4,

    /// <summary>The clock's floor after the clock has started to run.</summary>
    ClockByDay = 5,
}
