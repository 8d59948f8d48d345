using QuenbyCore.Identifiable;

/// <summary>Lets the level advance an achievement.</summary>
public sealed class AchievementPingable : StatelessPingable
{
    public int achievementID;

    /// <summary>Set instead of one step more, if that is forced.</summary>
    public int specificProgress = 1;

    /// <summary>Its name, for whoever looks for a missing one.</summary>
    public string lastAchievementName = "";

    public bool forceProgress;

    public void SetProgress(int amount)
    {
        if (Achievement.Get(achievementID) is null)
            Log.ErrorNoContext("Achievement with name \"{0}\" and ID [{1}] is missing and cannot be pinged!", lastAchievementName,
                achievementID);
        else if (forceProgress) AchievementManager.Instance.SetProgress(achievementID, specificProgress);
        else AchievementManager.Instance.AddProgress(achievementID, amount);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) SetProgress(1);
        else LogWrongTypeError(parameter);
    }
}
