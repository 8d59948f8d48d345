using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LanguageTests
{
    [Fact]
    public void All_texts_change_immediately_when_another_language_is_selected()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        game.Step(3.0);
        var texts = Array.ConvertAll(Enum.GetValues<TextStyle>(), Show);
        game.StepFrames(10);
        var option = SaveManager.Configuration.Language;
        foreach (var language in Enum.GetValues<Language>())
        {
            option.Value = language;
            option.Save();
            for (var frames = 0; frames < 10 && LocalizationManager.Language != language; frames++) game.StepFrames(1);
            var script = language switch
            {
                Language.Arabic or Language.Farsi => "Arabic",
                Language.Russian or Language.Ukrainian => "Cyrillic",
                Language.ChineseSimplified or Language.ChineseTraditional => "Chinese",
                Language.Japanese or Language.Korean => $"{language}",
                _ => "Latin",
            };
            Assert.All(texts, text => Assert.Equal((true, $"{script} Header"), (text.Enabled, text.Font!.Name)));
            Assert.All(Texts.Ids, id => Assert.Equal(Texts.In(language, id), LocalizationManager.Get(id)));
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }

    [Theory]
    [InlineData(Language.English, 1f)]
    [InlineData(Language.Farsi, -1f)]
    public void Button_symbol_precedes_its_text_even_in_right_to_left_languages(Language language, float ahead)
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "pad", "W00_L01");
        SaveManager.Configuration.Language.Value = language;
        SaveManager.Configuration.Language.Save();
        var prompt = IngameUIManager.Instance!.GetInChildren<ButtonHint>(includeInactive: true)!;
        prompt.SetHint(ButtonHintType.Title | ButtonHintType.Use | ButtonHintType.UseItem, "OBJECT_MILL", "ACTION_KNOCK", "ACTION_KNOCK",
            force: true);
        game.StepFrames(2);
        Check(prompt, "UseButton", "UseHintTitle");
        Check(prompt, "UseHintContent", "UseItemHintContent");
        hand.Pause();
        hand.Choose("MENUITEM_SETTINGS");
        game.Step(0.5);
        Check(SceneObject.Find("MENUITEM_NAVIGATION_BACK")!.Transform, "Sign", "Label");

        void Check(Component row, string first, string second)
        {
            Assert.True((At(second) - At(first)) * ahead > 20f, $"{first} at {At(first):0}, {second} at {At(second):0}");

            float At(string name)
            {
                var part = (RectTransform)row.FindChildWithName(name)!;
                return part.TransformPoint(part.Rect.Center).x;
            }
        }
    }

    private static TextElement Show(TextStyle style)
    {
        var text = new SceneObject($"{style}", typeof(RectTransform)).Add<TextElement>();
        var follower = text.Object.Add<SetTextFontByLanguage>();
        (follower.text, follower.type, follower.style) = (text, TextType.Header, style);
        return text;
    }
}
