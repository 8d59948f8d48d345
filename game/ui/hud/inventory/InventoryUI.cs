using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>The inventory wheel above the hero's head. A new item is shown alone for a moment.</summary>
public sealed partial class InventoryUI : Component
{
    /// <summary>Borders and backgrounds of the slots, one set for each world.</summary>
    public List<SpriteSet> worldSprites = [];

    public Interpolation inventoryInterpolationType = Interpolation.QuadraticEaseOut;
    public float inventoryInterpolationDuration = 0.18f;
    public float inventoryNavigateInterpolationDuration = 0.1f;
    public float pickedUpItemShowTime = 1.2f;
    public float pickupScale = 1.4f;
    public CameraBehaviour inventoryCameraTarget = new();
    public float inventoryCameraTargetPriority;

    private List<InventoryItemType>? inventoryObjects;
    private Transform popIn = null!;
    private Transform itemName = null!;
    private TextElement? itemDescription;
    private (Vector3 Position, Vector3 Scale) nameStart;
    private InventoryUpdateState inventoryUpdateState = InventoryUpdateState.Closed;
    private InventoryInterpolationState state;
    private int previousItemIndex;
    private World previousWorld;
    private float startTime;

    public enum InventoryInterpolationState
    {
        None = 0,
        Left = 1,
        Right = 2,
        Up = 3,
        Down = 4,
        PickupIn = 5,
        PickupOut = 6,
    }

    public bool IsAnimatingInventory => state != InventoryInterpolationState.None;

    /// <summary>Whether a new item is being shown. This doesn't block the player's input.</summary>
    public bool IsShowingNewItem => state is InventoryInterpolationState.PickupIn or InventoryInterpolationState.PickupOut;

    public float InterpolationDuration => state is InventoryInterpolationState.Left or InventoryInterpolationState.Right
        ? inventoryNavigateInterpolationDuration
        : inventoryInterpolationDuration;

    private static PlayerInventory? Bag => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Inventory : null;
    private static int SelectedIndex => Bag?.ActiveItemIndex ?? 0;
    private int ItemCount => inventoryObjects?.Count ?? 0;

    public void InventoryChanged(InventoryUpdateState change)
    {
        inventoryUpdateState = change;
        var movesRight = previousItemIndex < SelectedIndex;
        previousItemIndex = SelectedIndex;
        SetInterpolateInventory(change switch
        {
            InventoryUpdateState.Opened => InventoryInterpolationState.Up,
            InventoryUpdateState.Closed => InventoryInterpolationState.Down,
            // The row moves in the opposite direction of the selection.
            _ => movesRight ? InventoryInterpolationState.Right : InventoryInterpolationState.Left,
        });
        if (change == InventoryUpdateState.Updated || CameraManager.CameraController is not { } controller) return;
        controller.RemoveCameraTarget(inventoryCameraTarget);
        if (change == InventoryUpdateState.Opened) controller.AddCameraTarget(this, inventoryCameraTarget, inventoryCameraTargetPriority);
    }

    public void InventoryItemAdded() => SetInterpolateInventory(InventoryInterpolationState.PickupIn);

    public void HandlePostLoad()
    {
        if (SceneManager.World == previousWorld) return;
        previousWorld = SceneManager.World;
        foreach (var set in worldSprites)
        {
            if (set.world != previousWorld) continue;
            ChangeSpriteSet(set);
            return;
        }
    }

    public void ChangeSpriteSet(SpriteSet set)
    {
        var images = new List<Image>();
        GetAllInChildren(images, includeInactive: true);
        foreach (var image in images)
        {
            if (image.Name.Equals("border", StringComparison.OrdinalIgnoreCase)) image.Sprite = set.border;
            else if (image.Name.Equals("background", StringComparison.OrdinalIgnoreCase)) image.Sprite = set.background;
        }
    }

    public void SetInterpolateInventory(InventoryInterpolationState next)
    {
        if (next == InventoryInterpolationState.PickupIn)
        {
            if (ItemCount == 0) return;
            ShowSelectedName();
            animatedSlots[Middle].SetActive(true);
            animatedSlots[Middle].Sprite = SpriteOf(inventoryObjects![SelectedIndex]);
        }

        for (var i = 0; i < staticSlots.Length; i++)
        {
            Slot resting = staticSlots[i], moving = animatedSlots[i];
            if (next == InventoryInterpolationState.Up)
            {
                moving.SetActive(HoldsItem(i));
                if (moving.IsActive) resting.Sprite = SpriteIn(i);
            }
            else if (next is InventoryInterpolationState.Left or InventoryInterpolationState.Right or InventoryInterpolationState.Down)
            {
                moving.SetActive(resting.IsActive);
                moving.Place(resting.Position, resting.Position, resting.Scale, resting.Scale, 0f);
            }

            if (next is not (InventoryInterpolationState.PickupIn or InventoryInterpolationState.PickupOut)) moving.Sprite = resting.Sprite;
            resting.SetActive(false);
        }

        (state, startTime) = (next, Time.SinceStart);
    }

