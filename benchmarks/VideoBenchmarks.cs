using System;
using System.IO;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class VideoBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        PackagedData.Initialize(host.DataFolder);
        var writer = new AviWriter(1280, 720, 30);
        var texels = new byte[1280 * 720 * 4];
        for (var picture = 0; picture < 30; picture++)
        {
            for (var i = 0; i < texels.Length; i++) texels[i] = (byte)(i / 40 + picture * 8);
            writer.Add(texels);
        }

        File.WriteAllBytes(Path.Combine(host.DataFolder, "film.avi"), writer.ToArray());
        var player = new SceneObject("Player").Add<VideoPlayer>();
        player.Source = "film.avi";
        player.Loop = true;
        player.Play();
        for (var frame = 0; frame < 60; frame++) host.Step(1.0 / 60.0);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var frame = 0; frame < 600; frame++) host.Step(1.0 / 60.0);
        report.Figure("memory after ten more seconds of film", (GC.GetTotalMemory(forceFullCollection: true) - before) / 1024.0, "KB",
            64.0);
        player.Object.Destroy();
        host.Step(1.0 / 60.0);
    }
}
