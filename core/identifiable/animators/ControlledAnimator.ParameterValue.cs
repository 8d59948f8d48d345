namespace QuenbyCore.Identifiable;

public partial class ControlledAnimator
{
    /// <summary>The value of an animator parameter, stored in the field of its type.</summary>
    public readonly struct ParameterValue
    {
        public readonly bool boolValue;
        public readonly float floatValue;
        public readonly int intValue;

        public ParameterValue(bool value) => boolValue = value;
        public ParameterValue(float value) => floatValue = value;
        public ParameterValue(int value) => intValue = value;
    }
}
