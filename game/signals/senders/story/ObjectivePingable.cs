using QuenbyCore.Identifiable;

/// <summary>Tells the player what to do next.</summary>
public sealed class ObjectivePingable : StatelessPingable
{
    /// <summary>The id of its text.</summary>
    public Localization LOCALIZATION_objective;

    /// <summary>The older form of the text's id.</summary>
    public LocalizationID objective;

    /// <summary>Its place in the story, which never goes back.</summary>
    public short progress;

    /// <summary>Whether it is announced, where the ping does not say.</summary>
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
