/*
 * Checks a water reflection by colour: a red post stands in a pond, and the picture must be redder
 * at the post's mirrored position than beside it.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class WaterReflectionTests
{
    [Fact]
    public void Water_reflects_an_object_upside_down()
    {
        // Height of the water, shared by the pond, the mirror plane and the measured points. It is
        // a constant because the static lambda can't capture a variable.
        const float surface = -0.3f;
        using var game = new SteppedGame(new SdlWindow("Mirror", new Vector2Int(480, 270)));
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            var pond = new Scenery(Palette.Meadow);
            pond.Water(new Vector3(-12f, -1.5f, -8f), new Vector3(12f, surface, 9f), 24);
            var post = new Card { Fineness = 1f }.Paint(Color.Red).Block(0f, -1f, 0f, 0.8f, 4f, 0.8f);
            pond.Place("Post", post, new Vector3(2f, 0f, 3f)).Mirrored();
            pond.Eye(new Vector3(0f, 0f, 1f), 5f);
            pond.Mirror(surface, Vector3.Forward);
            pond.Finish();
            Numbering.Number();
            return pond;
        });
        game.Step(1.0);
        var picture = Picture.OfScreen();
        // The centre of the reflection is as far below the water as the centre of the post is above it.
        picture.Should(Redness(new Vector3(2f, 2f * surface - 1.5f, 2.6f)) > Redness(new Vector3(0f, 2f * surface - 1.5f, 2.6f)) + 40,
            "The post isn't mirrored", "mirror");

        // Subtracts blue from red, so that bright but neutral pixels score near zero. A point at
        // height 1.5 is mirrored to 2 * -0.3 - 1.5 = -2.1; the second sample, two units to the
        // left, rules out water that is reddish everywhere.
        int Redness(Vector3 at)
        {
            var seen = CameraManager.Camera!.WorldToScreen(at);
            var pixel = picture[(int)seen.x, (int)seen.y];
            return pixel.r - pixel.b;
        }
    }
}
