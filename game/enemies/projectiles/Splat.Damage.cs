using System;
using Engine;
using QuenbyCore.Utility;

public sealed partial class Splat
{
    private const int HIT_BUFFER_SIZE = 8;

    /// <summary>
    /// Distance from the hero's centre to the edge of his feet, in texels of the puddle's texture; <see cref="Stride"/> is the distance
    /// between the texels that are checked.
    /// </summary>
    private const int Reach = 32;

    private const int Stride = 8;

    private static readonly RayHit[] hitBuffer = new RayHit[HIT_BUFFER_SIZE];

    public int damagePerTick = 1;
    public int damageKnockback = 1;
    public float damageDelay;
    public float firstDamageDelay;

    /// <summary>
    /// Factor for the hero's speed after the puddle has hurt him. Applies for <see cref="slowTime"/> seconds after each hit.
    /// </summary>
    public float slowFactor = 0.5f;
    public float slowTime = 0.5f;

    /// <summary>Whether the puddle pushes the hero along while it spreads.</summary>
    public bool doKnockback;
    public float knockbackMinimumStunTime;

    /// <summary>Layers of the objects that the puddle can damage, in addition to the hero.</summary>
    public LayerMask hitMask;

    private float nextTick;

    static Splat() => CleanStart.Register(static () => Array.Clear(hitBuffer));

    /// <summary>Whether a character at this position would stand in the slime.</summary>
    public bool DamageZoneContains(Vector3 point)
    {
        if (texture is null) return false;
        var seen = cachedProjector.Transform.InverseTransformPoint(point);
        if (seen.z < 0f) return false;
        float height = cachedProjector.OrthographicSize, width = height * cachedProjector.AspectRatio;
        var x = MathF.Round((width + seen.x) / (2f * width) * texture.Width);
        var y = MathF.Round((height + seen.y) / (2f * height) * texture.Height);
        // Positions outside the texture cause no damage. They must be excluded here, because the texture may repeat beyond its edges, but
        // the puddle doesn't.
        if (!(x >= -Reach && x <= texture.Width + Reach && y >= -Reach && y <= texture.Height + Reach)) return false;
        for (var i = -Reach; i <= Reach; i += Stride)
        for (var j = -Reach; j <= Reach; j += Stride)
            if (IsDamagePixel(texture.GetPixel((int)x + i, (int)y + j))) return true;
        return false;
    }

    /// <summary>
    /// Whether a texel is harmful now. Its blue component determines when it becomes wet while the puddle spreads, and its green component
    /// how harmful it is.
    /// </summary>
    public bool IsDamagePixel(Color color) => t * color.g * SmoothStep(color.b, color.b + 0.05f, 1.1f * t) > 0.1f;

    private static float SmoothStep(float from, float to, float value)
    {
        var s = Math.Clamp((value - from) / (to - from), 0f, 1f);
        return s * s * (3f - 2f * s);
    }

    private void HandleKnockBack()
    {
        if (!doKnockback || !isFading || targetT != 1f || !PlayerManager.CanBeKnockedBack || !DamageZoneContains(PlayerManager.Position))
            return;
        if (PlayerManager.InState(PlayerState.Dodging)) return;
        Vector2 ahead = Transform.Forward.xz(), origin = Transform.Position.xz();
        var length = 2f * cachedProjector.OrthographicSize;
        var passed = VectorUtility.GetClosestTOnLineSegment(PlayerManager.Position.xz(), origin, origin + ahead * length);
        PlayerManager.KnockBack?.Knockback(ahead * ((1f - passed) * length), knockbackMinimumStunTime);
        if (damageKnockback >= 1) PlayerManager.Health?.Hit(damageKnockback, DamageType.Slime);
    }

    private void HandleDamage()
    {
        if (Time.Now < nextTick) return;
        nextTick = Time.Now + damageDelay;
        if (PlayerManager.PlayerExists && !PlayerManager.InState(PlayerState.KnockedBack) && DamageZoneContains(PlayerManager.Position))
        {
            if (damagePerTick >= 1) PlayerManager.Health?.Hit(damagePerTick, DamageType.Slime);
            PlayerManager.Movement?.SlowPlayer(slowFactor, slowTime);
        }

        DamageObjects();
    }

    /// <summary>Damages all objects in the volume of the projected decal, by casting a capsule from its far end to the near one.</summary>
    private void DamageObjects()
    {
        var eye = cachedProjector.Transform;
        var radius = cachedProjector.OrthographicSize * cachedProjector.AspectRatio;
        var half = eye.Up * MathF.Max(cachedProjector.OrthographicSize - radius, 0f);
        var end = eye.Position + eye.Forward * cachedProjector.Far;
        var count = Physics.CapsuleCastAll(end + half, end - half, radius, -eye.Forward, hitBuffer,
            cachedProjector.Far - cachedProjector.Near, hitMask);
        for (var i = 0; i < count; i++)
        {
            if (HarmableManager.GetHarmables(hitBuffer[i].Collider) is not { } harmables) continue;
            foreach (var harmable in harmables) harmable.ReceiveDamage(damagePerTick, this, DamageType.Slime);
        }
    }
}
