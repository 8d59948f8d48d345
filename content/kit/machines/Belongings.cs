using Engine;

namespace Vimbrel.Content;

/// <summary>Adds items to a room, and sockets into which they fit.</summary>
public static class Belongings
{
    /// <summary>
    /// Adds an item that the hero can pick up, with its image from the inventory. If a signal is given, the item is hidden below the ground
    /// until the signal is raised.
    /// </summary>
    public static Signal Item(this Scenery scenery, string name, InventoryItemType type, Vector3 at, Signal? appearsWith = null)
    {
        var thing = new SceneObject(name) { Transform = { Position = appearsWith is null ? at : at + Vector3.Down * 2f } };
        appearsWith?.Opens(new Moving(thing, Vector3.Up * 2f, there: 1f));
        Cast.Shade(thing, 0.3f);
        var item = thing.Add<WorldItem>();
        (item.itemType, item.useType) = (type, UseType.Grab);
        Starters.Reach(thing, new Vector3(0f, 0f, -0.5f), Items.NameOf(type) ?? "EMPTY", "ACTION_PICK_UP").walkBeforeInteract =
            InteractType.None;
        new Signal(item.activations).Then(thing.Voice("ItemTake").Play);
        return new Signal(item.activations);
    }

    /// <summary>Adds a post with a hollow for an item.</summary>
    /// <param name="givesBack">Whether the hero can take the item out again.</param>
    /// <param name="types">The types of item that fit.</param>
    public static Socket Socket(this Scenery scenery, string name, Vector3 at, bool givesBack, params InventoryItemType[] types)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.4f }.Paint(palette.Stone).Cone(8, 0.42f, 0.34f, 0f, 0.5f).Paint(palette.Gold)
            .Cone(8, 0.40f, 0.40f, 0.5f, 0.58f);
        card.Paint(Color.Lerp(palette.Stone, Color.Black, 0.6f)).Cone(8, 0.27f, 0.27f, 0.58f, 0.59f);
        var post = scenery.Place(name, card, at);
        scenery.Solid(post, new Vector3(-0.35f, 0f, -0.35f), new Vector3(0.35f, 0.6f, 0.35f));
        var socket = post.Takes(new Vector3(0f, 0.5f, 0f), new Vector3(0f, 0f, -0.85f), "OBJECT_BATTERY_SOCKET_NEUTRAL", givesBack, types);
        // The hero can also use the post from its left and right, because it blocks his way to the front when he comes from the side.
        var places = post.Get<Interactable>()!.interactNodesParent!;
        Starters.PlaceBefore(places, "Left", new Vector3(-0.85f, 0f, 0f));
        Starters.PlaceBefore(places, "Right", new Vector3(0.85f, 0f, 0f));
        return socket;
    }

    /// <summary>Turns an object into a socket that holds and shows an item of the given types.</summary>
    internal static Socket Takes(this SceneObject holder, Vector3 shownAt, Vector3 from, string title, bool givesBack,
        InventoryItemType[] types, bool isFull = false)
    {
        var hollow = new SceneObject("Item").Transform;
        hollow.SetParent(holder.Transform, keepWorldPlacement: false);
        hollow.LocalPosition = shownAt;
        holder.Add<UseableObject>().useType = UseType.Grab;
        holder.Add<ItemReceiver>();
        var socket = holder.Add<ItemSocket>();
        var items = new ItemActivator { canRecoverItem = givesBack };
        items.items.collection = types;
        socket.activators = [items];
        (socket.containsItem, socket.containedItem) = (isFull, types[0]);
        Starters.Reach(holder, from, title, "ACTION_PICK_UP");
        new Signal(items.insertTriggers).Then(holder.Voice("PlugIn").Play, holder.Voice("ItemGive").Play);
        new Signal(items.retrieveTriggers).Then(holder.Voice("ItemTake").Play);
        return new Socket(holder, items);
    }
}
