using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The hero's hearts and experience.</summary>
public sealed class PlayerHealth : Component
{
    /// <summary>Still on its way to him, in orbs that he has touched.</summary>
    public int incomingHealth;

    public int maxHealth;

    /// <summary>Until then he is protected, after a hit or a load.</summary>
    internal float damageTime = float.NegativeInfinity;

    private readonly SafeAction<int> healthChanged = new();
    private readonly SafeAction<int> maxHealthChanged = new();
    private readonly SafeAction<int> baublesChanged = new();
    private readonly SafeAction<int> baublesNeededChanged = new();
    private readonly SafeAction onDeath = new();
    private readonly SafeAction wasHit = new();
    private readonly SafeAction onPreLoadState = new();

    public event Action<int> HealthChanged
    {
        add => healthChanged.Subscribe(value);
        remove => healthChanged.Unsubscribe(value);
    }

    public event Action<int> MaxHealthChanged
    {
        add => maxHealthChanged.Subscribe(value);
        remove => maxHealthChanged.Unsubscribe(value);
    }

    public event Action<int> BaublesChanged
    {
        add => baublesChanged.Subscribe(value);
        remove => baublesChanged.Unsubscribe(value);
    }

    public event Action<int> BaublesNeededChanged
    {
        add => baublesNeededChanged.Subscribe(value);
        remove => baublesNeededChanged.Unsubscribe(value);
    }

    public event Action OnDeath
    {
        add => onDeath.Subscribe(value);
        remove => onDeath.Unsubscribe(value);
    }

    public event Action WasHit
    {
        add => wasHit.Subscribe(value);
        remove => wasHit.Unsubscribe(value);
    }

    /// <summary>A saved state is about to be applied to him.</summary>
    public event Action OnPreLoadState
    {
        add => onPreLoadState.Subscribe(value);
        remove => onPreLoadState.Unsubscribe(value);
    }

    public int Health { get; set; }
    public int XP { get; set; }
    public int XPNeededForNextLevel => 0;
    public int RegenHealthMax => 0;
    public bool CanBeHit => Time.Now > damageTime;

    public void Heal(int healAmount)
    {
    }

    /// <summary>Gas does that to him.</summary>
    public void Cough()
    {
    }

    public void Hit(int damageAmount, DamageType damageType = DamageType.PlayerSword, bool overrideDamageTime = false)
    {
    }
}
