using QuenbyCore.Identifiable;

/// <summary>Writes the level's name over the picture.</summary>
public sealed class LevelNamePingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => IngameUIManager.LevelText?.ShowName();
    public void ShowName(float time) => IngameUIManager.LevelText?.ShowName(time);
}
