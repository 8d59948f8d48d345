using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A health bar for bosses without a class of their own. Pings change its value.</summary>
public sealed class HealthbarPingable : PingableStateBehaviour
{
    public TargetMatcherCreator healthbarCreator = null!;
    public int maxHealth;

    private HealthBar? healthBar;
    private int health;

    public int Health => health;

    protected override void OnCreated() => health = maxHealth;

    protected override void OnStart()
    {
        base.OnStart();
        healthBar = healthbarCreator.OrNull()?.TargetMatcher as HealthBar;
        if (!healthBar.Exists()) this.Error("Expected Healthbar Creator to contain health bar.");
        else healthBar.SetChunks(maxHealth);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                AddHealth(-1);
                break;
            case PingParameterType.Int:
                AddHealth(parameter.intParameter);
                break;
            case PingParameterType.Bool:
                if (healthBar.Exists()) healthBar.SetVisible(parameter.boolParameter);
                break;
            case PingParameterType.Reset:
                health = maxHealth;
                healthBar.OrNull()?.SetHealth(1f, true);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    private void AddHealth(int delta)
    {
        health = Math.Clamp(health + delta, 0, maxHealth);
        healthBar.OrNull()?.SetHealth((float)health / maxHealth);
    }

    public override void SetState(IReader reader)
    {
        var isShown = reader.ReadBoolean();
        health = reader.ReadByte();
        if (!healthBar.Exists()) return;
        healthBar.SetVisible(isShown);
        healthBar.SetHealth((float)health / maxHealth, true);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(healthBar is { IsDestroyed: false, FadeTargetT: 1f });
        writer.WriteByte(health);
    }
}
