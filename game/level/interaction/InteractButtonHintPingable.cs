using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Words for a prompt that the level changes while it is played: a pump is first mended, then used.</summary>
public sealed class InteractButtonHintPingable : PingableStateBehaviour, IManualLocalizationMigrator
{
    public int elementIndex;
    public ButtonHintSet[] states = [];

    public ButtonHintSet? GetHints() => states.IsInRange(elementIndex) ? states[elementIndex] : null;

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType == PingParameterType.Int) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Int) elementIndex = parameter.intParameter;
        else LogWrongTypeError(parameter);
    }

    public void MigrateLocalization()
    {
        foreach (var hints in states)
        {
            hints.LOCALIZATION_title = hints.title;
            hints.LOCALIZATION_useTitle = hints.useTitle;
        }
    }

    public override void SetState(IReader reader) => elementIndex = reader.ReadByte();
    public override void GetState(IWriter writer) => writer.WriteByte(elementIndex);
}
