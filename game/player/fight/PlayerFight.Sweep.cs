using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Finds the targets that the sword will hit during an attack.</summary>
public sealed partial class PlayerFight
{
    /// <summary>
    /// The left edge of the sword's arc, in degrees from the direction of the attack; <see cref="sweepPointRight"/> is the right edge.
    /// </summary>
    public int sweepPointLeft;

    public int sweepPointRight;
    public Transform attackOrigin = null!;
    public LayerMask weaponMask;
    public float weaponLengthNormalAttack;
    public float weaponLengthSpecialAttack;

    private readonly List<(IHarmable Harmable, RayHit Hit)> found = [];
    private readonly List<Hit> currentHits = [];
    private readonly Collider[] around = new Collider[16];
    private int attackID;

    public float WeaponLength => chargeAttackEngaged ? weaponLengthSpecialAttack : weaponLengthNormalAttack;

    /// <summary>Casts one ray for every two degrees.</summary>
    public void RaycastAttack(int state)
    {
        attackID = state;
        var (delay, spread) = state switch
        {
            1 => (attack01Time.x, attack01Time.y),
            2 => (attack02Time.x, attack02Time.y),
            3 => (attack03Time.x, attack03Time.y),
            4 => (attack04Time.x, attack04Time.y),
            _ => (0f, 0f),
        };
        float right = sweepPointRight, left = state != 4 ? sweepPointLeft : right >= 0f ? right + 360f : right - 360f;
        var rays = (int)(MathF.Abs(left - right) / 2f);
        if (rays > 0) StrikeWhatHeStandsIn(Time.Now + delay + spread * 0.5f, state);
        for (var i = 0; i < rays; i++)
        {
            var part = rays > 1 ? i / (rays - 1f) : 0.5f;
            // The second attack of a combo swings in the opposite direction.
            var angle = left + (right - left) * (state == 2 ? 1f - part : part);
            var rotation = Quaternion.AngleAxis(angle, Vector3.Up) * Quaternion.LookRotation(attackDirection);
            foreach (var (harmable, hit) in GetHarmables(attackOrigin.Position, rotation, WeaponLength))
            {
                var landing = new Hit(Time.Now + delay + spread * part, hit, harmable, state);
                if (!currentHits.Contains(landing)) currentHits.Add(landing);
            }
        }
    }

    /// <summary>Hits objects that contain the start point of the attack's rays, because ray casts don't detect such objects.</summary>
    private void StrikeWhatHeStandsIn(float at, int state)
    {
        var count = Physics.OverlapSphere(attackOrigin.Position, 0.05f, around, weaponMask, TriggerRule.Report);
        foreach (var collider in around.AsSpan(0, count))
        {
            if (HarmableManager.GetHarmables(collider) is not { } harmables) continue;
            foreach (var harmable in harmables)
            {
                var landing = new Hit(at, default, harmable, state);
                if (!currentHits.Contains(landing)) currentHits.Add(landing);
            }
        }
    }

    /// <summary>Returns all targets along a ray; the list is reused.</summary>
    public List<(IHarmable Harmable, RayHit Hit)> GetHarmables(Vector3 position, Quaternion rotation, float weaponLength)
    {
        found.Clear();
        foreach (var hit in PhysicsUtility.RaycastVolatile(position, rotation * Vector3.Forward, weaponLength, weaponMask,
            TriggerRule.Report))
        {
            if (!hit.Collider.Exists() || HarmableManager.GetHarmables(hit.Collider) is not { } harmables) continue;
            foreach (var harmable in harmables) found.Add((harmable, hit));
        }

        return found;
    }

    /// <summary>Returns the vector from a position to the hero.</summary>
    public Vector3 CombatantDirection(Vector3 position) => PlayerManager.Position - position;
}
