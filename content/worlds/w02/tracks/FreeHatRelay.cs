using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content.W02;

/// <summary>
/// Passes on pings that make the wind-up man get up. While the hero stands on his hat, the ping waits until the hero has stepped off.
/// </summary>
public sealed class FreeHatRelay : PingableStateBehaviour
{
    public BehaviourTriggerCollection targets = new("Targets");

    /// <summary>The end of a track to which the pings call the wind-up man. While he rests there, they have no effect.</summary>
    public Transform? goal;

    private readonly List<HatBridge> bridges = [];
    private bool isWaiting;

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        SceneObject.FindAll(bridges);
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        isWaiting = goal is null || !HatBridge.IsManAt(goal);
        PassOn();
    }

    protected override void OnPhysicsStep() => PassOn();

    private void PassOn()
    {
        if (!isWaiting || bridges.Exists(static bridge => bridge.IsManHere && bridge.HoldsHero)) return;
        isWaiting = false;
        targets.Invoke(this, true, 0f);
    }

    public override void SetState(IReader reader) => isWaiting = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(isWaiting);
}
