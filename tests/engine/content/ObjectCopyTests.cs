/*
 * Checks what copying a scene object or component carries over and in which state the copy is when
 * OnCreated runs. The private components at the end act as probes: Web holds references in many
 * kinds of field, while Witness and Forgetful record what they see inside OnCreated, so that the
 * tests can check that moment afterwards. Templates made through Templates.Make are used where the
 * source itself must not run that callback.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ObjectCopyTests
{
    [Fact]
    public void Copied_object_refers_to_its_own_children_instead_of_the_original_ones()
    {
        using var game = new SteppedGame();
        var outside = new SceneObject("Outside");
        var original = new SceneObject("Castle") { Tag = "Home", Layer = 5 };
        var gate = new SceneObject("Gate");
        gate.Transform.SetParent(original.Transform);
        gate.Transform.LocalPosition = new Vector3(1f, 2f, 3f);
        gate.SetActive(false);
        var web = gate.Add<Web>();
        web.Enabled = false;
        web.itself = web;
        web.castle = original;
        web.outside = outside;
        // Mixes a reference to the root, a null, an object outside the copied tree and the
        // component itself, so that each is checked in its own array position.
        web.all = [original, null, outside, web];
        web.inner = new Web.Inner { up = original.Transform, numbers = [1, 2] };
        web.rows = [new Web.Row { number = 7, target = gate }];
        web.Hidden = 3;
        web.noted = 4;

        var copy = original.Copy();

        Assert.Equal(("Castle", "Home", 5), (copy.Name, copy.Tag, copy.Layer));
        var copiedGate = copy.Transform.Find("Gate")!;
        var copied = copiedGate.Get<Web>()!;
        Assert.NotSame(web, copied);
        Assert.False(copiedGate.Object.ActiveSelf);
        Assert.False(copied.Enabled);
        Assert.Equal(new Vector3(1f, 2f, 3f), copiedGate.LocalPosition);
        Assert.Same(copied, copied.itself);
        // References into the copied tree lead to the matching copy, even upwards from the child
        // to its root.
        Assert.Same(copy, copied.castle);
        // An object outside the tree isn't copied, so both components share it.
        Assert.Same(outside, copied.outside);
        Assert.Equal([copy, null, outside, copied], copied.all);
        Assert.Same(copy.Transform, copied.inner.up);
        Assert.Equal([1, 2], copied.inner.numbers);
        // Equal content isn't enough here: a shared list would let changes to the copy reach its
        // source.
        Assert.NotSame(web.inner.numbers, copied.inner.numbers);
        Assert.Equal(7, copied.rows[0].number);
        // References are also redirected inside structs that are held in a list.
        Assert.Same(copiedGate.Object, copied.rows[0].target);
        Assert.Equal(3, copied.Hidden);
        // The field is marked NotSerialized, so the copy starts with the default 0 instead of 4.
        Assert.Equal(0, copied.noted);
    }

    [Fact]
    public void Copied_object_has_its_position_and_parent_before_its_creation_callback_runs()
    {
        using var game = new SteppedGame();
        var parent = new SceneObject("Parent").Transform;
        parent.Position = new Vector3(10f, 0f, 0f);
        var template = Templates.Make(() =>
        {
            var root = new SceneObject("Coin");
            root.Transform.LocalPosition = new Vector3(0f, 1f, 0f);
            return root.Add<Witness>();
        });
        // Building the template must not run OnCreated. The count is checked again after the
        // copies, which must not run it on the template either.
        Assert.Equal(0, template.Creations);
        Assert.True(template.Object.IsTemplate);

        Assert.Equal((new Vector3(0f, 1f, 0f), null), template.Copy().Seen);
        // Without further arguments the template's local position applies below the parent: (10,
        // 0, 0) plus (0, 1, 0) gives (10, 1, 0).
        Assert.Equal((new Vector3(10f, 1f, 0f), parent), template.Copy(parent).Seen);
        // With keepWorldPlacement the parent's offset is made up for, and the world position stays
        // (0, 1, 0).
        Assert.Equal((new Vector3(0f, 1f, 0f), parent), template.Copy(parent, keepWorldPlacement: true).Seen);
        // A position passed in is a world position, so the parent at x = 10 doesn't shift it.
        Assert.Equal((new Vector3(3f, 4f, 5f), parent), template.Copy(new Vector3(3f, 4f, 5f), Quaternion.Identity, parent).Seen);
        Assert.Equal((new Vector3(3f, 4f, 5f), null), template.Copy(new Vector3(3f, 4f, 5f), Quaternion.Identity).Seen);
        Assert.Equal(0, template.Creations);
        Assert.Same(Scenes.Active, template.Copy().Object.Scene);
    }

    [Fact]
    public void Copied_interface_element_keeps_its_position_relative_to_its_anchor()
    {
        using var game = new SteppedGame();
        var page = (RectTransform)new SceneObject("Page", typeof(RectTransform)).Transform;
        page.SizeDelta = new Vector2(800f, 600f);
        page.LocalPosition = new Vector3(1000f, 0f, 0f);
        page.LocalScale = new Vector3(2f, 2f, 2f);
        var template = Templates.Make(() =>
        {
            var corner = (RectTransform)new SceneObject("Corner", typeof(RectTransform)).Transform;
            corner.SetAnchors(Vector2.One, Vector2.One);
            corner.SizeDelta = new Vector2(10f, 10f);
            corner.AnchoredPosition = new Vector2(-20f, -20f);
            return corner;
        });

        var hung = template.Copy(page);
        Assert.Equal(new Vector2(-20f, -20f), hung.AnchoredPosition);
        // The anchor in the page's corner is half its size, 400 and 300, from the centre. Less 20
        // on each axis that is 380 and 280, and after doubling by the page's scale and adding 1000
        // the result is (1760, 560).
        Assert.Equal(new Vector3(1000f + 2f * 380f, 2f * 280f, 0f), hung.Position);
        var placed = template.Copy(new Vector3(1100f, 50f, 0f), Quaternion.Identity, page);
        Assert.Equal(new Vector3(1100f, 50f, 0f), placed.Position);
        // The explicit world position changes neither scale nor size; the page's scale of 2 isn't
        // offset in the local scale.
        Assert.Equal((Vector3.One, new Vector2(10f, 10f)), (placed.LocalScale, placed.SizeDelta));
    }

    [Fact]
    public void Text_and_list_fields_of_a_new_component_are_empty_instead_of_null()
    {
        using var game = new SteppedGame();
        var added = new SceneObject().Add<Forgetful>();
        // An inner object is created and its own fields are filled as well, but the field of its
        // own type stays null, since filling it would never end. The nullable text stays null too.
        Assert.Equal("text:  array: 0 list: 0 inner:  deeper: 0 again: none optional: none", added.AtCreation);
        Assert.Equal(added.AtCreation, added.Copy().AtCreation);
    }

    private sealed class Web : Component
    {
        public Web? itself;
        public SceneObject? castle;
        public SceneObject? outside;
        public EngineObject?[] all = [];
        public Inner inner = new();
        public List<Row> rows = [];
        [NotSerialized] public int noted;
        /// <summary>
        /// The attribute is aimed at the backing field, because fields, not properties, are what
        /// gets copied.
        /// </summary>
        [field: Serialized] public int Hidden { get; set; }

        [Serializable]
        public sealed class Inner
        {
            public Transform? up;
            public List<int> numbers = [];
        }

        [Serializable]
        public struct Row
        {
            public int number;
            public SceneObject? target;
        }
    }

    private sealed class Witness : Component
    {
        public int Creations { get; private set; }
        public (Vector3, Transform?) Seen { get; private set; }

        /// <summary>
        /// Stores the placement at the time of the call, so a position or parent set only
        /// afterwards would show up as a wrong value.
        /// </summary>
        protected internal override void OnCreated()
        {
            Creations++;
            Seen = (Transform.Position, Transform.Parent);
        }
    }

    private sealed class Forgetful : Component
    {
        /// <summary>
        /// The initializers leave null in place on purpose: array.Length or list.Count in OnCreated
        /// would throw if nothing had filled the fields by then.
        /// </summary>
        public string text = null!;
        public int[] array = null!;
        public List<string> list = null!;
        public Inner inner = null!;
        public string? optional = null;

        public string AtCreation { get; private set; } = "";

        protected internal override void OnCreated() => AtCreation =
            $"text: {text} array: {array.Length} list: {list.Count} inner: {inner.text} deeper: {inner.deeper.Length} "
            + $"again: {inner.again?.text ?? "none"} optional: {optional ?? "none"}";

        [Serializable]
        public sealed class Inner
        {
            public string text = null!;
            public int[] deeper = null!;
            public Inner again = null!;
        }
    }
}
