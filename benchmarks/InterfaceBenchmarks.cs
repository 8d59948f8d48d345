using System.Globalization;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class InterfaceBenchmarks : IBenchmarks
{
    private const int Rows = 60;

    public void Run(Report report)
    {
        var host = new SteppedHost();
        GameLoop.Begin(host);
        var empty = new SteppedFrames(host);
        var canvas = Build(out var timer, out var gauge);
        for (var i = 0; i < 3; i++) empty.Step();

        int passes = Layout.Passes, builds = TextMesh.Builds;
        report.Bytes($"a frame with an unchanged HUD of {Rows * 4} elements", empty.Step);
        report.Figure("layout passes and mesh builds in all these frames", Layout.Passes - passes + TextMesh.Builds - builds, "", 0);

        var input = new SceneObject("Input").Add<InterfaceInput>();
        var x = 0;
        report.Compare(
            "a frame in which the mouse moves over it, against a resting frame",
            () =>
            {
                host.FakeInput.MoveMouse(new Vector2(++x % 1280, 360f));
                empty.Step();
            },
            () =>
            {
                input.Enabled = false;
                empty.Step();
                input.Enabled = true;
            },
            20);
        input.Enabled = false;

        var height = 0;
        passes = Layout.Passes;
        gauge.SetHeight(21f);
        empty.Step();
        report.Figure("groups laid out for one changed height", Layout.Passes - passes, "", 1);
        report.Bytes("a frame in which a gauge's height changes", () =>
        {
            gauge.SetHeight(20f + ++height % 10);
            empty.Step();
        });

        var painter = new CanvasPainter();
        painter.Paint(canvas);
        var copy = new CanvasVertex[canvas.Batch.Vertices.Length];
        var scale = 1.0001f;
        report.Compare(
            $"put together the {copy.Length} corners of a changed canvas, against moving as many points",
            () => painter.Paint(canvas),
            () =>
            {
                var corners = canvas.Batch.Vertices;
                for (var i = 0; i < corners.Length; i++)
                {
                    copy[i] = corners[i];
                    copy[i].Position *= scale;
                }
            },
            10);

        builds = TextMesh.Builds;
        timer.Text = "1:00";
        empty.Step();
        report.Figure("meshes built for one changed text", TextMesh.Builds - builds, "", 1);
        var seconds = 0;
        var shaped = new ShapedText();
        report.Compare(
            "a frame in which a timer's text changes, against laying out that text",
            () =>
            {
                timer.Text = (++seconds % 500).ToString(CultureInfo.InvariantCulture);
                empty.Step();
            },
            () => TextShaper.Shape(shaped, (++seconds % 500).ToString(CultureInfo.InvariantCulture), timer.Font!, 36f, null, false),
            20,
            20_000);
    }

    private static Canvas Build(out TextElement timer, out RectTransform gauge)
    {
        var canvas = new SceneObject("HUD", typeof(RectTransform)).Add<Canvas>();
        var column = Add(canvas, "Column");
        column.Fill();
        column.Object.Add<VerticalLayoutGroup>();
        timer = null!;
        for (var i = 0; i < Rows; i++)
        {
            var row = Add(column, "Row");
            row.Object.Add<Image>();
            row.Object.Add<HorizontalLayoutGroup>();
            Add(row, "Icon").Object.Add<Image>();
            timer = Add(row, "Name").Object.Add<TextElement>();
            timer.Font = FontAsset.Body(FontScript.Latin);
            timer.FontSize = 14f;
            timer.Text = "Hidden items found";
            Add(row, "Picture").Object.Add<RawImage>();
        }

        var frame = Add(canvas, "Gauge");
        frame.Object.Add<HorizontalLayoutGroup>().Stretch = false;
        gauge = Add(frame, "Fluid");
        gauge.Object.Add<Image>();
        return canvas;
    }

    private static RectTransform Add(Component parent, string name)
    {
        var child = new SceneObject(name, typeof(RectTransform));
        child.Transform.SetParent(parent.Transform, false);
        return (RectTransform)child.Transform;
    }

    private sealed class SteppedFrames(SteppedHost host)
    {
        public void Step() => host.Step(1.0 / 60.0);
    }
}
