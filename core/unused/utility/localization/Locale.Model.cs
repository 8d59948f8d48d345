/*
 * Turns deserialized structs into Language and Value objects while handing an optional
 * StringBuilder from step to step, where null means that no error was found. Faulty languages are
 * kept, whereas faulty values are dropped so that one bad text doesn't cost the others of its
 * file. ReadLanguages and ReadValues start with null and log whatever comes back.
 */
using System.Collections.Generic;
using System.Text;
using QuenbyCore.Localization.ObjectModel;
using QuenbyCore.Utility;

namespace QuenbyCore.Localization;

/// <summary>Converts the contents of the files to languages and values, and collects error messages.</summary>
public static partial class Locale
{
    /// <summary>
    /// The declared languages start at 0, so -1 can't be mistaken for one of them, as the default
    /// value would be for Arabic.
    /// </summary>
    private const DeviceLanguage NoLanguage = (DeviceLanguage)(-1);

    /// <summary>Converts all languages, including faulty ones.</summary>
    public static StringBuilder? FromObjectModel(StringBuilder? builder, LocalizationLanguages model, out List<Language> languages)
    {
        languages = [];
        foreach (var entry in model.Languages ?? [])
        {
            builder = FromObjectModel(builder, entry, out var language);
            languages.Add(language);
        }

        // Codes must be unique because UpdateLanguageMap adds languages under their code, and
        // Dictionary.Add throws on a duplicate.
        return builder.AddToBuilderUnique(languages, static language => language.Code);
    }

    public static StringBuilder? FromObjectModel(StringBuilder? builder, LocalizationLanguage model, out Language language)
    {
        var systemLanguage = NoLanguage;
        if (string.IsNullOrEmpty(model.SystemLanguage))
            builder = builder.AddToBuilderNotNullOrEmpty(model.SystemLanguage, nameof(model.SystemLanguage));
        else if (!EnumUtility.TryParse(model.SystemLanguage, out systemLanguage))
        {
            // The failed parse has overwritten the variable, so the marker must be set again.
            systemLanguage = NoLanguage;
            builder = builder.AddToBuilderFormat("Invalid System Language: {0}", model.SystemLanguage);
        }

        language = new Language(model.Name.Safe(), model.Code.Safe(), systemLanguage);
        return builder.AddToBuilderNotNullOrEmpty(model.Name, nameof(model.Name))
            .AddToBuilderNotNullOrEmpty(model.Code, nameof(model.Code));
    }

    /// <summary>Converts the valid values. The result is empty if two values have the same name.</summary>
    public static StringBuilder? FromObjectModel(StringBuilder? builder, LocalizedValues model, out List<Value> values)
    {
        values = [];
        foreach (var entry in model.Values ?? [])
        {
            // Starting from null separates this entry's errors from earlier ones. A null result
            // guarantees that value is set, on which the else branch relies.
            if (FromObjectModel(null, entry, out var value) is { } messages) builder = builder.AddToBuilder(messages);
            else values.Add(value!);
        }

        // This check also starts from null, so that just duplicates empty the list and not the
        // errors gathered above. With valid values A, A and B, B is discarded too.
        if (ErrorCheckUtility.AddToBuilderUnique(values, static value => value.Name) is not { } shared) return builder;
        values = [];
        return builder.AddToBuilder(shared);
    }

    /// <summary>Converts one value. The last parameter becomes null if any part of the value is invalid.</summary>
    public static StringBuilder? FromObjectModel(StringBuilder? builder, LocalizedValue model, out Value? value)
    {
        // Messages about this value are kept apart from those passed in, because a null here
        // decides below whether the value is valid.
        StringBuilder? own = null;
        var type = ValueType.Text;
        if (string.IsNullOrEmpty(model.Type)) own = own.AddToBuilderNotNullOrEmpty(model.Type, nameof(model.Type));
        else if (!EnumUtility.TryParse(model.Type, out type)) own = own.AddToBuilderFormat("Invalid Value Type: {0}", model.Type);
        own = own.AddToBuilderNotNullOrEmpty(model.Name, nameof(model.Name)).AddToBuilderNotNull(model.Entries, nameof(model.Entries));

        var translations = new Dictionary<string, string>();
        // One bad translation invalidates the whole value, as its message ends up in own.
        foreach (var entry in model.Entries ?? []) own = FromObjectModel(own, entry, translations);
        value = own is null ? new Value(model.Name!, type, model.Group, model.Description, translations) : null;
        return builder.AddToBuilder(own);
    }

    public static StringBuilder? FromObjectModel(StringBuilder? builder, LocalizationEntry model, Dictionary<string, string> translations)
    {
        builder = builder.AddToBuilderNotNullOrEmpty(model.Language, nameof(model.Language))
            .AddToBuilderNotNullOrEmpty(model.Value, nameof(model.Value));
        // The first translation for a language is kept; a second one adds a message.
        return translations.TryAdd(model.Language.Safe(), model.Value.Safe())
            ? builder : builder.AddToBuilderFormat("Multiple defines for language {0}", model.Language);
    }
}