    protected override void OnStart()
    {
        inventoryObjects = InventoryManager.Instance?.publicInventoryItems;
        (staticSlots, animatedSlots) = (FindSlots(this.FindChildWithName("StaticSprites")),
            FindSlots(this.FindChildWithName("AnimatedSprites")));
        (popIn, itemName) = (this.FindChildWithName("PopInLocation")!, this.FindChildWithName("ItemName")!);
        itemDescription = itemName.FindChildWithName("Description")?.Get<TextElement>();
        nameStart = (itemName.LocalPosition, itemName.LocalScale);
        MoveName(0f);
        itemDescription?.Text = "";
        SaveManager.OnPostLoad += HandlePostLoad;
        if (Bag is { } bag) bag.InventoryChanged += InventoryChanged;
        if (InventoryManager.Instance is { } items) items.InventoryItemAdded += InventoryItemAdded;
        HandlePostLoad();
    }

    protected override void OnFrame()
    {
        if (state == InventoryInterpolationState.None) return;
        var passed = Time.SinceStart - startTime;
        var share = InterpolationDuration > 0f ? Math.Clamp(passed / InterpolationDuration, 0f, 1f) : 1f;
        Move(Interpolate.Get(0f, 1f, share, inventoryInterpolationType));
        if (share < 1f) return;
        if (state == InventoryInterpolationState.PickupIn)
        {
            if (passed > pickedUpItemShowTime + inventoryInterpolationDuration)
                SetInterpolateInventory(InventoryInterpolationState.PickupOut);
            return;
        }

        state = InventoryInterpolationState.None;
        UpdateInventoryImages(inventoryUpdateState);
        if (ItemCount > 0) ShowSelectedName();
    }

    private void Move(float share)
    {
        var last = staticSlots.Length - 1;
        for (var i = 0; i <= last; i++)
        {
            if (!animatedSlots[i].IsActive) continue;
            var rest = staticSlots[i];
            switch (state)
            {
                case InventoryInterpolationState.Left when i < last:
                    animatedSlots[i].Place(rest.Position, staticSlots[i + 1].Position, rest.Scale, staticSlots[i + 1].Scale, share);
                    break;
                case InventoryInterpolationState.Right when i > 0:
                    animatedSlots[i].Place(rest.Position, staticSlots[i - 1].Position, rest.Scale, staticSlots[i - 1].Scale, share);
                    break;
                case InventoryInterpolationState.Up:
                    animatedSlots[i].Place(popIn.Position, rest.Position, popIn.LocalScale, rest.Scale, share);
                    break;
                case InventoryInterpolationState.Down or InventoryInterpolationState.PickupOut:
                    animatedSlots[i].Place(rest.Position, popIn.Position, rest.Scale, popIn.LocalScale, share);
                    break;
                case InventoryInterpolationState.PickupIn:
                    animatedSlots[i].Place(popIn.Position, rest.Position, rest.Scale, rest.Scale * pickupScale, share);
                    break;
            }
        }

        if (state is InventoryInterpolationState.Up or InventoryInterpolationState.PickupIn) MoveName(share);
        else if (state is InventoryInterpolationState.Down or InventoryInterpolationState.PickupOut) MoveName(1f - share);
    }

    /// <summary>
    /// Moves and scales the item's name. At 0, it is hidden at the point from which the items appear; at 1, it has its normal position and
    /// size.
    /// </summary>
    private void MoveName(float share)
    {
        itemName.LocalPosition = Vector3.Lerp(popIn.LocalPosition, nameStart.Position, share);
        itemName.LocalScale = Vector3.Lerp(popIn.LocalScale, nameStart.Scale, share);
    }

    private void ShowSelectedName()
    {
        if (Bag is not { } bag || itemDescription is null) return;
        itemDescription.Text = DeveloperCheats.IsCheatItem(bag.ActiveItem) ? DeveloperCheats.NicifyCheatItem((int)bag.ActiveItem)
            : InventoryManager.Instance?.GetInventoryItemTemplate(bag.ActiveItem) is { } item
                ? LocalizationManager.Get(item.LOCALIZATION_inventoryName) : "";
    }

    [Serializable]
    public struct SpriteSet
    {
        public World world;
        public Sprite? border;
        public Sprite? background;
    }
}
