/*
 * Loads the scene of entryPoint, with saving requested, on a ping without a parameter; a ping of
 * another type is reported as a wrong type and loads nothing.
 */
using QuenbyCore.Identifiable;

/// <summary>Opens another level with the load screen when pinged.</summary>
public sealed class ChangeLevelPingable : StatelessPingable
{
    public SceneEntryPoint entryPoint;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None)
            SceneManager.LoadScene(entryPoint, SceneManager.LoadMode.UseLoadscreen, doSave: true);
        else LogWrongTypeError(parameter);
    }
}
