/// <summary>Scales a touch stick and the distance that its knob can move.</summary>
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
