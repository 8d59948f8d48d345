using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class CharacterPictureTests
{
    private const int RowsOfSheet = 7;

    private static readonly (string Name, float Gap)[] Figures =
        [("Hero", 1.5f), ("Spider", 1.7f), ("Rat", 1.8f), ("Tentacle", 3.2f), ("Lamp", 0.6f), ("TrainMan", 3.6f), ("Boss", 3f),
        ("Stoker", 2.8f)];

    /// <summary>Draws all animations of all figures, for developers who have changed a figure.</summary>
    [LongFact]
    public void Every_animation_of_every_character_can_be_rendered()
    {
        foreach (var (name, gap) in Figures)
        {
            string[] states;
            using (var game = new SteppedGame())
                states = [.. game.Build(() => CharacterModelTests.StatesOf(CharacterModelTests.Make(name).Animator)
                    .Where(static each => each.State.motion is not null).Select(static each => each.State.name).Distinct().ToArray())];
            foreach (var (sheet, rows) in states.Chunk(RowsOfSheet).Index())
                ContactSheet.Draw($"moves-{name}-{sheet + 1}", () => CharacterModelTests.Make(name), gap, 10, rows);
        }
    }

    [Theory]
    [InlineData("Hero", 1.5f, "Locomotion Attack01 AttackFinal Dodge Idle")]
    [InlineData("Spider", 1.7f, "Locomotion SmallJump AttackJump WebAttack Weak")]
    [InlineData("Rat", 1.8f, "Surfacing Targeting WindUp Sneezing Burrowing")]
    [InlineData("Tentacle", 3.2f, "Idle Attack Weak")]
    [InlineData("Lamp", 0.6f, "Locomotion LookRound Yawn Talk")]
    [InlineData("TrainMan", 3.6f, "StandUp Forward Idle SitDown")]
    [InlineData("Boss", 3f, "Landed Sing CrushVulnerable")]
    [InlineData("Stoker", 2.8f, "Idle SpinAttack Dizzy")]
    public void Character_is_visible_during_its_main_animations(string name, float gap, string states)
    {
        var picture = ContactSheet.Draw($"figure-{name}", () => CharacterModelTests.Make(name), gap, 10, states.Split(' '));
        // The image must show more than the floor.
        var floor = picture[2, 2];
        var others = Enumerable.Range(0, picture.Width / 4)
            .Count(x => Enumerable.Range(0, picture.Height / 4).Any(y => Math.Abs(picture[x * 4, y * 4].g - floor.g) > 60));
        picture.Should(others > picture.Width / 16, "Hardly anything is seen", $"figure-{name}");
    }
}
