using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the hero's meshes and materials: white armour, a red scarf and a folded paper hat.</summary>
internal static class HeroBody
{
    private static readonly Color White = new(0.97f, 0.96f, 0.93f), Shade = new(0.80f, 0.83f, 0.90f), Red = new(0.87f, 0.16f, 0.13f),
        Ink = new(0.16f, 0.17f, 0.29f), Blade = new(0.86f, 0.90f, 0.96f);

    public static Mesh Fold(Puppet puppet)
    {
        var skin = new PaperSkin(puppet);
        Trunk(skin);
        Head(skin);
        Scarf(skin);
        Limbs(skin, "Left", -1f);
        Limbs(skin, "Right", 1f);
        return skin.Fold("Hero");
    }

    /// <summary>Creates the material of the body, with the first costume.</summary>
    public static Material Card(Texture2D dress)
    {
        var card = FigureCard.Make("Hero");
        card.SetTexture("_OriginTex", dress);
        card.SetTexture("_TargetTex", dress);
        card.SetFloat("_TargetAmount", 1f);
        card.SetFloat("_Overlay", 0f);
        card.SetFloat("_GlowAmt", 0f);
        return card;
    }

    public static Material Steel()
    {
        var steel = FigureCard.Make("Sword");
        steel.SetFloat("_GlowAmt", 0f);
        return steel;
    }

    /// <summary>
    /// Creates the texture of a costume. Its left half tints the card and its right half the trims: blue in the first costume, copper in
    /// the second and gold in the third.
    /// </summary>
    public static Texture2D Dress(int stage)
    {
        var trim = stage switch
        {
            0 => new Color(0.35f, 0.45f, 0.72f),
            1 => new Color(0.80f, 0.47f, 0.30f),
            _ => new Color(0.98f, 0.78f, 0.30f)
        };
        var card = stage == 2 ? new Color(1f, 0.98f, 0.92f) : Color.White;
        var texture = new Texture2D(4, 1) { Name = $"HeroDress{stage}", Wrap = TextureWrap.Clamp };
        for (var x = 0; x < 4; x++) texture.SetPixel(x, 0, x < 2 ? card : trim);
        return texture;
    }

    private static void Trunk(PaperSkin skin)
    {
        skin.Card = White;
        var top = skin.On("Chest").Ring(6, 0.19f, 0.10f, 0.08f);
        skin.Wrap(
            skin.On("Hips").Ring(6, -0.07f, 0.13f, 0.10f),
            skin.On("Hips").Ring(6, 0.02f, 0.155f, 0.125f),
            skin.On("Hips", "Spine").Ring(6, 0.09f, 0.135f, 0.11f),
            skin.On("Spine", "Chest").Ring(6, 0.11f, 0.165f, 0.125f),
            skin.On("Chest").Ring(6, 0.10f, 0.20f, 0.14f),
            top);
        skin.Close(top, skin.On("Chest").At(0f, 0.20f, 0f));
        skin.Close(skin.On("Hips").Ring(6, -0.07f, 0.13f, 0.10f), skin.On("Hips").At(0f, -0.09f, 0f));

        skin.IsTrim = true;
        skin.Wrap(skin.On("Hips").Ring(6, 0.00f, 0.170f, 0.138f), skin.On("Hips").Ring(6, 0.055f, 0.165f, 0.134f));
        skin.IsTrim = false;

        Flap(skin, "FrontSkirt", 0f, 1f);
        Flap(skin, "BackSkirt", 0f, -1f);
        Flap(skin, "LeftSkirt", -1f, 0f);
        Flap(skin, "RightSkirt", 1f, 0f);
    }

    // Adds a flap of the coat, folded along its middle and cut to a point.
    private static void Flap(PaperSkin skin, string bone, float right, float ahead)
    {
        float top = right == 0f ? 0.115f : 0.10f, low = top + 0.055f;
        skin.Card = White;
        Corner Cut(float across, float up, float out_) => skin.At(ahead * across + right * out_, up, ahead * out_ - right * across);
        skin.On("Hips", bone, 0.3f);
        Corner[] waist = [Held(skin, bone, Cut(-top, 0.01f, 0.00f)), Held(skin, bone, Cut(0f, 0.01f, 0.025f)),
            Held(skin, bone, Cut(top, 0.01f, 0.00f))];
        skin.On(bone);
        Corner[] hem = [Cut(-low, -0.18f, 0.035f), Cut(0f, -0.235f, 0.085f), Cut(low, -0.18f, 0.035f)];
        skin.Band(0.014f, waist, hem);
    }

