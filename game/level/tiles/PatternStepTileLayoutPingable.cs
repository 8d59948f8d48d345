using Engine;
using QuenbyCore.Identifiable;

/// <summary>Gives a floor of tiles another layout.</summary>
public sealed class PatternStepTileLayoutPingable : StatelessPingable
{
    public PatternStepTileController? controller;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Int;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => SetLayout(parameter.intParameter);

    public void SetLayout(int layout)
    {
        if (!controller.Exists())
        {
            Log.ErrorNoContext("No StepTileController found");
            return;
        }

        controller.CurrentlySelectedLayout = layout;
        controller.BuildTiles();
    }
}
