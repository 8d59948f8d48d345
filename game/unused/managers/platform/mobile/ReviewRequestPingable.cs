using System;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;

/// <summary>Determines after which levels the player could be asked for a review in the store. This build never asks.</summary>
public sealed class ReviewRequestPingable : StatelessPingable
{
    public const string REMOTE_SETTING = "review_request_scenes";
    public const string FALLBACK_SCENES = "w01_l02;w02_l06;w03_l03";

    private readonly RemoteSettingsStorage storage = new();

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    /// <summary>Returns whether a review could be requested in the current level.</summary>
    public bool GetReview()
    {
        if (!storage.TryGetString(REMOTE_SETTING, out var scenes)) scenes = FALLBACK_SCENES;
        var here = SceneManager.CurrentSceneMapping?.Name;
        return Array.Exists((scenes ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries),
            scene => scene.Equals(here, StringComparison.OrdinalIgnoreCase));
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.None) LogWrongTypeError(parameter);
    }
}
