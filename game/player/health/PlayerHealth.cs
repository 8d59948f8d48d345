using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The hero's hearts. Whatever hurts him, and whatever heals him, comes through here.</summary>
public sealed partial class PlayerHealth : ErrorLessStateBehaviour, IStateClearable, IActivationNode
{
    /// <summary>Seconds of protection after a load.</summary>
    public const float RESPAWN_GRACE_DURATION = 2f;

    /// <summary>A heart less than he begins with.</summary>
    public int baseMaxHealth = 4;

    /// <summary>Seconds of protection after a hit.</summary>
    public float hitGraceDuration;

    /// <summary>What he isn't hurt by in a dart.</summary>
    public DamageType ignoredDamageWhenDodging;

    public bool isInvulnerable;
    public CameraShake gettingHitShake = new();

    /// <summary>What one sees on the screen when he loses a heart.</summary>
    public TInterpolator? takeDamage;

    public ControlledAudioSource? hurtVoices;

    /// <summary>The first is heard when he becomes invulnerable, the second when he is no longer.</summary>
    public ControlledAudioSource? invulnVoices;

    public BehaviourTriggerCollection onHealthPickup = new("On Health Pickup");
    public BehaviourTriggerCollection onXPPickup = new("On XP Pickup");
    public BehaviourTriggerCollection onLevelUp = new("On Level Up");

    [NotSerialized] public int maxHealth;

    /// <summary>Still on its way to him, in orbs that he has touched.</summary>
    [NotSerialized] public int incomingHealth;

    /// <summary>Until then he is protected, after a hit or a load.</summary>
    internal float damageTime = float.NegativeInfinity;

    private readonly SafeAction<int> healthChanged = new();
    private readonly SafeAction wasHit = new();
    private readonly SafeAction onPreLoadState = new();
    private int health;
    private int lastCheckPointHP;
    private bool wasHealthPickedUp;
    private bool wasXPPickedUp;
    private bool wasLevelUp;

    public event Action<int> HealthChanged
    {
        add => healthChanged.Subscribe(value);
        remove => healthChanged.Unsubscribe(value);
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

    public override short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.GlobalHealth;
        set { }
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;
    public IEnumerable<IActivationNode> Receivers => onHealthPickup.Receivers.Concat(onXPPickup.Receivers).Concat(onLevelUp.Receivers);

    /// <summary>What hurts once in so many seconds, as slime does, would else be lost every other time, or not, by rounding.</summary>
    public bool CanBeHit => Time.Now >= damageTime;

    public bool AtFullHealth => health == maxHealth;
    public Vector3 Position => Transform.Position;

    /// <summary>What he had when the game was last saved.</summary>
    public int LastCheckPointHP => Math.Clamp(lastCheckPointHP, 1, 100);

    public int Health
    {
        get => health;
        set
        {
            var next = Math.Clamp(value, 0, maxHealth);
            // An orb that reaches him behind the black screen must not wake the dead.
            if (next == health || (justDied && next > health)) return;
            // On the way to the next level he is safe: only one way at a time leads behind the black screen.
            if (next < health && SceneManager.IsUnderWay) return;
            var previous = health;
            health = next;
            if (previous > 0 && next == 0) Die();
            if (next < previous)
            {
                takeDamage.OrNull()?.SetT(0f);
                takeDamage.OrNull()?.SetTarget(1f);
                PlayerManager.Vibration?.VibrateHurt();
            }
            else
            {
                wasHealthPickedUp = true;
                onHealthPickup.Invoke(this, true, 0f);
            }

            healthChanged.Invoke(next);
        }
    }

    public void Heal(int healAmount) => Health += healAmount;
    public bool CanDamageWhileDodging(DamageType damageType) => (damageType & ~ignoredDamageWhenDodging) != 0;

    /// <param name="damageAmount">In hearts.</param>
    /// <param name="damageType">Some kinds pass him by while he darts.</param>
    /// <param name="overrideDamageTime">Also while he is protected after a hit.</param>
    public void Hit(int damageAmount, DamageType damageType = DamageType.PlayerSword, bool overrideDamageTime = false)
    {
        if (isInvulnerable || health <= 0 || SceneManager.IsUnderWay) return;
        if (!CanBeHit && !overrideDamageTime) return;
        if (PlayerManager.InState(PlayerState.Dodging) && !CanDamageWhileDodging(damageType)) return;

        Health -= damageAmount;
        damageTime = Time.Now + hitGraceDuration;
        regenTime = Time.Now + delayBeforeRegenerating;
        if (PlayerManager.SceneObject?.Get<PlayerFlash>() is { } flash) flash.Flash();
        // The death cry is heard alone.
        if (health > 0) hurtVoices.OrNull()?.Play();
        CameraManager.CameraController?.SetCameraShake(gettingHitShake, this);
        wasHit.Invoke();
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.GetHit);
    }

    public void Propagate()
    {
        onHealthPickup.Propagate(this, wasHealthPickedUp, 0f);
        onXPPickup.Propagate(this, wasXPPickedUp, 0f);
        onLevelUp.Propagate(this, wasLevelUp, 0f);
    }

    /// <summary>A new game: as he was made.</summary>
    public void ClearState()
    {
        xp = 0;
        wasHealthPickedUp = wasXPPickedUp = wasLevelUp = haveCoughed = false;
        maxHealth = health = baseMaxHealth;
    }

    /// <summary>His hearts aren't saved: they follow from what he can have.</summary>
    public override void GetState(IWriter writer)
    {
        lastCheckPointHP = health;
        writer.WriteFlags(wasHealthPickedUp, wasXPPickedUp, wasLevelUp, haveCoughed);
        writer.Write(xp);
        writer.Write(maxHealth);
    }

    /// <summary>Tells nobody: who shows him looks at him anew after a load.</summary>
    public override void SetState(IReader reader)
    {
        onPreLoadState.Invoke();
        (wasHealthPickedUp, wasXPPickedUp, wasLevelUp, haveCoughed) = reader.ReadFlags();
        xp = reader.ReadInt32();
        maxHealth = reader.ReadInt32();
        health = justDied ? HealthAfterDeath : maxHealth;
        justDied = false;
        damageTime = Time.Now + RESPAWN_GRACE_DURATION;
        incomingHealth = 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        baseMaxHealth++;
        ClearState();
    }

    protected override void OnStart()
    {
        base.OnStart();
        CombatManager.CombatChanged += OnCombatChanged;
        SaveManager.Configuration.CheatInvulnerability.OnValueChanged += OnInvulnerabilityChanged;
        isInvulnerable = SaveManager.Configuration.CheatInvulnerability;
        ActivatableManager.RegisterSender(this);
        if (playerDieSmokeTemplate.Exists()) PoolManager.PreAllocate(playerDieSmokeTemplate, 1);
    }

    protected override void OnDestroyed()
    {
        CombatManager.CombatChanged -= OnCombatChanged;
        SaveManager.Configuration.CheatInvulnerability.OnValueChanged -= OnInvulnerabilityChanged;
    }

    protected override void OnFrame()
    {
        Regenerate();
        StopCoughing();
    }

    private void OnInvulnerabilityChanged(bool isOn)
    {
        isInvulnerable = isOn;
        invulnVoices.OrNull()?.Play(isOn ? 0 : 1);
    }
}
