/*
 * Turns boolean pings into fades of the shared screen fader and reports their progress through two
 * trigger collections. Both collections are set to false when a fade starts, and the matching one
 * is set to true by the fader's callback when it ends.
 */
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Covers the screen when pinged with true, and uncovers it with false. Ignored during a transition, which controls the screen itself.
/// </summary>
public sealed class ScreenFadePingable : PingableStateBehaviour
{
    public ScreenFader.Settings settings = new();
    public BehaviourTriggerCollection onFadeInComplete = new("On Fade In Complete");
    public BehaviourTriggerCollection onFadeOutComplete = new("On Fade Out Complete");

    public override IEnumerable<IActivationNode> Receivers => onFadeInComplete.Receivers.Concat(onFadeOutComplete.Receivers);

    /// <summary>
    /// Reads nothing because GetState writes nothing; the two must stay in step.
    /// </summary>
    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType == PingParameterType.Bool) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => Fade(parameter.boolParameter);

    public override void Propagate()
    {
        // HasInstance is tested first, because reading ScreenFader would otherwise request the
        // manager's creation. Without a manager, the screen counts as uncovered.
        var isCovered = ScreenFadeManager.HasInstance && ScreenFadeManager.ScreenFader is { T: >= 1f };
        onFadeInComplete.Propagate(this, !isCovered, 0f);
        onFadeOutComplete.Propagate(this, isCovered, 0f);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    private void Fade(bool fadeOut)
    {
        // Leaves before the triggers are reset, so an ignored ping doesn't change what they last
        // reported.
        if (SceneManager.IsUnderWay || ScreenFadeManager.ScreenFader is not { } fader) return;
        onFadeInComplete.Invoke(this, false, 0f);
        onFadeOutComplete.Invoke(this, false, 0f);
        // The fader drops this callback if another fade replaces this one, and then the trigger
        // stays false.
        if (fadeOut) fader.FadeOut(settings, () => onFadeOutComplete.Invoke(this, true, 0f));
        else fader.FadeIn(settings, () => onFadeInComplete.Invoke(this, true, 0f));
    }
}
