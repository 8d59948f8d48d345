using QuenbyCore.Identifiable;

public sealed class LevelNamePingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => IngameUIManager.LevelText?.ShowName();
    public void ShowName(float time) => IngameUIManager.LevelText?.ShowName(time);
}
