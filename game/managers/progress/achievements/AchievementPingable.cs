using QuenbyCore.Identifiable;

/// <summary>Advances an achievement when pinged.</summary>
public sealed class AchievementPingable : StatelessPingable
{
    public int achievementID;

    /// <summary>The new progress if <see cref="forceProgress"/> is true. Otherwise it increases by 1.</summary>
    public int specificProgress = 1;

    /// <summary>Name for the error message if the achievement no longer exists.</summary>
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
