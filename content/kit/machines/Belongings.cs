using Engine;

namespace Vimbrel.Content;

/// <summary>What the hero takes along, and where it belongs.</summary>
public static class Belongings
{
    /// <summary>A thing for the bag that lies about, or comes up when something happens. It looks as it will in there.</summary>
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

    /// <summary>A post with a hollow for one of these things.</summary>
    /// <param name="scenery">The level.</param>
    /// <param name="name">Its name.</param>
    /// <param name="at">Where it stands.</param>
    /// <param name="givesBack">He may take the thing out again.</param>
    /// <param name="types">What fits.</param>
    public static Socket Socket(this Scenery scenery, string name, Vector3 at, bool givesBack, params InventoryItemType[] types)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.4f }.Paint(palette.Stone).Cone(8, 0.42f, 0.34f, 0f, 0.5f).Paint(palette.Gold)
            .Cone(8, 0.40f, 0.40f, 0.5f, 0.58f);
        card.Paint(Color.Lerp(palette.Stone, Color.Black, 0.6f)).Cone(8, 0.27f, 0.27f, 0.58f, 0.59f);
        var post = scenery.Place(name, card, at);
        scenery.Solid(post, new Vector3(-0.35f, 0f, -0.35f), new Vector3(0.35f, 0.6f, 0.35f));
        var socket = post.Takes(new Vector3(0f, 0.5f, 0f), new Vector3(0f, 0f, -0.85f), "OBJECT_BATTERY_SOCKET_NEUTRAL", givesBack, types);
        // The post hides the place before it from whoever comes from the side.
        var places = post.Get<Interactable>()!.interactNodesParent!;
        Starters.PlaceBefore(places, "Left", new Vector3(-0.85f, 0f, 0f));
        Starters.PlaceBefore(places, "Right", new Vector3(0.85f, 0f, 0f));
        return socket;
    }

    /// <summary>Lets any placed thing hold one of these things, and show it.</summary>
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