    // Attaches a corner of a coat flap at the waist. The corner's position is relative to the flap's bone, but the corner moves mostly with
    // the hips.
    private static Corner Held(PaperSkin skin, string bone, Corner corner)
    {
        var hold = corner.Hold;
        var measured = skin.On(bone).At(0f, 0f, 0f).At;
        var hips = skin.On("Hips", bone, 0.3f).At(0f, 0f, 0f).At;
        return new Corner(corner.At + measured - hips, hold);
    }

    private static void Head(PaperSkin skin)
    {
        skin.On("Head");
        skin.Card = Shade;
        var chin = skin.Ring(6, -0.03f, 0.11f, 0.11f);
        skin.Wrap(chin, skin.Ring(6, 0.05f, 0.185f, 0.175f), skin.Ring(6, 0.24f, 0.20f, 0.185f));
        skin.Close(chin, skin.At(0f, -0.05f, 0f));

        // Adds the slit of the visor, and two eyes behind it.
        skin.Card = Ink;
        skin.Panel(0.012f, skin.At(0f, 0.075f, 0.198f), skin.At(-0.148f, 0.095f, 0.112f), skin.At(-0.148f, 0.20f, 0.115f),
            skin.At(0f, 0.20f, 0.208f));
        skin.Panel(0.012f, skin.At(0f, 0.075f, 0.198f), skin.At(0f, 0.20f, 0.208f), skin.At(0.148f, 0.20f, 0.115f),
            skin.At(0.148f, 0.095f, 0.112f));
        skin.Card = new Color(1f, 0.95f, 0.78f);
        foreach (var side in (float[])[-1f, 1f])
            skin.Panel(0.012f, skin.At(0.045f * side, 0.138f, 0.192f), skin.At(0.069f * side, 0.182f, 0.182f),
                skin.At(0.095f * side, 0.143f, 0.164f), skin.At(0.069f * side, 0.102f, 0.176f));

        // Adds the hat, folded from one sheet. The eyes are visible below its brim.
        skin.Card = White;
        Corner[] Rim(float up, float wide, float lean = 1f)
        {
            (float Right, float Ahead)[] cut = [(0f, 0.33f), (0.16f, 0.17f), (0.235f, -0.03f), (0.165f, -0.21f), (0f, -0.37f),
                (-0.165f, -0.21f), (-0.235f, -0.03f), (-0.16f, 0.17f)];
            return Array.ConvertAll(cut, corner =>
                skin.At(corner.Right * wide, up + MathF.Max(corner.Ahead, -0.1f) * 0.33f * lean, corner.Ahead * wide));
        }

        var crown = Rim(0.215f, 0.94f);
        // Both sides of the hat meet in a ridge. Its highest point moves slightly with the bone "HatTip".
        var ridge = Array.ConvertAll(Rim(0f, 1f, 0f), corner =>
            new Corner(corner.At with { x = 0f, y = corner.At.y + 0.59f - MathF.Abs(corner.At.z + 0.03f) * 0.90f, z = corner.At.z * 0.86f },
                corner.Hold));
        ridge[2] = ridge[6] = skin.On("HatTip").At(0f, 0.13f, 0f);
        skin.On("Head");
        skin.Wrap(crown, ridge);
        skin.Close(crown, skin.At(0f, 0.21f, 0f));
        skin.IsTrim = true;
        skin.Wrap(Rim(0.185f, 1.02f), Rim(0.285f, 1.10f));
        skin.IsTrim = false;
        skin.Card = Shade;
        skin.Join(Rim(0.285f, 1.10f), Rim(0.25f, 0.38f), skin.At(0f, -9f, 0f).At);
        skin.Join(Rim(0.185f, 1.02f), Rim(0.20f, 0.60f), skin.At(0f, 9f, 0f).At);
    }

