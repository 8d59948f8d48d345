/// <summary>The knob's way grows with its picture.</summary>
public sealed class TouchStickScaler : TouchControlScaler
{
    private float referenceKnobRange;

    private protected override void Remember() => referenceKnobRange = ((TouchStickControlNonAlloc)TouchControl).KnobRange;

    private protected override void Scale(float factor)
    {
        base.Scale(factor);
        ((TouchStickControlNonAlloc)TouchControl).KnobRange = referenceKnobRange * factor;
    }
}
