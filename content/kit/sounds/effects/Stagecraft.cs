using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes the sounds of the theatre's machinery: ropes, levers, doors and curtains.</summary>
internal static class Stagecraft
{
    /// <summary>Sound of a lever: a wheel clicks over its catch, and a rod falls into place.</summary>
    public static float[] Lever(Chance chance)
    {
        var sound = Sounding.Stretch(0.75);
        for (var i = 0; i < 4; i++) sound.Add(Percussion.Wood(690 + 70 * i, 0.45 + 0.1 * i, chance), 0.075 * i - 0.006 * i * i);
        const double falls = 0.31;
        return sound.Ring(131, 0.16, 0.40, falls).Ring(287 * chance.About(0.03f), 0.11, 0.28, falls).Ring(604, 0.06, 0.14, falls)
            .Hiss(chance, 1300, 0.7, 0.0005, 0.03, 0.24, falls)
            .Ring(1890, 0.14, 0.05, falls + 0.012).Ring(3320, 0.1, 0.03, falls + 0.012).Rounded();
    }

    /// <summary>Sound of a wooden door on a dry hinge.</summary>
    public static float[] Door(Chance chance)
    {
        var sound = Sounding.Stretch(1.35);
        // A dry hinge alternately sticks and slips. The rate of these small knocks determines its pitch.
        var hinge = chance.About(0.1f);
        for (var time = 0.02; time < 0.82;)
        {
            var way = time / 0.82;
            var force = Math.Sin(Math.PI * way) * chance.Between(0.6f, 1f);
            sound.Ring(512 * hinge, 0.022, 0.055 * force, time).Ring(938 * hinge, 0.017, 0.05 * force, time)
                .Ring(1610 * hinge, 0.011, 0.032 * force, time);
            time += 1 / (hinge * (46 + 74 * Math.Sin(Math.PI * way * 0.8))) * chance.About(0.1f);
        }

        sound.Rush(chance, 0.85, 0.9, 0.10, t => (260 + 180 * t, Math.Sin(Math.PI * t)));
        const double rests = 0.86;
        return sound.Ring(106, 0.16, 0.32, rests).Ring(163, 0.14, 0.30, rests).Ring(352, 0.08, 0.14, rests)
            .Hiss(chance, 700, 0.7, 0.001, 0.05, 0.3, rests).Ring(1420, 0.05, 0.05, rests + 0.03).Rounded();
    }

    /// <summary>Sound of creaking ropes under load. The sound is long, so that it can be looped without seeming repetitive.</summary>
    public static float[] Ropes(Chance chance)
    {
        const double seconds = 12;
        var sound = Sounding.Stretch(seconds);
        for (var start = 0.6; start < seconds - 1.6; start += chance.Between(1.1f, 2.6f))
        {
            // The strands of the rope slip over each other faster and faster until they hold.
            var voice = chance.Between(190f, 330f);
            var lasts = chance.Between(0.35f, 0.9f);
            for (var time = 0.0; time < lasts; time += 1 / (24 + 60 * time / lasts) * chance.About(0.15f))
            {
                var force = Math.Sin(Math.PI * time / lasts) * 0.05;
                sound.Ring(voice, 0.03, force, start + time).Ring(voice * 2.3, 0.018, force * 0.6, start + time);
            }
        }

        return sound.Rounded();
    }

    /// <summary>Sound of a heavy curtain that is pulled aside, with its rings running along the rod.</summary>
    public static float[] Curtain(Chance chance)
    {
        const double seconds = 3.2;
        var sound = Sounding.Stretch(seconds + 0.5);
        sound.Rush(chance, seconds, 0.7, 0.34, t =>
            (380 + 420 * Math.Sin(Math.PI * t),
                Math.Sin(Math.PI * Math.Pow(t, 0.7)) * (0.75 + 0.25 * Math.Sin(t * 41 + 2 * Math.Sin(t * 17)))));
        sound.Rush(chance, seconds, 0.8, 0.09, t =>
            (2400, Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 0.7)), 2) * (0.6 + 0.4 * Math.Sin(t * 53))));
        for (var i = 0; i < 34; i++)
        {
            var way = chance.Between(0.03f, 0.95f);
            var ring = 2300 * chance.Between(0.8f, 1.9f);
            var force = 0.08 * Math.Sin(Math.PI * Math.Pow(way, 0.7)) * chance.Between(0.3f, 1f);
            sound.Ring(ring, 0.09, force, way * seconds).Ring(ring * 1.58, 0.06, force * 0.6, way * seconds);
        }

        return sound.Ring(76, 0.2, 0.16, seconds * 0.97).Hiss(chance, 420, 0.7, 0.03, 0.16, 0.14, seconds * 0.95);
    }
}
