using System;
using Engine;

public sealed partial class InputBindingMenuComponent
{
    /// <summary>Which input is accepted as a new binding.</summary>
    [Serializable]
    public sealed class ListenOptions
    {
        public bool IncludeControllers = true;
        public bool IncludeUnknownControllers;
        public bool IncludeNonStandardControls = true;
        public bool IncludeMouseButtons = true;
        public bool IncludeKeys = true;
        public bool IncludeModifiersAsFirstClassKeys = true;
        public uint MaxAllowedBindings;
        public uint MaxAllowedBindingsPerType = 2;
        public bool AllowDuplicateBindingsPerSet;
        public bool UnsetDuplicateBindingsOnSet = true;
        public bool RejectRedundantBindings = true;

        public BindingListenOptions ToEngine() => new()
        {
            IncludeControllers = IncludeControllers,
            IncludeUnknownControllers = IncludeUnknownControllers,
            IncludeNonStandardControls = IncludeNonStandardControls,
            IncludeMouseButtons = IncludeMouseButtons,
            IncludeKeys = IncludeKeys,
            IncludeModifiersAsFirstClassKeys = IncludeModifiersAsFirstClassKeys,
            MaxAllowedBindings = MaxAllowedBindings,
            MaxAllowedBindingsPerType = MaxAllowedBindingsPerType,
            AllowDuplicateBindingsPerSet = AllowDuplicateBindingsPerSet,
            UnsetDuplicateBindingsOnSet = UnsetDuplicateBindingsOnSet,
            RejectRedundantBindings = RejectRedundantBindings,
        };
    }
}
