using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Signals;

/// <summary>
/// A room with one of each standard sender and receiver. Senders that the player operates are wired to all receivers; others, such as
/// counters and timers, only to receivers that send no signals.
/// </summary>
internal sealed class StockRoom : IMachineRoom
{
    private readonly HitableStateBehaviour target = Find<HitableStateBehaviour>();
    private readonly UseableRelay handle = Find<UseableRelay>();
    private readonly UseableObject button = Find<UseableObject>();
    private readonly ControlledTransform chaser = Find<ControlledTransform>("Chaser");
    private readonly Collider wall = Find<BoxCollider>("Wall");
    private readonly MeshRenderer paper = Find<MeshRenderer>("Paper");
    private readonly MeshRenderer card = Find<MeshRenderer>("Card");
    private readonly MeshFilter glow = Find<MeshFilter>("Glow");
    private readonly SkinnedRenderer face = Find<SkinnedRenderer>("Face");
    private readonly Projector spot = Find<Projector>("Spot");
    private readonly ControlledAnimator dancer = Find<ControlledAnimator>("Dancer");
    private readonly Transform mill = SceneObject.Find("Model")!.Transform;
    private readonly Transform planet = SceneObject.Find("Planet")!.Transform;
    private readonly AudioSource river = Find<AudioSource>("River");
    private readonly Lamp lamp = Find<Lamp>();
    private readonly Lamp finale = Find<Lamp>("Finale");

    /// <summary>Maximum delay of animations after a save has been loaded, in frames.</summary>
    public int Lateness => 2;

    private static T Find<T>(string? name = null) where T : Component => SceneObject.Find(name ?? typeof(T).Name)!.Get<T>()!;

    public static void Build() => new StockRoomBuilder().Build();

    public void Act(int frame)
    {
        if (frame is 10 or 250 or 470) target.ReceiveDamage(1, null, DamageType.PlayerSword);

        // The hero grabs and releases the handle between two saves, because loading a save always releases the handle.
        if (frame is 85 or 310) handle.SetBeingUsed(true, null);
        if (frame is 86 or 311) handle.SetBeingUsed(false, null);
        if (frame is 130 or 370) button.SetBeingUsed(true, null);
    }

    public void Stand(int frame)
    {
    }

    public IEnumerable<float> Look()
    {
        yield return chaser.Position.x;
        yield return wall.Enabled ? 1f : 0f;
        yield return paper.Enabled ? 1f : 0f;
        yield return card.Enabled ? 1f : 0f;
        yield return glow.Mesh!.Colors[0].r / 255f;
        yield return face.GetBlendShapeWeight(0) / 100f;
        yield return spot.OrthographicSize;
        yield return dancer.GetFloat(NameHash.Of("Speed"));
        yield return dancer.GetInteger(NameHash.Of("Step"));
        yield return dancer.GetBool(NameHash.Of("Bow")) ? 1f : 0f;
        yield return mill.Forward.x;
        yield return planet.Right.x;
        yield return river.Volume;
        yield return lamp.AppearEnabled ? 1f : 0f;
        yield return CombatManager.InCombat ? 1f : 0f;
        yield return finale.AppearEnabled ? 1f : 0f;
        yield return handle.CanBeUsed ? 1f : 0f;
    }
}
