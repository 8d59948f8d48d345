namespace Vimbrel.Content;

/// <summary>The layouts of the step floors, in the order of their resource.</summary>
public enum StepLayout
{
    /// <summary>Three by two stones, one of them wrong, one missing.</summary>
    Practice = 0,

    /// <summary>One may step on it as one likes; a wrong step only has to be made good.</summary>
    Open = 1,

    Drum = 2,
    Horn = 3,
    Clock = 4,

    /// <summary>What the clock wants once it goes.</summary>
    ClockByDay = 5,
}
