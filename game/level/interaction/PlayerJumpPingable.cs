using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Lets the level make the hero jump to this position.</summary>
public sealed class PlayerJumpPingable : PingableStateBehaviour, IPlayerOrder
{
    public float height = 2f;

    /// <summary>Speed of the jump in metres per second.</summary>
    public float speed = 20f;

    public ExtendedCurve interpolation = new(Interpolation.Linear);
    public BehaviourTriggerCollection onJumpCompleted = new("On Jump Completed");

    /// <summary>Sent if the hero can't start the jump. In this case, <see cref="onJumpCompleted"/> isn't sent.</summary>
    public BehaviourTriggerCollection onRefused = new("On Refused");

    private bool hasJumpCompleted;

    public override IEnumerable<IActivationNode> Receivers => onJumpCompleted.Receivers.Concat(onRefused.Receivers);
    public bool CanBegin => PlayerManager.CanJump;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!PlayerManager.PlayerExists) return;
        hasJumpCompleted = false;
        PlayerManager.Orders?.Give(this);
    }

    /// <summary>
    /// Always starts the jump from its beginning. If the game was saved during a jump, the hero is back at the take-off point after
    /// loading.
    /// </summary>
    public void Begin(float from) =>
        PlayerManager.Jumping?.Jump(Jump.Over(PlayerManager.Position, Transform.Position, height, speed, interpolation, Complete));

    public void Refuse() => onRefused.Invoke(this, true, 0f);

    private void Complete()
    {
        PlayerManager.Orders?.Done(this);
        hasJumpCompleted = true;
        onJumpCompleted.Invoke(this, true, 0f);
    }

    public override void Propagate() => onJumpCompleted.Propagate(this, hasJumpCompleted, 0f);
    public override void SetState(IReader reader) => hasJumpCompleted = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(hasJumpCompleted);
}
