/*
 * Stores cheats as plain strings, which name a type and a method instead of holding references to
 * them.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Cheats;

/// <summary>Resource with all cheats that can be called by name.</summary>
public sealed class CheatData : DataAsset
{
    public const string EXTENSION = ".asset";
    /// <summary>
    /// Relative to RESOURCES_PATH and without EXTENSION; together they form
    /// Assets/Resources/Cheats/Data.asset.
    /// </summary>
    public const string DATA_RESOURCE_PATH = "Cheats/Data";
    public const string RESOURCES_PATH = "Assets/Resources";

    public List<MethodData> serializedMethods = [];

    [Serializable]
    public struct MethodData
    {
        public string typeName;
        public string methodName;
        public string category;
        public string cheatName;
    }
}
