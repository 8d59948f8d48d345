/*
 * Forwards the number in an Int ping to a puzzle floor, which selects that layout and is rebuilt
 * at once.
 */
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets the level change the layout of a puzzle floor.</summary>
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

        // The setter clamps the number, so one that is too large selects the last layout, whereas
        // the controller's own Int ping logs an error.
        controller.CurrentlySelectedLayout = layout;
        controller.BuildTiles();
    }
}
