using Engine;

namespace Vimbrel.Content;

/// <summary>The attic: out of the box, over the trunk, and into the toy theatre from behind. The first four minutes of the play.</summary>
public sealed class W00L01() : Level(Night)
{
    /// <summary>Blue and dusty; only lamp, moon and gap are warm.</summary>
    private static readonly Palette Night = Palette.Dusk with
    {
        Daylight = 0.55f,
        Ground = new Color(0.40f, 0.38f, 0.46f),
        Path = new Color(0.66f, 0.56f, 0.50f),
        Wood = new Color(0.42f, 0.32f, 0.32f),
    };

    /// <summary>How high the trunk is.</summary>
    private const float Lid = 2f;

    private Scenery attic = null!;

    public override string Name => "W00_L01";

    protected override void Build(Scenery scenery)
    {
        attic = scenery;
        Room();
        Box();
        Theatre();
        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(2.2f, 0f, 4.6f), Quaternion.Euler(0f, 90f, 0f));
        attic.Eye(hero, 4.6f);
    }

    private void Room()
    {
        attic.Floor("Floor", new Vector3(0f, -1f, 1.5f), new Vector3(13.5f, 0f, 8.3f), Night.Ground);
        attic.Boards(new Vector3(-16f, 0f, -7f), new Vector3(44f, 0f, 8.7f));
        attic.Trunk(new Vector3(13.5f, 0f, 0.9f), new Vector3(19.6f, Lid, 7.9f));
        attic.Floor("Behind the theatre", new Vector3(19.6f, -1f, -0.6f), new Vector3(30f, 0f, 5.9f), Night.Ground);
        attic.Rafters(new Vector3(-16f, 0f, 8.6f), 60f, 13f);
        attic.AtticDoor(new Vector3(8.6f, 0f, 8.4f), 5.6f);
        attic.RoundWindow(new Vector3(16.6f, 6.1f, 8.3f), 1.5f);
        attic.Light.Lamp(new Vector3(16.6f, 5f, 4.5f), 6f, new Color(0.62f, 0.74f, 1f), 0.9f);
        attic.EmptyAlbum(new Vector3(9.6f, 0f, 0.4f), -6f);
        attic.Pincushion(new Vector3(17.4f, Lid, 5.9f));
    }

    private void Box()
    {
        attic.CartonWall("Back of the box", new Vector3(0.1f, 0f, 7.4f), new Vector3(6.6f, 0f, 7.4f), 2.3f);
        attic.CartonWall("Side of the box", new Vector3(0.1f, 0f, 1.6f), new Vector3(0.1f, 0f, 7.4f), 2.3f);
        attic.CartonWall("Front of the box", new Vector3(0.1f, 0f, 1.6f), new Vector3(6.6f, 0f, 1.6f), 0.5f);
    }

    private void Theatre()
    {
        attic.TheatreBack(new Vector3(20.6f, 0f, 6f), 11f, doorway: 6.2f, gap: 2.4f);
        attic.Tin(new Vector3(28.4f, 0f, 1.2f), 24f);
    }
}
