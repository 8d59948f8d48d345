using System;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Gives a window the pictures of an icon file (.ico), so that the system can choose the best size for each place.</summary>
internal static unsafe class WindowIcon
{
    private const int HeaderLength = 6;
    private const int EntryLength = 16;

    public static void Set(SDL_Window* window, byte[] icon)
    {
        using var file = new SKMemoryStream(icon);
        using var codec = SKCodec.Create(file) ?? throw new ArgumentException("The icon isn't a valid .ico file.", nameof(icon));
        SDL_Surface* pictures = null;
        for (var entry = HeaderLength; entry < HeaderLength + icon[4] * EntryLength; entry += EntryLength)
        {
            // A side of 256 pixels is stored as 0.
            var side = icon[entry] == 0 ? 256 : icon[entry];
            var picture = SDL_CreateSurface(side, side, SDL_PIXELFORMAT_BGRA32);
            codec.GetPixels(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Unpremul), picture->pixels, picture->pitch,
                SKCodecOptions.Default);
            if (pictures == null)
            {
                pictures = picture;
                continue;
            }

            SDL_AddSurfaceAlternateImage(pictures, picture);
            SDL_DestroySurface(picture);
        }

        SDL_SetWindowIcon(window, pictures);
        SDL_DestroySurface(pictures);
    }
}
