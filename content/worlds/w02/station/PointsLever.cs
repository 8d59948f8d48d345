using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// A rusty lever for railway points. The hero has to kick it loose once before he can pull it. The prompt, whose state is saved, tells
/// whether he has done so.
/// </summary>
public sealed class PointsLever : StatelessPingable
{
    public UseableRelay lever = null!;
    public InteractButtonHintPingable prompt = null!;
    public SplitterTrackPingable points = null!;

    public BehaviourTriggerCollection kicked = new("Kicked loose");
    public BehaviourTriggerCollection pulled = new("Pulled");

    /// <summary>Sent after <see cref="pulled"/> if the points lead to the right-hand track again.</summary>
    public BehaviourTriggerCollection returned = new("Returned");

    public override IEnumerable<IActivationNode> Receivers => kicked.Receivers.Concat(pulled.Receivers).Concat(returned.Receivers);

    private bool IsLoose => prompt.elementIndex > 0;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        // The way in which the hero uses an object isn't saved.
        SaveManager.OnPostLoad += () => lever.SetUseType(IsLoose ? UseType.Grab : UseType.Kick);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!IsLoose)
        {
            kicked.Invoke(this, true, 0f);
            return;
        }

        pulled.Invoke(this, true, 0f);
        if (points.direction == SplitterTrackPingable.SplitTrackDirection.Right) returned.Invoke(this, true, 0f);
    }
}
