using System;

public partial class StepRotatorPingable
{
    /// <summary>The same under the name that this rotator's levels know it by.</summary>
    [Serializable]
    public sealed class Step : global::Step;
}
