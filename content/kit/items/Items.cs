using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The items that the hero can carry: name and image for the inventory, and a template that shows the same image in a level.
/// </summary>
internal static class Items
{
    /// <summary>Leans an item's image back towards the camera, which looks down from the same side in all levels.</summary>
    private static readonly Quaternion TowardsViewer = Quaternion.Euler(30f, 0f, 0f);

    private const float Size = 0.7f;

    public static BundlePlan Add(Workshop workshop)
    {
        var bundle = workshop.Keep("items");
        foreach (var item in Enum.GetValues<InventoryItemType>())
            if (NameOf(item) is { } name) bundle.AddTemplate(InventoryManager.GetItemName(item), () => Make(item, name));
        return bundle;
    }

    /// <summary>Returns the text key of an item's name; null for items that don't occur in the game.</summary>
    internal static string? NameOf(InventoryItemType item) => item switch
    {
        InventoryItemType.HANDLE_01 => "OBJECT_HANDLE",
        InventoryItemType.NUT => "OBJECT_NUT",
        InventoryItemType.WIND_UP_KEY => "OBJECT_WIND_UP_KEY",
        >= InventoryItemType.BATTERY_01 and <= InventoryItemType.BATTERY_04 => "OBJECT_BATTERY_GENERIC",
        InventoryItemType.BATTERY_05 => "OBJECT_BATTERY_BORROWED",
        InventoryItemType.ICECUBES or (>= InventoryItemType.ICECUBES_02 and <= InventoryItemType.ICECUBES_04) => "OBJECT_ICECUBES",
        InventoryItemType.PLAGUEMASK => "OBJECT_PLAGUEMASK",
        _ => null,
    };

    private static SceneObject Make(InventoryItemType item, string name)
    {
        var thing = new SceneObject(InventoryManager.GetItemName(item));
        var told = thing.Add<InventoryItem>();
        told.itemType = item;
        told.LOCALIZATION_inventoryName = name;
        told.sprite = InterfacePictures.Get($"Items/{item}");

        var picture = new SceneObject("Picture").Add<SpriteRenderer>();
        picture.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        (picture.Transform.LocalPosition, picture.Transform.LocalRotation) = (new Vector3(0f, Size / 2f, 0f), TowardsViewer);
        (picture.Sprite, picture.Size) = (told.sprite, new Vector2(Size, Size));
        return thing;
    }
}
