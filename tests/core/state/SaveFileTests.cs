using System;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Persistence;
using QuenbyCore.Platforms.NintendoSwitch;
using QuenbyCore.Platforms.Steam;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests;

public sealed class SaveFileTests
{
    private static readonly SaveDataHeader Header = new("one", "One", "Game", "default_user", 7, "", new DateTime(2026, 1, 2));

    [Fact]
    public void Save_file_with_a_changed_byte_is_rejected()
    {
        using var game = new SteppedGame();
        var bytes = Pack("three cards");
        var loaded = NamedStreamSaveData.Load(new MemoryStream(bytes))!;
        Assert.Equal("three cards",
            Encoding.UTF8.GetString(bytes.AsSpan((int)loaded.Position,
                bytes.Length - (int)loaded.Position - NamedStreamSaveData.CRC_SIZE)));
        Assert.Equal("One", NamedStreamSaveData.ReadHeader(new MemoryStream(bytes))!.Name);
        Assert.Empty(game.Log);
        for (var i = 0; i < bytes.Length; i++)
        {
            var damaged = (byte[])bytes.Clone();
            damaged[i] ^= 0x10;
            Assert.Null(NamedStreamSaveData.Load(new MemoryStream(damaged)));
        }

        Assert.Null(NamedStreamSaveData.Load(new MemoryStream(3)));
        Assert.Null(NamedStreamSaveData.ReadHeader(new MemoryStream([1, 2])));
        Assert.Equal(bytes.Length + 1, game.Log.Count);
    }

    [Fact]
    public void Save_file_format_has_not_changed() =>
        Assert.Equal("KwAAAANvbmUDT25lBEdhbWUMZGVmYXVsdF91c2VyBwAAAAAAwGHfkUneCGNhcmTOl8/H", Convert.ToBase64String(Pack("card")));

    [Fact]
    public void Each_save_is_stored_in_its_own_file()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        var store = new FileSystemSaveData("Vimbrel", 7);
        Assert.Empty(store.GetHeadersAsync().WaitResult()!);
        Assert.True(store.SaveOverwriteAsync(Data("first")).WaitResult());
        Assert.True(store.SaveOverwriteAsync(Data("second")).WaitResult());
        Assert.True(store.SaveNewAsync(Data("other"), "Mine").WaitResult());
        Assert.Equal(["Mine", "autosave"], store.GetHeadersAsync().WaitResult()!.Select(header => header.Name));
        var loaded = store.LoadAsync().WaitResult()!;
        var text = new byte[6];
        loaded.ReadExactly(text);
        Assert.Equal("second", Encoding.UTF8.GetString(text));
        Assert.True(File.Exists(Path.Combine(Folders.PersistentData, "My Games", "Vimbrel", "Saves", "autosave.sav")));
        Assert.True(store.DeleteAllAsync().WaitResult());
        Assert.Null(store.LoadAsync().WaitResult());
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Failed_write_does_not_damage_the_previous_save_file()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(Folders.PersistentData, "a.sav");
        Assert.True(PersistenceFileUtility.Write(path, Data("good")));
        Assert.True(PersistenceFileUtility.TryGetFileWriteStream(path, out var destination));
        // A header without a name can't be written.
        Assert.False(NamedStreamSaveData.Save(new SaveDataHeader { Identifier = "a" }, Data("new"), destination));
        Assert.Equal("good", File.ReadAllText(path));
        // Empty files are valid, too.
        Assert.True(PersistenceFileUtility.Write(path, Data("")));
        Assert.Equal("", File.ReadAllText(path));
    }

    [Fact]
    public void Saving_settings_that_have_not_been_loaded_yet_keeps_their_stored_values()
    {
        using var game = new SteppedGame();
        var first = new FileSystemStorage("Vimbrel", DataLocality.Roaming);
        Assert.True(first.SetFloat("Volume", 0.5f) && first.SetString("Last_Url", "a#b ; c") && first.Save());
        Assert.True(new FileSystemStorage("Vimbrel", DataLocality.Roaming).Save());
        var next = new FileSystemStorage("Vimbrel", DataLocality.Roaming);
        Assert.True(next.HasKey("Volume") && next.TryGetFloat("Volume", out var volume) && volume == 0.5f);
        Assert.Equal("a#b ; c", next.GetString("Last_Url"));
        Assert.Equal(["Volume", "Last_Url"], next.GetKeys());
        Assert.False(new FileSystemStorage("Vimbrel", DataLocality.Local).HasKey("Volume"));
        Assert.True(next.DeleteAll() && next.Save());
        Assert.False(new FileSystemStorage("Vimbrel", DataLocality.Roaming).HasKey("Volume"));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void New_save_file_on_a_game_console_gets_the_next_free_number()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        Assert.Equal("002.sav", NintendoSwitchSaveData.GetFreeIdentifier(["000.sav", "001.sav"]));
        var store = new NintendoSwitchSaveData("Vimbrel", 7);
        Assert.Equal([true, true, false, false], new[] { "autosave", "x.sav", "x.SAV", "x.sav.bak" }.Select(store.IsSave));
        NintendoSwitchManager.MountName = "save";
        Assert.Equal("save:/a/b.sav", NintendoSwitchManager.GetMountedPath("a/b.sav"));
        Assert.Throws<FileNotFoundException>(() => new NintendoSwitchFileStream("a", FileAccess.Read));
        Assert.Equal("Steamworks is not initialized",
            Assert.Throws<InvalidOperationException>(() => new SteamworksFileStream("a", FileAccess.Write)).Message);
        var settings = new NintendoSwitchStorage("Vimbrel", DataLocality.Local);
        NintendoSwitchManager.wrapGameStateInExitRequestInterval = true;
        Assert.True(settings.SetInt("Volume", 3) && settings.TryGetInt("Volume", out var volume) && volume == 3);
    }

    private static MemoryStream Data(string text) => new(Encoding.UTF8.GetBytes(text));

    private static byte[] Pack(string text)
    {
        var packed = new MemoryStream();
        Assert.True(NamedStreamSaveData.Save(Header, Data(text), packed));
        return packed.ToArray();
    }
}
