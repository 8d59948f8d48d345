/*
 * Runs the item wheel: OnFrame reads the buttons, and the open and close methods switch the state,
 * the game pause, the sounds, the screen effect and the audio snapshots together. Listeners of
 * InventoryChanged learn of opening, closing and successful scrolling. Using an item closes the
 * wheel first and then passes the item to PlayerInteract, whose nearest object also decides which
 * item is selected on opening. Only the snapshot override is written to the saved state.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The wheel on which the player selects an item. The game is paused while it is open.</summary>
public sealed partial class PlayerInventory : ErrorLessStateBehaviour
{
    /// <summary>The screen effect while the wheel is open.</summary>
    public TInterpolator? imageEffectsInterpolator;

    public ControlledAudioSource? cannotUseItemVoice;

    /// <summary>The first clip is for scrolling left, the second for right.</summary>
    public ControlledAudioSource? moveSound;

    public ControlledAudioSource? openSound;
    public ControlledAudioSource? selectSound;
    public ControlledAudioSource? reachedEndSound;
    public ControlledAudioSource? ambienceCloseSound;
    public ControlledAudioSource? ambienceLoopSound;
    public AudioMixerSnapshotState? openInventoryIdleSnapshotState;
    public AudioMixerSnapshotState? openInventoryActionSnapshotState;

    private readonly SafeAction<InventoryUpdateState> inventoryChanged = new();
    /// <summary>
    /// Takes precedence over openInventoryActionSnapshotState while it exists; null means no
    /// override.
    /// </summary>
    private AudioMixerSnapshotState? inventoryActionSnapshotStateOverrride;

    /// <summary>The items that the hero carries. The list belongs to the inventory manager.</summary>
    private List<InventoryItemType>? inventoryObjects;

    private InventoryState inventoryState;
    /// <summary>
    /// May point past the end after the list has shrunk, so read it through ActiveItemIndex, which
    /// clamps it.
    /// </summary>
    private int activeInventoryItemIndex;
    /// <summary>
    /// Starts at -1, which matches no frame count, so the wheel doesn't count as just closed at the
    /// start.
    /// </summary>
    private int closedInFrame = -1;

    public event Action<InventoryUpdateState> InventoryChanged
    {
        add => inventoryChanged.Subscribe(value);
        remove => inventoryChanged.Unsubscribe(value);
    }

    public override short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.ScenePlayerInventory;
        set { }
    }

    public InventoryState CurrentInventoryState => inventoryState;
    public bool InventoryOpen => inventoryState == InventoryState.Open;
    public bool HasItems => inventoryObjects is { Count: > 0 };

    /// <summary>Whether the wheel was closed in this frame by a press, which must not trigger anything else.</summary>
    public bool WasClosedInThisFrame => closedInFrame == Time.FrameCount;

    /// <summary>
    /// The getter clamps on each read because the list can change in the meantime. With three
    /// items, 3 becomes 2 and -1 becomes 0; an empty or missing list gives 0, which is then no
    /// valid index.
    /// </summary>
    public int ActiveItemIndex
    {
        get => Math.Clamp(activeInventoryItemIndex, 0, Math.Max((inventoryObjects?.Count ?? 0) - 1, 0));
        set
        {
            activeInventoryItemIndex = value;
            // Reads the raw value back through the clamping getter, so that the field itself is
            // within range too.
            activeInventoryItemIndex = ActiveItemIndex;
        }
    }

    /// <summary>
    /// Without items this is the default value of the type, which looks like an ordinary item;
    /// check HasItems first.
    /// </summary>
    public InventoryItemType ActiveItem => HasItems ? inventoryObjects![ActiveItemIndex] : default;
    public AudioMixerSnapshotState? OpenInventoryActionSnapshotState =>
        inventoryActionSnapshotStateOverrride.OrNull() ?? openInventoryActionSnapshotState.OrNull();

    public AudioMixerSnapshotState? InventoryActionSnapshotStateOverrride
    {
        get => inventoryActionSnapshotStateOverrride;
        set
        {
            if (ReferenceEquals(value, inventoryActionSnapshotStateOverrride)) return;
            // Must run before the assignment, because OpenInventoryActionSnapshotState depends on
            // the field: afterwards it would name the new snapshot, and the old one would stay
            // active.
            if (InventoryOpen) Drop(OpenInventoryActionSnapshotState);
            inventoryActionSnapshotStateOverrride = value;
            if (InventoryOpen) Ask(OpenInventoryActionSnapshotState);
        }
    }

    public void OpenInventory()
    {
        if (InventoryOpen || !HasItems) return;
        inventoryState = InventoryState.Open;
        // FindFitting keeps the current item if it fits the nearest object, otherwise it searches
        // for the first that does. At -1 the last selection stays, clamped to the current list.
        activeInventoryItemIndex = FindFitting() is >= 0 and var fitting ? fitting : ActiveItemIndex;
        TimeManager.Instance.PauseGame();
        openSound.OrNull()?.Play();
        ambienceLoopSound.OrNull()?.Play(0);
        inventoryChanged.Invoke(InventoryUpdateState.Opened);
        Ask(CombatManager.InCombat ? OpenInventoryActionSnapshotState : openInventoryIdleSnapshotState);
        imageEffectsInterpolator.OrNull()?.SetTarget(1f);
    }

    public void CloseInventory()
    {
        if (!InventoryOpen) return;
        // Lets WasClosedInThisFrame tell other code, and OnFrame below, that this frame's press is
        // already used up.
        closedInFrame = Time.FrameCount;
        inventoryState = InventoryState.Closed;
        TimeManager.Instance.UnPauseGame();
        selectSound.OrNull()?.Play();
        ambienceLoopSound.OrNull()?.Stop();
        ambienceCloseSound.OrNull()?.Play();
        inventoryChanged.Invoke(InventoryUpdateState.Closed);
        // Both snapshots are dropped because the choice made on opening isn't stored, and
        // CombatManager.InCombat may differ by now.
        Drop(openInventoryIdleSnapshotState);
        Drop(OpenInventoryActionSnapshotState);
        imageEffectsInterpolator.OrNull()?.SetTarget(0f);
    }

    public void ScrollInventory(ScrollDirection direction)
    {
        // Scrolling waits for the wheel's running animation, except while that shows a new item.
        if (IngameUIManager.Inventory is { IsAnimatingInventory: true, IsShowingNewItem: false }) return;
        var before = ActiveItemIndex;
        // The setter clamps, so a step beyond either end leaves the index as it was. The
        // comparison below detects this and plays the end sound without notifying listeners.
        ActiveItemIndex = before + (int)direction;
        if (ActiveItemIndex == before)
        {
            reachedEndSound.OrNull()?.Play();
            return;
        }

        // Maps the direction to a clip index: Left gives (-1 + 1) / 2 = 0, Right gives (1 + 1) / 2
        // = 1.
        moveSound.OrNull()?.Play(((int)direction + 1) / 2);
        inventoryChanged.Invoke(InventoryUpdateState.Updated);
    }

    /// <summary>Closes the wheel and uses the selected item on the nearest object.</summary>
    public void UseInventoryItem()
    {
        if (!InventoryOpen) return;
        // Read before closing, so that whatever listeners do on Closed can't change which item
        // gets used.
        var (hasItems, item) = (HasItems, ActiveItem);
        CloseInventory();
        // An item that UseCheatItem handles, by returning true, doesn't reach the nearest object.
        if (hasItems && !DeveloperCheats.UseCheatItem(item)) PlayerManager.Interact?.UseItem(item);
    }

    /// <summary>
    /// Writes a flag and, only if it is true, the snapshot. SetState must read in the same order. A
    /// snapshot with the identifier Ignore is saved as if there were none.
    /// </summary>
    public override void GetState(IWriter writer)
    {
        var snapshot = inventoryActionSnapshotStateOverrride.OrNull();
        var isSet = snapshot is not null && snapshot.Identifier != (short)QuenbyCore.Identifiable.Identifier.Ignore;
        writer.Write(isSet);
        if (isSet) DeprecatedAudioManager.WriteAudioMixerSnapshotState(snapshot, writer);
    }

    /// <summary>
    /// Assigns through the property, so that an open wheel swaps its active snapshot at once.
    /// </summary>
    public override void SetState(IReader reader) =>
        InventoryActionSnapshotStateOverrride = reader.ReadBoolean() ? DeprecatedAudioManager.ReadAudioMixerSnapshotState(reader) : null;

    protected override void OnStart()
    {
        base.OnStart();
        inventoryObjects = InventoryManager.Instance?.publicInventoryItems;
        IngameUIManager.EnsureExistence();
        // Closes the inventory when the hero dies, because he may die in the same frame in which the player opens it.
        if (PlayerManager.Health is { } health) health.OnDeath += CloseInventory;
    }

    protected override void OnFrame()
    {
        var game = InputManager.GameAction;
        if (!InventoryOpen)
        {
            // The test for WasClosedInThisFrame keeps one press from closing the wheel elsewhere
            // and opening it again here. While the wheel is open, the branches below allow one
            // action per frame, with Use before closing and closing before scrolling.
            if (game.OpenInventory.WasPressed && !TimeManager.IsPaused && !ScreenFadeManager.IsFading && PlayerManager.CanOpenInventory
                && !WasClosedInThisFrame)
                OpenInventory();
        }
        else if (game.Use.WasPressed) UseInventoryItem();
        else if (game.OpenInventory.WasPressed || InputManager.MenuAction.Back.WasPressed) CloseInventory();
        else if (game.Left.WasPressed) ScrollInventory(ScrollDirection.Left);
        else if (game.Right.WasPressed) ScrollInventory(ScrollDirection.Right);
    }

    /// <summary>
    /// Returns the index of an item that can be used on the nearest object, so that the inventory opens with this item selected; -1 if
    /// there is none.
    /// </summary>
    private int FindFitting() =>
        PlayerManager.Interact?.NearestInteractable is not { CanReceiveItem: true } nearest ? -1
        : nearest.CanReceiveThisItem(ActiveItem) ? ActiveItemIndex
        : inventoryObjects!.FindIndex(nearest.CanReceiveThisItem);

    private static void Ask(AudioMixerSnapshotState? snapshot)
    {
        if (snapshot.Exists()) DeprecatedAudioManager.Instance?.AddAudioMixerSnapshotState(snapshot);
    }

    private static void Drop(AudioMixerSnapshotState? snapshot)
    {
        if (snapshot.Exists()) DeprecatedAudioManager.Instance?.RemoveAudioMixerSnapshotState(snapshot);
    }

    public enum InventoryState
    {
        Closed = 0,
        Open = 1,
    }
}
