using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The hero's health, counted in hearts. All damage and healing goes through this class.</summary>
public sealed partial class PlayerHealth : ErrorLessStateBehaviour, IStateClearable, IActivationNode
{
    /// <summary>Seconds for which the hero can't be hurt after a save has been loaded.</summary>
    public const float RESPAWN_GRACE_DURATION = 2f;

    /// <summary>The initial number of hearts minus one, because <c>OnCreated</c> adds another heart.</summary>
    public int baseMaxHealth = 4;

    /// <summary>Seconds for which the hero can't be hurt after a hit.</summary>
    public float hitGraceDuration;

    /// <summary>Types of damage that don't hurt the hero during a dodge.</summary>
    public DamageType ignoredDamageWhenDodging;

    public bool isInvulnerable;
    public CameraShake gettingHitShake = new();

    /// <summary>The screen effect when the hero loses a heart.</summary>
    public TInterpolator? takeDamage;

    public ControlledAudioSource? hurtVoices;

    /// <summary>The first clip plays when the hero's invulnerability begins, the second when it ends.</summary>
    public ControlledAudioSource? invulnVoices;

    public BehaviourTriggerCollection onHealthPickup = new("On Health Pickup");
    public BehaviourTriggerCollection onXPPickup = new("On XP Pickup");
    public BehaviourTriggerCollection onLevelUp = new("On Level Up");

    [NotSerialized] public int maxHealth;

    /// <summary>Health from the orbs that the hero has already touched, but that haven't healed him yet.</summary>
    [NotSerialized] public int incomingHealth;

    /// <summary>Time until which the hero can't be hurt after a hit or after loading a save.</summary>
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

    /// <summary>Raised before a saved state is applied to the hero.</summary>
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

    /// <summary>
    /// Whether the hero's protection after a hit is over. This includes the exact moment of its end, because rounding would otherwise
    /// randomly suppress damage that repeats at the same interval. The hero is also protected while something carries him, for example a
    /// swan, because he can't dodge then.
    /// </summary>
    public bool CanBeHit => Time.Now >= damageTime && !PlayerManager.InState(PlayerState.Sliding);

    public bool AtFullHealth => health == maxHealth;
    public Vector3 Position => Transform.Position;

    /// <summary>The hero's health at the last save.</summary>
    public int LastCheckPointHP => Math.Clamp(lastCheckPointHP, 1, 100);

    public int Health
    {
        get => health;
        set
        {
            var next = Math.Clamp(value, 0, maxHealth);
            // A health orb that arrives later must not revive the dead hero.
            if (next == health || (justDied && next > health)) return;
            // The hero can't be hurt during a scene transition, because his death would start a second transition.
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
    /// <param name="damageType">Some types have no effect during a dodge.</param>
    /// <param name="overrideDamageTime">Whether to hurt the hero even while he is protected after a hit.</param>
    public void Hit(int damageAmount, DamageType damageType = DamageType.PlayerSword, bool overrideDamageTime = false)
    {
        if (isInvulnerable || health <= 0 || SceneManager.IsUnderWay) return;
        if (!CanBeHit && !overrideDamageTime) return;
        if (PlayerManager.InState(PlayerState.Dodging) && !CanDamageWhileDodging(damageType)) return;

        Health -= damageAmount;
        damageTime = Time.Now + hitGraceDuration;
        regenTime = Time.Now + delayBeforeRegenerating;
        if (PlayerManager.SceneObject?.Get<PlayerFlash>() is { } flash) flash.Flash();
        // The hurt sound doesn't play together with the death sound.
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

    /// <summary>Resets the hero's health for a new game.</summary>
    public void ClearState()
    {
        xp = 0;
        wasHealthPickedUp = wasXPPickedUp = wasLevelUp = haveCoughed = false;
        maxHealth = health = baseMaxHealth;
    }

    /// <summary>
    /// Saves everything except the current health. Loading restores the full health or, after the hero's death, at least the health that he
    /// had at the last save.
    /// </summary>
    public override void GetState(IWriter writer)
    {
        lastCheckPointHP = health;
        writer.WriteFlags(wasHealthPickedUp, wasXPPickedUp, wasLevelUp, haveCoughed);
        writer.Write(xp);
        writer.Write(maxHealth);
    }

    /// <summary>Doesn't raise the change events, because the HUD reads all values again after loading.</summary>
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