    private static void Scarf(PaperSkin skin)
    {
        skin.Card = Red;
        skin.On("Chest");
        Corner[] low = skin.Ring(8, 0.10f, 0.215f, 0.19f, 0.5f, 0.12f), wide = skin.Ring(8, 0.175f, 0.235f, 0.205f, 0.5f, 0.16f);
        skin.Wrap(low, wide, skin.Ring(8, 0.25f, 0.15f, 0.15f, 0.5f));
        skin.Close(low, skin.At(0f, 0.12f, 0f));
        Tail(skin, "Left", -1f, 1f);
        Tail(skin, "Right", 1f, 0.86f);
    }

    private static void Tail(PaperSkin skin, string side, float out_, float size)
    {
        var rows = new Corner[6][];
        for (var i = 0; i < rows.Length; i++)
        {
            var bone = $"{side}Scarf{Math.Min(i + 1, 5)}";
            if (i is 0 or 5) skin.On(bone);
            else skin.On(bone, $"{side}Scarf{i}");
            Vector3 end = i == 5 ? new Vector3(0.01f * out_, -0.09f, -0.11f) : default;
            float half = (0.05f + 0.013f * i) * size, fold = i % 2 == 0 ? 0.020f : -0.006f;
            // The end of the scarf has a V-shaped notch.
            var notch = i == 5 ? 0.5f : 0f;
            rows[i] =
            [
                skin.At(end.x - half, end.y + 0.0f, end.z),
                skin.At(end.x, end.y * (1f - notch) + fold, end.z * (1f - notch) - fold),
                skin.At(end.x + half, end.y + 0.0f, end.z),
            ];
        }

        skin.Band(0.016f, rows);
    }

