/*
 * Checks which object is selected, in which order objects learn of it, and how buttons react to
 * selection and to their canvas group. The first two tests create objects with Item, whose
 * Listeners write to one shared diary, so that the order across objects is visible.
 * Selection.Select notifies them at once, without a frame in between. The other tests put a button
 * into a CanvasGroup and check its clicks or its colour.
 */
using System.Collections;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SelectionTests
{
    [Fact]
    public void Deselected_object_is_notified_before_the_newly_selected_one()
    {
        using var game = new SteppedGame();
        var diary = new List<string>();
        var (first, second) = (Item("first", diary), Item("second", diary));
        Selection.Select(first);
        Selection.Select(second);
        // Selecting the current object again must not notify anyone, so the diary has no further
        // entries.
        Selection.Select(second);
        Assert.Equal(["first on", "first off", "second on"], diary);

        // Menus clear the selection and select an item again after the end of the next frame.
        diary.Clear();
        second.Get<Listener>()!.StartRoutine(Reselect());
        // Three frames are enough for both waits of the routine and the selection after them.
        game.StepFrames(3);
        Assert.Equal(["second off", "second on"], diary);

        second.SetActive(false);
        // An inactive object stays selected, while a destroyed one is no longer returned.
        Assert.Same(second, Selection.Current);
        second.Destroy();
        Assert.Null(Selection.Current);

        IEnumerator Reselect()
        {
            Selection.Clear();
            yield return Wait.FrameEnd;
            yield return Wait.FrameEnd;
            Selection.Select(second);
        }
    }

    [Fact]
    public void Selection_requested_during_a_selection_change_takes_effect_afterwards()
    {
        using var game = new SteppedGame();
        var diary = new List<string>();
        var (first, second, third) = (Item("first", diary), Item("second", diary), Item("third", diary));
        // Runs inside the notification of the first object, while the change to the second is
        // still under way. The second must still get its "on" before its "off", or the calls would
        // be out of pairs.
        first.Get<Listener>()!.Left = () => Selection.Select(third);
        Selection.Select(first);
        Selection.Select(second);
        Assert.Equal(["first on", "first off", "second on", "second off", "third on"], diary);
        Assert.Same(third, Selection.Current);
    }

    [Fact]
    public void Buttons_in_a_disabled_canvas_group_cannot_be_clicked()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var group = Page.Rect(canvas, "Menu").Object.Add<CanvasGroup>();
        // The button is not a direct child of the group, so the group must also affect deeper
        // descendants.
        var button = Page.Button(Page.Rect(group), 0f, 0f);
        var clicks = 0;
        button.Clicked += () => clicks++;

        group.Interactable = false;
        button.Click();
        // Interactable is the button's own setting and stays true. IsInteractable also takes the
        // group into account.
        Assert.True(button.Interactable);
        Assert.False(button.IsInteractable);
        group.Interactable = true;
        button.Click();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Selected_button_fades_to_its_selection_colour()
    {
        using var game = new SteppedGame();
        var group = Page.Rect(Page.Canvas(), "Menu").Object.Add<CanvasGroup>();
        var button = Page.Button(group, 0f, 0f);
        var image = button.Get<Image>()!;
        image.Color = new Color(1f, 0.5f, 0f);
        button.Colors = new ControlColors { selected = new Color(0.5f, 0.5f, 0.5f), fadeTime = 0.2f };
        group.Alpha = 0.5f;

        // The fade must run even while the game's time stands still, as in a pause menu.
        Time.Scale = 0f;
        button.Select();
        game.Step(0.1);
        // Half of the fade time has passed, so the tint is halfway from 1 to 0.5.
        Assert.Equal(0.75f, image.Tint.r, 2);
        game.Step(0.2);
        // The shown colour is the product of image colour and tint, with the group's opacity as
        // alpha: 1 × 0.5, 0.5 × 0.5, 0 and 0.5.
        Assert.Equal(new Color(0.5f, 0.25f, 0f, 0.5f), image.ShownColor);
    }

    private static SceneObject Item(string name, List<string> diary)
    {
        var item = new SceneObject(name).Add<Listener>();
        // Replaces the Listener's own list, so it must happen before the object is selected.
        item.Diary = diary;
        return item.Object;
    }

    private sealed class Listener : Component, ISelectListener, IDeselectListener
    {
        public List<string> Diary { get; set; } = [];
        public System.Action? Left { get; set; }

        public void OnSelect(InterfaceEvent? data) => Diary.Add(Name + " on");

        public void OnDeselect(InterfaceEvent? data)
        {
            Diary.Add(Name + " off");
            Left?.Invoke();
            // The action runs only once, even if the object is deselected again.
            Left = null;
        }
    }
}
