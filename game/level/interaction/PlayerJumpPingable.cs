using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Lets the hero jump here.</summary>
public sealed class PlayerJumpPingable : PingableStateBehaviour, IPlayerOrder
{
    public float height = 2f;

    /// <summary>In metres a second.</summary>
    public float speed = 20f;

    public ExtendedCurve interpolation = new(Interpolation.Linear);
    public BehaviourTriggerCollection onJumpCompleted = new("On Jump Completed");

    /// <summary>He won't come.</summary>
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

    /// <summary>Whoever is loaded in the air stands where he took off.</summary>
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
