using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>Creates a forest clearing at night with one burning lantern.</summary>
internal static class NightWood
{
    /// <summary>Creates the clearing and the hero. The caller adds further objects, finishes the scenery and assigns identifiers.</summary>
    public static (Scenery Room, Figure Hero) Grow()
    {
        var room = new Scenery(Palette.Hollow);
        room.Floor("Ground", new Vector3(-12f, -1f, -6f), new Vector3(12f, 0f, 7f), room.Palette.Ground);
        foreach (var x in (float[])[-9f, -3f, 4f, 9f]) room.Fir(new Vector3(x, 0f, 4f), 1.4f);
        var hero = Cast.Hero();
        hero.Object.Transform.Position = new Vector3(-2f, 0f, -1f);
        room.Eye(hero, 5f, default);
        room.Night(hero);
        room.Downpour(new Vector3(-12f, 0f, -6f), new Vector3(12f, 0f, 7f));
        room.NightLantern("Burning", new Vector3(-7f, 0f, 1f));
        return (room, hero);
    }
}
