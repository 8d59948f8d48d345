using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds keepsakes: small presents that characters leave for the hero. They fly to him automatically and count towards an additional heart.
/// </summary>
public static class Keepsakes
{
    private static Bauble? charm;

    static Keepsakes() => CleanStart.Register(static () => charm = null);

    public static void Add(Workshop workshop) => charm = workshop.Keep("machines").AddTemplate("Machines/Keepsake", static () =>
    {
        Color gold = new(1f, 0.80f, 0.34f), red = new(0.88f, 0.22f, 0.22f);
        var card = new Card { Fineness = 0.3f }.Paint(gold).Cutout(0.05f, RoundCards.Disc(16, 0.2f)).Paint(red).At(0f, 0f, -0.02f)
            .Cutout(0.02f, new(0f, -0.12f), new(-0.12f, 0.03f), new(-0.06f, 0.1f), new(0f, 0.05f), new(0.06f, 0.1f), new(0.12f, 0.03f))
            .Paint(gold).At(0f, 0.2f, 0f).Block(0f, 0f, 0.02f, 0.07f, 0.08f, 0.04f);
        var thing = new SceneObject("Keepsake").Add<Bauble>();
        thing.Object.Add<MeshFilter>().SharedMesh = card.Fold("Keepsake");
        thing.Object.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "Keepsake" };
        thing.onRecievedAudio = thing.Object.Speaker("Taken", Sounds.Of("ItemTake"), Mixing.Signs);
        return thing;
    });

    public static Order Keepsake(this Scenery scenery, string name, Vector3 at)
    {
        var left = Machine.Part<KeepsakePingable>(null, name, at + Vector3.Up * 0.5f);
        left.keepsake = charm;
        return Order.To(left);
    }
}
