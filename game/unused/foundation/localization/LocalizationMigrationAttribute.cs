using System;

/// <summary>Names the older field whose text a reference has taken over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LocalizationMigrationAttribute(string fieldName) : Attribute
{
    public string FieldName => fieldName;
}
