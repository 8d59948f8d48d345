using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Where a blow goes, and whom the blade will meet on its way.</summary>
public sealed partial class PlayerFight
{
    /// <summary>The arc's edges in degrees from where he strikes.</summary>
    public int sweepPointLeft;

    public int sweepPointRight;
    public Transform attackOrigin = null!;
    public LayerMask weaponMask;
    public float weaponLengthNormalAttack;
    public float weaponLengthSpecialAttack;

    public bool autoAim = true;

    /// <summary>x: how far ahead somebody must be for him to turn to them; y: how far for no turn to be needed. As cosines.</summary>
    public Vector2 autoAimDotThreshold = new(-0.9f, 0.75f);

    public float autoAimTurnSpeed = 2f;

    private readonly List<(IHarmable Harmable, RayHit Hit)> found = [];
    private readonly List<Hit> currentHits = [];
    private Vector3 attackDirection;
    private int attackID;

    public float WeaponLength => chargeAttackEngaged ? weaponLengthSpecialAttack : weaponLengthNormalAttack;

    /// <summary>Sends out the rays of one blow, a ray for every two degrees.</summary>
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
        for (var i = 0; i < rays; i++)
        {
            var part = rays > 1 ? i / (rays - 1f) : 0.5f;
            // The second blow comes back from the other side.
            var angle = left + (right - left) * (state == 2 ? 1f - part : part);
            var rotation = Quaternion.AngleAxis(angle, Vector3.Up) * Quaternion.LookRotation(attackDirection);
            foreach (var (harmable, hit) in GetHarmables(attackOrigin.Position, rotation, WeaponLength))
            {
                var landing = new Hit(Time.Now + delay + spread * part, hit, harmable, state);
                if (!currentHits.Contains(landing)) currentHits.Add(landing);
            }
        }
    }

    /// <summary>Everybody along one ray; valid until the next such question.</summary>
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

    /// <summary>The player's place as seen from another.</summary>
    public Vector3 CombatantDirection(Vector3 position) => PlayerManager.Position - position;

    /// <summary>Strikes ahead if somebody is there; else at whoever is most nearly ahead, and turns to him.</summary>
    private void Aim()
    {
        attackDirection = Transform.Forward;
        autoAimTurnToTarget = false;
        if (!autoAim || CombatManager.Instance is not { } combat) return;
        var from = PlayerManager.Position;
        var best = -1f;
        var bestWay = attackDirection;
        foreach (var combatant in combat.Combatants)
        {
            if (!combatant.Transform.Exists() || (combatant.Transform.Position - from).Length >= weaponLengthNormalAttack) continue;
            var way = (combatant.Transform.Position - from).x0z().Normalized;
            var ahead = Vector3.Dot(way, PlayerManager.Forward);
            if (ahead > autoAimDotThreshold.y) return;
            if (ahead > best) (best, bestWay) = (ahead, way);
        }

        if (best <= -1f || best < autoAimDotThreshold.x) return;
        attackDirection = bestWay;
        autoAimTurnToTarget = true;
    }

    private void TurnToTarget()
    {
        if (!autoAimTurnToTarget || PlayerManager.InState(PlayerState.Dodging)) return;
        // A blow that never came must not hold his face.
        if (!PlayerManager.InState(PlayerState.Attacking)
            && PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.AttackTrigger) != true)
            autoAimTurnToTarget = false;
        else if (PlayerManager.Movement is { } movement)
            PlayerManager.Rotation = movement.RotateByVelocity(PlayerManager.Rotation, attackDirection * autoAimTurnSpeed);
    }
}
