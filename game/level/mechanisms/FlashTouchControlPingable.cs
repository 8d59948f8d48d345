using QuenbyCore.Identifiable;

/// <summary>Makes a control on the touch screen pulse, so that new players notice it.</summary>
public sealed class FlashTouchControlPingable : StatelessPingable
{
    public TouchControlType control;

    public override bool CanBeInvoked => true;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Float or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (InputManager.GetTouchControl(control)?.Animator is not { IsDestroyed: false } animator) return;
        if (parameter.parameterType == PingParameterType.Float)
            animator.StartAnimating(TouchControlAnimationType.Tutorial, parameter.floatParameter);
        else if (parameter.boolParameter) animator.StartAnimating(TouchControlAnimationType.Tutorial, loop: true);
        else animator.Stop();
    }
}
