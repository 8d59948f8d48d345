using System;
using Engine;

/// <summary>
/// The seven slots of the inventory wheel. The middle slot shows the selected item. Slots before the first item and after the last one stay
/// empty.
/// </summary>
public sealed partial class InventoryUI
{
    /// <summary>Number of slots on each side of the selected item.</summary>
    internal const int MostBeside = 3;

    private const int Middle = MostBeside;

    private Slot[] staticSlots = [];
    private Slot[] animatedSlots = [];

    /// <summary>Returns the remainder of x divided by m, which is never negative.</summary>
    public static int LoopCount(int x, int m) => m is 0 or -1 ? (m == 0 ? x : 0) : x % m is var rest && rest < 0 ? rest + m : rest;

    private static Slot[] FindSlots(Transform? row)
    {
        if (row is null) return [];
        var slots = new Slot[row.ChildCount];
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i] = new Slot(row.GetChild(i));
            slots[i].SetActive(false);
        }

        return slots;
    }

    private bool HoldsItem(int slot) => (slot - Middle) is var way && SelectedIndex + way >= 0 && SelectedIndex + way < ItemCount;

    private Sprite? SpriteIn(int slot) => SpriteOf(inventoryObjects![LoopCount(SelectedIndex + slot - Middle, ItemCount)]);

    private static Sprite? SpriteOf(InventoryItemType item) => InventoryManager.Instance?.GetInventoryItemTemplate(item)?.sprite;

    /// <summary>Shows each item in its slot and hides the images for moving items. If the wheel is closed, all slots are hidden.</summary>
    private void UpdateInventoryImages(InventoryUpdateState state)
    {
        for (var i = 0; i < staticSlots.Length; i++)
        {
            var holds = state != InventoryUpdateState.Closed && HoldsItem(i);
            staticSlots[i].SetActive(holds);
            animatedSlots[i].SetActive(false);
            if (holds) staticSlots[i].Sprite = SpriteIn(i);
        }
    }

    /// <summary>A slot of the wheel, or an image that moves between two slots.</summary>
    private sealed class Slot(Transform place)
    {
        private readonly Image? image = place.FindChildWithName("Sprite")?.Get<Image>();

        public bool IsActive => place.Object.ActiveSelf;
        public Vector3 Position => place.Position;
        public Vector3 Scale => place.LocalScale;

        public Sprite? Sprite
        {
            get => image?.Sprite;
            set
            {
                image?.Sprite = value;
                // If an item has no image, only its name is shown.
                image?.Enabled = value.Exists();
            }
        }

        public void SetActive(bool active) => place.Object.SetActive(active);

        public void Place(Vector3 from, Vector3 to, Vector3 fromScale, Vector3 toScale, float share)
        {
            place.Position = Vector3.LerpUnclamped(from, to, share);
            place.LocalScale = Vector3.LerpUnclamped(fromScale, toScale, share);
        }
    }
}
