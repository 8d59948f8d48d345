using System.Collections.Generic;

namespace Vimbrel.Tests.Signals;

/// <summary>A room for tests that save at any moment of a playthrough and continue from there.</summary>
internal interface IMachineRoom
{
    /// <summary>Maximum number of frames by which the machines may be late after a save has been loaded.</summary>
    int Lateness { get; }

    /// <summary>Carries out the simulated player's actions for the given frame. Called before the frame is run.</summary>
    void Act(int frame);

    /// <summary>Moves the hero to his position in the given frame.</summary>
    void Stand(int frame);

    /// <summary>Returns all values that the player can see, such as the positions of moving parts.</summary>
    IEnumerable<float> Look();
}
