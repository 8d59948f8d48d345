using System;

public partial class StepRotatorPingable
{
    /// <summary>Exists only because levels refer to the steps of this rotator by this name.</summary>
    [Serializable]
    public sealed class Step : global::Step;
}