    private static void Limbs(PaperSkin skin, string side, float out_)
    {
        string shoulder = side + "Shoulder", arm = side + "Arm", forearm = side + "Forearm", hand = side + "Hand", thigh = side + "Thigh",
            shin = side + "Shin", foot = side + "Foot";

        skin.Card = Shade;
        var armTop = skin.On(arm).Ring(4, 0.03f, 0.045f, 0.05f);
        skin.Wrap(armTop, skin.On(arm).Ring(4, -0.13f, 0.055f, 0.055f), skin.On(arm, forearm).Ring(4, -0.19f, 0.043f, 0.046f),
            skin.On(forearm).Ring(4, -0.05f, 0.06f, 0.06f), skin.On(forearm).Ring(4, -0.15f, 0.045f, 0.045f));
        skin.Close(armTop, skin.On(arm).At(0f, 0.05f, 0f));
        // Adds a cuff, and a hand without separate fingers.
        skin.Card = White;
        skin.Wrap(skin.On(forearm).Ring(4, -0.09f, 0.075f, 0.075f), skin.On(forearm).Ring(4, -0.165f, 0.052f, 0.052f));
        skin.Close(skin.On(forearm).Ring(4, -0.09f, 0.075f, 0.075f), skin.On(forearm).At(0f, -0.095f, 0f));
        Corner[] wrist = skin.On(hand).Ring(4, 0.02f, 0.045f, 0.045f), palm = skin.On(hand).Ring(4, -0.05f, 0.06f, 0.065f);
        skin.Wrap(wrist, palm);
        skin.Close(palm, skin.On(hand).At(0f, -0.10f, 0.01f));
        skin.Close(wrist, skin.On(hand).At(0f, 0.03f, 0f));

        // Adds the shoulder plate: a folded cap with a sharp rim.
        var rim = skin.On(shoulder).Ring(5, -0.055f, 0.105f, 0.115f, 0.5f, 0f, 0.045f * out_);
        skin.Close(rim, skin.On(shoulder).At(0.02f * out_, 0.085f, 0f));
        skin.IsTrim = true;
        skin.Wrap(rim, skin.On(shoulder).Ring(5, -0.085f, 0.108f, 0.118f, 0.5f, 0f, 0.05f * out_));
        skin.IsTrim = false;
        skin.Close(skin.On(shoulder).Ring(5, -0.085f, 0.108f, 0.118f, 0.5f, 0f, 0.05f * out_),
            skin.On(shoulder).At(0.04f * out_, -0.05f, 0f));

        skin.Card = Ink;
        var legTop = skin.On(thigh).Ring(4, 0.02f, 0.07f, 0.075f, 0.5f);
        skin.Wrap(legTop, skin.On(thigh).Ring(4, -0.16f, 0.07f, 0.072f, 0.5f), skin.On(thigh, shin).Ring(4, -0.26f, 0.055f, 0.06f, 0.5f),
            skin.On(shin).Ring(4, -0.10f, 0.062f, 0.065f, 0.5f));
        skin.Close(legTop, skin.On(thigh).At(0f, 0.05f, 0f));
        // Adds a boot with a turned-down top and a creased toe.
        skin.Card = White;
        Corner[] cuff = skin.On(shin).Ring(4, -0.085f, 0.092f, 0.095f, 0.5f),
            ankle = skin.On(shin, foot).Ring(4, -0.25f, 0.062f, 0.066f, 0.5f);
        skin.Wrap(cuff, skin.On(shin).Ring(4, -0.15f, 0.074f, 0.078f, 0.5f), ankle);
        skin.Close(cuff, skin.On(shin).At(0f, -0.10f, 0f));
        skin.On(foot);
        Vector3 inside = skin.At(0f, -0.03f, 0.02f).At;
        Corner[] sole = [skin.At(0.02f * out_, -0.068f, 0.17f), skin.At(0.068f, -0.068f, 0.06f), skin.At(0.055f, -0.068f, -0.075f),
            skin.At(-0.055f, -0.068f, -0.075f), skin.At(-0.068f, -0.068f, 0.06f)];
        Corner instep = skin.At(0f, 0.02f, 0.045f);
        Corner[] top = [instep, skin.At(0.05f, 0.02f, 0.02f), skin.At(0.045f, 0.02f, -0.055f), skin.At(-0.045f, 0.02f, -0.055f),
            skin.At(-0.05f, 0.02f, 0.02f)];
        skin.Wrap(sole, top);
        skin.Close(top, skin.At(0f, 0.03f, -0.01f), inside);
        skin.Card = Ink;
        skin.Close(sole, skin.At(0f, -0.07f, 0f), inside);
    }

    /// <summary>Builds the sword, pointing up, with its origin at the grip.</summary>
    public static Mesh Sword()
    {
        var puppet = new Puppet().Bone("Sword", "", 0f, 0f, 0f);
        var skin = new PaperSkin(puppet).On("Sword");
        skin.Card = Blade;
        Corner[] Cut(float up, float half) =>
            [skin.At(0f, up, half), skin.At(0.022f, up, 0f), skin.At(0f, up, -half), skin.At(-0.022f, up, 0f)];
        var root = Cut(0.07f, 0.052f);
        var shoulder = Cut(0.86f, 0.062f);
        skin.Wrap(root, shoulder);
        skin.Close(shoulder, skin.At(0f, 1.02f, 0f));
        skin.Card = Ink;
        skin.Wrap(skin.Ring(4, -0.10f, 0.022f, 0.022f), skin.Ring(4, 0.05f, 0.02f, 0.02f));
        skin.Card = new Color(0.98f, 0.76f, 0.25f);
        skin.Close(skin.Ring(4, -0.10f, 0.035f, 0.035f), skin.At(0f, -0.15f, 0f))
            .Close(skin.Ring(4, -0.10f, 0.035f, 0.035f), skin.At(0f, -0.07f, 0f));
        skin.Panel(0.045f, skin.At(0f, 0.035f, 0.15f), skin.At(0f, 0.085f, 0.13f), skin.At(0f, 0.07f, 0f), skin.At(0f, 0.085f, -0.13f),
            skin.At(0f, 0.035f, -0.15f), skin.At(0f, 0.02f, 0f));
        var mesh = skin.Fold("Sword");
        mesh.BoneWeights = [];
        mesh.BindPoses = [];
        return mesh;
    }
}
