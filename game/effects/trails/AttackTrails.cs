using Engine;

/// <summary>
/// Draws an arc behind the hero's blade for each attack. Several arcs can be visible at once, so that a quick second attack doesn't remove
/// the first arc.
/// </summary>
public sealed class AttackTrails : Component
{
    private const int Count = 10;

    private static readonly ShaderProperty Length = "_Length", Radius = "_Radius", Alpha = "_Alpha";

    /// <summary>Whether all attacks use the first element of <see cref="trailValues"/>, except for the rotation.</summary>
    public bool useSameValuesForAll;

    public AttackTrailValues[] trailValues = [];

    /// <summary>Template of the arc: a curved mesh whose material has the properties "_Length", "_Radius" and "_Alpha".</summary>
    public Transform? trailTemplate;

    public Transform trailParent = null!;
    public Vector3 trailOffset;

    /// <summary>Distance by which the hero is moved forwards when the arc of an attack appears, in addition to his own steps.</summary>
    public float move;

    public bool isActive = true;

    private readonly Slot[] trailPool = new Slot[Count];
    private int currentTrail;

    /// <summary>Shows the arc of an attack, given by its index in <see cref="trailValues"/>.</summary>
    public void SetTrails(int attack)
    {
        if (!isActive || (uint)attack >= (uint)trailValues.Length || !trailTemplate.Exists()) return;
        currentTrail = (currentTrail + 1) % Count;
        ref var slot = ref trailPool[currentTrail];
        if (!slot.Transform.Exists())
        {
            slot.Transform = trailTemplate.Copy();
            slot.Renderer = slot.Transform.GetInChildren<MeshRenderer>(includeInactive: true);
        }

        slot.Transform.SetParent(trailParent, keepWorldPlacement: false);
        (slot.Transform.LocalScale, slot.Transform.LocalPosition) = (Vector3.One, trailOffset);
        slot.Transform.LocalRotation = Quaternion.Euler(trailValues[attack].rotation);
        slot.Values = trailValues[useSameValuesForAll ? 0 : attack];
        slot.Time = -slot.Values.animOffset;
        slot.Renderer?.Enabled = false;
        if (move != 0f) PlayerManager.Controller?.Move(Transform.Forward * move);
    }

    protected override void OnAfterFrame()
    {
        for (var i = 0; i < Count; i++)
            if (trailPool[i].Values is not null) Advance(ref trailPool[i]);
    }

    private static void Advance(ref Slot slot)
    {
        var (values, renderer) = (slot.Values!, slot.Renderer);
        var time = slot.Time;
        slot.Time += Time.Delta;
        if (time < 0f || !renderer.Exists()) return;
        var t = values.animLength > 0f ? time / values.animLength : 1f;
        renderer.Enabled = t < 1f;
        if (t >= 1f)
        {
            slot.Values = null;
            return;
        }

        var material = renderer.Material;
        material?.SetFloat(Length, values.length.Evaluate(t));
        material?.SetFloat(Radius, values.radius.Evaluate(t));
        material?.SetFloat(Alpha, values.alpha.Evaluate(t));
        if (time > values.detachTime && slot.Transform!.Parent is not null) slot.Transform.SetParent(null);
    }

    private struct Slot
    {
        public Transform? Transform;
        public MeshRenderer? Renderer;

        /// <summary>The look of the current attack, or null while the arc isn't in use.</summary>
        public AttackTrailValues? Values;

        public float Time;
    }
}
