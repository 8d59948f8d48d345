using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Gives access to the active scene's hero and his components. Without a hero, the references are null, all actions are forbidden, and
/// calls have no effect.
/// </summary>
public sealed partial class PlayerManager : Component
{
    public const string PLAYER_TAG = "Player";

    private static readonly Singleton<PlayerManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly List<Collider> body = [];
    private readonly List<Collider> zones = [];

    private Renderer[] renderers = [];
    private SceneObject? playerObject;
    private Transform? transform;
    private Collider? collider;
    private PlayerMovement? movement;
    private PlayerJump? jumping;
    private CharacterController? controller;
    private PlayerAutoMove? autoMove;
    private PlayerFight? fight;
    private PlayerHealth? health;
    private PlayerInventory? inventory;
    private PlayerInteract? interact;
    private SwordController? swordController;
    private RigidBody? rigidBody;
    private Animator? animator;
    private ControlledAnimator? controlledAnimator;
    private AnimatorParameterWrapper<PlayerAnimatorParameter>? parameters;
    private PlayerSlide? playerSlide;
    private PlayerOrders? orders;
    private PlayerKnockBack? knockback;
    private PlayerStrikeEffect? strikeEffect;
    private PlayerAppearance? playerAppearance;
    private PlayerDodgePrediction? dodgePrediction;
    private PlayerAnimationWalk? animationWalk;
    private PlayerTalk? talk;
    private PlayerVibration? vibration;
    private Capsule playerCapsule;
    private LayerMask playerMask;
    private int layer = GameLayers.Player;
    private bool isInLocomotionState = true;
    private bool isInIdleState;

    public static PlayerManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static bool IsManagerLoaded => HasInstance;
    public static bool PlayerExists => Instance.playerObject.Exists();
    public static bool PlayerManagerAndPlayerExists => IsManagerLoaded && PlayerExists;

    public static SceneObject? SceneObject => Instance.playerObject.OrNull();
    public static new Transform? Transform => Instance.transform.OrNull();
    public static Collider? Collider => Instance.collider.OrNull();
    public static PlayerMovement? Movement => Instance.movement.OrNull();
    public static PlayerJump? Jumping => Instance.jumping.OrNull();
    public static CharacterController? Controller => Instance.controller.OrNull();
    public static RigidBody? Rigidbody => Instance.rigidBody.OrNull();
    public static PlayerAutoMove? AutoMove => Instance.autoMove.OrNull();
    public static PlayerFight? Fight => Instance.fight.OrNull();
    public static PlayerHealth? Health => Instance.health.OrNull();
    public static PlayerInventory? Inventory => Instance.inventory.OrNull();
    public static PlayerInteract? Interact => Instance.interact.OrNull();
    public static SwordController? Sword => Instance.swordController.OrNull();
    public static PlayerTalk? Talk => Instance.talk.OrNull();
    public static PlayerVibration? Vibration => Instance.vibration.OrNull();
    public static Animator? Animator => Instance.animator.OrNull();
    public static PlayerAnimationWalk? AnimationWalk => Instance.animationWalk.OrNull();
    public static ControlledAnimator? ControlledAnimator => Instance.controlledAnimator.OrNull();
    public static AnimatorParameterWrapper<PlayerAnimatorParameter>? Parameters => PlayerExists ? Instance.parameters : null;
    public static PlayerSlide? Slide => Instance.playerSlide.OrNull();
    public static PlayerOrders? Orders => Instance.orders.OrNull();
    public static PlayerKnockBack? KnockBack => Instance.knockback.OrNull();
    public static PlayerAppearance? PlayerAppearance => Instance.playerAppearance.OrNull();
    public static PlayerDodgePrediction? DodgePrediction => Instance.dodgePrediction.OrNull();
    public static PlayerStrikeEffect? StrikeEffect => Instance.strikeEffect.OrNull();

    /// <summary>All renderers of the hero, including his sword.</summary>
    public static Renderer[] Renderers => Instance.renderers;

    /// <summary>The hero's collision capsule, relative to his position.</summary>
    public static Capsule Capsule => Instance.playerCapsule;

    public static int Layer => Instance.layer;

    /// <summary>The layers that collide with the hero, as a bit mask.</summary>
    public static int PlayerMask => Instance.playerMask;

    public static Vector3 Position
    {
        get => Transform?.Position ?? default;
        set
        {
            if (Transform is { } hero) hero.Position = value;
        }
    }

    public static Quaternion Rotation
    {
        get => Transform?.Rotation ?? Quaternion.Identity;
        set
        {
            if (Transform is { } hero) hero.Rotation = value;
        }
    }

    public static Vector3 Forward => Transform?.Forward ?? Vector3.Forward;
    public static float SkinWidth => Controller?.SkinWidth ?? 0f;

    /// <summary>The hero's movement by his animation in this frame.</summary>
    public static Vector3 AnimatorDeltaPosition => ControlledAnimator?.DeltaPosition ?? default;

    public static Quaternion AnimatorDeltaRotation => ControlledAnimator?.DeltaRotation ?? Quaternion.Identity;
    public static bool IsInventoryOpen => Inventory?.InventoryOpen == true;

    public static void EnsureExistence() => Single.Ensure();

    public static void AddStateEnterListener(string state, Action handler) => ControlledAnimator?.AddStateEnterListener(state, handler);
    public static void AddStateExitListener(string state, Action handler) => ControlledAnimator?.AddStateExitListener(state, handler);

