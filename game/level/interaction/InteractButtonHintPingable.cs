using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Texts of a prompt that the level can change during play. For example, a pump is first repaired and then used.</summary>
public sealed class InteractButtonHintPingable : PingableStateBehaviour, IManualLocalizationMigrator
{
    public int elementIndex;
    public ButtonHintSet[] states = [];

    public ButtonHintSet? GetHints() => states.IsInRange(elementIndex) ? states[elementIndex] : null;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => elementIndex = parameter.intParameter;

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
