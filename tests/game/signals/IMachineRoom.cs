using System.Collections.Generic;

namespace Vimbrel.Tests.Signals;

/// <summary>A room that is played through, saved on the way and played on.</summary>
internal interface IMachineRoom
{
    /// <summary>By how many frames something may be late after a load.</summary>
    int Lateness { get; }

    /// <summary>What the player does before a frame of the play.</summary>
    void Act(int frame);

    /// <summary>Puts the player where he is in a frame.</summary>
    void Stand(int frame);

    /// <summary>Everything that the player sees.</summary>
    IEnumerable<float> Look();
}