    public static void AddStateMachineEnterListener(string state, Action handler) =>
        ControlledAnimator?.AddStateMachineEnterListener(state, handler);

    public static void AddStateMachineExitListener(string state, Action handler) =>
        ControlledAnimator?.AddStateMachineExitListener(state, handler);

    /// <summary>Returns true for the hero and all his child objects.</summary>
    public static bool IsPlayer(Transform? other)
    {
        if (Transform is not { } hero) return false;
        for (var at = other.OrNull(); at is not null; at = at.Parent)
            if (ReferenceEquals(at, hero)) return true;
        return false;
    }

    public static bool IsPlayer(Component? other) => other.Exists() && IsPlayer(other.Transform);
    public static bool IsPlayer(SceneObject? other) => other.Exists() && IsPlayer(other.Transform);

    /// <summary>Returns whether the hero touches a collider of the zone's object. Doesn't depend on collision callbacks.</summary>
    public static bool IsInside(Component zone)
    {
        if (Transform is not { } hero) return false;
        var (manager, isInside) = (Instance, false);
        hero.GetAllInChildren(manager.body);
        zone.GetAll(manager.zones);
        foreach (var part in manager.body)
            foreach (var place in manager.zones) isInside |= place.Touches(part);
        manager.body.Clear();
        manager.zones.Clear();
        return isInside;
    }

    /// <summary>Casts the hero's capsule in the given direction, and returns whether it hits something.</summary>
    public static bool Cast(Vector3 direction) => Cast(direction, out _);

    public static bool Cast(Vector3 direction, out RayHit hit)
    {
        hit = default;
        return PlayerExists && Capsule.CapsuleCast(Position, direction, Layers.MetBy(Layer), out hit);
    }

    public static void RegisterInteractable(Interactable interactable) => Interact?.RegisterInteractable(interactable);

    /// <summary>
    /// Writes the hero's state to the level's save. Only the waiting state is restored, because his other actions don't continue.
    /// </summary>
    public static void GetState(IWriter writer)
    {
        if (!IsPlayerHere()) return;
        // The waiting state isn't saved when the hero leaves the level through a gate or door, because nothing would end this state when he
        // returns.
        writer.Write((int)(SceneManager.CurrentWay is Way.Gate or Way.Door ? State & ~PlayerState.Waiting : State));
        Movement?.GetState(writer);
        Sword?.GetState(writer);
        Fight?.GetState(writer);
    }

    public static void SetState(IReader reader)
    {
        if (!IsPlayerHere()) return;
        Instance.state = (PlayerState)reader.ReadInt32() & PlayerState.Waiting;
        Movement?.SetState(reader);
        ControlledAnimator?.DoReset();
        Sword?.SetState(reader);
        Fight?.SetState(reader);
    }

    protected override void OnStart() => Single.Claim(this, "Player Managers");

    private static bool IsPlayerHere()
    {
        if (PlayerExists) return true;
        Instance.Warning("Player missing from scene.");
        return false;
    }

    private void Initialize()
    {
        if (SceneObjectUtility.FindWithTagInCurrentScene(PLAYER_TAG) is { } player) Register(player);
        base.Transform.SetParent(ManagerRoot.SceneRoot);
    }

    private void Register(SceneObject player)
    {
        playerObject = player;
        transform = player.Transform;
        collider = player.Get<Collider>();
        movement = player.Get<PlayerMovement>();
        jumping = player.Get<PlayerJump>();
        controller = player.Get<CharacterController>();
        autoMove = player.Get<PlayerAutoMove>();
        fight = player.Get<PlayerFight>();
        health = player.GetInChildren<PlayerHealth>(includeInactive: true);
        inventory = player.GetInChildren<PlayerInventory>(includeInactive: true);
        interact = player.Get<PlayerInteract>();
        swordController = player.Get<SwordController>();
        rigidBody = player.Get<RigidBody>();
        animator = player.Get<Animator>();
        controlledAnimator = player.Get<ControlledAnimator>();
        playerSlide = player.Get<PlayerSlide>();
        orders = player.Get<PlayerOrders>();
        knockback = player.Get<PlayerKnockBack>();
        strikeEffect = player.Get<PlayerStrikeEffect>();
        playerAppearance = player.Get<PlayerAppearance>();
        dodgePrediction = player.Get<PlayerDodgePrediction>();
        animationWalk = player.Get<PlayerAnimationWalk>();
        talk = player.Get<PlayerTalk>();
        vibration = player.Get<PlayerVibration>();
        var all = new List<Renderer>();
        player.GetAllInChildren(all, includeInactive: true);
        renderers = [.. all];
        layer = player.Layer;
        playerMask = Layers.MetBy(layer);
        if (controller is not null) playerCapsule = new Capsule(controller.Center, controller.Height, controller.Radius);
        if (controlledAnimator is null) return;
        parameters = new AnimatorParameterWrapper<PlayerAnimatorParameter>(controlledAnimator);
        controlledAnimator.AddStateEnterListener("Locomotion", () => isInLocomotionState = true);
        controlledAnimator.AddStateExitListener("Locomotion", () => isInLocomotionState = false);
        controlledAnimator.AddStateEnterListener("Idle", () => isInIdleState = true);
        controlledAnimator.AddStateExitListener("Idle", () => isInIdleState = false);
    }
}
