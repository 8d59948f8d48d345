/*
 * Keeps one volume per setting and, in each frame, multiplies those that apply to a sound group
 * into that group's volume. A fixed table lists the groups of each setting; ControllersByGroup
 * inverts it once, so that OnFrame can go straight from a group to its settings. Setters write
 * only controlVolumes and the group getters read only groupVolumes, so a change shows after the
 * next OnFrame. Initialize, which is handed to the singleton, gives both arrays the lengths that
 * the tables require.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Calculates the volume of each sound group as the product of its settings. Unused: the player's volumes reach the mixer through
/// <see cref="AudioMixerVolumeController"/>.
/// </summary>
public sealed class SoundManager : Component
{
    /// <summary>
    /// The row number is the value of a SoundGroupController, so rows must stay in the order of
    /// that enum. Row 0, the master setting, lists all groups.
    /// </summary>
    private static readonly SoundGroup[][] CONTROL_GROUP_TO_SOUND_GROUPS =
    [
        [SoundGroup.Dialogue, SoundGroup.Effect, SoundGroup.Music],
        [SoundGroup.Effect],
        [SoundGroup.Dialogue],
        [SoundGroup.Music],
    ];

    /// <summary>
    /// Must stay below the table above: static fields are initialized in textual order, and
    /// ControllersByGroup reads that table.
    /// </summary>
    private static readonly int[][] SOUND_GROUP_TO_CONTROL_GROUPS = ControllersByGroup();

    private static readonly Singleton<SoundManager> Single = new(perScene: false, static manager => manager.Initialize());

    [Serialized] private float[] controlVolumes = [];
    [Serialized] private float[] groupVolumes = [];

    public static SoundManager Instance => Single.Ensure()!;

    public IEnumerable<KeyValuePair<SoundGroupController, float>> ControllerVolumes
    {
        get
        {
            for (var i = 0; i < controlVolumes.Length; i++) yield return new((SoundGroupController)i, controlVolumes[i]);
        }
    }

    public static void EnsureExistence() => Single.Ensure();

    public float GetSoundGroupVolume(SoundGroup group) => GetSoundGroupVolume((int)group);
    public float GetSoundGroupVolume(int group) => groupVolumes[group];
    public float GetTargetVolume(float volume, SoundGroup group) => volume * GetSoundGroupVolume(group);

    public float GetSoundGroupControllerVolume(SoundGroupController controller) => GetSoundGroupControllerVolume((int)controller);
    public float GetSoundGroupControllerVolume(int controller) => controlVolumes[controller];

    /// <summary>Takes effect in the next frame.</summary>
    public void SetSoundGroupControllerVolume(SoundGroupController controller, float volume) =>
        SetSoundGroupControllerVolume((int)controller, volume);
    public void SetSoundGroupControllerVolume(int controller, float volume) => controlVolumes[controller] = volume;

    protected override void OnStart() => Single.Claim(this, "Sound Managers");

    protected override void OnFrame()
    {
        for (var group = 0; group < groupVolumes.Length; group++)
        {
            // 1 is neutral for a product. With master at 0.5 and effects at 0.8, the Effect group
            // gets 1 * 0.5 * 0.8 = 0.4.
            var volume = 1f;
            foreach (var controller in SOUND_GROUP_TO_CONTROL_GROUPS[group]) volume *= controlVolumes[controller];
            groupVolumes[group] = volume;
        }
    }

    private static int[][] ControllersByGroup()
    {
        var byGroup = new int[Enum.GetValues<SoundGroup>().Length][];
        for (var group = 0; group < byGroup.Length; group++)
        {
            // Effect, for example, is found in rows 0 and 1, so its entry becomes [0, 1].
            var controllers = new List<int>();
            for (var controller = 0; controller < CONTROL_GROUP_TO_SOUND_GROUPS.Length; controller++)
                if (Array.IndexOf(CONTROL_GROUP_TO_SOUND_GROUPS[controller], (SoundGroup)group) >= 0) controllers.Add(controller);
            byGroup[group] = [.. controllers];
        }

        return byGroup;
    }

    /// <summary>
    /// Keeps the authored volumes only if their number matches. Otherwise all of them are dropped
    /// for full volume, so adding a setting to the table also discards the values serialized
    /// before.
    /// </summary>
    private static float[] Full(float[] authored, int length)
    {
        if (authored.Length == length) return authored;
        var full = new float[length];
        Array.Fill(full, 1f);
        return full;
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.PersistentRoot);
        groupVolumes = Full(groupVolumes, SOUND_GROUP_TO_CONTROL_GROUPS.Length);
        controlVolumes = Full(controlVolumes, CONTROL_GROUP_TO_SOUND_GROUPS.Length);
    }
}
