using QuenbyCore.Identifiable;

public sealed class ObjectivePingable : StatelessPingable
{
    public Localization LOCALIZATION_objective;

    /// <summary>The text id of the objective in an older format.</summary>
    public LocalizationID objective;

    /// <summary>Position of the objective in the story. An earlier objective never replaces a later one.</summary>
    public short progress;

    /// <summary>Whether to announce the objective if the ping doesn't specify this.</summary>
    public bool display = true;

    public ObjectiveData options;

    public void SetObjective() => SetObjective(display);
    public void SetObjective(bool notify) => ObjectiveManager.SetObjective(LOCALIZATION_objective, progress, notify, options);

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) SetObjective(parameter.boolParameter);
        else if (parameter.parameterType == PingParameterType.None) SetObjective();
        else LogWrongTypeError(parameter);
    }
}
